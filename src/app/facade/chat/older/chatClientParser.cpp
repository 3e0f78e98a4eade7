/*
 * Builds the rows of the older chat from raw server tables. Each wrap function lets its namesake
 * in chatDataParser make a full record first, then `makePlain` strips the fields that these rows
 * don't use, and the rest is set again from the raw data. The text and the kind of a server line
 * are worked out here from the untouched `ChatServerRecord`; chatDataParser is asked only for the
 * cases that need no special wording. A text that can't be made becomes "Undefined", so a row
 * still has something to show.
 */
#include "app/facade/chat/older/chatClientParser.h"

#include "app/common/language/i18n.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/chat/parsers/noticeValues.h"
#include "app/state/allianceWorks/allianceRoseGardenltCtrl.h"
#include "app/state/chat/chatSkinRead.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/shop/rechargeRead.h"
#include "app/state/world/worldMapDefine.h"

using namespace gChatSysMsgType;
using chatDataParser::ReportRules;

namespace {

constexpr const char* kUndefined = "Undefined";

bool isOneOf(const Value& kind, std::initializer_list<std::string_view> kinds) {
  for (std::string_view k : kinds)
    if (kind == k) return true;
  return false;
}

// Removes the fields that the rows of the older chat don't use, and sets the sender's own bubble in
// place of the one that suits the theme.
void makePlain(ChatRecord& record, const Table& dresses) {
  // Comes before the loop, which clears `oriBubbleId`.
  record.bubbleId(record.oriBubbleId());
  for (const char* field :
       {"oriBubbleId", "showBubbleId", "nodeType", "chatChannel", "name", "direction", "bottomText",
        "htmlText", "text", "oriContent", "isNeedScroll", "isHegemon", "packetId", "emoticonId",
        "audioLen", "audioId"})
    record.table.set(field, {});
  // The callers pass a table with the keys `bubbleId` and `avatarFrameId`, whatever these are
  // called in their own data. With an empty table both fields stay unset.
  record.table.set("originBubbleId", dresses["bubbleId"]);
  record.table.set("originAvatarFrameId", dresses["avatarFrameId"]);
}

// ---- the kind of a line

struct Kind {
  // These defaults, a text without custom data, are also the answer for a content type that
  // `kindOf` doesn't list.
  int dataType = gChatDataType::dataType_text;
  Value customData = {};
};

// The custom data is normally the whole content, so that the row can read the details of the
// notice from it. A content without `chatSysMsgType` is an ordinary line and gets no custom data.
Kind kindOfText(const Value& content) {
  using namespace gChatDataType;
  Value kind = content["chatSysMsgType"];
  if (kind.isNothing()) return {};
  if (isOneOf(kind, {boss_rally, player_rally, build_rally})) return {dataType_rally, content};
  if (kind == groupbuy_good) return {dataType_groupbuy_good, content};
  if (isOneOf(kind, {pet_upgrade_rank, pet_reach_max_level, pet_share}))
    return {dataType_pet, content};
  // The one kind here whose custom data is just the `values` part and not the whole content.
  if (kind == share_voice_room) return {dataType_share_voice_room, content["values"]};
  if (isOneOf(kind, {legendking_enter_battle, legendking_war_begin}))
    return {dataType_lengendWar, content};
  if (kind == alliance_treasure) return {dataType_allianceTreasure, content};
  if (kind == pyramid_register_success) return {dataType_signup_pyramidwar_success, content};
  // A system message of some other kind is shown as text, but unlike an ordinary line it keeps its
  // content as custom data.
  return {dataType_text, content};
}

// `live` is the record that chatDataParser has made, `dataItem` the server's own data. Depending
// on the content type, the kind comes from one, the other or both.
Kind kindOf(const ChatRecord& live, const ChatServerRecord& dataItem) {
  switch (dataItem.contentType()) {
    case gChatTypeDef::chat_content_text:
      return kindOfText(dataItem.content());
    case gChatTypeDef::chat_content_expression:
      return {live.dataType(), live.customData()};
    case gChatTypeDef::chat_content_fightReport:
    case gChatTypeDef::chat_content_equip_create:
    case gChatTypeDef::chat_content_equip_share:
    case gChatTypeDef::chat_content_pyramid_share:
    case gChatTypeDef::chat_content_enlist_hero_share:
    case gChatTypeDef::chat_content_red_packet:
    case gChatTypeDef::chat_content_audio:
    case gChatTypeDef::chat_content_eliminateGame_share:
      // Takes over the data type found by chatDataParser, but pairs it with the raw content
      // instead of the custom data in `live`.
      return {live.dataType(), dataItem.content()};
  }
  return {};
}

// ---- texts

std::string rallyText(const Notice& n, const Value& kind) {
  if (kind == boss_rally) {
    // This gives a text key, which may be empty; the literal "unDefined" then takes the place of
    // the boss's name.
    std::string boss = worldMapDefine::getWorldBossName(n.v["bossType"]);
    return n.with({{"name", i18n("common_text_142")},
                   {"lv", n.v["lv"]},
                   {"bossName", boss.empty() ? "unDefined" : i18n(boss)}});
  }
  if (kind == player_rally) return n.with({{"name", taggedName(n)}});
  // The rest is for build_rally. The name keeps this value if `mapObjType` is none of those below.
  std::string name = "unDefined";
  switch (n.v["mapObjType"].integer()) {
    case gMapObjTypeDef::mapObjTypeBattery:
      name = i18n("common_text_840");
      break;
    case gMapObjTypeDef::mapObjTypeCastale:
      name = i18n("common_text_839");
      break;
    case gMapObjTypeDef::mapObjTypeLegendLord:
      name = i18n("common_text_4242");
      break;
    case gMapObjTypeDef::mapObjTypeFortress:
      name = i18n("common_text_2859");
      break;
    case gMapObjTypeDef::mapObjTypeBattlefieldSite:
      // A battlefield site without a `buildType` also keeps "unDefined".
      if (!n.v["buildType"].isNothing())
        name = worldMapDefine::getPyramidbuildingName(n.v["buildType"]);
      break;
  }
  return n.with({{"name", name}});
}

// Picks the wording by kind: rose garden and rally texts are put together here, the kinds in the
// longer list go to chatDataParser, and for others the message's own text is filled in with its
// values.
std::string systemText(const ChatContent& content) {
  Notice n(content);
  Value kind = content.chatSysMsgType();
  if (isOneOf(kind, {rose_garden_build_complete, rose_garden_build_begin})) {
    // The activity's name comes from the client's present state and not from the message, which
    // carries just the level, the name and the position.
    std::string activity = allianceRoseGardenltCtrl::getShowInfo().activityName();
    return n.with({{"name", n.v["name"]},
                   {"superRes", i18n("RoseGarden_text_01",
                                     {{"lv", n.v["level"]}, {"buildName", i18n(activity)}})},
                   {"x", n.v["x"]},
                   {"y", n.v["y"]}});
  }
  if (isOneOf(kind, {boss_rally, player_rally, build_rally})) return rallyText(n, kind);
  if (isOneOf(kind, {res_placement, res_complete, seize_the_treasure, pet_upgrade_rank,
                     pet_reach_max_level, pet_share, pyramid_register_success,
                     pyramid_post_season_time, share_voice_room, alliance_treasure}))
    return chatDataParser::readContentText(content, {}).value_or(kUndefined);
  return n.text.empty() ? kUndefined : n.with(n.v);
}

// The counterpart of `systemText` for notices that have a `kingdomMsgType`. Kinds that aren't
// handled here go to chatDataParser.
std::string noticeText(const ChatContent& content) {
  using namespace gSystemNoticeKingdomMsgTypeDef;
  Notice n(content);
  Value kind = content.kingdomMsgType();
  if (isOneOf(kind, {gSystemNoticeKingdomMsgTypeDef::monsterfiesta_refresh, hegemon_attack_build,
                     hegemon_first_kill, hegemon_new_king, hegemon_will_end_early,
                     hegemon_build_will_begin}))
    return n.with(n.v);
  if (kind == open_escort_buff_kingdom)
    return n.with({{"abbr", n.v["abbr"]}, {"time", serverTimeText(n.v["time"])}});
  if (kind == war_conquer_def) return n.with({{"name", taggedName(n)}});
  // The field is removed from a copy, since `content` wraps the caller's table, which must keep
  // it.
  ChatContent known(content.table.copy());
  known.table.set("sndKID", {});  // leaves out the kingdom of a player who sent flowers
  return chatDataParser::readContentText(known, {}).value_or(kUndefined);
}

}  // namespace

