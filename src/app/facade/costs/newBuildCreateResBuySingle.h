// One cost: the picture of a resource or an item, and how much of it.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/constdef/edition.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class newBuildCreateResBuySingle : public baseView {
 public:
  // `cost` is {resid, rescount}, with the original amount as `rescountWithoutLuckyBless` if a
  // blessing has lowered it. `isRed` marks a cost that the player can't pay.
  void initData(const Table& cost, bool isRed);
  // While `open`, shows the lucky day's price below the struck-out amount, in red if `have` is
  // less. Returns the price that applies now.
  double luckOpen(bool open, double have = 0);
  // Shows a button that leads to more of the resource. `jump` gets the button, whose tag is the
  // resource's id.
  void setBtnJump(const Function& jump);
  // Replaces the edition's colours, from the next `initData` on.
  void setTextValueColor(Color tooFew, Color plain) {
    tooFew_ = tooFew;
    plain_ = plain;
  }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;

 private:
  Child<Sprite> icon_{this, "Sprite_icon"};
  Child<Text> count_{this, "Text_value"};
  Child<Node> luckLine_{this, "Sprite_luckLine"};
  Child<Text> luckValue_{this, "Text_luckValue"};
  Child<Node> lowered_{this, "Node_Text"};
  Child<Text> before_{this, "Text_needValueOrigin"};
  Child<Text> now_{this, "Text_needValue"};
  Child<Node> strike_{this, "Image_Red_Line"};
  Child<Button> jump_{this, "Button_jump"};
  Color tooFew_ = gzym() ? Color{195, 15, 15} : Color{255, 0, 0}, plain_{255, 255, 255};
  int resid_ = 0;
  double rescount_ = 0;
};

// A cost in the first edition's purchase window.
class buildCreateResBuySingle : public newBuildCreateResBuySingle {};
