// Cards: things that players and the system share in the chats, and that open with a tap. Each kind
// of card is an entry in the file of its topic in this folder:
//
//   const FeatureEntry<ChatCard> pet({.dataType = dataType_pet,
//                                     .open = onMenuCommonView_pet,
//                                     .messages = {{pet_share, petShared}}});
//
// The card's number and the names of its messages are defined in constdef/chat/chatDataDef.h, and
// its texts in chat.json. constdef/chat/chatDataDef.cpp says with which link the card's line ends:
// mostly "Go"; links that name the shared thing are made in parsers/chatRichText.cpp. The phone's
// own chat only opens the cards in the table of sdk/chatSDKMessageActions.cpp, whose links are in
// parsers/chatContentTexts.cpp.
//
// What players share goes out with `chatCtrl::share` and a gChatShareType; realm/chat/speaking.cpp
// says which message that becomes.
#pragma once

#include <vector>

#include "app/common/tables/featureEntry.h"
#include "app/facade/chat/parsers/noticeValues.h"

// A chat message (`record`) and the card that it shows.
struct SharedCard {
  explicit SharedCard(const ChatRecord& record)
      : record(record), card(record.customData()), values(card["values"]) {}
  ChatRecord record;
  Value card, values;
};

struct ChatCard {
  // A system message that is shown as this card.
  struct Message {
    std::string_view kind;  // gChatSysMsgType
    std::string (*text)(const Notice& n) =
        nullptr;  // null: the message has its own text key and values
  };
  enum class Keeps { Content, Values, Nothing };

  int dataType = 0;  // gChatDataType
  void (*open)(const SharedCard& s) = nullptr;
  std::vector<Message> messages = {};
  // Which part of a system message's content the chat stores as the card's data.
  Keeps keeps = Keeps::Content;
  // The screen or "module.operation" that `open` needs. Only given if this client may lack it.
  std::string_view needs = {};
};

// The card of a gChatDataType; null if messages of that type aren't cards.
const ChatCard* chatCard(int dataType);
// The card that shows a system message, and the message's entry in it.
struct CardOfMessage {
  const ChatCard* card = nullptr;
  const ChatCard::Message* message = nullptr;
};
CardOfMessage cardOfMessage(std::string_view kind);
// Whether a tap on a message of this type opens something. If not, the message shows no link.
bool opensSomething(int dataType);
