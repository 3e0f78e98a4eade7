/*
 * Turns messages as the server sends them into the records that chat rows show. wrapChatData picks
 * a wrapper by page, and kingdom, alliance, area and camp share wrapServerData, which fills one
 * record step by step. The order counts, because later steps read what earlier ones stored: the
 * system flag and the voice fields depend on the data type from setContent, and the final bubble
 * depends on both flag and type. Some steps also write to the message's own tables, for example to
 * escape values or remove the translation.
 */
#include "app/facade/chat/parsers/chatDataParser.h"

#include "app/common/language/i18n.h"
#include "app/common/strings/htmlEscape.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/facade/chat/cards/chatCard.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/base/log.h"

namespace {

// The width and height of an emoticon whose message doesn't give them.
constexpr int kEmoticonSide = 118;
constexpr int kWildBoss = 6;  // rallies against it are shown with a fixed level
constexpr int kWildBossLevel = 2;

// ---- contents of a line

void setText(ChatRecord& record, const Value& content) {
  // Doesn't end the function: if the content also names a system message, the steps below may
  // replace the data type and custom data set here.
  if (content["alliance"].isTrue()) {
    record.dataType(gChatDataType::dataType_invite_time);
    record.customData(content);
  }
  Value kind = content["chatSysMsgType"];
  if (kind.isNothing()) return;
  // Changes the values inside the content, so the custom data stored below has the fixed level
  // too. A rally with bossType 6 and lv 30 is kept with lv 2.
  if (kind == gChatSysMsgType::boss_rally && content["values"]["bossType"].num() == kWildBoss)
    content["values"].table().set("lv", kWildBossLevel);
  // A kind without a card keeps the data type the record had and stores the whole content. With a
  // card, its keeps field decides between nothing, the values alone and the whole content.
  const ChatCard* card = cardOfMessage(kind.view()).card;
  if (card) record.dataType(card->dataType);
  if (card && card->keeps == ChatCard::Keeps::Nothing) return;
  record.customData(card && card->keeps == ChatCard::Keeps::Values ? content["values"] : content);
}

void setEmoticon(ChatRecord& record, const Value& content) {
  record.dataType(gChatDataType::dataType_emotion);
  if (content.isNothing()) return;
  auto orElse = [](const Value& value, const Value& fallback) {
    return value.isTrue() ? value : fallback;
  };
  // Accepts a table or a bare emoticon id. The bare id 12 becomes an emoticon of the default
  // package with the id 12 and a size of 118 by 118.
  Table emoticon{
      {"packetId", orElse(content["packetId"], gDefaultPackageId)},
      {"emoticonId", content.isTable() ? content["text"] : content},
      {"width", content["width"].num(kEmoticonSide)},
      {"height", content["height"].num(kEmoticonSide)},
  };
  record.customData(emoticon);
  record.packetId(emoticon["packetId"]);
  record.emoticonId(emoticon["emoticonId"]);
}

void setContent(ChatRecord& record, const ChatServerRecord& source, const Value& content) {
  int type = source.contentType();
  if (type == gChatTypeDef::chat_content_expression) {
    setEmoticon(record, content);
  } else if (type == gChatTypeDef::chat_content_text) {
    // A result of 0 means that the type has no row of its own, and the record keeps its data type.
    setText(record, content);
  } else if (int dataType = gChatMessageType2DataType(type)) {
    record.dataType(dataType);
    record.customData(content);
  }
  // Stands last, so that this notice gets its own data type whatever was chosen above.
  if (content["kingdomMsgType"] == gSystemNoticeKingdomMsgTypeDef::open_escort_buff_alliance)
    record.dataType(gChatDataType::dataType_open_escort_buff_alliance);
}

// Escapes the names and words of players, as they are filled into notices that may be markup.
void escapeValues(const Value& values) {
  if (!values.isTable()) return;
  Table table = values.table();
  // Changes only texts directly in the table; numbers and nested tables stay. A value has to be
  // escaped just once, since a second pass would escape the marks of the first.
  for (auto [key, value] : table)
    if (value.isText()) table.set(key, VornDHtmlEscape(value.view()));
}

// ---- the line's channel

void setChannel(ChatRecord& record, const ChatServerRecord& source) {
  switch (source.chatType()) {
    case gChatTypeDef::chat_alliance_message:
    case gChatTypeDef::chat_alliance_type:
      record.chatType(gChatTypeUI::alliance);
      // In team status an alliance line goes without alv and officer rank. Alliance lines leave
      // the function here or just below, so they never get a kid.
      if (worldMapDefine::isInTeamStatus()) return;
      record.alv(source.table["alv"]);
      return record.aOfficer(source.table["aOfficer"]);
    case gChatTypeDef::chat_area_message:
    case gChatTypeDef::chat_area_type:
      record.chatType(gChatTypeUI::area);
      break;
    case gChatTypeDef::chat_camp_message:
    case gChatTypeDef::chat_camp_type:
      record.chatType(gChatTypeUI::camp);
      break;
    case gChatTypeDef::chat_kingDom_message:
    case gChatTypeDef::chat_kingDom_type:
      // The record was created as a kingdom line, so only its kid is left to set.
      break;
    case gChatTypeDef::chat_send_message_prop:
    case gChatTypeDef::chat_send_message_gold:
      record.isKNotice(true);
      // Scrolls only to a new notice by the player. If it can't be told who wrote it, it doesn't
      // count as the player's own.
      record.isNeedScroll(source.newChatData().isTrue() &&
                          chatFunctions::getIsPlayerSelf(source.from()) == true);
      break;
    default:
      return;
  }
  record.kid(source.table["kid"]);
}

// ---- the line's writer

void setSender(ChatRecord& record, const ChatServerRecord& source) {
  const Table& from = source.table;
  record.isGM(from["isGM"].isTrue());
  record.isKing(from["isKing"].isTrue());
  record.isLegendKing(from["isLegendKing"].isTrue());
  record.isHegemon(from["isHegemon"].isTrue());
  // An empty answer means that it isn't known whether the player wrote the line. Its side then
  // stays as it was.
  if (auto isSelf = chatFunctions::getIsPlayerSelf(source.from())) {
    record.isSelf(*isSelf);
    chatDataParser::setSide(record, *isSelf);
  }
  record.playerId(source.from().num());
  record.imageId(from["imageId"].num());
  record.nickName(source.nickName().isNothing() ? i18n("mail_text_26") : source.nickName().text());
  record.npcId(from["npcId"]);
  // Has to follow the name and image above, because an NPC replaces both with its own.
  if (record.npcId().num() != 0) {
    record.nickName(chatFunctions::getNpcName(record.npcId()));
    record.imageId({});
    record.imgPlayer(chatFunctions::getNpcHead(record.npcId()));
  }
  record.vipLv(from["vip"]);
  record.isVip(from["vip"].num() != 0);
  record.alliance(from["allianceName"]);
  record.allianceId(from["allianceId"]);
  record.avatarUrl(from["avatar"]);
}

// Sets the bubble of messages that don't use their sender's bubble, such as red packets.
void setOwnBubble(ChatRecord& record, int contentType) {
  // Each later check overrides the earlier ones, so a system message that is also a kingdom notice
  // ends up with the horn bubble.
  if (record.isSysMsg()) record.bubbleId(gBubbleId::BUBBLE_ID_SYSTEM);
  if (record.dataType() == gChatDataType::dataType_red_packet) {
    RedPacketInfo packet = record.customData()["redPacketInfo"].table();
    record.bubbleId(packet.redEnvelopesType() == gRedEnvelopesType::RECHARGE_GOLD_GIFT
                        ? gBubbleId::BUBBLE_ID_SUPER_PACKET
                        : gBubbleId::BUBBLE_ID_RED_PACKET);
  }
  if (record.isKNotice()) record.bubbleId(gBubbleId::BUBBLE_ID_HORN);
  if (contentType == gChatTypeDef::chat_content_help_resurrect_solider)
    record.bubbleId(gBubbleId::BUBBLE_ID_REQ_RESURRECT_SOLIDER);
  if (contentType == gChatTypeDef::chat_content_troy_treasure)
    record.bubbleId(gBubbleId::BUBBLE_ID_TROY_TREASURE);
}

}  // namespace

