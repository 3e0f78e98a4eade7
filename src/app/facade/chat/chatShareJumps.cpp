// What opens behind the cards that players and the server share into a chat.
#include <cmath>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatMenuHandlerMgr.h"
#include "app/facade/chat/sdk/VoiceChatSDKManager.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/city/cityVisits.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/players/playerFacts.h"
#include "app/facade/world/navigation.h"
#include "app/state/activities/circusTroupeRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/zym_cityCtrl.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/contests/hegemonRead.h"
#include "app/state/heroes/petDesRead.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {

// A line, and the card that it holds.
struct Share {
  explicit Share(const ChatRecord& record)
      : record(record), card(record.customData()), values(card["values"]) {}
  ChatRecord record;
  // card has to stand before values: members are initialised in the order of their declaration,
  // and values is read from card.
  Value card, values;
};

void tip(std::string_view key, const Table& params = {}) { VornDShowMsgTip(i18n(key, params)); }

// What isn't part of this client yet is told, since nothing else would answer the tap.
void tellIfMissing(const char* panel) {
  if (!ViewClass::find(panel)) tip("common_text_699");
}
void openIfThere(const char* panel, const Args& data = {}) {
  openPanel(panel, data);
  tellIfMissing(panel);
}
// What the operation answers is dropped; the tip depends only on whether the module has the
// operation, not on how the call went.
void askIfThere(const char* module, const char* operation, const Args& args = {}) {
  askModule(module, operation, args);
  if (!hasOperation(module, operation)) tip("common_text_699");
}

// Checks the sender of the line, not the player who taps. It shows the tip itself, so a caller
// only has to return.
bool isSealed(const Share& s) {
  if (!gCheckLogout(s.record.playerId())) return false;
  tip("log_off_text_01");
  return true;
}

bool isActivityOpen(int activityId) {
  return module<activityShowCtrl>().isActivityOpen(activityId);
}

int unlockLevel() { return constantRead::getValueByKey("HOMEPAGE_UNLOCK_LV").integer(); }

// Jumps leave the chat, so they wait for the tap to end; a second tap makes no second jump.
void jump(const char* handler, Fn<void()> go) { VornDDelayCallOnce(handler, go); }

void jumpToLegendKingdom(const char* handler, const Value& point) {
  // point is captured by value, because the jump runs after this function has returned. The panels
  // are removed before the map goes to the point.
  jump(handler, [point] {
    VornDRemoveAllPanelFromManager();
    VornDGotoWorldMapPoint(point, false, worldMapDefine::LEGENDLORD_KINGDOM_ID);
  });
}

// ---- one function for each kind of card

void onMenuCommonView_equip(const Share& s) {
  auto panel = VornDCreatePanel("storageBoxInfoView");
  panel->call("onlyShow", {s.card});
  panel->show();
  tellIfMissing("storageBoxInfoView");
}

void onMenuCommonView_fightReport(const Share& s) {
  Value mid = s.card["mid"];
  if (mid.isNothing() || isSealed(s)) return;
  askModule("mailFunctions", "doRequestMailReport", {mid, false, s.record.playerId()});
}

void onMenuCommonView_pyramid_share(const Share&) {
  if (gGetCastleLv() < CASTLE_LV8_LIMITED)
    return tip("building_unlock_building",
               {{"lv", CASTLE_LV8_LIMITED}, {"building", i18n("common_text_1138")}});
  openIfThere("pyramidView");
}

void onMenuCommonView_eliminateGame_share(const Share&) {
  askIfThere("eliminateGameCommon", "enterGame");
}

void onMenuCommonView_rally(const Share&) { openPanel("allianceWarView"); }

void onMenuCommonView_groupbuy_good(const Share&) {
  // A closed activity makes the tap do nothing here, while the circus and sea war cards answer it
  // with a tip.
  if (isActivityOpen(gActivityTimeActivityID::GROUP_BUY)) openPanel("groupBuyView");
}

void onMenuCommonView_pyramidwar(const Share&) {
  // The list, the data and the chosen battle are all set before show, so the hub appears with them
  // in place.
  auto hub = VornDCreatePanel("battleActivityMain");
  hub->call("setDataList", {askModule("battleActivityListModule", "getBattleActivityDataList")});
  hub->initData({});
  hub->call("switchToPyramidBattle");
  hub->show();
}

void onMenuCommonView_worldcup_puzzle(const Share&) {
  if (isActivityOpen(gActivityTimeActivityID::WORLDCUP_SIEGE_COMBAT))
    askModule("worldCupGameCommon", "enterGame");
}

