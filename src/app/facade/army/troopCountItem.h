// Shows a kind of soldier, and how many of them there are.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/constdef/ids.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class troopCountItem : public baseView {
 public:
  static constexpr Size kSize{176, 70};

  // Also empties the number, so call setNum again after a change of kind.
  void initData(ArmyId troopId, bool isSpecial = false);
  // Takes -1 for an unknown number, which shows as question marks.
  void setNum(const Value& count);
  // Also removes the effects of the number's text, and no method here restores them.
  void setTextColors(Color name, Color num);
  Image& background() { return *background_; }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  Child<Image> background_{this, "Image_bg"};
  Child<Image> picture_{this, "Image_army"};
  Child<Text> name_{this, "Text_name"};
  Child<Text> num_{this, "Text_num"};
};
