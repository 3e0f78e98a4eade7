// The battles between servers that share a screen, in the order of its carousel.
#pragma once

#include "engine/base/record.h"

struct BattleActivity : Record {
  RECORD(BattleActivity)
  FIELD(int, id)                // its place, from 1; the screen writes it
  FIELD(std::string, ctrlName)  // the controller whose battle it is
  FIELD(int, eventState)
  FIELD(std::string, eventName)  // text key
  FIELD(std::string, buttonIcon)
  FIELD(std::string, pageNode)  // the class of its page
  FIELD(bool, isComingsoon)
  FIELD(std::string, bannerCcs)  // the layout that a page without a battle plays
  FIELD(bool, helpBtn)
};

namespace battleActivityListModule {

Table getBattleActivityDataList();

}  // namespace battleActivityListModule
