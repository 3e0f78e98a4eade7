// A round button with a caption below its picture. The caption can be pressed like the picture.
#pragma once

#include <algorithm>

#include "engine/widgets/button.h"

class CaptionedButton : public Button {
 public:
  using Button::Button;
  bool hits(Point world) const override {
    return Button::hits(world) || std::ranges::any_of(children(), [&](const Ref<Node>& child) {
             return child->isVisible() && child->hits(world);
           });
  }

 protected:
  Ref<Node> blank() const override { return make<CaptionedButton>(); }
};
