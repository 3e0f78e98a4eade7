// What a node draws on. Places are in the node's own space; the canvas holds its transform to the
// screen and its colour and opacity with those of its ancestors.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/geometry.h"
#include "engine/object.h"

// Pixels on the graphics device. Made without a device too: then it only knows its size.
class Texture : public Object {
 public:
  // RGBA, 8 bits each, not premultiplied, the first row on top.
  static Ref<Texture> fromPixels(int width, int height, const std::uint8_t* rgba);
  int width() const { return width_; }
  int height() const { return height_; }
  // Replaces a part of the picture: glyphs and icons join a shared texture.
  virtual void update(int x, int y, int width, int height, const std::uint8_t* rgba) = 0;

 protected:
  int width_ = 0;
  int height_ = 0;
};

struct Vertex {
  float x, y;  // in the node's space
  float u, v;  // 0 to 1, v downwards
  Color color;
};

class Canvas {
 public:
  virtual ~Canvas() = default;

  // The node's colour with its opacity in `a`. What is drawn is multiplied by it.
  virtual Color tint() const = 0;
  virtual const Transform& transform() const = 0;

  // Four vertices a quad: lower left, lower right, upper right, upper left. Without a texture the
  // quads are plain colour.
  virtual void quads(Texture* texture, const Vertex* vertices, int count) = 0;
  virtual void triangles(Texture* texture, const Vertex* vertices, int count) = 0;

  // Nothing outside the rectangle is drawn until the matching `unclip`. Clips nest.
  virtual void clip(const Rect& area) = 0;
  virtual void unclip() = 0;

  void fill(const Rect& area, Color color);
  void fill(const Rect& area, Color bottom, Color top);
};
