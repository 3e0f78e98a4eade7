// Converts what the server sends to the messages that the chat shows.
//
// Chat records come from other players and can't be trusted. Missing and malformed fields read as
// nothing, and what a player wrote never becomes markup.
#pragma once

#include <optional>
#include <string>

#include "app/state/chat/chatRecords.h"

namespace chatDataParser {

// ---- records

// Makes a message of the chat with that gChatTypeUI; nothing for an unknown chat. With `isSDK`,
// makes the text for the native chat. `custom` holds {target}, the alliance that the board or team
// belongs to.
std::optional<ChatRecord> wrapChatData(int chatTypeUI, const Table& data, bool isSDK = false,
                                       const Table& custom = {});
Table wrapServerDataArray(const Table& dataList, bool isSDK = false);
// Makes a message of the kingdom, alliance, area or camp chat. Changes `dataItem`, which becomes
// part of the message.
ChatRecord wrapServerData(const ChatServerRecord& dataItem, bool isSDK = false);
ChatRecord wrapMailData(const Table& mail);
ChatRecord wrapAllianceMsgData(const Table& entry, const Table& custom = {});
ChatRecord wrapTeamMsg(const Table& entry, const Table& custom = {});
ChatRecord wrapChatRoomData(const Table& message);
ChatRecord wrapEscortMsg(const Table& entry);
// A row with the date of that message.
ChatRecord wrapDateData(const ChatRecord& record);

// ---- texts

struct ContentText {
  std::string text;
  std::optional<std::string> plain = {};  // set if `text` is markup
};
// The text of a message, before it becomes markup. If the message says that a member has helped
// another, also stores the plain text in the record.
ContentText parseChatContent(const ChatServerRecord& dataItem, bool isSDK, ChatRecord record);
std::string parseChatContentText(const Value& content, bool forMarquee, ChatRecord record);
// Like `parseChatContentText`, but returns nothing if the content can't be read.
std::optional<std::string> readContentText(const Value& content, ChatRecord record);
// The link that the native chat shows after a text, as it has no cards.
std::string nativeEnd(const Value& content);
// The text of a battle or scout report that a player shares. Newer versions of the chat know more
// kinds of reports than older ones.
enum class ReportRules { OldStore, OldParser, Live };
std::string parseChatFightReport(const ChatServerRecord& record,
                                 ReportRules rules = ReportRules::Live);
std::string parsePyramidShare(const ChatServerRecord& record);
std::string parseEliminateGameShare(const ChatServerRecord& record);
std::string parseRedPacket(const ChatServerRecord& record);
ContentText parseDevilValleyShare(const ChatServerRecord& record);
std::string parseChatRoomSysOp(const Table& message);
struct EscortText {
  std::string text = "undefined";
  bool isRobbed = false;  // a member of the player's alliance was robbed
};
EscortText parseEscortMsg(const Table& entry);
// Whether another player's message has a translation into the player's language. If so, adds the
// name of the original language to the translation.
bool markTranslation(const ChatRecord& record);
// From which language a text was translated; nothing when that isn't known.
std::optional<std::string> getTranlsateInfo(const Table& translation);

// ---- markup

// The text as markup, with links and with the icon or words that belong to messages of this kind,
// such as "Go".
std::string wrapHtmlRichText(const ChatRecord& localData, const std::string& text);
bool needWrapSystem(const ChatRecord& localData);
// Whether messages of this type look like system messages although players send them.
bool isSysMsgCustom(int dataType);
int getNodeType(const ChatRecord& localData);
// Adds colours and links in the native chat's own markup.
std::string wrapRichText(const std::string& text, const Table& color, bool isAction = false);
// A piece of text that can be tapped in the native chat.
std::string actionPiece(const std::string& text);

// ---- steps that the parsers of all chats share (chatRecordSteps.cpp)

// A message with the default values that all kinds of messages start with.
ChatRecord newRecord(int chatTypeUI);
void setSide(ChatRecord& record, bool isOwnSide);
// Sets the player's own name, head, alliance and VIP level.
void setOwnSender(ChatRecord& record);
void setDresses(ChatRecord& record, const Table& source, bool withProperty);
void setTime(ChatRecord& record, const Value& date, bool withMark = true);
// Sets the message's text as markup, with links in the colour of its bubble.
void setMarkup(ChatRecord& record);
// Sets side, bubble, node type, markup, name and channel, from what the record holds so far.
void finish(ChatRecord& record);

}  // namespace chatDataParser