// The result is empty only for an unknown page, which is also logged. isSDK matters just to the
// first four pages, and custom to the board and team messages.
std::optional<ChatRecord> chatDataParser::wrapChatData(int chatTypeUI, const Table& data,
                                                       bool isSDK, const Table& custom) {
  switch (chatTypeUI) {
    case gChatTypeUI::kingdom:
    case gChatTypeUI::alliance:
    case gChatTypeUI::area:
    case gChatTypeUI::camp:
      return wrapServerData(data, isSDK);
    case gChatTypeUI::mail:
      return wrapMailData(data);
    case gChatTypeUI::allianceMsg:
      return wrapAllianceMsgData(data, custom);
    case gChatTypeUI::chatRoom:
      return wrapChatRoomData(data);
    case gChatTypeUI::escortKingdom:
    case gChatTypeUI::escortAlliance:
      return wrapEscortMsg(data);
    case gChatTypeUI::teamMsg:
      return wrapTeamMsg(data, custom);
  }
  logError("wrapFunc should not be nil,chatTypeUI=" + std::to_string(chatTypeUI));
  return {};
}

Table chatDataParser::wrapServerDataArray(const Table& dataList, bool isSDK) {
  Table records;
  for (const Value& data : dataList.values()) records.push(wrapServerData(data.table(), isSDK));
  return records;
}

