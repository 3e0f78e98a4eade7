// The main screen over the city and the world map: the lord, their stores, and the buttons that
// open the features.
#pragma once

#include <string_view>

#include "app/common/panels/baseView.h"
#include "app/scene/mainUiMgr.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/loadingBar.h"

class mainUIView : public baseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onEnterOther() override;

  // Shows or hides the buttons along the sides. They are hidden while a building's ring is open,
  // which needs their place.
  void setSidesShown(bool areShown);

 private:
  void makeChat();
  void makeButtons();
  Ref<Node> makeButton(const MainButton& entry);
  void press(std::string_view key);
  void refresh();
  void refreshLord();
  void showHead(const LordBase& lord);
  void refreshQuest();
  void goToQuest();
  void refreshStores();
  void refreshButtons();
  void refreshPoints();
  void showPoint(Node& button, int count);
  void switchView();

  Child<Text> name_{this, "Text_lordName"};
  Child<Text> level_{this, "Text_level"};
  Child<Text> power_{this, "Text_power"};
  Child<Text> quest_{this, "Text_quest"};
  Child<Text> gold_{this, "Text_gold"};
  Child<Text> vip_{this, "Text_vip"};
  Child<LoadingBar> stamina_{this, "LoadingBar_stamina"};
  Table buttons_;  // by key
  bool isInCity_ = true;
};