void onMenuCommonView_pet(const Share& s) {
  Value pet = s.values["petid"];
  if (pet.isNothing()) return;
  // The pair of id and rank is looked up first, so the view isn't opened for a pet that this
  // client has no configuration for.
  if (petDesRead::getPetCfg(pet, s.values["rank"]).isNothing())
    return tip("common_text_1437", {{"des", i18n("common_text_2975")}});
  openIfThere("petShareView", {s.values});
}

void onMenuCommonView_hero_share(const Share& s) {
  const Value& v = s.values;
  if (v["heroID"].isNothing()) return;
  openPanel("heroShowHeroView",
            {Table{{"heroID", v["heroID"]}, {"quality", v["quality"]}, {"level", v["level"]}}});
}

void onMenuCommonView_share_voice_room(const Share&) {
  VoiceChatSDKManager::getInstance().openView();
}

void onMenuCommonView_allianceTreasure(const Share&) {
  // The checks end at the first one that refuses, and this one returns without a tip from here. A
  // depot exactly at DEPOT_LV_ALLIANCE_TRRASURE is enough.
  if (worldMapDefine::isInWarForbid(true)) return;
  if (module<conquestWarCtrl>().isPlayerConquestWarMigration()) return tip("common_text_3302");
  if (gGetDepotLv() < DEPOT_LV_ALLIANCE_TRRASURE) return tip("allitreas_text_03");
  constexpr int kHelpList = 3;
  auto store = VornDCreatePanel("allianceStoreHouseView");
  store->show();
  store->call("gotoBtn", {kHelpList});
}

void onMenuCommonView_lengendWar(const Share&) {
  jumpToLegendKingdom("onMenuCommonView_lengendWar", Table{{"x", 150}, {"y", 150}});
}

void onMenuCommonView_hegemonWar(const Share& s) {
  // The place depends on the card's subMapType and is worked out now, before the delay, whereas
  // the card above uses a fixed point.
  jumpToLegendKingdom("onMenuCommonView_hegemonWar",
                      hegemonRead::getBuildCoordinateByType(s.values["subMapType"]));
}

void onMenuCommonView_open_escort_buff_alliance(const Share&) {
  jump("onMenuCommonView_open_escort_buff_alliance", [] {
    // Closing the panels is left to GotoEscort through this callback rather than done up front,
    // since it isn't known yet whether there is an escort to go to. The comma expression gives
    // back the empty Value that the callback has to return.
    Value closeAll([](const Args&) { return VornDRemoveAllPanelFromManager(), Value(); });
    if (!askModule("worldMapFunction", "GotoEscort", {closeAll}).isTrue()) tip("map_no_escort");
  });
}

void onMenuCommonView_alliance_beast(const Share&) {
  jump("onMenuCommonView_alliance_beast", [] {
    auto altar = module<allianceTerritoryAPI>().getMainBuildingPos(gAllianceBuilding::ALTAR);
    // Without an altar only the tip appears and the chat stays open, because the panels are
    // removed after this check.
    if (!altar) return tip("alliance_beast_notice_04");
    VornDGotoWorldMapPoint(Table{{"x", altar->x}, {"y", altar->y}}, true);
    VornDRemoveAllPanelFromManager();
  });
}

void onMenuCommonView_remains_war_team_invite(const Share& s) {
  askIfThere("remainsWarUtil", "doAllianceInvite", {s.values, true});
}
void onMenuCommonView_remains_war_share_settle_info(const Share& s) {
  askIfThere("remainsWarUtil", "doOpenShareSettleInfo", {s.card});
}
void onMenuCommonView_remains_war_share_season_info(const Share& s) {
  askIfThere("remainsWarUtil", "doOpenShareSeasonInfo", {s.card, s.record.serverMsg()});
}

void onMenuCommonView_solomonKey_reward(const Share& s) {
  openIfThere("solomonKeyView", {s.values["item"]["keyID"]});
}

void onMenuCommonView_devil_valley_team(const Share& s) {
  auto valley = [](const char* operation, const Args& args = {}) {
    return askModule("devilValleyCtrl", operation, args);
  };
  Value team = s.card["teamIdEx"];
  // Joining is requested if the player has no team or another one; ids are compared as text.
  // Otherwise the card shows the player's own team: before its start the team panel opens, after
  // it a player who has started gets a tip, and one who hasn't is asked whether to begin. With
  // team 12 on the card and 12 as the own team, start true and getSelfIsStart false, the box
  // appears.
  if (!valley("hasTeams").isTrue() || valley("getMyTeamIdEx").text() != team.text()) {
    valley("sendReqJoinTeam", {team, s.card["challengeLv"]});
  } else if (!valley("getMyTeams")["start"].isTrue()) {
    openPanel("newTrialMyTeamView");
  } else if (valley("getSelfIsStart").isTrue()) {
    tip("devilvalley_new_text_16");
  } else {
    // The condition is checked on Yes, not when the box opens, since it may change while the box
    // is waiting. valley is captured by value because it is a local of this function.
    VornDShowMsgBox(i18n("devilvalley_tips_07"), i18n("devilvalley_btn_14"),
                    i18n("devilvalley_btn_13"), onYes([valley] {
                      if (valley("checkEnterCondition").isTrue()) valley("sendReqStartChallenge");
                    }));
  }
}

