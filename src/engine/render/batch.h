// The canvas of the graphics device. Quads that look alike are drawn together, even when others
// that don't overlap them come between.
#pragma once

#include <vector>

#include "engine/gpu/canvas.h"
#include "engine/gpu/drawTarget.h"
#include "engine/gpu/program.h"
#include "engine/render/drawList.h"

class Batch final : public Canvas {
 public:
  void begin(DrawTarget& target, const Transform& toPixels);
  // Hands everything over to the device.
  void end();
  void flush();
  DrawTarget& target() const { return *target_; }
  int drawCalls() const { return drawCalls_; }

  Color tint() const override { return tint_; }
  const Transform& transform() const override { return transform_; }
  bool sees(const Rect& area) const override;
  void quads(Texture* texture, const Vertex* vertices, int count) override;
  void opaqueQuads(Texture* texture, const Vertex* vertices, int count) override;
  void triangles(Texture* texture, const Vertex* vertices, int count) override;
  void setBlend(Blend blend) override { look_.blend = blend; }
  void setGray(bool isGray) override { look_.isGray = isGray; }
  void setProgram(ProgramState* program) override { look_.program = program; }
  void clip(const Rect& area) override;
  void unclip() override;
  void beginMask(bool isInverted) override;
  void endMask() override;
  void draw(Node& tree) override;
  void custom(const Fn<void(const float*, const float*)>& draw, bool hasDepth) override;

 private:
  // In pixels of the target.
  struct Box {
    float left, bottom, right, top;
    bool isEmpty() const { return left >= right || bottom >= top; }
    bool touches(const Box& o) const {
      return left < o.right && o.left < right && bottom < o.top && o.bottom < top;
    }
    bool holds(const Box& o) const {
      return left <= o.left && bottom <= o.bottom && right >= o.right && top >= o.top;
    }
    friend bool operator==(const Box&, const Box&) = default;
  };
  struct Look {
    Texture* texture = nullptr;
    ProgramState* program = nullptr;
    Blend blend = Blend::Normal;
    bool isGray = false;
    bool isColored = false;  // not every vertex is white
    bool isOpaque = false;   // hides everything below it
    bool isCut = false;      // clipped to `cut`
    Box cut{};
    friend bool operator==(const Look&, const Look&) = default;
  };
  struct Point {
    float x, y;
    std::uint32_t color;
    float u, v;
  };
  struct Layer {
    Look look;
    std::vector<Point> points;
    std::vector<Box> boxes;
  };
  struct Clip {
    Box box;
    int shapes;  // how many shapes clip the drawing, besides the box
  };

  // Sets the transform and tint of the next drawings, and resets the last node's blend, grey and
  // program.
  void setNode(const Transform& transform, Color tint);
  void draw(Texture* texture, const Vertex* vertices, int count, bool areQuads, bool isOpaque);
  void drawStep(Node& node, DrawList::Step step);
  Layer& layerFor(const Look& look, const Box& box);
  void drawLayer(const Layer& layer, int first);
  void useProgram(const Look& look);
  void useShapes();
  void shiftAll(bool isDown);
  Point point(const Vertex& vertex) const;
  std::uint32_t colorOf(Color color) const;

  DrawTarget* target_ = nullptr;
  float projection_[16];
  Transform transform_;
  Color tint_;
  Look look_;
  std::vector<Clip> clips_;
  std::vector<Layer> layers_;  // the first `layerCount_` are in use
  std::size_t layerCount_ = 0;
  bool isMasking_ = false, isMaskInverted_ = false;
  unsigned buffer_ = 0, arrays_ = 0;
  int drawCalls_ = 0;
};
