// Pixels that are drawn on: the frame, or a picture that is drawn once and shown as a texture.
#pragma once

#include "engine/gpu/deviceTexture.h"

class DrawTarget {
 public:
  DrawTarget(int width, int height);
  ~DrawTarget();
  DrawTarget(const DrawTarget&) = delete;
  DrawTarget& operator=(const DrawTarget&) = delete;

  // Whether the device that held the target was lost.
  bool isLost() const;
  int width() const { return texture_->width(); }
  int height() const { return texture_->height(); }
  // The picture; its first row is the lowest.
  const Ref<DeviceTexture>& texture() const { return texture_; }
  void use();
  void clear(Color color);
  // Adds cleared depth and stencil buffers, which 3D and clipping to shapes need, or removes them.
  // They cost time on software devices, so they should only be there while they are needed.
  void setShapes(bool hasShapes);
  // RGBA, premultiplied, the first row on top.
  std::vector<std::uint8_t> pixels();
  unsigned frameBuffer() const { return frameBuffer_; }

 private:
  Ref<DeviceTexture> texture_;
  unsigned frameBuffer_ = 0, shapes_ = 0;
  int device_;
};
