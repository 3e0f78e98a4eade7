// The part of the alliance home that scrolls: the menu, or the log in its place. In the second
// edition the home keeps its menu itself, and this is the log.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/alliance/allianceHome/allianceLogList.h"
#include "app/game/alliance/allianceHome/allianceMenuSingle.h"

class allianceMainScroll : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

  // Hears whether the menu shows or the log. The second edition's hears that the log shall close.
  void setHandle(Fn<void(bool isMenu)> handle) { handle_ = std::move(handle); }
  virtual void showMenu();
  virtual void showLog();
  // The touch area of a menu entry, by its ALLIANCE_MAIN_MENU_TYPE; null without one.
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
