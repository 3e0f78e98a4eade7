// What a node draws on. Places are in the node's own space; the canvas holds its transform to the
// pixels of the screen and its colour and opacity with those of its ancestors.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/fn.h"
#include "engine/base/geometry.h"
#include "engine/base/object.h"

class Node;
class ProgramState;

// Pixels on the graphics device. Made without a device too: then it only knows its size, until one
// is there.
class Texture : public Object {
 public:
  // RGBA, 8 bits each, not premultiplied, the first row on top. Without pixels it is clear.
  static Ref<Texture> fromPixels(int width, int height, const std::uint8_t* rgba);
  int width() const { return width_; }
  int height() const { return height_; }
  // Replaces a part of the picture: glyphs and icons join a shared texture.
  virtual void update(int x, int y, int width, int height, const std::uint8_t* rgba) = 0;
  // Runs before the texture is next drawn, to update it; never when nothing draws it.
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

// Glow adds its light, and covers what is below by half, so that it is also seen on bright ground.
enum class Blend : std::uint8_t { Normal, Additive, Multiply, Screen, Glow };

class Canvas {
 public:
  virtual ~Canvas() = default;

  // The node's colour with its opacity in `a`. What is drawn is multiplied by it.
  virtual Color tint() const = 0;
  virtual const Transform& transform() const = 0;
  // Whether any of the area can be seen. What can't needn't be drawn.
  virtual bool sees(const Rect& area) const { return true; }

  // Four vertices a quad: lower left, lower right, upper right, upper left. Without a texture the
  // quads are plain colour. `count` counts vertices.
  virtual void quads(Texture* texture, const Vertex* vertices, int count) = 0;
  // The same for parts of a picture that hide all below them; software devices draw them faster.
  virtual void opaqueQuads(Texture* texture, const Vertex* vertices, int count) {
    quads(texture, vertices, count);
  }
  virtual void triangles(Texture* texture, const Vertex* vertices, int count) = 0;

  // How the rest of the node's own drawing looks.
  virtual void setBlend(Blend blend) {}
  virtual void setGray(bool isGray) {}
  // Null: the canvas's own program.
  virtual void setProgram(ProgramState* program) {}

  // Nothing outside the rectangle is drawn until the matching `unclip`. Clips nest.
  virtual void clip(const Rect& area) = 0;
  virtual void unclip() = 0;
  // What is drawn until `endMask` isn't seen: it is the shape within which, or outside of which,
  // all else is drawn until `unclip`. What is wholly transparent doesn't count.
  virtual void beginMask(bool isInverted) {}
  virtual void endMask() {}

  // Draws another tree in the node's space.
  virtual void draw(Node& tree) {}
  // For those who call the device themselves: runs when all before it is drawn, with matrices of
  // 4 x 4 by columns. Clips hold; any state may be left changed. With `hasDepth` what is nearer
  // hides what is drawn later behind it, within this one drawing.
  virtual void custom(const Fn<void(const float* projection, const float* modelView)>& draw,
                      bool hasDepth = false) {}

  void fill(const Rect& area, Color color);
  void fill(const Rect& area, Color bottom, Color top);
};
