// The buttons of the main screen: which there are, which show, which are still locked. Runs as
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
  int order = 0;  // the least stands first: at the start of the bottom, at the top of a side
  const char* icon;
  const char* text;                 // a text key
  const char* view = "";            // the screen that it opens
  const char* outsideView = "";     // the one for players without an alliance
  void (*open)() = nullptr;         // instead of both, where a name isn't enough
  bool needsAlliance = false;       // shows for members alone
  bool (*isShown)() = nullptr;      // asked again at each event and change of the city
  int openLv = 0;                   // of the castle
  int greenPoint = 0;               // GREEN_POINT_NOTICE_TYPE: the messages that change its badge
  int (*waitingCount)() = nullptr;  // for the badge; without it only those messages tell
};

class mainUiMgr : public engineContext {
 public:
  static std::vector<const MainButton*> buttons();        // in their order
  static const MainButton* button(std::string_view key);  // null when there is none
  static bool isShown(std::string_view key);
  static bool isUnlocked(std::string_view key);
  // Why it is locked; empty when it isn't.
  static std::string lockTip(std::string_view key);
  const char* className() const override { return "mainUiMgr"; }

 protected:
  Tab steps() override;
};
