// Base of the screens with the details of a march, whether players or the raiders of the alliance's
// event have sent it: the sender and their place, the target, the countdown, and a section with the
// troops.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/wars/watchTower/watchTowerProgressBar.h"
#include "app/state/world/marchQueue.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class watchTowerDetailBase : public basePanel {
 protected:
  void ctor(const Args& params) override;

  // Shows the march's aim, also as the window's title.
  void showAim(const std::string& text);
  // Shows where the march comes from and where it goes. `withObjId` tells whether the target's name
  // may depend on its id.
  void showPlaces(bool withObjId);
  virtual void showPlace(Text& text, const std::string& words) const = 0;
  // Shows the number of soldiers. `value` may also be a text; if it is empty, shows which tower
  // level is needed.
  void showTotalArmy(const Value& value, const std::string& title = {});
  // Shows which tower level is needed to see the troops.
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