// A content that isn't a table is already the text. Otherwise `textType` decides, and whatever
// leaves the switch through a `break`, or matches no case, is read by chatDataParser.
std::string chatClientParser::parseChatContentText(const Value& content) {
  if (!content.isTable()) return content.text();
  ChatContent c(content);
  bool isNotice = !c.kingdomMsgType().isNothing(), isSystem = !c.chatSysMsgType().isNothing();
  switch (content["textType"].integer(-1)) {
    case gChatTextType::text_auto:
      return kUndefined;
    case gChatTextType::text_id:
      // Names the new lord of a castle without their kingdom.
      if (c.kingdomMsgType().text().starts_with("castle_occupy"))
        return i18n(c.text().text(), c.values().table());
      break;
    case gChatTextType::text_custom:
      // The notice is tested first, so a content with both message types is worded as a notice.
      if (isNotice) return noticeText(c);
      if (isSystem) return systemText(c);
      // With neither message type, the one custom text known here is that of an activity's red
      // packet; its gift name is looked up through `giftid`.
      if (RedPacketInfo(c.redPacketInfo()).redEnvelopesType() !=
          gRedEnvelopesType::RED_PACKAGE_ACTIVITY)
        return kUndefined;
      return i18n(
          "newyear_gift_des_09",
          {{"giftname",
            i18n(rechargeRead::getPageViewData(c.values()["giftid"])["activeName"].text())}});
  }
  return chatDataParser::readContentText(content, {}).value_or(kUndefined);
}

