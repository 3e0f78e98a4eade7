// What opens when the player taps the link in a message of the native chat. If that is a screen of
// the game, the native chat closes first and reopens when the screen closes. The client's own chat
// has separate rules (cards/).
#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/activities/clientEventMgr.h"
#include "app/facade/battle/mailReports.h"
#include "app/facade/chat/cards/cardOpening.h"
#include "app/facade/chat/sdk/chatDataClient.h"
#include "app/facade/chat/sdk/chatSDKManager.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/world/navigation.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/contests/hegemonRead.h"
#include "app/state/heroes/petDesRead.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {

using namespace gChatDataType;
using chatSDKManager::Dismiss;

// The message that was tapped, and the card that it shows.
struct Tapped {
  // `card` must be declared before `values`, because members are initialised in the order of their
  // declaration and `values` is read out of `card`.
  explicit Tapped(const ChatRecord& record)
      : record(record), card(record.customData()), values(card["values"]) {}
  ChatRecord record;
  Value card, values;
};

// Shows a tip on the game's side, for use where the native chat is closed or the message belongs
// to the game.
void tip(std::string_view key, const Table& params = {}) { VornDShowMsgTip(i18n(key, params)); }
// Shows a tip in the native chat, which stays open.
void nativeTip(std::string_view key, const Table& params = {}) {
  chatSDKManager::ShowMsgTip(i18n(key, params));
}

// Expects the native chat to be closed already, so callers run `Dismiss` first. The same panel
// name goes to both calls, as it ties the reopening of the chat to that panel.
void openAndReturn(const char* panel, const Args& data = {}) {
  openPanel(panel, data);
  reopenNativeChat(panel);
}

void openEquip(const Tapped& a) {
  // A message without a card has nothing to show, but the chat still closes.
  if (!a.card.isTable()) return Dismiss();
  Dismiss();
  // The panel is switched to showing this one card before it becomes visible.
  Handle<basePanel> box = VornDCreatePanel("storageBoxInfoView");
  box->call("onlyShow", {a.card});
  box->show();
  reopenNativeChat("storageBoxInfoView");
}

void openFightReport(const Tapped& a) {
  Dismiss();
  // The report is requested by its mail id together with the player id of the record. No panel is
  // opened by name here, so the chat's return is tied to "mailView" explicitly.
  if (Value mid = a.card["mid"]; !mid.isNothing())
    mailFunctions::doRequestMailReport(mid, false, a.record.playerId());
  reopenNativeChat("mailView");
}

void openPyramid(const Tapped&) {
  // Tested before `Dismiss`, because the tip appears inside the native chat and needs it open. A
  // castle at exactly the required level passes.
  if (gGetCastleLv() < CASTLE_LV8_LIMITED)
    return nativeTip("building_unlock_building",
                     {{"lv", CASTLE_LV8_LIMITED}, {"building", i18n("common_text_1138")}});
  Dismiss();
  openAndReturn("pyramidView");
}

void openEliminateGame(const Tapped&) {
  Dismiss();
  // The game's own module opens the screen, so the panel name is needed only for the chat's
  // return.
  askModule("eliminateGameCommon", "enterGame");
  reopenNativeChat("EliminateGameView");
}

void openRally(const Tapped& a) {
  // The rally may have ended since the message was sent. If its queue is gone, a tip says so and
  // the chat stays open.
  if (!module<kingdomMapCtrl>().kingdomMapCell.isHasWarHallQueues(a.card["queueId"]))
    return tip("remains_text_01");
  Dismiss();
  openAndReturn("allianceWarView");
}

void openGroupBuy(const Tapped&) {
  // An old message can outlive its event, so the event is checked at the tap. The native tip needs
  // the chat open, hence the check comes before `Dismiss`.
  if (!clientEventMgr::judgeIsOpen(gActivityTimeActivityID::GROUP_BUY))
    return nativeTip("common_text_1859");
  Dismiss();
  openAndReturn("groupBuyView");
}

void openWorldCup(const Tapped&) {
  // Same order as in `openGroupBuy`: the refusal is shown while the native chat is still open.
  if (!clientEventMgr::judgeIsOpen(gActivityTimeActivityID::WORLDCUP_SIEGE_COMBAT))
    return nativeTip("common_text_1859");
  Dismiss();
  askModule("worldCupGameCommon", "enterGame");
  reopenNativeChat("worldCupGameView");
}

void openPet(const Tapped& a) {
  Dismiss();
  const Value pet = a.values["petid"];
  if (pet.isNothing()) return;
  // The pet and rank come from the message and may have no configuration here. The chat is closed
  // by now, so the refusal is a tip of the game and not a native one.
  if (petDesRead::getPetCfg(pet, a.values["rank"]).isNothing())
    return tip("common_text_1437", {{"des", i18n("common_text_2975")}});
  Handle<basePanel> share = VornDCreatePanel("petShareView");
  share->call("init", {a.values});
  share->show();
  reopenNativeChat("petShareView");
}

void openHero(const Tapped& a) {
  Dismiss();
  const Value& v = a.values;
  // Without a hero id the chat closes and nothing opens. Otherwise only the id, quality and level
  // are passed on to the panel.
  if (v["heroID"].isNothing()) return;
  openAndReturn("heroShowHeroView",
                {Table{{"heroID", v["heroID"]}, {"quality", v["quality"]}, {"level", v["level"]}}});
}

