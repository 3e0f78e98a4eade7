// A canvas that draws nothing. It lets tests run the drawing code of nodes without a graphics
// device.
#pragma once

#include "engine/gpu/canvas.h"
#include "engine/scene/node.h"
#include "engine/scene/stage.h"

class NullCanvas final : public Canvas {
 public:
  // Runs the drawing code of all visible nodes of a tree.
  void drawAll(Node& root) { visit(root, Transform()); }
  int vertices() const { return vertices_; }

  Color tint() const override { return {}; }
  const Transform& transform() const override { return transform_; }
  bool sees(const Rect& area) const override {
    const Display& display = Stage::get().display();
    return transform_(area).intersects({0, 0, display.width, display.fullHeight()});
  }
  void quads(Texture*, const Vertex*, int count) override { vertices_ += count; }
  void triangles(Texture*, const Vertex*, int count) override { vertices_ += count; }
  void clip(const Rect&) override {}
  void unclip() override {}

 private:
  void visit(Node& node, const Transform& parent) {
    if (!node.isVisible()) return;
    const Transform own = parent * node.toParent();
    transform_ = own;
    node.draw(*this);
    for (const Ref<Node>& child : node.children()) visit(*child, own);
  }
  Transform transform_;
  int vertices_ = 0;
};