std::string chatClientParser::parseChatFightReport(const ChatServerRecord& dataItem) {
  // `chatData::parseChatContent` passes `ReportRules::OldStore` for the same content type, so
  // check both callers when changing the rules for reports.
  return chatDataParser::parseChatFightReport(dataItem, ReportRules::OldParser);
}

// Types with a layout of their own return from the switch; the others, such as text, expressions
// and red packets, are read by `parseChatContentText`. `isSDK` can add an ending to the text.
std::string chatClientParser::parseChatContent(const ChatServerRecord& dataItem, bool isSDK) {
  Value content = dataItem.content(), kind = content["chatSysMsgType"];
  switch (dataItem.contentType()) {
    case gChatTypeDef::chat_content_fightReport:
      return parseChatFightReport(dataItem);
    case gChatTypeDef::chat_content_audio:
      // Audio without a length can't be described, so it stops here.
      if (!content["audioLen"].isTrue()) return kUndefined;
      return chatDataParser::parseChatContent(dataItem, isSDK, {}).text;
    case gChatTypeDef::chat_content_enlist_hero_share:
      // A hero share is accepted as plain text or as a table with a `heroId`. It then takes the
      // same way as the shares below.
      if (!content.isText() && !content["heroId"].isTrue()) return kUndefined;
      [[fallthrough]];
    case gChatTypeDef::chat_content_equip_create:
    case gChatTypeDef::chat_content_equip_share:
    case gChatTypeDef::chat_content_pyramid_share:
    case gChatTypeDef::chat_content_eliminateGame_share:
      return chatDataParser::parseChatContent(dataItem, isSDK, {}).text;
  }
  std::string text = parseChatContentText(content);
  // The ending is added just for these kinds, and just here: the types that returned above have
  // passed `isSDK` on to chatDataParser or have no use for it.
  if (isSDK &&
      isOneOf(kind, {groupbuy_good, boss_rally, player_rally, build_rally, legendking_enter_battle,
                     pet_upgrade_rank, pet_reach_max_level, pet_share, share_voice_room,
                     alliance_treasure, pyramid_register_success}))
    text += chatDataParser::nativeEnd(content);
  return text;
}

// ---- records

Table chatClientParser::wrapServerDataArray(const Table& dataList, bool isSDK) {
  Table records;
  for (const Value& data : dataList.values()) records.push(wrapServerData(data.table(), isSDK));
  return records;
}

