#include "app/scene/worldMap/worldMapActions.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/world/bossWarning.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/allianceWorks/famousCityCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapObjTypeDef;

namespace {

void dispatch(const MapThing& thing, int type) {
  if (!VornDEnoughTroops()) return;
  openPanel("worldDispatchArmyView", {Table{{"toPoint", Table{{"x", thing.x}, {"y", thing.y}}},
                                            {"dispatchType", type},
                                            {"instanceID", thing.object.id()},
                                            {"instanceType", thing.type},
                                            {"targetName", nameOf(thing.object)}}});
}

constexpr const char* kAsker = "worldMapView";
// The building whose screen opens when the server's answer about it arrives.
MapObject awaitedBuilding;

// ---- cities

void enterCity(const MapThing&) {
  VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_CITY}});
}

void showLord(const MapThing& thing) {
  module<lordInfoCtrl>().getLordInfoByUid(thing.object.uid(), thing.object.kingdomId(),
                                          Table{{"targetName", kAsker}});
}

void reinforce(const MapThing& thing) {
  if (module<kingdomMapCtrl>().hasArmyHelpQueue2Player(thing.object.uid()))
    return VornDShowMsgTip(i18n("common_text_704")), void();
  openPanel("reinforcementsMsgBox",
            {Table{{"uid", thing.object.uid()},
                   {"dispatchType", worldMapDefine::worldMapTipButtonType_shibingYuabzhu},
                   {"instanceID", thing.object.id()},
                   {"instanceType", thing.type},
                   {"targetName", nameOf(thing.object)}}});
}

void sendResources(const MapThing& thing) {
  if (!gHasMarket()) return void(VornDShowMsgTip(i18n("common_text_498")));
  if (!VornDEnoughTroops()) return;
  Handle<basePanel> market = VornDCreatePanel("marketView");
  if (market) market->call("initView", {Table{{"uid", thing.object.uid()}}});
  market->show();
}

// ---- marches

bool isAbroad(const MapThing& thing) {
  return thing.object.kingdomId() != module<lordInfoCtrl>().getMapSourceKid();
}

// `left` is the number of seconds until the war begins, or 0 if none is about to begin.
void tellWhenWar(double left) {
  VornDShowMsgTip(left > 0
                      ? i18n("new_battlefield_des_89", {{"time", VornDConvertSecondToString(left)}})
                      : i18n("common_text_2486"));
}

// Whether the thing can't be attacked now, in which case the player is told why. Strongholds and
// famous cities can be taken only while they are at war, and anything in another kingdom only while
// a war is fought there.
bool isClosed(const MapThing& thing) {
  const conquestWarCtrl& war = module<conquestWarCtrl>();
  if (isAbroad(thing)) {
    if (war.isFoughtIn(thing.object.kingdomId())) return false;
    const bool isPreparing = war.getConquestWarState() == gConquestWarState::PREPARE;
    return tellWhenWar(isPreparing ? war.getLeftTime() : 0), true;
  }
  if (const famousCityCtrl& cities = module<famousCityCtrl>();
      thing.type == mapTypeFamousCity && !cities.isAtWar())
    return tellWhenWar(cities.getTimeToWar()), true;
  if (thing.type != mapTypeNeutralBuild) return false;
  const int state = thing.object.table["build"]["state"].integer();
  if (state == gNeutralBuildState::war) return false;
  VornDShowMsgTip(i18n(state == gNeutralBuildState::protect ? "alliance_outpost_protection"
                                                            : "alliance_outpost_attack"));
  return true;
}

// Whether the player lacks the alliance that is needed to hold the place, in which case they are
// told so.
bool lacksAlliance(const MapThing& thing) {
  constexpr int kPlaces[] = {mapTypeNeutralBuild, mapObjTypeCastale, mapObjTypeBattery,
                             mapTypeFamousCity};
  if (std::ranges::find(kPlaces, thing.type) == std::end(kPlaces) ||
      module<allianceMgr>().hasJoinAlliance())
    return false;
  VornDShowMsgTip(i18n("common_text_067"));
  return true;
}

// Sends an army, alone or with a rally.
void marchOn(const MapThing& thing, int type) {
  if (thing.type != mapObjTypeBoss) return dispatch(thing, type);
  warnOfSpentRewards(thing.object.objId(), [thing, type] { dispatch(thing, type); });
}

bool isAllied(const MapThing& thing) {
  if (thing.side != MapThing::Side::Ally) return false;
  VornDShowMsgTip(i18n("map_allied"));
  return true;
}

