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

  std::optional<Size> contentSize;
  std::optional<Size> textContentSize;  // the size of a card's text alone
  // The sizes of the time and of the tip beside it; empty without them.
  Size bottomSize, bottomTipSize;
  double bottomSepw = 0;   // the gap between the time and the tip
  double bgWidth = 0;      // width of the bubble
  double extraHeight = 0;  // the room below the text, for extras drawn in the bubble
  int contentAlign = 0;    // gChatContentAlign; 0 follows the reading direction
  std::string bottomTextTip;
  bool markDirty = false;  // the row that shows the message must be filled again
};

// Whether the message is laid out from right to left. A record can override the language's
// direction.
bool isRA(const ChatRecord& record);
Align textAlignOf(const ChatRecord& record);
bool isDebug(const ChatRecord& record);
