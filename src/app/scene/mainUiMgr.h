// The buttons of the main screen: which there are (res/config/mainUI.json), which show, which are
// still locked. Runs as `gamePlay._mainUiMgr`; each operation takes a button's key.
#pragma once

#include <string>

#include "app/common/tabMachine/context.h"
#include "engine/base/record.h"

struct MainUiComponent : Record {
  RECORD(MainUiComponent)
  FIELD(std::string, place)  // "corner", "bottom", "left" or "right"
  FIELD(std::string, icon)
  FIELD(std::string, text)         // a text key
  FIELD(std::string, view)         // the screen that it opens
  FIELD(std::string, outsideView)  // the one for players without an alliance
  FIELD(bool, needsAlliance)       // shows for members alone
  FIELD(int, openLv)               // of the castle
  FIELD(int, greenPoint)           // GREEN_POINT_NOTICE_TYPE
};

class mainUiMgr : public engineContext {
 public:
  static const Table& components();  // by key, in their order
  static MainUiComponent component(std::string_view key);
  static bool isShown(std::string_view key);
  static bool isUnlocked(std::string_view key);
  // Why it is locked; empty when it isn't.
  static std::string lockTip(std::string_view key);
  const char* className() const override { return "mainUiMgr"; }

 protected:
  Tab steps() override;
};
