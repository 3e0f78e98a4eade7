// The text of a message, by the type of its content.
#include "app/common/language/i18n.h"
#include "app/common/strings/htmlEscape.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/facade/chat/parsers/chatNoticeTexts.h"
#include "app/state/alliance/allianceLimitTeamAttrCtrl.h"
#include "app/state/base/configTable.h"
#include "app/state/chat/chatDesRead.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/heroes/petDesRead.h"
#include "app/state/items/equipDesRead.h"
#include "app/state/overall/textParser.h"
#include "app/state/schedule/activityTimeRead.h"

using namespace gChatTypeDef;

namespace {

const ConfigTable devilvalleyMessages("devilvalley_message");

// What the reader sees for content that can't be read. In parseChatContent, each case that breaks
// instead of returning ends here.
std::string unreadable() { return i18n("common_text_4425"); }

// The text of a share that looks like a system message. The key comes from the sender's client, so
// it may be no text key at all; it is then shown as it is.
std::string sharedText(const Value& key, const Table& params = {}) {
  // Words that are no known key come from another player, so they are escaped before a row can
  // take them for markup.
  return i18n.has(key.view()) ? i18n(key.view(), params) : VornDHtmlEscape(key.text());
}

std::string teamAttrText(const Value& content) {
  // A default team is named by its id on this client. Any other team brings its name as text.
  Value values = content["values"];
  std::string team =
      values["isDefault"].isTrue()
          ? module<allianceLimitTeamAttrCtrl>().getTeamName(values["teamId"].integer(), true).name
          : values["teamName"].text();
  // An army type that isn't in the table falls back to the lowest id of the infantry, so
  // eArmyIdRange needs an entry for that class.
  const int* army = gHightLvArmyId.find(values["armyType"].integer());
  int id = army ? *army : eArmyIdRange.find(gArmyClass::infantry)->min;
  return sharedText(content["text"], {{"string", team}, {"army", armyDesRead::getName(id)}});
}

std::string equipmentPiece(const Value& content) {
  Table color = equipDesRead::getAttrColor(content["qly"]);
  return chatDataParser::wrapRichText(equipDesRead::getName(content["eid"]),
                                      Table::list({color["r"], color["g"], color["b"]}), true);
}

}  // namespace

// Builds the piece that follows the text of a message when isSDK is set: a label for the action or
// the name of the pet or hero that was shared. A message of no listed kind gets an empty string,
// so the caller can append the result without a check.
std::string chatDataParser::nativeEnd(const Value& content) {
  using namespace gChatSysMsgType;
  Value kind = content["chatSysMsgType"], values = content["values"];
  auto isOneOf = [&](std::initializer_list<std::string_view> kinds) {
    for (std::string_view k : kinds)
      if (kind == k) return true;
    return false;
  };
  auto action = [](std::string_view key) { return chatDataParser::actionPiece(i18n(key)); };
  std::string end;
  if (isOneOf({groupbuy_good, worldcup_puzzle})) end = action("common_text_1484");
  if (isOneOf({boss_rally, player_rally, build_rally, legendking_enter_battle, hegemon_enter_battle,
               alliance_treasure, alliance_beast_rally, alliance_beast_call, alliance_beast_trial}))
    end = action("common_text_477");
  if (kind == pyramid_register_success) end = "\n" + action("common_text_477");
  if (isOneOf({pet_upgrade_rank, pet_reach_max_level, pet_share}))
    end = chatDataParser::actionPiece(petDesRead::getName(values["petid"]));
  if (kind == hero_share)
    end = chatDataParser::actionPiece(heroRead::getHeroName(values["heroID"]));
  if (kind == share_voice_room) end = action("common_text_068");
  if (kind == remains_war_team_invite) end = action("remains_btn_05");
  if (isOneOf({remains_war_share_settle_info, remains_war_share_season_info}))
    end = action("common_text_829");
  // Adds to the end instead of replacing it, because this looks at kingdomMsgType while the lines
  // above look at chatSysMsgType.
  if (content["kingdomMsgType"] == gSystemNoticeKingdomMsgTypeDef::open_escort_buff_alliance)
    end += action("common_text_477");
  return end;
}

