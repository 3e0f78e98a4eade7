// A march in the watch tower's list.
#pragma once

#include "app/game/wars/watchTower/watchTowerProgressBar.h"
#include "app/state/world/marchQueue.h"

// One row of the list, reused for different marches: each initData has to set or reset everything
// that an earlier march may have changed. The mask is outside initData, so the list calls dark or
// undark itself at every fill.
class watchTowerSingle : public View {
 public:
  void initData(const MarchQueue::Shown& march);
  void dark() { node().at("panelMask").setVisible(true); }
  void undark() { node().at("panelMask").setVisible(false); }

 protected:
  void ctor(const Args& params) override;

 private:
  void defaultView();
  void fillBaseInfo();
  void fillTarget();
  void runPartyAttack();
  void singleClick();
  void setYayunBtns();

  Child<Text> name_{this, "textName"};
  Child<Text> aim_{this, "textAim"};
  Child<Text> targetPos_{this, "textTargetPos"};
  Child<Text> target_{this, "textTarget"};
  Child<Node> nodeTarget_{this, "nodeTarget"};
  Child<Node> arrow_{this, "FLIP_imgArrow"};
  Child<Node> nodeSingle_{this, "nodeSingle"};
  Child<Node> nodeParty_{this, "nodeParty"};
  Child<Node> nodeYayun_{this, "nodeYayun"};
  Handle<watchTowerProgressBar> single_, partyTime_, attackTime_, yayun_;
  // The march shown now; the tap handlers read it when tapped.
  MarchQueue::Shown march_;
  // False while the row shows an escort, which has no detail view.
  bool opensDetail_ = true;
};