void openAllianceTreasure(const Tapped&) {
  Dismiss();
  // These checks run after the chat has closed, so their tips appear in the game. The first one
  // that fails ends the action, and being in a forbidden war area ends it without a tip.
  if (worldMapDefine::isInWarForbid()) return;
  if (module<conquestWarCtrl>().isPlayerConquestWarMigration()) return tip("common_text_4264");
  if (!allianceTreasureCtrl::isOpenWith(gGetDepotLv())) return tip("allitreas_text_03");
  Handle<basePanel> store = VornDCreatePanel("allianceStoreHouseView");
  // Selects the help list before the panel is shown.
  store->call("gotoBtn", {ALLIANCE_TREASURE_HELP_LIST});
  store->show();
  reopenNativeChat("allianceStoreHouseView");
}

// Leaves for another kingdom's map, so all panels go away too and the native chat isn't set to
// reopen.
void goToLegendKingdom(const Value& point) {
  Dismiss();
  VornDRemoveAllPanelFromManager();
  VornDGotoWorldMapPoint(point, false, worldMapDefine::LEGENDLORD_KINGDOM_ID);
}
// The target is always the point (150, 150) of that kingdom.
void goToLegendWar(const Tapped&) { goToLegendKingdom(Table{{"x", 150}, {"y", 150}}); }
void goToHegemonWar(const Tapped& a) {
  // The building type decides the target point. Without it there is no place to go, and only the
  // chat closes.
  if (a.values["subMapType"].isNothing()) return Dismiss();
  goToLegendKingdom(hegemonRead::getBuildCoordinateByType(a.values["subMapType"].integer()));
}

void goToEscort(const Tapped&) {
  const Value closeAll([](const Args&) { VornDRemoveAllPanelFromManager(); });
  // The chat closes only if the call reports success; otherwise it stays open. Closing the panels
  // is left to the called function, which gets `closeAll` for it.
  if (askModule("worldMapFunction", "GotoEscort", {closeAll}).isTrue()) Dismiss();
}

void goToAltar(const Tapped&) {
  // The alliance may have no altar, in which case a tip is shown and both chat and panels stay as
  // they are.
  const auto altar = module<allianceTerritoryAPI>().getMainBuildingPos(gAllianceBuilding::ALTAR);
  if (!altar) return tip("alliance_beast_notice_04");
  Dismiss();
  VornDGotoWorldMapPoint(Table{{"x", altar->x}, {"y", altar->y}}, true);
  VornDRemoveAllPanelFromManager();
}

void acceptRemainsInvite(const Tapped& a) {
  if (a.values.isNothing()) return;
  // Closes the chat only if the invitation was accepted for handling, as told by a true result.
  if (askModule("remainsWarUtil", "doAllianceInvite", {a.values, true}).isTrue()) Dismiss();
}

void joinDevilValleyTeam(const Tapped& a) {
  Dismiss();
  // The chat is closed by this point in any case; the team opens only if the card carries its id.
  if (!a.card["teamIdEx"].isNothing()) cardOpening::openValleyTeam(a.card, "devilvalley_text_44");
}

// Ties a message type to its opener. `isClosedInNewTrial` defaults to false, so a row without a
// third value works during a new trial as well.
struct Route {
  int dataType;
  void (*open)(const Tapped& a);
  bool isClosedInNewTrial = false;  // does nothing while the player is in a new trial
};
// Rows may share an opener and still differ in the trial rule: `goToAltar` is blocked in a new
// trial for a beast call, but not for a beast trial. A new type needs a row here, or a tap on it
// does nothing.
constexpr Route kRoutes[] = {
    {dataType_equip_create, openEquip},
    {dataType_fightReport, openFightReport},
    {dataType_pyramid_share, openPyramid, true},
    {dataType_eliminateGame_share, openEliminateGame, true},
    {dataType_rally, openRally, true},
    {dataType_groupbuy_good, openGroupBuy, true},
    {dataType_worldcup_puzzle, openWorldCup},
    {dataType_pet, openPet},
    {dataType_hero_share, openHero},
    {dataType_allianceTreasure, openAllianceTreasure, true},
    {dataType_lengendWar, goToLegendWar, true},
    {dataType_hegemonWar, goToHegemonWar, true},
    {dataType_open_escort_buff_alliance, goToEscort},
    {dataType_alliance_beast_rally, openRally, true},
    {dataType_alliance_beast_call, goToAltar, true},
    {dataType_alliance_beast_trial, goToAltar},
    {dataType_remains_war_team_invite, acceptRemainsInvite},
    {dataType_devil_valley_team, joinDevilValleyTeam},
};

}  // namespace

// Looks for the first row with the message's type and runs its opener. Types without a row are
// ignored.
void chatSDKManager::chatSDKManager_MessageActionCallBack(const Table& args) {
  const ChatRecord line(args["parameter"]);
  for (const Route& route : kRoutes) {
    if (route.dataType != line.dataType()) continue;
    // Ends without a tip and leaves the native chat open, as `Dismiss` is up to the openers.
    if (route.isClosedInNewTrial && worldMapDefine::isInNewTrial()) return;
    return route.open(Tapped(line));
  }
}