void attack(const MapThing& thing) {
  if (!lacksAlliance(thing) && !isAllied(thing) && !isClosed(thing))
    marchOn(thing, worldMapDefine::worldMapTipButtonType_gongji);
}
void scout(const MapThing& thing) {
  dispatch(thing, worldMapDefine::worldMapTipButtonType_zhencha);
}
void rally(const MapThing& thing) {
  if (!module<allianceMgr>().hasJoinAlliance())
    return void(VornDShowMsgTip(i18n("common_text_067")));
  if (!module<permissionCtrl>().hasPlayerPermission(gAPermission::LAUNCH_WAR))
    return void(VornDShowMsgTip(i18n("notice_0073")));
  // A rally gathers in the hall of war.
  if (buildLogic::getHallofwarCapacity().total <= 0)
    return void(VornDShowMsgTip(
        i18n("quest_unlockland_49", {{"name", gGetBuildName(BUILDID::HALL_OF_WAR)}})));
  if (!isAllied(thing) && !isClosed(thing))
    marchOn(thing, worldMapDefine::worldMapTipButtonType_jijie);
}
// Sends an army to gather, unless one of the player's armies is already there or on its way.
void gather(const MapThing& thing) {
  if (module<kingdomMapCtrl>().hasQueue2MapObj(thing.object.id()))
    return void(VornDShowMsgTip(i18n("common_text_2223")));
  dispatch(thing, worldMapDefine::worldMapTipButtonType_caiji);
}
void recall(const MapThing& thing) {
  if (const auto march = ownArmyAt(thing)) module<kingdomMapCtrl>().reqBackQueueById(march->id());
}
void garrison(const MapThing& thing) {
  if (module<kingdomMapCtrl>().hasQueue2MapObj(thing.object.id()))
    return void(VornDShowMsgTip(i18n("common_text_704")));
  dispatch(thing, worldMapDefine::worldMapTipButtonType_xiefang);
}

// ---- buildings

void showBuilding(const MapThing& thing) {
  const MapObject& object = thing.object;
  if (thing.type == mapTypeRoseGarden)
    return openPanel("allianceRoseGardenBuildInfoView",
                     {Table{{"bid", object.objId()},
                            {"level", object.lv()},
                            {"atyType", module<allianceRoseGardenCtrl>().getActityType()}},
                      object.table["build"]["iid"]}),
           void();
  if (thing.type == mapObjTypeAllianceBuild && thing.side != MapThing::Side::Alliance) {
    const bool isOwnKingdom = object.kingdomId() == module<gametop>().getKingdomID();
    return void(openPanel("allianceBuildNoticeView", {object.objId(), object.aid(), isOwnKingdom}));
  }
  awaitedBuilding = object;
  module<kingdomMapCtrl>().reqMapObjInfo(thing.x, thing.y, object.id(), object.kingdomId());
}

// Opens the screen of an alliance's mine, which lists who digs there.
void showMine(const MapThing& thing) {
  openPanel("allianceBuildInfoView", {thing.object.objId(), thing.object.table["build"]["iid"]});
}

// Whether the player can dig in the mine now. If it is still being built or needs a higher castle,
// its screen says so.
bool canDig(const MapThing& thing) {
  const int bid = int(thing.object.objId());
  const auto found = module<allianceBuild>().getBuilding(bid, thing.object.table["build"]["iid"]);
  return found.err == gErrDef::Err_None &&
         found.building.getBuildingStatus() == gAllianceBuildingStatus::COMPLETE &&
         gGetCastleLv() >= allianceBuild::castleLvToDig(bid);
}

// Opens the flag's details, where the flag can be taken down. The alliance's list of buildings
// doesn't lead there, as it only shows how many flags there are.
void showFlag(const MapThing& thing) {
  if (const auto flag = module<allianceTerritoryAPI>().buildingAt({thing.x, thing.y}))
    openPanel("allianceBuildMainInfoView", {*flag});
}

constexpr MapAction kMine{"building", "info", showMine};
constexpr MapAction kEnter{"enter", "enter", enterCity}, kLord{"profile", "user", showLord},
    kReinforce{"reinforce", "assist", reinforce}, kResources{"resources", "res", sendResources},
    kAttack{"attack", "attack", attack}, kScout{"scout", "scout", scout},
    kRally{"rally", "rally", rally}, kGather{"gather", "collect", gather},
    kRecall{"recall", "back", recall}, kGarrison{"garrison", "guard", garrison},
    kBuilding{"building", "info", showBuilding}, kFlag{"recycle", "delete", showFlag};

}  // namespace

