// What the cells have found out about a message while they measured it. It stays with the record,
// so that a cell which shows the message again needs neither to measure nor to lay out anew.
#pragma once

#include <optional>
#include <string>

#include "app/state/chat/chatRecords.h"
#include "engine/text/text.h"

struct ChatMeasures : Object {
  static ChatMeasures& of(const ChatRecord& record);
  // Of all that a change of the text, the dress or the tip makes wrong.
  void forget();

  std::optional<Size> contentSize;      // of what stands in the bubble
  std::optional<Size> textContentSize;  // of a card's text alone
  Size bottomSize, bottomTipSize;       // of the time and the tip beside it; empty without
  double bottomSepw = 0;                // between the two
  double bgWidth = 0;                   // of the bubble
  double extraHeight = 0;               // below the text, for what is drawn into the bubble
  int contentAlign = 0;                 // gChatContentAlign; 0: as the language is written
  std::string bottomTextTip;
  bool markDirty = false;  // the row that shows the message must be filled again
};

// Whether the message is laid out from right to left, which a record may decide for itself.
bool isRA(const ChatRecord& record);
Align textAlignOf(const ChatRecord& record);
bool isDebug(const ChatRecord& record);
