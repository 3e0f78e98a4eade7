// A picture to press, with an image for each state, a title, and a zoom while it is pressed.
// Whether it takes touches and whether it looks bright are independent; `setEnabled` sets both.
#pragma once

#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class Button : public Image {
 public:
  Button() = default;
  explicit Button(std::string_view normal, std::string_view pressed = {},
                  std::string_view disabled = {}) {
    setImages(normal, pressed, disabled);
  }
  const char* kind() const override { return "Button"; }

  // A state without a picture of its own shows the normal picture, in gray while the button isn't
  // bright.
  void setImages(std::string_view normal, std::string_view pressed = {},
                 std::string_view disabled = {});
  bool setNormalImage(std::string_view frame);
  void setNormalImage(const Ref<SpriteFrame>& frame);
  const Ref<SpriteFrame>& normalImage() const { return normal_; }

  void setEnabled(bool isEnabled);
  bool isEnabled() const { return isTouchEnabled() && isBright_; }
  void setBright(bool isBright);
  bool isBright() const { return isBright_; }
  // Whether the button turns gray by itself when it isn't bright; on by default.
  void setGraysItself(bool graysItself);
  void setGray(bool isGray) override;
  // Whether the button is enlarged while pressed; on by default.
  void setPressZoom(bool isOn) { zooms_ = isOn; }
  // Touching the words on a button presses it, even where they extend beyond its picture. So does
  // touching its caption, a node of the given name beside it.
  void setCaption(Key name) { caption_ = name; }
  bool hits(Point world) const override;
  // Shows the pressed look, even without a finger.
  void setHighlighted(bool isHighlighted);
  bool isHighlighted() const { return isHighlighted_; }

  // Created when first asked for, in the middle of the button.
  Text& title();
  bool hasTitle() const;
  // A title that is too long for the button is drawn smaller, unless its label has an area or a
  // scale of its own.
  void setTitle(std::string_view text);
  std::string titleText() const;
  void setTitleColor(Color color) { title().setTextColor(color); }
  void setTitleSize(double fontSize) { title().setFontSize(fontSize); }

  using Node::setSize;
  void setSize(Size size) override;
  void touched(const Touch& touch) override;

 protected:
  Ref<Node> blank() const override { return make<Button>(); }
  void copyFrom(const Node& other) override;
  void onExit() override { setHighlighted(false); }

 private:
  void showState();
  void fitTitle();

  Ref<SpriteFrame> normal_, pressed_, disabled_;
  Key caption_;
  int zoomAction_ = 0;
  float titleScale_ = 1;  // set by `fitTitle`
  bool isBright_ : 1 = true;
  bool isGrayed_ : 1 = false;
  bool graysItself_ : 1 = true;
  bool zooms_ : 1 = true;
  bool isHighlighted_ : 1 = false;
  bool hasOwnSize_ : 1 = false;
};
