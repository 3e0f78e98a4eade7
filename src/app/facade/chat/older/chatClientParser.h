// Converts what the server sends to messages for the older chat screens. These have no markup, node
// type, channel or theme, unlike those of chatDataParser. Only chatData uses this parser.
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
