// The older chat parser. It makes plainer lines than chatDataParser: without markup, node type,
// channel and theme, for rows that draw from the fields themselves. Only chatData uses it.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/facade/chat/parsers/chatDataParser.h"

namespace chatClientParser {

Table wrapServerDataArray(const Table& dataList, bool isSDK = false);
ChatRecord wrapServerData(const ChatServerRecord& dataItem, bool isSDK = false);
ChatRecord wrapMailData(const Table& mail);
ChatRecord wrapAllianceMsgData(const Table& entry, AllianceId targetAllianceId);
ChatRecord wrapChatRoomData(const Table& message);
using chatDataParser::wrapEscortMsg;
ChatRecord wrapDateData(const ChatRecord& record);

std::string parseChatContent(const ChatServerRecord& dataItem, bool isSDK = false);
std::string parseChatContentText(const Value& content);
std::string parseChatFightReport(const ChatServerRecord& dataItem);
using chatDataParser::parseChatRoomSysOp, chatDataParser::parseEliminateGameShare,
    chatDataParser::parseEscortMsg, chatDataParser::parsePyramidShare,
    chatDataParser::parseRedPacket, chatDataParser::wrapRichText;

}  // namespace chatClientParser
