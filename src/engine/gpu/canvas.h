// What a node draws on. Positions are in the node's own space. The canvas holds the transform from
// there to the pixels of the screen, and the node's colour and opacity combined with those of its
// ancestors.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/fn.h"
#include "engine/base/geometry.h"
#include "engine/base/object.h"

class Node;
class ProgramState;

// Pixels on the graphics device. A texture can be made without a device; it then only knows its
// size until there is one.
class Texture : public Object {
 public:
  // RGBA, 8 bits each, not premultiplied, the first row on top. When `rgba` is null, the texture is
  // transparent.
  static Ref<Texture> fromPixels(int width, int height, const std::uint8_t* rgba);
  int width() const { return width_; }
  int height() const { return height_; }
  // Replaces a part of the picture, for instance to add glyphs and icons to a shared texture.
  virtual void update(int x, int y, int width, int height, const std::uint8_t* rgba) = 0;
  // Runs `update` before the texture is next drawn, or never if nothing draws it.
  virtual void updateLater(Fn<void()> update) = 0;

 protected:
  int width_ = 0;
  int height_ = 0;
};

struct Vertex {
  float x, y;  // in the node's space
  float u, v;  // 0 to 1, v downwards
  Color color;
};

// Glow adds its light and half covers what is below, so that it can also be seen on a bright
// background.
enum class Blend : std::uint8_t { Normal, Additive, Multiply, Screen, Glow };

class Canvas {
 public:
  virtual ~Canvas() = default;

  // The node's colour with its opacity in `a`. What is drawn is multiplied by it.
  virtual Color tint() const = 0;
  virtual const Transform& transform() const = 0;
  // Whether any part of the area is visible. What isn't visible needn't be drawn.
  virtual bool sees(const Rect& area) const { return true; }

  // Four vertices a quad: lower left, lower right, upper right, upper left. Without a texture the
  // quads are plain colour. `count` counts vertices.
  virtual void quads(Texture* texture, const Vertex* vertices, int count) = 0;
  // Like `quads`, for opaque parts of a picture, which software devices draw faster.
  virtual void opaqueQuads(Texture* texture, const Vertex* vertices, int count) {
    quads(texture, vertices, count);
  }
  virtual void triangles(Texture* texture, const Vertex* vertices, int count) = 0;

  // Blend, gray and program apply to the rest of the node's own drawing.
  virtual void setBlend(Blend blend) {}
  virtual void setGray(bool isGray) {}
  // Null restores the canvas's own program.
  virtual void setProgram(ProgramState* program) {}

  // Nothing outside the rectangle is drawn until the matching `unclip`. Clips nest.
  virtual void clip(const Rect& area) = 0;
  virtual void unclip() = 0;
  // What is drawn until `endMask` is invisible and forms a shape. Everything else until `unclip` is
  // drawn only within that shape or, when `isInverted`, only outside it. Fully transparent pixels
  // aren't part of the shape.
  virtual void beginMask(bool isInverted) {}
  virtual void endMask() {}

  // Draws another tree in the node's space.
  virtual void draw(Node& tree) {}
  // For code that calls the graphics device directly. `draw` runs after everything before it has
  // been drawn, with 4 x 4 matrices by columns. Clips apply, and `draw` may leave any state
  // changed. With `hasDepth`, nearer surfaces hide those that the same call draws later behind
  // them.
  virtual void custom(const Fn<void(const float* projection, const float* modelView)>& draw,
                      bool hasDepth = false) {}

  void fill(const Rect& area, Color color);
  void fill(const Rect& area, Color bottom, Color top);
};
