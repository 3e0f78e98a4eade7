// The buttons of the main screen: which exist, which are shown and which are still locked. Runs as
// `gamePlay._mainUiMgr`; each operation takes a button's key.
//
// A feature adds its button from one of its own files:
//
//   const FeatureEntry<MainButton> button({.key = "arena",
//                                          .place = MainButton::Right,
//                                          .order = 30,
//                                          .icon = "icon_activity_arena.png",
//                                          .text = "mainUI_arena",
//                                          .view = "arenaView",
//                                          .openLv = 8});
#pragma once

#include <string>
#include <vector>

#include "app/common/tabMachine/context.h"
#include "app/common/tables/featureEntry.h"

struct MainButton {
  enum Place { Corner, Bottom, Left, Right };

  const char* key;
  Place place;
  int order = 0;  // the lowest comes first: at the start of the bottom row, at the top of a side
  const char* icon;
  const char* text;                 // a text key
  const char* view = "";            // the screen that the button opens
  const char* outsideView = "";     // the screen for players without an alliance
  void (*open)() = nullptr;         // opens the screen, in place of `view` and `outsideView`
  bool needsAlliance = false;       // only shown to members of an alliance
  bool (*isShown)() = nullptr;      // checked at each refresh of the main screen
  int openLv = 0;                   // castle level that unlocks the button
  int greenPoint = 0;               // GREEN_POINT_NOTICE_TYPE of the messages that change its badge
  int (*waitingCount)() = nullptr;  // the badge's number; if null, the messages themselves set it
};

class mainUiMgr : public engineContext {
 public:
  static std::vector<const MainButton*> buttons();        // sorted by `order`
  static const MainButton* button(std::string_view key);  // null when there is none
  static bool isShown(std::string_view key);
  static bool isUnlocked(std::string_view key);
  // Why the button is locked; empty when it isn't.
  static std::string lockTip(std::string_view key);
  const char* className() const override { return "mainUiMgr"; }

 protected:
  Tab steps() override;
};
