#include "app/facade/chat/parsers/chatDataParser.h"

#include "app/common/language/i18n.h"
#include "app/common/strings/htmlEscape.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/base/log.h"

namespace {

constexpr int kEmoticonSide = 118;
constexpr int kWildBoss = 6;  // rallies against it are shown at a level of their own
constexpr int kWildBossLevel = 2;

// ---- what a line holds

int dataTypeOf(int contentType) {
  switch (contentType) {
    case gChatTypeDef::chat_content_fightReport:
      return gChatDataType::dataType_fightReport;
    case gChatTypeDef::chat_content_equip_create:
      return gChatDataType::dataType_equip_create;
    case gChatTypeDef::chat_content_equip_share:
      return gChatDataType::dataType_equip_share;
    case gChatTypeDef::chat_content_pyramid_share:
      return gChatDataType::dataType_pyramid_share;
    case gChatTypeDef::chat_content_enlist_hero_share:
      return gChatDataType::dataType_chat_content_enlist_hero_share;
    case gChatTypeDef::chat_content_red_packet:
      return gChatDataType::dataType_red_packet;
    case gChatTypeDef::chat_content_audio:
      return gChatDataType::dataType_audio;
    case gChatTypeDef::chat_content_eliminateGame_share:
      return gChatDataType::dataType_eliminateGame_share;
    case gChatTypeDef::chat_content_devil_valley_team:
      return gChatDataType::dataType_devil_valley_team;
    case gChatTypeDef::chat_content_devil_valley_battle:
      return gChatDataType::dataType_devil_valley_battle;
    case gChatTypeDef::chat_content_help_resurrect_solider:
      return gChatDataType::dataType_help_resurrect_solider;
    case gChatTypeDef::chat_content_troy_treasure:
      return gChatDataType::dataType_troy_treasure;
    case gChatTypeDef::chat_content_alliance_team_attr:
      return gChatDataType::dataType_alliance_team_attr;
    case gChatTypeDef::chat_content_share_city_layout:
      return gChatDataType::dataType_city_layout;
  }
  return gChatDataType::dataType_text;
}

// A text that is a message of the system: which one, and what of it the line keeps.
enum class Keeps { Content, Values, Nothing };
struct SystemKind {
  std::string_view chatSysMsgType;
  int dataType;
  Keeps keeps = Keeps::Content;
};
constexpr SystemKind kSystemKinds[] = {
    {gChatSysMsgType::boss_rally, gChatDataType::dataType_rally},
    {gChatSysMsgType::player_rally, gChatDataType::dataType_rally},
    {gChatSysMsgType::build_rally, gChatDataType::dataType_rally},
    {gChatSysMsgType::groupbuy_good, gChatDataType::dataType_groupbuy_good},
    {gChatSysMsgType::pet_upgrade_rank, gChatDataType::dataType_pet},
    {gChatSysMsgType::pet_reach_max_level, gChatDataType::dataType_pet},
    {gChatSysMsgType::pet_share, gChatDataType::dataType_pet},
    {gChatSysMsgType::hero_share, gChatDataType::dataType_hero_share},
    {gChatSysMsgType::share_voice_room, gChatDataType::dataType_share_voice_room, Keeps::Values},
    {gChatSysMsgType::legendking_enter_battle, gChatDataType::dataType_lengendWar},
    {gChatSysMsgType::legendking_war_begin, gChatDataType::dataType_lengendWar},
    {gChatSysMsgType::hegemon_enter_battle, gChatDataType::dataType_hegemonWar},
    {gChatSysMsgType::hegemon_war_begin, gChatDataType::dataType_hegemonWar},
    {gChatSysMsgType::alliance_treasure, gChatDataType::dataType_allianceTreasure},
    {gChatSysMsgType::pyramid_register_success, gChatDataType::dataType_signup_pyramidwar_success},
    {gChatSysMsgType::alliance_official_appoint, gChatDataType::dataType_allianceOfficial},
    {gChatSysMsgType::worldcup_puzzle, gChatDataType::dataType_worldcup_puzzle, Keeps::Nothing},
    {gChatSysMsgType::alliance_beast_rally, gChatDataType::dataType_alliance_beast_rally},
    {gChatSysMsgType::alliance_beast_call, gChatDataType::dataType_alliance_beast_call},
    {gChatSysMsgType::alliance_beast_trial, gChatDataType::dataType_alliance_beast_trial},
    {gChatSysMsgType::remains_war_team_invite, gChatDataType::dataType_remains_war_team_invite},
    {gChatSysMsgType::solomonKey_reward, gChatDataType::dataType_solomonKey_reward},
    {gChatSysMsgType::remains_war_share_settle_info,
     gChatDataType::dataType_remains_war_share_settle_info},
    {gChatSysMsgType::remains_war_share_season_info,
     gChatDataType::dataType_remains_war_share_season_info},
    {gChatSysMsgType::dress_share, gChatDataType::dataType_dress_share, Keeps::Nothing},
    {gChatSysMsgType::circus_troupe, gChatDataType::dataType_circus_troupe},
    {gChatSysMsgType::beautiful_town_vote, gChatDataType::dataType_beauty_town, Keeps::Nothing},
    {gChatSysMsgType::wish_askhelp, gChatDataType::dataType_wish_askhelp, Keeps::Nothing},
    {gChatSysMsgType::race_time, gChatDataType::dataType_race_time},
};

void setText(ChatRecord& record, const Value& content) {
  if (content["alliance"].isTrue()) {
    record.dataType(gChatDataType::dataType_invite_time);
    record.customData(content);
  }
  Value kind = content["chatSysMsgType"];
  if (kind.isNothing()) return;
  for (const SystemKind& known : kSystemKinds) {
    if (!(kind == known.chatSysMsgType)) continue;
    record.dataType(known.dataType);
    if (known.keeps == Keeps::Content) record.customData(content);
    if (known.keeps == Keeps::Values) record.customData(content["values"]);
    if (kind == gChatSysMsgType::boss_rally && content["values"]["bossType"].num() == kWildBoss)
      content["values"].table().set("lv", kWildBossLevel);
    return;
  }
  record.customData(content);
}

void setEmoticon(ChatRecord& record, const Value& content) {
  record.dataType(gChatDataType::dataType_emotion);
  if (content.isNothing()) return;
  auto orElse = [](const Value& value, const Value& fallback) {
    return value.isTrue() ? value : fallback;
  };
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
    setText(record, content);
  } else if (int dataType = dataTypeOf(type)) {
    record.dataType(dataType);
    record.customData(content);
  }
  if (content["kingdomMsgType"] == gSystemNoticeKingdomMsgTypeDef::open_escort_buff_alliance)
    record.dataType(gChatDataType::dataType_open_escort_buff_alliance);
}

