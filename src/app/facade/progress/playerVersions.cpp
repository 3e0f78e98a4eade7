#include "app/facade/progress/playerVersions.h"

#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/attributeDef.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/heroDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/city/gamePlay.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/zym_cityCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/guideCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

Value VornDGetConstantValue(const Value& key) {
  return key.isText() ? constantRead::getValueByKey(key.view()) : Value();
}

Value VrnDGetConstValue(const Value& key) { return constantRead::getValueByKey(key.text()); }

int VornDGetSourceKid() {
  int home = module<lordInfoCtrl>().getSourceKid();
  return home > 0 ? home : module<gametop>().getKingdomID();
}

int VornDGuideVersion_zym() { return module<kestNewGuideCtrl>().getGuideVersion(); }
int VornDEventVersion_zym(const zym_cityCtrl* city) {
  return (city ? *city : module<zym_cityCtrl>()).getCityEventVersion();
}

int VornDGetChapterVersion_zym() {
  return askModule("kestPlayerChapterTaskCtrl", "getChapterVersion").integer();
}

bool VornDIsHeroRedPointOpenZYM() {
  constexpr int kHeroStep = 303000;
  return !gzym() || module<kestNewGuideCtrl>().isGuideStepComplete(kHeroStep);
}

std::string VornDGetTalvoID() { return sdkHooks().accountId(); }

std::optional<CityTile> VornDhaveAllianceMainBuilding() {
  for (const TerritoryBuilding& main :
       module<allianceTerritoryAPI>().getAllianceMainBuildingInfo()) {
    if (main.status() == gAllianceBuildingStatus::NONE) break;
    return main.getPos();
  }
  return {};
}

// ---- heroes' bonuses

namespace {

struct HeroBonus {
  int heroType, attribute, target;
};
constexpr HeroBonus kHeroBonuses[] = {
    {gHeroType::HERO_WAR, gAttributeDef::WAR_VL_FT, gAttrTargetDef::WAR_HERO},
    {gHeroType::HERO_DEVELOP, gAttributeDef::DEVELOPE_VL_FT, gAttrTargetDef::DEVELOPE_HERO},
    {gHeroType::HERO_AUXILIARY, gAttributeDef::ASSIST_VL_FT, gAttrTargetDef::ASSIST_HERO}};

double converted(double baseValue, int heroType, std::optional<int> attribute) {
  for (const HeroBonus& bonus : kHeroBonuses) {
    if (bonus.heroType != heroType) continue;
    Table request{{"cond", gAttrCondDef::NONE},
                  {"target", bonus.target},
                  {"attribute", attribute.value_or(bonus.attribute)},
                  {"baseValue", baseValue}};
    return askModule("kestAttributeCtrl", "calc", {request}).num(baseValue);
  }
  return baseValue;
}

}  // namespace

double VorndCalHeroAttr4ConversionAttr(double baseValue, int heroType) {
  return converted(baseValue, heroType, {});
}

double VorndCalHeroAwakenSkill4ConversionAttr(double baseValue, int heroType) {
  return converted(baseValue, heroType, gAttributeDef::HERO_AWK_SKILL_UP);
}

// ---- an idle builder

namespace {

void startBuildingFromList() {
  if (!g_gameFlow::getObject("gamePlay")) VornDSendMessage("MESSAGE_GAME_FLOW_CREATE_GAME_PLAY");
  Table wanted = mildGuideManager::getVariate("buildListView");
  askCity("startBuild",
          {wanted["bid"], wanted["buildType"], wanted["isGuide"], wanted["customPos"]});
}

}  // namespace

void VornDJumpToRandomBuildingForBuilder() {
  cityBase::ProperBuild build = gCityCtrl().getProperBuildIdWhichCanUpgrade();
  if (build.dynamicId == -1) return startBuildingFromList();
  const int id = gzym() ? build.dynamicId : build.iid;
  mildGuideManager::starMildByNewPlayerQuestID(
      gNewPLayerTaskType::BUILD_UPGRADE,
      {{"bid", build.bid}, {"iid", id}, {"lv", 1}, {"dynamicId", id}});
}

Table VornDAddEventToList(Table eventList, bool isRechagre) {
  Ref<Context> activities = g_gameFlow::getObject("gamePlay._activityMgr");
  if (!activities) return eventList;
  Value running =
      activities->invoke(isRechagre ? "getAllRechargeActivityList" : "getAllEventActivityList");
  for (const Value& activity : running.table().values()) {
    auto ask = [&](const char* operation) { return askObject(activity, operation); };
    eventList.push(Table{{"eventID", ask("_activityId")},
                         {"eventName", ask("getName")},
                         {"eventType", ask("getType")},
                         {"newIcon", ask("getIcon")},
                         {"redPoint", ask("getRedPoint")},
                         {"eventState", ask("getEventState")},
                         {"tabSingle", activity}});
  }
  return eventList;
}

// ---- troops that an upgrade unlocks

namespace {

constexpr const char* kUnlocked = "Game:ArmyUnlockedView:armyIdList~table";

// The building level that unlocks a troop, which also ranks the troops of a building.
double rankOf(ArmyId armyId) {
  return armyltCtrl::armyAttr(armyId, ARMY_ATTR::BARRACK_LEVEL).num();
}

bool tellsOfTroops(BuildingId bid) {
  return gzym() && gBuildDescribeRead::getArmyUnlockedDequeType(bid);
}

Table unlockedTroops() { return VornDConfigGet(kUnlocked, {.byUID = true}).table(); }

}  // namespace

void VornDSetArmyBuildingInQueue(BuildingId bid, int targetLv) {
  if (!tellsOfTroops(bid)) return;
  std::optional<int> armyId = gCityltCtrl::getUnlockArmy(bid, targetLv);
  if (!armyId) return;
  Table known = unlockedTroops();
  Value former = known[bid.text()];
  if (former.num() > 0 && rankOf(*armyId) <= rankOf(former)) return;
  known.set(bid.text(), *armyId);
  VornDConfigSet(kUnlocked, known, {.byUID = true});
}

void VornDShowArmyUnlockView(BuildingId bid) {
  if (!tellsOfTroops(bid) || !gHasBuilding(bid)) return;
  Value armyId = unlockedTroops()[bid.text()];
  if (armyId.isNothing() || gGetBuildLv(bid) < rankOf(armyId)) return;  // the upgrade was stopped
  Handle<basePanel> panel = VornDCreatePanel("zym_armyUnlockedView", {}, {Table{{"notPop", true}}});
  panel->initData({bid, armyId});
  panel->show();
}
