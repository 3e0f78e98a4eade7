// Cards of wars: rallies, reports, calls to the battlefields.
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/battle/mailReports.h"
#include "app/facade/chat/cards/cardOpening.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/world/navigation.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/hegemonRead.h"
#include "app/state/contests/placeNames.h"
#include "app/state/contests/remainsWarRead.h"
#include "app/state/world/worldMapDefine.h"

using namespace cardOpening;
using namespace gChatDataType;
using namespace gChatSysMsgType;

namespace {

// The type of building that `attackedBuilding` asks for when a message about the remains carries
// none.
constexpr int kRemainsBuilding = 2;

// ---- rallies

std::string armies(const Notice& n) {
  // Turns the message's list of armies into the text that the three rally messages insert as
  // `army1`.
  return chatFunctions::parseArmyListDes(n.v["armyList"].table());
}

std::string bossRally(const Notice& n) {
  Table level{{"lv", n.v["lv"]}};
  std::string boss;
  // The wild cattle rider has a text of its own, whose key depends on the edition. Other bosses
  // get their key from the map's definitions, and a boss without a key is shown as "unDefined", so
  // the message still has a name in it.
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
  // Object types without a case below leave the switch with both values unchanged and are named by
  // `placeName`.
  Value type = v["buildType"], id = v["mapObjId"];
  switch (v["mapObjType"].integer()) {
    case mapObjTypeRemainsWar: {
      // The module is asked by type, and the name is then read by the ID of the building it
      // returns. A message without `buildType` asks for type 2.
      const Value building = askModule("remainsWarltCtrl", "getOneBuildInfoByType",
                                       {type.isNothing() ? Value(kRemainsBuilding) : type});
      return remainsWarRead::getBuildName(building["id"].integer());
    }
    case mapObjTypeAllianceBuild:  // `placeName` needs the kind of building as its id
      id = type;
      break;
    case mapObjTypeBattlefieldSite:
      // A site can't be named without its type, so this returns early. With a type it goes on to
      // `placeName` like the other objects.
      if (type.isNothing()) return "unDefined";
  }
  const std::string name = placeName(v["mapObjType"], id, type);
  // An empty name would leave a gap in the rally's text, so it is replaced here too.
  return name.empty() ? "unDefined" : name;
}

std::string playerRally(const Notice& n) {
  return n.with({{"name", taggedName(n)}, {"army1", armies(n)}});
}

std::string buildRally(const Notice& n) {
  return n.with({{"name", attackedBuilding(n.v)}, {"army1", armies(n)}});
}

// The three kinds of rally differ in their text alone: one handler opens them all.
const FeatureEntry<ChatCard> rally({.dataType = dataType_rally,
                                    .open = onMenuCommonView_rally,
                                    .messages = {{boss_rally, bossRally},
                                                 {player_rally, playerRally},
                                                 {build_rally, buildRally}}});

// ---- reports

void onMenuCommonView_fightReport(const SharedCard& s) {
  Value mid = s.card["mid"];
  // The mail ID is tested first, so a card without one stops before `isSealed` is called.
  if (mid.isNothing() || isSealed(s)) return;
  // The report isn't in the card. It is requested by its mail ID and the player of the chat
  // record.
  mailFunctions::doRequestMailReport(mid, false, s.record.playerId());
}
const FeatureEntry<ChatCard> report({.dataType = dataType_fightReport,
                                     .open = onMenuCommonView_fightReport});

// ---- the pyramid

void onMenuCommonView_pyramid_share(const SharedCard&) {
  // A castle exactly at the limit gets in. The tip names the same constant as the check, so the
  // two can't drift apart.
  if (gGetCastleLv() < CASTLE_LV8_LIMITED)
    return tip("building_unlock_building",
               {{"lv", CASTLE_LV8_LIMITED}, {"building", i18n("common_text_1138")}});
  openPanel("pyramidView");
}
const FeatureEntry<ChatCard> pyramid({.dataType = dataType_pyramid_share,
                                      .open = onMenuCommonView_pyramid_share,
                                      .needs = "pyramidView"});

void onMenuCommonView_pyramidwar(const SharedCard&) {
  auto hub = VornDCreatePanel("battleActivityMain");
  // The hub gets its list before `initData`, switches to the pyramid battle after it and is shown
  // last, so that battle is what the player sees first.
  hub->call("setDataList", {askModule("battleActivityListModule", "getBattleActivityDataList")});
  hub->initData({});
  hub->call("switchToPyramidBattle");
  hub->show();
}
const FeatureEntry<ChatCard> pyramidWar({.dataType = dataType_signup_pyramidwar_success,
                                         .open = onMenuCommonView_pyramidwar,
                                         .messages = {{pyramid_register_success, spanText}}});

// ---- the legend's kingdom

void jumpToLegendKingdom(const char* handler, const Value& point) {
  // The point is captured by copy, so the function stays valid even if it runs after the caller
  // has returned. The panels are closed inside it, together with the move to the map, and not at
  // the moment of the tap.
  jump(handler, [point] {
    VornDRemoveAllPanelFromManager();
    VornDGotoWorldMapPoint(point, false, worldMapDefine::LEGENDLORD_KINGDOM_ID);
  });
}

void onMenuCommonView_lengendWar(const SharedCard&) {
  // This card leads to a fixed point, (150, 150), whatever its values are. The card of the hegemon
  // war looks its point up instead.
  jumpToLegendKingdom("onMenuCommonView_lengendWar", Table{{"x", 150}, {"y", 150}});
}
const FeatureEntry<ChatCard> legendWar({.dataType = dataType_lengendWar,
                                        .open = onMenuCommonView_lengendWar,
                                        .messages = {{legendking_enter_battle},
                                                     {legendking_war_begin}}});

void onMenuCommonView_hegemonWar(const SharedCard& s) {
  // The point depends on the kind of sub-map in the card and is worked out before `jump` is
  // called.
  jumpToLegendKingdom("onMenuCommonView_hegemonWar",
                      hegemonRead::getBuildCoordinateByType(s.values["subMapType"].integer()));
}
const FeatureEntry<ChatCard> hegemonWar({.dataType = dataType_hegemonWar,
                                         .open = onMenuCommonView_hegemonWar,
                                         .messages = {{hegemon_enter_battle},
                                                      {hegemon_war_begin}}});

// ---- escorts

void onMenuCommonView_open_escort_buff_alliance(const SharedCard&) {
  jump("onMenuCommonView_open_escort_buff_alliance", [] {
    // The closing of the panels is handed over as a callback, so `GotoEscort` decides when it
    // happens, unlike in `jumpToLegendKingdom`, which closes them itself. The comma expression is
    // there because the callback has to return a `Value`.
    Value closeAll([](const Args&) { return VornDRemoveAllPanelFromManager(), Value(); });
    askModule("worldMapFunction", "GotoEscort", {closeAll});
  });
}
const FeatureEntry<ChatCard> escort({.dataType = dataType_open_escort_buff_alliance,
                                     .open = onMenuCommonView_open_escort_buff_alliance});

// ---- the remains

void onMenuCommonView_remains_war_team_invite(const SharedCard& s) {
  askIfThere("remainsWarUtil", "doAllianceInvite", {s.values, true});
}
// `needs` takes either the name of a panel, as for the pyramid, or a module and its function
// joined by a dot. The latter has to match the names that the handler passes to `askIfThere`.
const FeatureEntry<ChatCard> remainsTeam({.dataType = dataType_remains_war_team_invite,
                                          .open = onMenuCommonView_remains_war_team_invite,
                                          .messages = {{remains_war_team_invite}},
                                          .needs = "remainsWarUtil.doAllianceInvite"});

void onMenuCommonView_remains_war_share_settle_info(const SharedCard& s) {
  // This function gets the whole card, whereas the invitation above gets the card's values.
  askIfThere("remainsWarUtil", "doOpenShareSettleInfo", {s.card});
}
const FeatureEntry<ChatCard> remainsResult({.dataType = dataType_remains_war_share_settle_info,
                                            .open = onMenuCommonView_remains_war_share_settle_info,
                                            .messages = {{remains_war_share_settle_info}},
                                            .needs = "remainsWarUtil.doOpenShareSettleInfo"});

std::string season(const Notice& n) {
  Value info = n.v["seasonInfo"];
  // The season's number is rounded down before it becomes text, so 3 is shown as "S3", and a
  // missing one falls back to 1 and gives "S1". The stage is the name that belongs to the segment.
  return i18n("dragonbattle_text_103",
              {{"season", "S" + numberText(std::floor(info["season"].num(1)))},
               {"stage", remainsWarRead::getDanName(info["segment"].integer())}});
}

void onMenuCommonView_remains_war_share_season_info(const SharedCard& s) {
  // Besides the card, this function gets the server's message, which the function for a single
  // result doesn't.
  askIfThere("remainsWarUtil", "doOpenShareSeasonInfo", {s.card, s.record.serverMsg()});
}
const FeatureEntry<ChatCard> remainsSeason({.dataType = dataType_remains_war_share_season_info,
                                            .open = onMenuCommonView_remains_war_share_season_info,
                                            .messages = {{remains_war_share_season_info, season}},
                                            .needs = "remainsWarUtil.doOpenShareSeasonInfo"});

// ---- the devil valley

void onMenuCommonView_devil_valley_team(const SharedCard& s) {
  // The handler checks nothing itself. It passes the whole card and the key of a text to
  // `openValleyTeam`.
  openValleyTeam(s.card, "devilvalley_new_text_16");
}
const FeatureEntry<ChatCard> valleyTeam({.dataType = dataType_devil_valley_team,
                                         .open = onMenuCommonView_devil_valley_team,
                                         .needs = "devilValleyCtrl.sendReqJoinTeam"});

}  // namespace
