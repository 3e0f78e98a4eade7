// A texture as the renderer uses it.
#pragma once

#include <optional>
#include <vector>

#include "engine/gpu/canvas.h"

class DeviceTexture : public Texture {
 public:
  DeviceTexture(int width, int height);
  using Pixels = std::vector<std::uint8_t>;
  // Like `fromPixels`, but with premultiplied pixels; for large pictures the premultiplication can
  // be done in a thread.
  static Ref<Texture> takePixels(int width, int height, Pixels premultiplied);
  // Like `takePixels`, but `premultiplied` is called when the texture is first drawn, and again
  // after the device was lost. An empty result leaves the texture clear.
  static Ref<Texture> takePixelsLater(int width, int height, Fn<Pixels()> premultiplied);
  static void premultiply(std::vector<std::uint8_t>& rgba);
  void update(int x, int y, int width, int height, const std::uint8_t* rgba) override;
  // The update also runs again after the device was lost.
  void updateLater(Fn<void()> update) override { later_.push_back(std::move(update)); }
  // Applies all updates and returns the device's name for the texture. Only call this while a
  // device is open.
  unsigned name();

  // The device's own constants for filters and wrapping.
  void setSampling(int minFilter, int magFilter, int wrapS, int wrapT);
  // Makes smaller versions of the picture, once.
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
  // Passes the parts of the picture that have changed to the device. Returns false when there were
  // none.
  bool uploadPatches();

  unsigned name_ = 0;
  int device_ = 0;  // GlContext::lostCount() when `name_` was created
  // How often the picture was halved to fit the device; coordinates stay the same.
  int halvings_ = 0;
  Fn<Pixels()> whole_;
  std::vector<Patch> patches_;
  std::vector<Fn<void()>> later_, updated_;
  std::optional<Sampling> sampling_;
  bool hasMipmaps_ = false;
};
