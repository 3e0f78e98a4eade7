// The cross-server battles that share a screen, in the order of its carousel.
#pragma once

#include "engine/base/record.h"

struct BattleActivity : Record {
  RECORD(BattleActivity)
  FIELD(int, id)  // position, from 1; set by the screen
  FIELD(std::string, ctrlName)
  FIELD(int, eventState)
  FIELD(std::string, eventName)  // text key
  FIELD(std::string, buttonIcon)
  FIELD(std::string, pageNode)  // the class of its page
  FIELD(bool, isComingsoon)
  FIELD(std::string, bannerCcs)  // layout animated by the "coming soon" page
  FIELD(bool, helpBtn)
};

namespace battleActivityListModule {

Table getBattleActivityDataList();

}  // namespace battleActivityListModule
