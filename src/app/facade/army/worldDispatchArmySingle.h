// A row for one kind of soldier, with a slider for how many march.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/common/widgets/commonSlider.h"
#include "engine/base/record.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

struct DispatchRow : Record {
  RECORD(DispatchRow)
  FIELD(int, armyid)
  FIELD(double, armycount)  // available
  FIELD(double, curCount)   // selected
};

class worldDispatchArmySingle : public baseView {
 public:
  using ChangeBack = Fn<void(worldDispatchArmySingle& row, const Table& chosen)>;

  void initData(const DispatchRow& row);
  // Called with {armyid, armycount = chosen} on every change, including changes by code.
  void setSliderChangeBack(ChangeBack changed) { changed_ = std::move(changed); }
  void setScroll(ScrollView* scroll) { slider_->setScroll(scroll); }
  double getMaxNum() const { return row_.armycount(); }
  double getCurNum() const { return slider_->getSliderCurValue(); }
  int getArmyId() const { return row_.armyid(); }
  void setCurVal(double count) { slider_->updateSlier(count); }
  // Gives the row a paper background, and colours that are readable on paper.
  void showOnPaper(Color name, Color count);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  Child<Image> picture_{this, "Image_army"};
  Child<Text> name_{this, "Text_name"};
  Child<Text> owned_{this, "Text_owned"};
  Handle<commonSlider> slider_;
  DispatchRow row_;
  ChangeBack changed_;
};