void onMenuCommonView_dataType_dress_share(const Share& s) {
  auto design = module<zym_cityCtrl>().getBuildDataWithMaxLv(ZYM_BUILDID::DESIGN);
  // A missing building and one of level 0 are treated alike. The panels are removed only after
  // this check, so a refusal leaves the chat open.
  if (!design || design->lv() < 1)
    return tip("guide_text_tip_11", {{"name", buildDescribeRead::getName(ZYM_BUILDID::DESIGN)}});
  VornDRemoveAllPanelFromManager();
  auto dresses = VornDCreatePanel("zym_castleChangeView");
  dresses->show();
  dresses->call("setIsVoiceType");
  dresses->call("jumpToDressByID", {s.record.serverMsg()["content"]["values"]["ItemID"]});
  dresses->call("setIsPlaySound", {true});
}

void onMenuCommonView_circur_troupe(const Share& s) {
  const Value& v = s.values;
  auto circus = [](const char* operation, const Args& args = {}) {
    return askModule("circusTroupeCtrl", operation, args);
  };
  // Each refusal below shows its own tip and ends the tap; the request goes out only if none of
  // them applies.
  Value task = v["taskId"], opener = v["openerId"], self = chatFunctions::getSelfId();
  if (module<lordInfoCtrl>().getSourceKid() > 0) return tip("circus_text_57");
  if (opener.num() == self.num()) return tip("circus_text_61");
  if (!isActivityOpen(gActivityTimeActivityID::CIRCUS_TROUPE)) return tip("common_text_2486");
  Value quest = circus("getHelperQuestByTaskId", {task});
  // Being the partner on this task isn't enough for a refusal: the cooperative quests for it must
  // also hold an entry under the opener's id. With task 5 and opener 9, a player who is already
  // partner for 5 passes this check if only opener 8 is listed.
  if (quest["nPartnerId"].num() == self.num() && quest["id"].num() == task.num()) {
    Value partner = circusTroupeRead::getCooprateTaskIdBySelfTaskId(task);
    if (!circus("getCoopQuestByTaskId", {partner}).table().byId(opener).isNothing())
      return tip("circus_text_62");
  }
  // A card is good only on the day of its time and in its own round. One shared shortly before the
  // day changes is refused shortly after, however few minutes have passed.
  if (!serviceFunctions::isSameDay(v["time"].num(), serviceFunctions::systemTime()) ||
      circus("getRound").num() != v["round"].num())
    return tip("circus_text_21");
  circus("reqApplyHelp", {task, opener, v["time"]});
}

void onMenuCommonView_dataType_beauty_town(const Share& s) {
  // The level is checked first, so a player below it sees only that tip, even for a line that
  // isSealed would refuse.
  if (gGetCastleLv() < unlockLevel()) return tip("common_text_3868", {{"lv", unlockLevel()}});
  if (isSealed(s)) return;
  VornDVisitPlayerCity({{"kid", s.record.kid()}, {"uid", s.record.playerId()}});
}

void onMenuCommonView_dataType_wish_askhelp(const Share& s) {
  Value playerId = s.record.playerId(), kid = s.record.serverMsg()["kid"];
  if (isSealed(s)) return;
  if (gGetCastleLv() < unlockLevel())
    return tip("hero_assign_des_08",
               {{"build", gGetBuildName(BUILDID::CASTLE)}, {"lv", unlockLevel()}});
  auto alliance = module<allianceMgr>().getAlliance();
  // The sender has to be another member of the player's own alliance. Without an alliance, the
  // first test ends the check before hasMember is called on nothing.
  if (!alliance || !alliance->hasMember(playerId) ||
      chatFunctions::getIsPlayerSelf(playerId) == true)
    return tip("notice_0162");
  askModule("homePageCtrl", "initData", {Table{{"targetKid", kid}, {"targetUid", playerId}}});
  auto fountain = VornDCreatePanel("wishFountainView");
  fountain->show();
  fountain->initData({kid, playerId, s.record.nickName(), true});
  tellIfMissing("wishFountainView");
}

