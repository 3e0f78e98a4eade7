// A texture as the renderer uses it.
#pragma once

#include <optional>
#include <vector>

#include "engine/gpu/canvas.h"

class DeviceTexture : public Texture {
 public:
  DeviceTexture(int width, int height);
  using Pixels = std::vector<std::uint8_t>;
  // As `fromPixels`, with pixels that are premultiplied: large ones in a thread.
  static Ref<Texture> takePixels(int width, int height, Pixels premultiplied);
  // The same with pixels that are asked for when the texture is first drawn, and once more when the
  // device was lost; none leave it clear.
  static Ref<Texture> takePixelsLater(int width, int height, Fn<Pixels()> premultiplied);
  static void premultiply(std::vector<std::uint8_t>& rgba);
  void update(int x, int y, int width, int height, const std::uint8_t* rgba) override;
  // Also runs again when the device was lost.
  void updateLater(Fn<void()> update) override { later_.push_back(std::move(update)); }
  // The device's name of the texture, after all updates. Only while a device is open.
  unsigned name();

  // The device's own constants for filters and wrapping.
  void setSampling(int minFilter, int magFilter, int wrapS, int wrapT);
  // Smaller versions of the picture, made once.
  void makeMipmaps();
  // For pictures that are also drawn much smaller than they are.
  void smoothWhenSmall();

 protected:
  ~DeviceTexture() override;

 private:
  struct Patch {
    int x, y, width, height;
    std::vector<std::uint8_t> pixels;  // RGBA, premultiplied
  };
  struct Sampling {
    int minFilter, magFilter, wrapS, wrapT;
  };
  bool isOnDevice() const;
  static Patch halved(const Patch& patch);
  void askForAll();
  void create();
  void clear(int width, int height);
  void sample();
  // Tells whether there were any.
  bool uploadPatches();

  unsigned name_ = 0;
  int device_ = 0;    // the one that gave the name
  int halvings_ = 0;  // until the device takes it; places in it are shares, and stay the same
  Fn<Pixels()> whole_;
  std::vector<Patch> patches_;
  std::vector<Fn<void()>> later_, updated_;
  std::optional<Sampling> sampling_;
  bool hasMipmaps_ = false;
};
