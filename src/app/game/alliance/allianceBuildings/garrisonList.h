// The state of a building on the map, its garrison, and the marches on their way to join it. Rows
// exist only near the view. The list follows the building, and closes when the building is gone or
// lost.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/timerLabel.h"
#include "app/constdef/ids.h"
#include "app/game/alliance/allianceBuildings/allianceBuildMainArmySingle.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/windowedList.h"

struct GarrisonedBuild : Record {
  RECORD(GarrisonedBuild)
  FIELD(Value, id)
  FIELD(Table, guards)      // the marches stationed there
  FIELD(long long, defAid)  // the alliance that holds the building, 0 for none
  FIELD(Value, captainerId)
  FIELD(double, guardArmyCapacity)
  FIELD(double, guardArmyTotalNum)
  FIELD(double, stateEndTime)  // server time; 0 if the state doesn't end
  // Fields of an alliance's own building.
  FIELD(int, buildingState)  // gAllianceBuildingWorldState
  FIELD(double, buildSpeed)  // hit points a second
  FIELD(double, hp)
  FIELD(double, hpMax)
  // Fields of a stronghold.
  FIELD(int, state)  // gNeutralBuildState
  FIELD(std::string, leagueAbbrName)
};

class garrisonList : public basePanel {
 public:
  void initData(const Args& data) override;  // the building, and its object on the map
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;
  virtual void showBuilding() = 0;  // called once, to show the building's picture
  virtual void initTopView() = 0;
  virtual bool canJoin() const;
  // Whether the list shows only one of the player's marches, even if several are stationed there.
  virtual bool takesOwnOut() const { return false; }
  virtual int buildState() const { return 0; }
  virtual void fillRow(allianceBuildMainArmySingle& row) const {}

  // Returns the caption in `captionColor`, followed by `value`, which may have markup of its own.
  std::string titled(const std::string& caption, const std::string& value) const;
  void showTroopNum(const char* memberColor, const char* totalColor);
  void runTipAction();
  void request();

  GarrisonedBuild build_;
  Table instance_;
  double rowHeight = 130;
  std::string captionColor = "#beaa8c", valueColor = "#ffffff";
  Child<ScrollView> list_{this, "Top_Size_ScrollView_army"};
  Child<Text> name_{this, "Text_name"};
  Child<Text> title1_{this, "Text_title_1"};
  Child<Text> title2_{this, "Text_title_2"};
  Child<Text> title3_{this, "Text_title_3"};

 private:
  struct Entry {
    Table data;
    int kind = 0;  // gAWarRallyMemberType
    bool isOpen = false;
    double height = 0;
  };

  bool isOurs() const;
  void readArriving();
  void initScrollData();
  void sortItemSingle();
  void updateScrollView();
  void rebuild();
  void scheduleRefresh();
  void hearMarch(MarchId queueId);
  void hearBuilding(const Table& build);
  void hearChange(const Table& objects);
  void hearCaptain(PlayerId uid);
  void fill(int index, Node& row);
  captainLogoNode::Mass getMassNumAndPower() const;
  allianceBuildMainArmySingle::Entry recordOf(const Entry& entry) const;
  std::vector<RowSlot> slots();

  std::vector<Table> arriving_;
  std::vector<Entry> entries_;  // from the bottom up
  captainLogoNode::Mass mass_;
  Ref<WindowedList> rows_;
  double tipX_ = 0;
  TimerId refresh_ = 0;
};
