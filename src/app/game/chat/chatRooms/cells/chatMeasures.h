// The measurements of a message. They are kept with the record, so that a cell which shows the
// message again doesn't have to measure it again.
#pragma once

#include <optional>
#include <string>

#include "app/state/chat/chatRecords.h"
#include "engine/text/text.h"

struct ChatMeasures : Object {
  static ChatMeasures& of(const ChatRecord& record);
  // Discards all measurements that depend on the text, the decorations or the tip.
  void forget();

  std::optional<Size> contentSize;      // of the bubble's contents
  std::optional<Size> textContentSize;  // of a card's text alone
  Size bottomSize, bottomTipSize;       // of the time and the tip beside it; empty without them
  double bottomSepw = 0;                // gap between these two
  double bgWidth = 0;                   // width of the bubble
  double extraHeight = 0;               // below the text, for extras drawn in the bubble
  int contentAlign = 0;                 // gChatContentAlign; 0 follows the reading direction
  std::string bottomTextTip;
  bool markDirty = false;  // the row that shows the message must be filled again
};

// Whether the message is laid out from right to left. A record can override the language's
// direction.
bool isRA(const ChatRecord& record);
Align textAlignOf(const ChatRecord& record);
bool isDebug(const ChatRecord& record);
