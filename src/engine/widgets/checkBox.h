// A box that is ticked by a tap: a background and a tick, with images for their states.
#pragma once

#include "engine/pictures/sprite.h"

class CheckBox : public Image {
 public:
  struct Images {
    std::string_view background, pressed, disabled;
    std::string_view tick, disabledTick;
  };

  const char* kind() const override { return "CheckBox"; }
  void setImages(const Images& images);

  bool isSelected() const { return isSelected_; }
  void setSelected(bool isSelected);  // doesn't call the handler of `onSelect`
  // `handler` runs when a tap has changed the box.
  void onSelect(Fn<void(bool isSelected)> handler);
  // Makes taps on the words beside the box count as taps on the box.
  void hearWords(Node& words);

  void setEnabled(bool isEnabled);
  bool isEnabled() const { return isTouchEnabled() && isBright_; }
  void setBright(bool isBright);

  using Node::setSize;
  void setSize(Size size) override;
  void touched(const Touch& touch) override;

 protected:
  Ref<Node> blank() const override { return make<CheckBox>(); }
  void copyFrom(const Node& other) override;

 private:
  void showState(bool isPressed = false);
  Image* tick() const;

  Ref<SpriteFrame> background_, pressed_, disabled_, tick_, disabledTick_;
  Fn<void(bool)> handler_;
  bool isSelected_ = false;
  bool isBright_ = true;
};
