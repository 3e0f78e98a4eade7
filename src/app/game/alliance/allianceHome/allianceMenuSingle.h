// An entry of the alliance's menu: a feature with the number of things that wait there, or the
// newest line of the log. The entry of the alliance's science also tells when the player can donate
// again, and the entry of the treasure house when new treasures come.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/alliance/allianceHome/allianceLogSingle.h"
#include "app/game/alliance/allianceHome/allianceMenu.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class allianceMenuSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onEnterPanel() override;
  // A type of ALLIANCE_MAIN_MENU_TYPE; in the second edition the entry's record.
  void initData(const Args& data) override;

  // Sets the function that a tap on the entry calls with the entry's type. In the second edition,
  // entries open their features themselves.
  void setTouchEventCallBack(Fn<void(int menuType)> handle) { handle_ = std::move(handle); }
  // Shows this line of the log in place of the alliance's notice.
  void updateLogData(const AllianceLogEntry& entry) { log_->initData({entry}); }
  double getSingleH() const { return nodeTouch->height(); }

  Child<Node> nodeTouch{this, "Panel_touch"};

 protected:
  // ---- differences of the second edition
  virtual AllianceMenuEntry entryOf(const Value& data) { return allianceMenuEntry(data.integer()); }
  virtual void bindTouch();
  virtual std::string storeHouseTip();

  int menuType_ = 0;       // ALLIANCE_MAIN_MENU_TYPE
  bool hasAsked_ = false;  // the number of donations left has been requested
  Child<Image> picture_{this, "Image_picture_FLIP"};

 private:
  void showLogLine();
  void greenPointUpdate();
  void updateTip();
  void askForDonations();
  std::string scienceTip();

  Child<Image> badge_{this, "Image_badge"};
  Child<Text> title_{this, "Text_title"};
  Child<Text> tip_{this, "Text_tip"};
  Handle<allianceLogSingle> log_;

  Fn<void(int)> handle_;
  double titleY_ = 0;
  double toNextRefresh_ = 0;  // seconds until new treasures, when last read
};

// Returns "New in 02:50:00", the time until the treasure house has new treasures.
std::string treasureRefreshText();
