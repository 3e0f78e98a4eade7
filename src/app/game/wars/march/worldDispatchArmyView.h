// Sends an army out: the player chooses heroes and soldiers, and sees how long they march.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/commonTabButtonNode.h"
#include "app/constdef/tile.h"
#include "app/facade/army/commonArmyInfo.h"
#include "app/facade/army/troopFlagDropDownBox.h"
#include "app/state/base/request.h"
#include "app/state/world/kingdomMapUtil.h"

struct DispatchTarget : Record {
  RECORD(DispatchTarget)
  FIELD(int, dispatchType)  // a worldMapTipButtonType of worldMapDefine
  FIELD(int, instanceType)  // gMapObjTypeDef
  FIELD(Value, instanceID)
  FIELD(std::string, targetName)          // or the key of a text
  FIELD(std::optional<double>, maxCount)  // soldiers that the target still takes
  FIELD(Table, otherData)                 // {massId, resourceList}
  FIELD(bool, isACMode)                   // enters a lane of the alliance competition instead
  FIELD(int, branchIndex)
  FIELD(Table, selectHero)
  std::string farTarget() const {  // the id of one in another kingdom
    const std::string id = instanceID().text();
    return kingdomMapUtil::gSplitId(id).kingdom ? id : "";
  }
  CityTile toPoint() const {
    return {table["toPoint"]["x"].integer(), table["toPoint"]["y"].integer()};
  }
};

class worldDispatchArmyView : public basePanel {
 public:
  // The target, and the seconds in which the army must be under way.
  void initData(const Args& data) override;
  // [{armyId, num}] to begin with.
  void setInitArmyList(const Table& list);
  // The target takes so many soldiers now.
  void updateMaxCount(double count);
  // Sends what the target's `otherData` tells, without asking.
  void gotoDispatch(const Table& target, bool isAtOnce);
  void onMessageListener() override;
  void onReveal() override;

 protected:
  void ctor(const Args& params) override;

 private:
  Table army() const;
  double moveTime() const;  // seconds
  double stamina() const;   // that a hunt takes
  void showTotals();
  void showLoad();
  // A formation's soldiers and heroes, as far as they are at home.
  void chooseFormation(int number, bool isUnlockBtn);
  void takeFormation(const Table& formation);
  void editFormation(int number);
  void march();
  void signUp();  // for a lane of the alliance competition
  void rallyLeft();
  void send(const Table& army, const Table& heroes);

  Child<Text> targetName_{this, "Text_target"};
  Child<Text> time_{this, "Text_time"};
  Child<Text> count_{this, "Text_count"};
  Child<Text> load_{this, "Text_load"};
  Child<Button> most_{this, "Button_most"};
  Child<Button> march_{this, "Button_march"};
  Handle<commonArmyInfo> troops_;
  Handle<commonTabButtonNode> rallyTimes_;
  Handle<troopFlagDropDownBox> formations_;
  int awaitedFormation_ = 0;  // that the server has been asked for
  int editedFormation_ = 0;   // the chosen one, while its editor is open
  Table takenFormation_;      // as the server has told it
  Request order_;
  DispatchTarget target_;
};
