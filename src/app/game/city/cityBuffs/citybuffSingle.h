// A row for an effect that is active on the city, or that an item could start.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/game/city/cityBuffs/citybuffProgressBar.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/scrollView.h"

class citybuffSingle : public basePanel {
 public:
  // Each kind of row has its own function that fills it.
  void showBuff(int buffid);
  void initLegendPersonalOfficial(int officialID);
  void initLegendWorldOfficial(int officialID);
  void initKingBattleData();
  void initCastleAppearanceView(ItemId itemId, double remain, double allTime);
  void initWithDropGain();

  void disableTouch();  // a tap then doesn't open the row's details
  void switchToCd();    // shows a time in which the player can't use a peace shield
  void ctor(const Args& params) override;

 protected:
  struct Look {
    const char* background;
    const char* conquestIcon;
  };
  virtual Look look() const;
  virtual void showUsedUi(bool isShown) {}

 private:
  void showTexts(const std::string& name, const std::string& about);
  void showPicture(const std::string& icon, const std::string& background = {});
  void showTitle(int kind, int officialID, const char* about, const char* operation);
  void showRunning(bool isRunning);

  Child<Text> name_{this, "Text_name"}, des_{this, "Text_des"};
  Child<Node> arrow_{this, "Image_FLIP_left"}, mask_{this, "Panel_mask"}, used_{this, "Node_use"};
  Handle<citybuffProgressBar> bar_;
  Handle<View> badge_;
  Fn<void()> clickFun_;
};
