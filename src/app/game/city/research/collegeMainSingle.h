// A category of research on the college's screen. It opens the category's tree.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class collegeMainSingle : public baseView {
 public:
  // `category` is one of TECHNOLOGY_ATTR.
  void initData(std::string_view category);
  void initScroll(ScrollView* scroll) { scroll_ = scroll; }
  const std::string& type() const { return type_; }
  // Returns whether the category can be opened. Shows a lock if it can't.
  bool unlock();
  void setEffectVisible(bool isVisible) { effect_->setVisible(isVisible); }
  // The node that the guide points at.
  virtual Node* guideTarget() { return btnStudy_.get(); }

  void ctor(const Args& params) override;
  void onMessageListener() override;

 protected:
  virtual void colorName(bool isClosed) {}

  Child<Button> btnStudy_{this, "Button_study"};
  Child<Text> labelName_{this, "Text_name"};
  Child<Node> spriteIcon_{this, "Sprite_icon"};

 private:
  void openTree();

  Child<Node> spriteLock_{this, "Sprite_lock"};
  Child<Node> effect_{this, "EF"};
  std::string type_;
  bool isClosed_ = false;
  Weak<ScrollView> scroll_;
};