ChatRecord chatClientParser::wrapServerData(const ChatServerRecord& dataItem, bool isSDK) {
  const Table& from = dataItem.table;
  // `chatDataParser::wrapServerData` changes its input, so it gets a copy.
  ChatRecord record = chatDataParser::wrapServerData(from.deepCopy());
  // The bubble is chosen in steps, and a later one wins: the sender's dress or the normal bubble,
  // then the system bubble, then a red packet's own, then the horn. A red packet with a `sysType`
  // therefore keeps its own bubble, unless it is also a notice with the horn.
  int bubble = chatSkinRead::getBubbleIDByCid(from["bubbleId"].integer())
                   .value_or(int(gBubbleId::BUBBLE_ID_NORMAL));
  if (dataItem.sysType()) bubble = gBubbleId::BUBBLE_ID_SYSTEM;
  if (record.dataType() == gChatDataType::dataType_red_packet) bubble = record.oriBubbleId();
  if (record.isKNotice()) bubble = gBubbleId::BUBBLE_ID_HORN;
  // Stored in `oriBubbleId` because `makePlain` copies that field to `bubbleId` and then clears
  // it.
  record.oriBubbleId(bubble);
  makePlain(record, from);

  if (record.chatType() == gChatTypeUI::alliance) {
    record.alv(from["alv"]);
    record.aOfficer(from["aOfficer"]);
  } else if (record.chatType() != gChatTypeUI::kingdom) {
    // The older chat has no area and camp chats.
    record.chatType(gChatTypeUI::kingdom);
    record.kid({});
  }
  // `kindOf` reads the data type and custom data that chatDataParser left in `record`, so it must
  // run before they are overwritten.
  Kind kind = kindOf(record, dataItem);
  record.dataType(kind.dataType);
  record.customData(kind.customData);
  record.content(parseChatContent(dataItem, isSDK));
  record.isSysMsg(dataItem.sysType() != 0);
  record.playerId(dataItem.from());
  record.imageId(from["imageId"]);
  record.table.set("nickName", dataItem.nickName());
  record.npcId({});
  record.imgPlayer({});
  // Keeps the server's own table, not the changed copy. `chatData::refreshReadStatus` later reads
  // the `status` of a voice message from it.
  record.serverMsg(from);
  record.translation(from["translation"]);
  // Comes last, when the content and the translation are in the record that it is given.
  record.isShowTranslate(chatDataParser::markTranslation(record));
  return record;
}

// The sender's dresses lie deeper in a mail than in a chat message, under `property` and `data`.
ChatRecord chatClientParser::wrapMailData(const Table& mail) {
  ChatRecord record = chatDataParser::wrapMailData(mail);
  makePlain(record, mail["property"]["data"].table());
  record.table.set("customProperty", {});
  record.kid({});
  if (record.isSelf().isTrue()) {
    // The player's own mail shows their present VIP level and state, not those from the time of
    // sending.
    record.vipLv(module<vipCtrl>().getCurrentVipLv());
    record.isVip(module<vipCtrl>().isCurrentVipActived());
  } else {
    // For another sender the field is removed rather than set to false; readers must treat a
    // missing value as "not self".
    record.isSelf({});
  }
  return record;
}

ChatRecord chatClientParser::wrapAllianceMsgData(const Table& entry, AllianceId targetAllianceId) {
  ChatRecord record = chatDataParser::wrapAllianceMsgData(entry, {{"target", targetAllianceId}});
  // An entry whose `aid` is the alliance being viewed gets no original dresses; one from another
  // alliance brings them along.
  bool isOwnBoard = entry["aid"].num() == targetAllianceId.num();
  makePlain(record, isOwnBoard ? Table()
                               : Table{{"bubbleId", entry["originBubbleId"]},
                                       {"avatarFrameId", entry["originAvatarFrameId"]}});
  // Each entry gets the same id, so `chatId` can't tell these rows apart. The date rows below do
  // likewise.
  record.chatId(1);
  return record;
}

ChatRecord chatClientParser::wrapChatRoomData(const Table& message) {
  ChatRecord record = chatDataParser::wrapChatRoomData(message);
  Value data = message["data"], user = message["user"];
  // This one field decides for both dresses: if it is there, the bubble and the avatar frame are
  // both taken from `data`, otherwise both from `user`.
  bool hasOrigin = !data["originBubbleId"].isNothing();
  makePlain(record,
            {{"bubbleId", hasOrigin ? data["originBubbleId"] : user["bubbleId"]},
             {"avatarFrameId", hasOrigin ? data["originAvatarFrameId"] : user["avatarFrameId"]}});
  record.table.set("customProperty", {});
  // A line about an operation in the room keeps the bubble that `makePlain` has set.
  if (record.dataType() == gChatDataType::dataType_chatroom_sys_op) return record;
  // These are already the ids of pictures, not of dresses: the sender's client has looked them up.
  record.bubbleId(data["bubbleId"].integer());
  record.avatarFrameId(data["avatarFrameId"].integer());
  record.headWearId(data["headWearId"].integer());
  return record;
}

ChatRecord chatClientParser::wrapDateData(const ChatRecord& source) {
  ChatRecord record = chatDataParser::wrapDateData(source);
  record.table.set("nodeType", {});
  record.chatId(1);
  return record;
}