// Players' names and words fill the texts of notices, which may be markup.
void escapeValues(const Value& values) {
  if (!values.isTable()) return;
  Table table = values.table();
  for (auto [key, value] : table)
    if (value.isText()) table.set(key, VornDHtmlEscape(value.view()));
}

// ---- where it was said

void setChannel(ChatRecord& record, const ChatServerRecord& source) {
  switch (source.chatType()) {
    case gChatTypeDef::chat_alliance_message:
    case gChatTypeDef::chat_alliance_type:
      record.chatType(gChatTypeUI::alliance);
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
      break;
    case gChatTypeDef::chat_send_message_prop:
    case gChatTypeDef::chat_send_message_gold:
      record.isKNotice(true);
      record.isNeedScroll(source.newChatData().isTrue() &&
                          chatFunctions::getIsPlayerSelf(source.from()) == true);
      break;
    default:
      return;
  }
  record.kid(source.table["kid"]);
}

// ---- who said it

void setSender(ChatRecord& record, const ChatServerRecord& source) {
  const Table& from = source.table;
  record.isGM(from["isGM"].isTrue());
  record.isKing(from["isKing"].isTrue());
  record.isLegendKing(from["isLegendKing"].isTrue());
  record.isHegemon(from["isHegemon"].isTrue());
  if (auto isSelf = chatFunctions::getIsPlayerSelf(source.from())) {
    record.isSelf(*isSelf);
    chatDataParser::setSide(record, *isSelf);
  }
  record.playerId(source.from().num());
  record.imageId(from["imageId"].num());
  record.nickName(source.nickName().isNothing() ? i18n("mail_text_26") : source.nickName().text());
  record.npcId(from["npcId"]);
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

// The bubbles that some lines have whatever their sender wears.
void setOwnBubble(ChatRecord& record, int contentType) {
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
  ChatRecord record = newRecord(gChatTypeUI::kingdom);
  if (Value index = content["chatIndex"]; index.isTrue()) record.chatIndex(lineNumber(index));
  setChannel(record, dataItem);
  setContent(record, dataItem, content);
  escapeValues(content["values"]);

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
  // Here a translation only comes when the player, or his settings, ask for it.
  Table(dataItem.table).set("translation", {});
  record.isShowTranslate(false);
  setTime(record, dataItem.date());

  bool isUnheard = record.dataType() == gChatDataType::dataType_audio &&
                   !record.isSelf().isTrue() &&
                   dataItem.status().num(gMsgStatus::UNREAD) == gMsgStatus::UNREAD;
  record.readStatus(isUnheard ? gChatReadStatus::unread : gChatReadStatus::normal);
  if (record.dataType() == gChatDataType::dataType_audio) {
    record.audioLen(record.customData()["audioLen"].num());
    record.audioId(record.customData()["audioId"]);
  }
  setDresses(record, dataItem.table, true);
  setOwnBubble(record, dataItem.contentType());
  finish(record);
  return record;
}
