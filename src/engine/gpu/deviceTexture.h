// A texture whose pixels are passed to the graphics device when it is next drawn.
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
  // after the device was lost. An empty result leaves the texture transparent.
  static Ref<Texture> takePixelsLater(int width, int height, Fn<Pixels()> premultiplied);
  static void premultiply(std::vector<std::uint8_t>& rgba);
  void update(int x, int y, int width, int height, const std::uint8_t* rgba) override;
  // The update also runs again after the device was lost.
  void updateLater(Fn<void()> update) override { later_.push_back(std::move(update)); }
  // Applies all updates and returns the device's name for the texture. Only call this while a
  // device is open.
  unsigned name();

  // The parameters are the device's constants, such as GL_LINEAR and GL_REPEAT.
  void setSampling(int minFilter, int magFilter, int wrapS, int wrapT);
  // Adds smaller versions of the picture, which are renewed whenever it changes.
  void makeMipmaps();
  // Keeps a picture smooth where it is drawn much smaller than it is.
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
  // How often the picture was halved to fit the device. Callers still use coordinates of the full
  // size.
  int halvings_ = 0;
  Fn<Pixels()> whole_;
  std::vector<Patch> patches_;
  std::vector<Fn<void()>> later_, updated_;
  std::optional<Sampling> sampling_;
  bool hasMipmaps_ = false;
};
