// A texture as the renderer uses it.
#pragma once

#include <optional>
#include <vector>

#include "engine/gpu/canvas.h"

class DeviceTexture : public Texture {
 public:
  DeviceTexture(int width, int height);
  // As `fromPixels`, without a copy of them. They are premultiplied: large ones in a thread.
  static Ref<Texture> takePixels(int width, int height, std::vector<std::uint8_t> premultiplied);
  // The same with pixels that are asked for when the texture is first drawn; none leave it clear.
  using Pixels = std::vector<std::uint8_t>;
  static Ref<Texture> takePixelsLater(int width, int height, Fn<Pixels()> premultiplied);
  static void premultiply(std::vector<std::uint8_t>& rgba);
  void update(int x, int y, int width, int height, const std::uint8_t* rgba) override;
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
  static Patch halved(const Patch& patch);
  void create();
  void clear(int width, int height);
  // Tells whether there were any.
  bool uploadPatches();

  unsigned name_ = 0;
  int halvings_ = 0;  // until the device takes it; places in it are shares, and stay the same
  Fn<Pixels()> whole_;
  std::vector<Patch> patches_;
  std::vector<Fn<void()>> later_;
  std::optional<Sampling> sampling_;  // asked for before it was drawn
  bool hasMipmaps_ = false;
};