bool mayBuild() {
  using namespace gAPermission;
  constexpr int kRights[] = {BANDD_PALACE, BANDD_FLAG, BANDD_CANNON, SET_BUILDING,
                             BUILD_ROSE_GARDEN};
  return std::ranges::any_of(
      kRights, [](int right) { return module<permissionCtrl>().hasPlayerPermission(right); });
}

void buildAt(int x, int y) {
  Handle<basePanel> buildings = VornDCreatePanel("allianceBuildView");
  buildings->call("setBuildPos", {Table{{"x", x}, {"y", y}}, gAllianceBuildUIListType::MAIN_BUILD});
  buildings->show();
}

// If the player has two armies in an ally's city, returns the one that defends the city, not the
// one that waits there for a rally.
std::optional<MarchQueue> ownArmyAt(const MapThing& thing) {
  std::optional<MarchQueue> waiting;
  for (const MarchQueue& march : module<kingdomMapCtrl>().getMapEventList()) {
    if (!march.isWorking() || march.getToId() != thing.object.id()) continue;
    if (!thing.isCity() || !march.massId()) return march;
    waiting = march;
  }
  return waiting;
}

std::vector<MapAction> actionsFor(const MapThing& thing) {
  using Side = MapThing::Side;
  const bool isOurs = thing.side == Side::Own || thing.side == Side::Alliance;
  const MapAction guard = ownArmyAt(thing) ? kRecall : kGarrison;
  // No marches set out on a battlefield.
  if (worldMapDefine::isPyramidKingdomID(thing.object.kingdomId()))
    return thing.isCity() ? std::vector<MapAction>{kLord} : std::vector<MapAction>();
  // The client doesn't know the state of another kingdom's strongholds. They therefore have the
  // actions of `mapTypeStronghold`, and no screen.
  switch (isAbroad(thing) && thing.type == mapTypeNeutralBuild ? mapTypeStronghold : thing.type) {
    case mapObjTypePlayer:
      if (thing.side == Side::Own) return {kLord, kEnter};
      if (isOurs) {
        const auto army = ownArmyAt(thing);
        if (!army) return {kLord, kReinforce, kResources};
        if (army->massId()) return {kLord, kRecall, kReinforce, kResources};
        return {kLord, kRecall, kResources};
      }
      return {kLord, kScout, kAttack, kRally};
    case mapObjTypeResource:
      return {ownArmyAt(thing) ? kRecall : kGather};
    case mapObjTypeNpc:
      return {kAttack};
    case mapTypeRoseGarden:
      // Members send armies to the garden from its own screen, not from the map.
      if (!isOurs) return {};
      return ownArmyAt(thing) ? std::vector<MapAction>{kBuilding, kRecall}
                              : std::vector<MapAction>{kBuilding};
    case mapObjTypeAllianceBuild:
      if (isOurs && thing.object.objId() == gAllianceBuilding::FLAG &&
          module<permissionCtrl>().hasPlayerPermission(gAPermission::BANDD_FLAG))
        return {kBuilding, guard, kFlag};
      [[fallthrough]];
    case mapTypeNeutralBuild:
      if (isOurs) return {kBuilding, guard};
      return {kBuilding, kAttack, kRally};
    case mapObjTypeCastale:
    case mapObjTypeBattery:
    case mapTypeStronghold:
    case mapTypeFamousCity:
      if (ownArmyAt(thing)) return {kRecall};
      if (isOurs) return {kGarrison};
      return {kAttack, kRally};
    case mapObjTypeSuperResource:
      // Only the alliance that built it can dig there.
      if (!isOurs) return {};
      if (ownArmyAt(thing)) return {kMine, kRecall};
      return canDig(thing) ? std::vector<MapAction>{kMine, kGather} : std::vector<MapAction>{kMine};
    case mapObjTypeTreasure:
      return {ownArmyAt(thing) ? kRecall : kGather};
    case mapTypeLargeResource:
    case mapObjTypeChest:
      return {kGather};
    case mapObjTypeRelics:
    case mapObjNewTrialCity:
      return {};  // armies set out from these places, but none can be sent there
    default:
      return {kAttack, kRally};
  }
}

void hearLord(const Table& message) {
  if (message["clientData"]["targetName"] == kAsker && message["lord"].isTable())
    openPanel("lordView", {message["lord"]});
}

void hearBuilding(const Table& message) {
  const Value build = message["data"]["build"];
  if (awaitedBuilding.id().empty() || message["data"]["id"] != awaitedBuilding.id()) return;
  MapObject object = std::exchange(awaitedBuilding, {});
  openPanel(object.objType() == mapObjTypeAllianceBuild ? "allianceBuildMainArmyView"
                                                        : "allianceNeutralBuildMainArmyView",
            {build, object.table});
}
