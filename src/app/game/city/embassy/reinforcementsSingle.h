// An ally's troops in the player's city: a single line when folded, all details when unfolded. The
// row's origin is its upper edge.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/scene/touch.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

struct StationedTroops : Record {
  RECORD(StationedTroops)
  FIELD(Value, qid)  // the id of the troops' march
  FIELD(Value, uid)
  FIELD(std::string, name)
  FIELD(Value, headIcon)
  FIELD(std::string, avatar)
  FIELD(double, totalPower)
  FIELD(Table, armylist)  // [{id, num}]
  FIELD(Table, heros)
  FIELD(Table, pets)
  FIELD(Table, pos)  // {x, y} of the sender's city
};

class reinforcementsSingle : public basePanel {
 public:
  using basePanel::initData;
  void ctor(const Args& params) override;
  void initData(const StationedTroops& troops, bool isFold);
  void setScroll(ScrollView* scroll) { scroll_ = scroll; }
  // Called when the row's height has changed.
  void setRepatriateCallBack(Fn<void()> callback) { resized_ = std::move(callback); }
  double getSingleHeight() const { return height_; }
  const Value& getQid() const { return qid_; }
  double getTotalArmyCount() const;

 protected:
  // The height of the picture that an overlay shows above the troops in the unfolded row.
  virtual double extraHeight() const { return 0; }
  virtual void showPicture(bool isShown) {}

 private:
  void toggle(const Touch& touch);
  void fold();
  void unfold();
  void gotoHome();

  StationedTroops troops_;
  Value qid_;
  bool isFold_ = true;
  double height_ = 0;
  Weak<ScrollView> scroll_;
  Ref<Node> panel_;
  Fn<void()> resized_;
  Child<Node> frame_{this, "Image_frm"}, arrow_{this, "FLIP_Image_arrow"},
      ground_{this, "Image_item"};
  Child<Node> bottom_{this, "Node_bottom"}, line_{this, "FLIP_Image_line"};
};