void onMenuCommonView_alliance_team_attr(const Share& s) {
  openPanel("allianceTeamAttrDetailView", {s.card["attrInfo"], true});
}

void onMenuCommonView_sea_war_activity(const Share&) {
  constexpr int id = gActivityTimeActivityID::SEA_WAR_ACT;
  VornDRemoveAllPanelFromManager();
  if (!isActivityOpen(id)) return tip("common_text_2486");
  auto centre = VornDCreatePanel("eventUIShowView");
  centre->initData({id});
  centre->show();
  centre->call("jumpToActivity", {id});
}

void onMenuCommonView_dataType_city_layout(const Share& s) {
  if (isSealed(s)) return;
  VornDViewCityLayout(
      {{"kid", s.record.kid()}, {"uid", s.record.playerId()}, {"layoutId", s.values["layoutId"]}});
  // Reached only if isSealed didn't refuse, so refused taps aren't logged.
  userSDKManager::logEvent(TDonEvent::click_citylayout_enter_share, Table());
}

// Called through the table and from onMenuCommonView_invite_alliance. A record without an alliance
// id leads to nothing, not even a tip.
void inviteAlliance(const Share& s) {
  // Whoever asks "from the chat" gets the alliance's own screen with the answer.
  if (!s.record.allianceId().isNothing())
    module<allianceQuery>().reqAllianceByID(s.record.allianceId(), Table{{"from", "chat"}});
}

using namespace gChatDataType;

// Holds only a number and a plain function pointer, which lets the table below be constexpr.
struct Opener {
  int dataType;
  void (*open)(const Share& s);
};
// To support another kind of card, write its function and add a row here. Several types may share
// a function, as the beast's call and trial do, but a type should stand here once, since the first
// match wins.
constexpr Opener commonViewHandlerList[] = {
    {dataType_equip_create, onMenuCommonView_equip},
    {dataType_fightReport, onMenuCommonView_fightReport},
    {dataType_pyramid_share, onMenuCommonView_pyramid_share},
    {dataType_eliminateGame_share, onMenuCommonView_eliminateGame_share},
    {dataType_rally, onMenuCommonView_rally},
    {dataType_groupbuy_good, onMenuCommonView_groupbuy_good},
    {dataType_signup_pyramidwar_success, onMenuCommonView_pyramidwar},
    {dataType_worldcup_puzzle, onMenuCommonView_worldcup_puzzle},
    {dataType_pet, onMenuCommonView_pet},
    {dataType_hero_share, onMenuCommonView_hero_share},
    {dataType_share_voice_room, onMenuCommonView_share_voice_room},
    {dataType_allianceTreasure, onMenuCommonView_allianceTreasure},
    {dataType_lengendWar, onMenuCommonView_lengendWar},
    {dataType_hegemonWar, onMenuCommonView_hegemonWar},
    {dataType_open_escort_buff_alliance, onMenuCommonView_open_escort_buff_alliance},
    {dataType_alliance_beast_rally, onMenuCommonView_rally},
    {dataType_alliance_beast_call, onMenuCommonView_alliance_beast},
    {dataType_alliance_beast_trial, onMenuCommonView_alliance_beast},
    {dataType_remains_war_team_invite, onMenuCommonView_remains_war_team_invite},
    {dataType_solomonKey_reward, onMenuCommonView_solomonKey_reward},
    {dataType_devil_valley_team, onMenuCommonView_devil_valley_team},
    {dataType_remains_war_share_settle_info, onMenuCommonView_remains_war_share_settle_info},
    {dataType_remains_war_share_season_info, onMenuCommonView_remains_war_share_season_info},
    {dataType_dress_share, onMenuCommonView_dataType_dress_share},
    {dataType_circus_troupe, onMenuCommonView_circur_troupe},
    {dataType_beauty_town, onMenuCommonView_dataType_beauty_town},
    {dataType_wish_askhelp, onMenuCommonView_dataType_wish_askhelp},
    {dataType_alliance_team_attr, onMenuCommonView_alliance_team_attr},
    {dataType_race_time, onMenuCommonView_sea_war_activity},
    {dataType_invite_time, inviteAlliance},
    {dataType_city_layout, onMenuCommonView_dataType_city_layout},
};

}  // namespace

// A type that the table lacks leaves the tap without effect. The Share, and with it the card's
// data, is built only for the matching row.
void chatMenuHandlerMgr::onMenuCommonView(const ChatRecord& record) {
  for (const Opener& opener : commonViewHandlerList)
    if (opener.dataType == record.dataType()) return opener.open(Share(record));
}

void chatMenuHandlerMgr::onMenuCommonView_invite_alliance(const ChatRecord& record) {
  inviteAlliance(Share(record));
}
