// The small menu of actions for a message: a row of buttons at its bubble.
#pragma once

#include <optional>
#include <vector>

#include "app/constdef/chat/chatNodeDef.h"
#include "app/state/chat/chatRecords.h"
#include "engine/base/geometry.h"

struct ChatMenuData {
  std::vector<int> menus;              // chatConst::OpId, in the order of the buttons
  std::optional<Point> worldPos = {};  // the point that the menu's pointer touches
  int alignv = gMenuAlignVType::top;   // whether the menu is above or below `worldPos`
  ChatRecord customData = {};          // the message
  Fn<void(int menuid)> handle = {};    // replaces the chat's own handling
  std::optional<bool> isRA = {};       // by default, the reading direction of the language
};
void openChatMenu(const ChatMenuData& data);