// Chooses the text by content type. With isSDK set, many types get an extra piece at the end. A
// case returns its text or, when the content lacks what it needs, breaks to the common text for
// unreadable messages.
chatDataParser::ContentText chatDataParser::parseChatContent(const ChatServerRecord& dataItem,
                                                             bool isSDK, ChatRecord record) {
  Value content = dataItem.content();
  auto withAction = [&](std::string text, std::string_view key) {
    return ContentText{isSDK ? text + actionPiece(i18n(key)) : text};
  };
  switch (dataItem.contentType()) {
    case chat_content_fightReport:
      return {parseChatFightReport(dataItem)};
    case chat_content_equip_create:
      return {i18n("common_text_1284") + (isSDK ? equipmentPiece(content) : "")};
    case chat_content_enlist_hero_share:
      // A plain text is taken as the finished sentence. Only a table needs its hero's name filled
      // in.
      if (content.isText()) return {content.text()};
      if (!content["heroId"].isTrue()) break;
      return {i18n("hero_drawcard_des_10", {{"name", heroRead::getHeroName(content["heroId"])}})};
    case chat_content_equip_share:
      return {"i share a equip!"};
    case chat_content_pyramid_share:
      return withAction(parsePyramidShare(dataItem), "common_text_1484");
    case chat_content_audio:
      if (!content["audioLen"].isTrue()) break;
      // A recording with an audioLen of 7 reads 7''. A missing length counts as unreadable.
      return {content["audioLen"].text() + "''"};
    case chat_content_eliminateGame_share:
      return withAction(parseEliminateGameShare(dataItem), "common_text_1484");
    case chat_content_devil_valley_team: {
      // Kept whole instead of going through withAction, which builds its result from the text
      // alone and would lose the plain version that wrapServerData stores as oriContent.
      ContentText invitation = parseDevilValleyShare(dataItem);
      if (isSDK) invitation.text += actionPiece(i18n("common_text_1484"));
      return invitation;
    }
    case chat_content_devil_valley_battle: {
      const Value message = devilvalleyMessages.value(content["message"], "message");
      // Both conditions have to hold: the message is a number, and the table has a text key for
      // it. Otherwise the reader sees the unreadable text.
      if (!content["message"].isNumber() || message.isNothing()) break;
      return {i18n(message.text())};
    }
    case chat_content_help_resurrect_solider:
      // Here and in the next two cases only missing content is refused.
      if (content.isNothing()) break;
      return {i18n(
          "revive_text_03",
          {{"activityName", i18n(activityTimeRead::getActivityNameByID(content["actId"].num()))}})};
    case chat_content_alliance_team_attr:
      if (content.isNothing()) break;
      return {teamAttrText(content)};
    case chat_content_share_city_layout:
      if (content.isNothing()) break;
      return {sharedText(content["text"])};
    default:
      // Ordinary text and system messages end up here, as does any type without a case. The record
      // is handed on for texts that need more than the content.
      return {parseChatContentText(content, false, record) + (isSDK ? nativeEnd(content) : "")};
  }
  return {unreadable()};
}

std::string chatDataParser::parseChatContentText(const Value& content, bool forMarquee,
                                                 ChatRecord record) {
  int textType = content["textType"].integer(-1);
  bool isNotice = !content["kingdomMsgType"].isNothing();
  // A marquee gets an empty string for kingdom notices of these two text types. Notices with the
  // automatic or plain type still return their text.
  if (forMarquee && isNotice &&
      (textType == gChatTextType::text_id || textType == gChatTextType::text_custom))
    return {};
  // Only a missing result is replaced. An empty text that was really in the message stays empty.
  return readContentText(content, record).value_or(unreadable());
}

std::optional<std::string> chatDataParser::readContentText(const Value& content,
                                                           ChatRecord record) {
  // Some messages are bare text without a table around it, and that text is the result.
  if (!content.isTable()) return content.text();
  Value notice = content["kingdomMsgType"], kind = content["chatSysMsgType"];
  // A missing textType reads as -1, which matches no case, so the result is empty and the caller
  // shows the unreadable text.
  switch (content["textType"].integer(-1)) {
    case gChatTextType::text_auto: {
      // A kingdom notice goes before a system message if the content names both. If the
      // configuration has no row for the kind, the result is empty instead of a broken sentence.
      auto cfg = !notice.isNothing() ? chatDesRead::getChatNoticeCfg(notice)
                                     : chatDesRead::getChatSysCfg(kind);
      if (!cfg) return {};
      return i18n(cfg->des(), textParser::parseValues(content["values"].table()));
    }
    case gChatTextType::text_plain:
      return content["text"].text();
    case gChatTextType::text_id:
      return chatNotices::textOfKey(content);
    case gChatTextType::text_custom:
      // The order decides: first a kingdom notice, then a system message. Custom content that
      // names neither is read as a red packet.
      if (!notice.isNothing()) return chatNotices::kingdomText(content);
      if (!kind.isNothing()) return chatNotices::systemText(content, record);
      return chatNotices::redPacketText(content);
  }
  return {};
}
