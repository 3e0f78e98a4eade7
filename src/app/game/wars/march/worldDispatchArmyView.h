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
  FIELD(std::string, targetName)          // the name or its text key
  FIELD(std::optional<double>, maxCount)  // soldiers that the target can still take
  FIELD(Table, otherData)                 // {massId, resourceList}
  FIELD(bool, isACMode)                   // signs up for a competition's lane instead of marching
  FIELD(int, branchIndex)
  FIELD(Table, selectHero)
  std::string farTarget() const {  // the target's id if it is in another kingdom
    const std::string id = instanceID().text();
    return kingdomMapUtil::gSplitId(id).kingdom ? id : "";
  }
  CityTile toPoint() const {
    return {table["toPoint"]["x"].integer(), table["toPoint"]["y"].integer()};
  }
};

class worldDispatchArmyView : public basePanel {
 public:
  // `data`: the target, and optionally the seconds within which the army must set out.
  void initData(const Args& data) override;
  // The soldiers to begin with: [{armyId, num}].
  void setInitArmyList(const Table& list);
  // Sets how many soldiers the target can take now.
  void updateMaxCount(double count);
  // Sends a march without chosen soldiers or heroes, such as scouts or the market's carts, without
  // asking the player.
  void gotoDispatch(const Table& target, bool isAtOnce);
  void onMessageListener() override;
  void onReveal() override;

 protected:
  void ctor(const Args& params) override;

 private:
  Table army() const;
  double moveTime() const;  // seconds
  double stamina() const;   // needed for a hunt
  // What the army can carry. At a field this is counted in units of the resource, because gold, for
  // example, is far heavier than food.
  double capacity() const;
  void showTotals();
  void showLoad();
  // Takes over those soldiers and heroes of a formation that are in the city.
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
  int awaitedFormation_ = 0;  // the formation requested from the server, 0 for none
  int editedFormation_ = 0;   // the selected formation, while its editor is open
  Table takenFormation_;      // as last received from the server
  Request order_;
  DispatchTarget target_;
};
