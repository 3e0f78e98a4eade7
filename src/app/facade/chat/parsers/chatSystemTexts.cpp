// Sentences for the messages of the system in the kingdom and alliance chats.
#include <cmath>

#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/parsers/chatNoticeTexts.h"
#include "app/facade/chat/parsers/noticeValues.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/state/activities/circusTroupeRead.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/allianceWorks/allianceTreasureltCtrl.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/contests/placeNames.h"
#include "app/state/contests/remainsWarRead.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/overall/publicRead.h"
#include "app/state/world/kingPacksRead.h"
#include "app/state/world/worldMapDefine.h"

namespace {

using namespace gChatSysMsgType;

constexpr int kFirstMapWithoutKingdom = 9999;
constexpr int kRemainsBuilding = 2;

// ---- places

// Players count the map's tiles from 0.
std::string place(const Value& pos) {
  return i18n("common_text_4283_new_01", {{"x", pos["x"].num() - 1}, {"y", pos["y"].num() - 1}});
}

std::string mark(const Notice& n) {
  using namespace gAllianceMarkType;
  int flag = n.v["flag"].integer();
  std::string name = flag == attack    ? i18n("AllianceArea_text_80")
                     : flag == defence ? i18n("alliance_mark_002")
                     : flag == moon    ? i18n("AllianceArea_text_79")
                     : flag == star    ? i18n("alliance_mark_001")
                                       : "";
  std::string words = n.v["custom"].text();
  return i18n("alliance_mark_005",
              {{"name", name}, {"content", words.empty() ? " " : ":" + words + " "}}) +
         "(" + place(n.v["pos"]) + ")";
}

std::string sharedPlace(const Notice& n) {
  std::string name = chatFunctions::parseMapObjName(n.v);
  std::string where =
      n.v["mapId"].num() >= kFirstMapWithoutKingdom
          ? place(n.v)
          // With the letter that links look for.
          : i18n(gzym() ? "zym_common_text_4283_new_02" : "common_text_4283_new_02",
                 {{"k", n.v["mapId"]}, {"x", n.v["x"].num() - 1}, {"y", n.v["y"].num() - 1}});
  return name + "(" + where + ")";
}

Table atPlace(const Notice& n, Table params) {
  params.set("x", n.v["x"]);
  params.set("y", n.v["y"]);
  return params;
}
std::string allianceMine(const Notice& n) {
  return n.with(atPlace(
      n, {{"name", n.v["name"]}, {"superRes", allianceDesRead::getBuildName(n.v["superRes"])}}));
}
std::string roseGarden(const Notice& n) {
  return n.with(atPlace(n, {{"name", n.v["name"]},
                            {"superRes", i18n("RoseGarden_text_01", {{"lv", n.v["level"]}})}}));
}

// ---- rallies

std::string armies(const Notice& n) {
  return chatFunctions::parseArmyListDes(n.v["armyList"].table());
}

std::string bossRally(const Notice& n) {
  Table level{{"lv", n.v["lv"]}};
  std::string boss;
  if (n.v["bossType"].num() == gBossType::wildCattleRider) {
    boss = i18n(i18n(gzym() ? "bullrider_text_01" : "rebelarmy_text_01", level));
  } else {
    std::string key = worldMapDefine::getWorldBossName(n.v["bossType"]);
    boss = key.empty() ? "unDefined" : i18n(key);
  }
  return n.with({{"name", i18n("common_text_142")},
                 {"lv", n.v["lv"]},
                 {"bossName", boss},
                 {"army1", armies(n)}});
}

std::string attackedBuilding(const Table& v) {
  using namespace gMapObjTypeDef;
  Value type = v["buildType"], id = v["mapObjId"];
  switch (v["mapObjType"].integer()) {
    case mapObjTypeRemainsWar: {
      const Value building = askModule("remainsWarltCtrl", "getOneBuildInfoByType",
                                       {type.isNothing() ? Value(kRemainsBuilding) : type});
      return remainsWarRead::getBuildName(building["id"]);
    }
    case mapObjTypeAllianceBuild:  // named by its kind
      id = type;
      break;
    case mapObjTypeBattlefieldSite:
      if (type.isNothing()) return "unDefined";
  }
  const std::string name = placeName(v["mapObjType"], id, type);
  return name.empty() ? "unDefined" : name;
}

// ---- help between members

std::string help(const Notice& n, ChatRecord record) {
  Value reward = n.v["reward"][1];
  std::string item = publicRead::getName(reward["id"]);
  std::string count = " x" + reward["count"].text();
  auto params = [&](const std::string& shownReward) {
    return Table{{"union1", "[" + n.v["union1"].text() + "]"},
                 {"union2", "[" + n.v["union2"].text() + "]"},
                 {"name1", n.v["name1"]},
                 {"name2", n.v["name2"]},
                 {"reward", shownReward}};
  };
  record.contentSimple(i18n(n.text, params(item + count)));
  Color quality = publicRead::getQualityColor(reward["id"]);
  std::string styled =
      VornDWrapHtmlTagByStyle(item, Table{{"color", VornDRGB2HtmlColor(quality)}}) +
      VornDWrapHtmlTagByStyle(count, Table{{"color", "#481A06"}});
  Table named{{"color", "#972B00"}};
  return i18n_html(n.text, params(styled),
                   {{"union2", named},
                    {"name2", named},
                    {"reward", named},
                    {"__default", Table{{"color", "#190A00"}}}});
}

// ---- prisoners, gifts, events

std::string heroExecuted(const Notice& n) {
  std::string hero = heroRead::getHeroName(n.v["heroID"]);
  return n.with({{"name", taggedName(n, n.v["kid"])},
                 {"target", mailFunctions::getWrappedName(n.v["targetAbbr"], n.v["targetName"],
                                                          n.v["targetKid"])},
                 {"hero", hero.empty() ? "NA" : hero},
                 {"quality", heroRead::getHeroQuality2Word(n.v["quality"])}});
}

std::string memberGift(const Notice& n) {
  if (n.v["id"].isNothing()) return "undefined";
  return n.with({{"aalliance", n.v["aAbbr"].text()},
                 {"alord", n.v["aName"].text()},
                 {"balliance", n.v["bAbbr"].text()},
                 {"blord", n.v["bName"].text()},
                 {"giftName", i18n(kingPacksRead::getItem(n.v["id"]).name())}});
}

std::string circusTask(const Notice& n) {
  Value partner = circusTroupeRead::getCooprateTaskIdBySelfTaskId(n.v["taskId"]);
  return n.with({{"lordName", n.v["name"]}}) + "\n" +
         i18n("circus_text_19", {{"des1", taskDetailRead::getTaskDesDetail(n.v["taskId"])}}) +
         "\n" + i18n("circus_text_20", {{"des2", taskDetailRead::getTaskDesDetail(partner)}});
}

std::string season(const Notice& n) {
  Value info = n.v["seasonInfo"];
  return i18n("dragonbattle_text_103",
              {{"season", "S" + numberText(std::floor(info["season"].num(1)))},
               {"stage", remainsWarRead::getDanName(info["segment"])}});
}

std::string span(const Notice& n) {
  return n.with({{"beginTime", serverTimeText(n.v["beginTime"])},
                 {"endTime", serverTimeText(n.v["endTime"])}});
}

std::string unreadable(const Notice&) { return i18n("common_text_4425"); }

const NoticeText kSystemTexts[] = {
    {res_placement, allianceMine},
    {res_complete, allianceMine},
    {rose_garden_build_complete, roseGarden},
    {rose_garden_build_begin, roseGarden},
    {alliance_building_ask_for_help,
     [](const Notice& n) {
       return n.with({{"build", allianceDesRead::getBuildName(n.v["bid"])},
                      {"X", n.v["x"]},
                      {"Y", n.v["y"]}});
     }},
    {alliance_flag, mark},
    {map_pos, sharedPlace},
    {boss_rally, bossRally},
    {player_rally,
     [](const Notice& n) {
       return n.with({{"name", taggedName(n)}, {"army1", armies(n)}});
     }},
    {build_rally,
     [](const Notice& n) {
       return n.with({{"name", attackedBuilding(n.v)}, {"army1", armies(n)}});
     }},
    {seize_the_treasure,
     [](const Notice& n) {
       return n.with({{"item", itemName(n.v["item"])}, {"num", n.v["num"]}});
     }},
    {pet_upgrade_rank,
     [](const Notice& n) {
       return i18n("common_text_2964", {{"rank", n.v["rank"]}});
     }},
    {pet_reach_max_level, [](const Notice&) { return i18n("common_text_2965"); }},
    {pet_share, [](const Notice&) { return i18n("common_text_2966"); }},
    {hero_share, [](const Notice&) { return i18n("hero_text_103"); }},
    {remains_war_share_season_info, season},
    {pyramid_register_success, span},
    {pyramid_post_season_time, span},
    {share_voice_room,
     [](const Notice& n) {
       return i18n("common_text_3298", {{"roomName", n.v["roomName"]}});
     }},
    {alliance_treasure,
     [](const Notice& n) {
       return i18n(
           "allitreas_text_21",
           {{"name", allianceTreasureltCtrl::getTreasureName(n.v["teasureID"], n.v["quality"])}});
     }},
    {alliance_official_appoint,
     [](const Notice& n) {
       return i18n(
           "alliance_office_text_23",
           {{"name", n.v["name"]}, {"office", allianceDesRead::getOfficialName(n.v["official"])}});
     }},
    {alliance_player_gift, memberGift},
    {hero_prison_execute, heroExecuted},
    {alliance_beast_rally, unreadable},
    {alliance_beast_call, unreadable},
    {alliance_beast_trial, unreadable},
    {gChatSysMsgType::monsterfiesta_refresh,
     [](const Notice& n) {
       // The same words as in the notice to the kingdom.
       Table notice = n.content.table.copy();
       notice.set("kingdomMsgType", gSystemNoticeKingdomMsgTypeDef::monsterfiesta_refresh);
       return *chatNotices::kingdomText(notice);
     }},
    {dress_share,
     [](const Notice& n) {
       double dress = std::floor(n.v["ItemID"].num() / 10);
       return i18n("text_11", {{"text", nameFrom("castleSkinRead", "getName", dress)}});
     }},
    {beautiful_town_vote, [](const Notice&) { return i18n("Town_text_16"); }},
    {wish_askhelp, [](const Notice&) { return i18n("Town_text_84"); }},
    {circus_troupe, circusTask},
    {race_time,
     [](const Notice& n) {
       return i18n("SeaWarfare_text_18", {{"num", n.content.table["shareData"]["maxScore"]}});
     }},
};

}  // namespace

std::optional<std::string> chatNotices::systemText(const ChatContent& content, ChatRecord record) {
  Notice n(content);
  std::string kind = content.chatSysMsgType().text();
  if (kind == help_trainging || kind == help_wish) return help(n, record);
  for (const NoticeText& text : kSystemTexts)
    if (text.kind == kind) return text.build(n);
  if (n.text.empty()) return {};
  return n.with(n.v);
}