ChatRecord chatDataParser::wrapServerData(const ChatServerRecord& dataItem, bool isSDK) {
  Value content = dataItem.content();
  // Starts as a kingdom line. setChannel changes the type where the message belongs to the
  // alliance, area or camp.
  ChatRecord record = newRecord(gChatTypeUI::kingdom);
  // The number that the sender's client put into the content, by which a message can be matched
  // with the line shown while it was being sent.
  if (Value index = content["chatIndex"]; index.isTrue()) record.chatIndex(lineNumber(index));
  setChannel(record, dataItem);
  setContent(record, dataItem, content);
  // Has to come before parseChatContent, which fills these values into the text.
  escapeValues(content["values"]);

  // Needs the data type, so it can't move above setContent.
  record.isSysMsg(dataItem.sysType() != 0 || isSysMsgCustom(record.dataType()));
  record.sysType(dataItem.table["sysType"]);
  ContentText text = parseChatContent(dataItem, isSDK, record);
  record.content(text.text);
  if (text.plain) record.oriContent(*text.plain);

  setSender(record, dataItem);
  record.chatId(lineNumber(dataItem.msgID()));
  record.requestId(content["requestId"]);
  record.textType(content["textType"].integer());
  record.isReaded(dataItem.table["isReaded"].isTrue());
  record.serverMsg(dataItem.table);
  // Removes the server's translation. Messages are only translated when the player asks for it or
  // has turned on automatic translation.
  Table(dataItem.table).set("translation", {});
  record.isShowTranslate(false);
  setTime(record, dataItem.date());

  // Only a voice message from someone else can be unheard. If the server sends no status, it
  // counts as unread.
  bool isUnheard = record.dataType() == gChatDataType::dataType_audio &&
                   !record.isSelf().isTrue() &&
                   dataItem.status().num(gMsgStatus::UNREAD) == gMsgStatus::UNREAD;
  record.readStatus(isUnheard ? gChatReadStatus::unread : gChatReadStatus::normal);
  if (record.dataType() == gChatDataType::dataType_audio) {
    record.audioLen(record.customData()["audioLen"].num());
    record.audioId(record.customData()["audioId"]);
  }
  setDresses(record, dataItem.table, true);
  // Has to follow setDresses, since it replaces the sender's bubble for the kinds of message that
  // have their own.
  setOwnBubble(record, dataItem.contentType());
  finish(record);
  return record;
}
