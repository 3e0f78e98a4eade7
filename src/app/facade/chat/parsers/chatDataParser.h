// Makes the lines that the chat shows out of what the server sends.
//
// Chat records come from strangers. A field that is missing or has another shape reads as nothing,
// and what a player wrote never becomes markup.
#pragma once

#include <optional>
#include <string>

#include "app/state/chat/chatRecords.h"

namespace chatDataParser {

// ---- records

// The line of any chat, by its gChatTypeUI; nothing for a kind that there isn't. `isSDK` asks for
// the text of the native chat. `custom` holds {target}: the alliance whose board or team it is.
std::optional<ChatRecord> wrapChatData(int chatTypeUI, const Table& data, bool isSDK = false,
                                       const Table& custom = {});
Table wrapServerDataArray(const Table& dataList, bool isSDK = false);
// Kingdom, alliance, area and camp. The server's record stays part of the line and is changed.
ChatRecord wrapServerData(const ChatServerRecord& dataItem, bool isSDK = false);
ChatRecord wrapMailData(const Table& mail);
ChatRecord wrapAllianceMsgData(const Table& entry, const Table& custom = {});
ChatRecord wrapTeamMsg(const Table& entry, const Table& custom = {});
ChatRecord wrapChatRoomData(const Table& message);
ChatRecord wrapEscortMsg(const Table& entry);
// The row with the day of that line.
ChatRecord wrapDateData(const ChatRecord& record);

// ---- texts

struct ContentText {
  std::string text;
  std::optional<std::string> plain = {};  // where the text itself is markup
};
// What a line says, before it becomes markup. A help notice leaves its plain form in the record.
ContentText parseChatContent(const ChatServerRecord& dataItem, bool isSDK, ChatRecord record);
std::string parseChatContentText(const Value& content, bool forMarquee, ChatRecord record);
// The same, or nothing for what can't be read.
std::optional<std::string> readContentText(const Value& content, ChatRecord record);
// What the native chat shows behind a text, since it has no cards.
std::string nativeEnd(const Value& content);
// A battle or scout report that somebody shares. Each generation of the chat knows more of them.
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
  bool isRobbed = false;  // somebody of the own alliance was
};
EscortText parseEscortMsg(const Table& entry);
// Whether the server's own translation of another player's line is good for the player; then it
// tells from which language it comes.
bool markTranslation(const ChatRecord& record);
// From which language a text was translated; nothing when that isn't known.
std::optional<std::string> getTranlsateInfo(const Table& translation);

// ---- markup

// The text with its links, and with the pieces that the line's kind has before and after it.
std::string wrapHtmlRichText(const ChatRecord& localData, const std::string& text);
bool needWrapSystem(const ChatRecord& localData);
// Lines of players that look like the server's.
bool isSysMsgCustom(int dataType);
int getNodeType(const ChatRecord& localData);
// The colours and links of the native chat's own markup.
std::string wrapRichText(const std::string& text, const Table& color, bool isAction = false);
// A piece of text that can be tapped there.
std::string actionPiece(const std::string& text);

// ---- steps that the records share (chatRecordSteps.cpp)

// A line with the values that every kind begins with.
ChatRecord newRecord(int chatTypeUI);
// Which side a line stands on.
void setSide(ChatRecord& record, bool isOwnSide);
void setDresses(ChatRecord& record, const Table& source, bool withProperty);
void setTime(ChatRecord& record, const Value& date, bool withMark = true);
// What the line says, with links in the colour of its bubble.
void setMarkup(ChatRecord& record);
// Side, bubble, node type, markup, name and channel, from what the line holds by now.
void finish(ChatRecord& record);

}  // namespace chatDataParser
