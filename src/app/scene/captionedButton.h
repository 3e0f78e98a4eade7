// A round button with its caption below, which lies outside its picture and is pressed like it.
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
