// The small menu of what can be done with a message, a row of buttons at its bubble.
#pragma once

#include <optional>
#include <vector>

#include "app/constdef/chat/chatNodeDef.h"
#include "app/state/chat/chatRecords.h"
#include "engine/base/geometry.h"

struct ChatMenuData {
  std::vector<int> menus;              // of chatConst::OpId, in their order
  std::optional<Point> worldPos = {};  // where it points
  int alignv = gMenuAlignVType::top;   // whether it stands above that or below
  ChatRecord customData = {};          // the message
  Fn<void(int menuid)> handle = {};    // in place of what the chat does
  std::optional<bool> isRA = {};       // else as the language is written
};
void openChatMenu(const ChatMenuData& data);
