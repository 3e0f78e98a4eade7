// A row of a building's garrison: a march in the building, which unfolds to its troops, a march on
// its way there, or a free place.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/game/alliance/allianceBuildings/captainConvertNode.h"
#include "app/game/alliance/allianceBuildings/captainLogoNode.h"
#include "app/state/base/request.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class allianceBuildMainArmySingle : public baseView {
 public:
  // `callBack` runs when the player has folded or unfolded the row's troops.
  void setClickCallBack(Fn<void()> callBack) { clicked_ = std::move(callBack); }
  // Sets the building's object on the map, and its gAllianceBuildingWorldState, which is 0 for a
  // stronghold.
  void setInstanceData(const Table& instance, int buildState);
  void setNeutralJoinTip();

  struct Entry {
    Table data;    // the march; empty for a free place
    int type = 0;  // gAWarRallyMemberType
    bool isOwnCaptain = false, isCaptain = false;
    bool isOurs = true;  // whether the player's alliance holds the building
  };
  void initData(const Entry& entry, const std::optional<captainLogoNode::Mass>& massInfo);
  void setState(bool isOpen);
  bool getState() const { return isOpen_; }
  double getSingleH() const;
  Tab tabMain() override;

 protected:
  void construct() override;
  void ctor(const Args& params) override;
  virtual void initCfg() {}
  virtual void initUI() {}
  virtual Table troopsStyle() const { return {}; }
  // Makes room for unfolded troops of the given height; 0 removes the room.
  virtual void fitGround(double height);

  const char* infoPicture = "common_btn_blue_long.png";
  double closedAngle = 0, openAngle = 90;
  Child<Node> member_{this, "Panel_member"};
  Child<Image> ground_{this, "Image_bgD"};

 private:
  void showJoin();
  void showArriving();
  void showGarrisoned();
  void showPlayer();
  void placeCount();
  void showTroops();
  void turnArrow();
  void join();
  void askInfo();

  Table data_, instance_;
  int buildState_ = 0;
  bool isOpen_ = false, isOwn_ = false;
  captainLogoNode::Mass mass_;
  TimerId timer_ = 0;
  Ref<Node> troops_;
  Request asked_;  // the request for the data of this row's player
  Handle<captainLogoNode> captain_;
  Handle<captainConvertNode> convert_;
  // The row itself. The unfolded troops below it have nodes of the same names.
  Child<Node> row_{this, "Panel_touch"};
  Child<Text> count_{this, "Text_count"};
  Child<Text> countTip_{this, "Text_count_tip"};
  Fn<void()> clicked_;
};
