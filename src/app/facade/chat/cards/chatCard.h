// What players and the system share into the chats and a tap opens. Each kind of card is an entry
// in the file of its topic beside this one:
//
//   const FeatureEntry<ChatCard> pet({.dataType = dataType_pet,
//                                     .open = onMenuCommonView_pet,
//                                     .messages = {{pet_share, petShared}}});
//
// Its number, and the names of its messages, stand in constdef/chat/chatDataDef.h, how its line
// ends in that one's .cpp, and its texts in chat.json. Most lines end with "Go"; what names the
// thing itself is made in parsers/chatRichText.cpp. The phone's own chat opens only the cards of
// the table in sdk/chatSDKMessageActions.cpp, and ends their lines in parsers/chatContentTexts.cpp.
//
// What players share goes out with `chatCtrl::share` and a gChatShareType; realm/chat/speaking.cpp
// says which message that becomes.
#pragma once

#include <vector>

#include "app/common/tables/featureEntry.h"
#include "app/facade/chat/parsers/noticeValues.h"

// A line, and the card that it holds.
struct SharedCard {
  explicit SharedCard(const ChatRecord& record)
      : record(record), card(record.customData()), values(card["values"]) {}
  ChatRecord record;
  Value card, values;
};

struct ChatCard {
  // A message of the system that shows as this card.
  struct Message {
    std::string_view kind;                           // gChatSysMsgType
    std::string (*text)(const Notice& n) = nullptr;  // none: its own text key and values
  };
  enum class Keeps { Content, Values, Nothing };

  int dataType = 0;  // gChatDataType
  void (*open)(const SharedCard& s) = nullptr;
  std::vector<Message> messages = {};
  Keeps keeps = Keeps::Content;  // what of a message goes with the line
  // The screen, or the "module.operation", to which it leads, where this client may lack it.
  std::string_view needs = {};
};

// The card of a data type; null for a line that is none.
const ChatCard* chatCard(int dataType);
// The card as which a message of the system shows, and which of its messages it is.
struct CardOfMessage {
  const ChatCard* card = nullptr;
  const ChatCard::Message* message = nullptr;
};
CardOfMessage cardOfMessage(std::string_view kind);
// Whether a tap opens something. Lines that lead nowhere show no link.
bool opensSomething(int dataType);
