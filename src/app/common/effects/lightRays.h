// Rays of light that turn slowly around the node's origin, behind something to be proud of.
#pragma once

#include "engine/scene/node.h"

class lightRays : public Node {
 public:
  explicit lightRays(double length = 300, Color color = {255, 214, 110, 200});
  const char* kind() const override { return "lightRays"; }
  void draw(Canvas& canvas) override;

 protected:
  Ref<Node> blank() const override { return make<lightRays>(length_, light_); }

 private:
  double length_;
  Color light_;
};
