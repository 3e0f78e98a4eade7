// What the details of a march and those of the event's army have in common: the sender, his place
// and the target, the countdown, and a section with the troops.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/wars/watchTower/watchTowerProgressBar.h"
#include "app/state/world/marchQueue.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class watchTowerDetailBase : public basePanel {
 protected:
  void ctor(const Args& params) override;

  // Over both the window and the march.
  void showAim(const std::string& text);
  // Where the march comes from and where it goes. `withObjId` names buildings of which there are
  // several.
  void showPlaces(bool withObjId);
  virtual void showPlace(Text& text, const std::string& words) const = 0;
  // A number, or words in its place; nothing tells which level of the tower is missing.
  void showTotalArmy(const Value& value, const std::string& title = {});
  // In the place of troops that the tower doesn't tell; gives the height of the content.
  void showHiddenTroops();

  MarchQueue::Shown myQueueObj;
  Child<Text> name_{this, "textName"};
  Child<Text> level_{this, "textLevel"};
  Child<Text> aim_{this, "textAim"};
  Child<Button> back_{this, "Button_back"};
  Child<Button> hide_{this, "btnHide"};
  Child<Button> armyBar_{this, "Top_btnArmy"};
  Child<Node> bottom_{this, "Bottom_imgBackgroud"};
  Child<ScrollView> troops_{this, "scrollviewWatchTowerDetail"};
  Child<ScrollView> science_{this, "scrollviewScience"};
  Child<ScrollView> talent_{this, "scrollviewTalent"};
  Handle<watchTowerProgressBar> progress_;

 private:
  void panelFromPosClick();
  void panelToPosClick();
};
