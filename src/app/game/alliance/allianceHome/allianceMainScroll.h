// The scrolling part of the alliance home: the menu, or the log in its place. In the second edition
// the home has its own menu, and this class only shows the log.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/alliance/allianceHome/allianceLogList.h"
#include "app/game/alliance/allianceHome/allianceMenuSingle.h"

class allianceMainScroll : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

  // Calls `handle` with true when the menu is shown, and with false when the log is. In the second
  // edition, calls `handle` when the log should close.
  void setHandle(Fn<void(bool isMenu)> handle) { handle_ = std::move(handle); }
  virtual void showMenu();
  virtual void showLog();
  // The touch area of the menu entry with that ALLIANCE_MAIN_MENU_TYPE, or null.
  Node* getSingleByTag(int menuType) const;
  void setScrollHeight(double height) { list_->setSize(list_->width(), height); }
  double getScrollHeight() const { return list_->height(); }

 protected:
  void askForLog();
  virtual void logChanged();

  Fn<void(bool)> handle_;
  Child<ScrollView> list_{this, "Size_ScrollView_alliance"};
  Child<Node> closeLog_{this, "Button_closeLog"};
  Handle<allianceLogList> log_;

 private:
  void makeMenu();
  void placeMenu();
  void removeMenu();

  std::vector<Handle<allianceMenuSingle>> menu_;  // the log's entry first
  bool isMainScrollShow_ = true;
  bool hasLog_ = false;
};
