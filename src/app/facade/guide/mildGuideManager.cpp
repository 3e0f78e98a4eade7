#include "app/facade/guide/mildGuideManager.h"

#include <algorithm>
#include <array>
#include <optional>

#include "app/common/device/coreHooks.h"
#include "app/common/dialogs/msgNotice.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/widgets/guideFinger.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/city/gamePlay.h"
#include "app/facade/world/navigation.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/city/buildingEntity.h"
#include "app/state/city/cityltCtrl.h"
#include "engine/scene/touch.h"

namespace {

using namespace gNewPLayerTaskType;

constexpr const char* kFingerName = "mildEffect";
constexpr int kFingerZ = 1000;

// A screen on the way to what the player wants to do, and the `target` to pass to its
// gameGuide_getTarget.
struct Stop {
  std::string_view screen, target;
  bool goesOn = false;  // another stop follows
};

// Where an errand leads: a building, one of the buttons around it, then the screens that open.
struct Errand {
  int kind;
  int bid = 0;  // 0: taken from the parameters
  std::string_view operation = {};
  std::array<Stop, 3> stops = {};
  // The names under which the screen looks up the parameters.
  std::array<std::string_view, 2> variables = {};
};
constexpr Errand kErrands[] = {
    {BUILD_UPGRADE, 0, BOP_NAME::BOP_UPGRADE, {{{"buildCreateInfoPanel", "Button_up_mild_guide"}}}},
    {TRAIN_SOLDIERS,
     0,
     "OpTrain",
     {{{"soldiersCampView", "Button_train"}}},
     {"soldiersCampView", "soldiersCampView_milGuide"}},
    {TRAIN_ARMY_CLICK, 0, "OpTrain", {{{"soldiersCampView", "Button_train"}}}},
    {GOTO_PROMOTION_ARMY,
     BUILDID::DRILL_GROUDS,
     BOP_NAME::BOP_TROOPS_PROMOTION,
     {{{"troopPromotionView", "Button_train"}}},
     {"troopPromotionView_milGuide"}},
    {RESEARCH_TECHNOLOGY,
     BUILDID::COLLEGE,
     "OpResearch",
     {{{"collegeView", "collegeMainSingle", true},
       {"collegeStudyingView", "collegeScrollSingle"},
       {"warTechnologyView", "warSingle"}}}},
    {RESEARCH_TECHNOLOGY_SPECIAL,
     BUILDID::ELITE_PALACE,
     {},
     {{{"specialSoldierSkillView", "collegeScrollSingle"}}}},
    {HERO_LEVEL_UPGRADE, BUILDID::DRILL_GROUDS, BOP_NAME::BOP_HERO_LIST},
    {CLICK_QINGBAO_STATION, ZYM_BUILDID::QINGBAO_STATION},
    {JUMP_TO_BUILDING},
    {JUMP_TO_UNLOCK_BUILDING},
    {JUMP_TO_CITY_EVENT},
    {JUMP_TO_SPECIAL_SOLIDER_MACHINE},
    {ALLIANCE_DONATE},
};
// Takes the place of an errand whose building has yet to be built.
constexpr Errand kBuilding{BUILD_UPGRADE,
                           0,
                           {},
                           {{{"buildCreatePanel", "Button_build_mild_guide"}}},
                           {"buildCreatePanel", "buildCreatePanelMildGuide"}};

// The state of the guide, which lasts as long as the player is logged in.
struct Guide : PlayerModule {
  const Errand* errand = nullptr;
  Table wanted;     // argument for a screen's `gameGuide_getTarget`
  Table variables;  // the parameters for each screen, by its class
  Weak<Node> finger;
};
Guide& guide() { return module<Guide>(); }

Value conditionOf(const Table& parameters) {
  Value condition =
      parameters["condition"].isNothing() ? parameters["conditions"] : parameters["condition"];
  return condition.isTable() ? condition[1] : condition;
}

Value bidOf(const Errand& errand, const Table& parameters) {
  if (errand.bid) return errand.bid;
  return parameters["bid"].isNothing() ? conditionOf(parameters) : parameters["bid"];
}

std::optional<Building> buildingOf(const Errand& errand, const Table& parameters) {
  if (errand.kind != JUMP_TO_CITY_EVENT)
    return playerCity().findMeant(bidOf(errand, parameters), parameters["iid"],
                                  parameters["dynamicId"]);
  for (const Value& building : playerCity().getBuildList().values())
    if (building["eventId"].isTrue() && building["eventId"].num() == conditionOf(parameters).num())
      return Building(building);
  return {};
}

void begin(const Errand& errand, const Table& parameters) {
  guide().errand = &errand;
  guide().wanted = {{"tid", parameters["technologyId"]}, {"soldierCount", parameters["count"]}};
  for (std::string_view name : errand.variables)
    if (!name.empty()) mildGuideManager::setVariate(name, parameters.copy());
}

const Stop* stopAt(std::string_view screen) {
  if (!guide().errand) return nullptr;
  auto found = std::ranges::find(guide().errand->stops, screen, &Stop::screen);
  return found == guide().errand->stops.end() ? nullptr : &*found;
}

// Waits for a tick, because some screens get their data only after they are shown.
void pointAtTopPanelSoon() {
  Scheduler::main().after(0, [] {
    basePanel* panel = VornDCurrentTopPanelFromManager();
    const Stop* stop = panel ? stopAt(panel->className()) : nullptr;
    if (!stop) return;
    Node* target = panel->gameGuide_getTarget(stop->target, guide().wanted);
    if (!stop->goesOn) mildGuideManager::clean();
    mildGuideManager::drawFingerToTarget(target);
  });
}

void showCity() { VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_CITY}}); }

[[maybe_unused]] const bool areHooksSet = [] {
  coreHooks().panelStacked = &mildGuideManager::updatePanelShow;
  return true;
}();

}  // namespace

void mildGuideManager::starMildByNewPlayerQuestID(int kind, const Table& parameters) {
  clean();
  const Errand* errand = std::ranges::find(kErrands, kind, &Errand::kind);
  if (errand == std::end(kErrands)) return;
  if (parameters["isNotExit"].isTrue()) {
    begin(*errand, parameters);
    return pointAtTopPanelSoon();
  }
  if (VornDCurrentTopPanelFromManager()) VornDRemoveAllPanelFromManager();
  if (kind == HERO_LEVEL_UPGRADE && parameters["onlyOpenView"].isTrue())
    return void(openPanel("heroBagView"));
  if (kind == JUMP_TO_SPECIAL_SOLIDER_MACHINE) return void(openPanel("specialSoldierView"));
  if (kind == ALLIANCE_DONATE) {
    const bool isMember = module<allianceMgr>().hasJoinAlliance();
    return void(openPanel(isMember ? "allianceScienceView" : "allianceJoinView"));
  }

  std::optional<Building> building;  // stays empty if a new building is needed
  if (!parameters["isNew"].isTrue()) building = buildingOf(*errand, parameters);
  if (!building) {
    showCity();
    const Value bid = bidOf(*errand, parameters);
    if (!cityltCtrl::buildAttr(bid, BUILD_ATTR::ISBUILD).num()) return;
    if (!module<cityBuildMgr>().hasUnUsedSlots(bid))
      return msgNotice::notice(i18n("common_text_4364"));
    begin(kBuilding, {{"bid", bid}});
    return void(askCity("startBuild", {bid, cityltCtrl::buildAttr(bid, BUILD_ATTR::BTYPE)}));
  }
  begin(*errand, parameters);
  // With `queuePriority`, the finger points at the speed-up button while earlier work is still
  // running.
  const bool isHurried = kind == BUILD_UPGRADE || parameters["speedUp"].isTrue();
  setVariate("buildTipPanel", {{"bid", building->bid()}, {"queuePriority", isHurried}});
  VornDGotoCityBuild({{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP_HAND},
                      {"bid", building->bid()},
                      {"iid", building->iid()},
                      {"dynamicId", building->dynamicId()}});
}

void mildGuideManager::clean() {
  drawFingerToTarget(nullptr);
  guide().errand = nullptr;
  guide().variables = {};
}

void mildGuideManager::setVariate(std::string_view panel, const Table& record) {
  guide().variables.set(panel, record);
}

Table mildGuideManager::getVariate(std::string_view panel) {
  return guide().variables[panel].table();
}

Value mildGuideManager::getVariate(std::string_view panel, std::string_view name) {
  return getVariate(panel)[name];
}

Node* mildGuideManager::drawFingerToTarget(Node* target) {
  if (guide().finger) guide().finger->removeFromParent();
  if (!target) return nullptr;
  Ref<Node> finger = VornDFingerAction();
  finger->setName(kFingerName);
  finger->setPosition(target->width() / 2, target->height() / 2);
  target->addChild(finger, kFingerZ);
  // Removes the finger once the player has pressed the target.
  target->fields().set("mildGuideCallBack", [](const Args& touch) -> Value {
    if (touch[1] == int(TouchPhase::Ended)) deleteRunEffect(*touch[0].object<Node>());
    return {};
  });
  guide().finger = finger;
  return finger.get();
}

void mildGuideManager::deleteRunEffect(Node& widget) {
  if (Node* finger = widget.child(kFingerName)) finger->removeFromParent();
}

void mildGuideManager::updatePanelShow(std::string_view className) {
  const Errand* errand = guide().errand;
  if (!errand) return;
  if (className == "mainCityView") {
    if (!errand->operation.empty())
      VornDSendMessage("MESSAGE_SHOW_BUILD_TIP_BUTTON_HAND", {{"btnName", errand->operation}});
  } else if (stopAt(className)) {
    pointAtTopPanelSoon();
  } else if (const basePanel* shown = VornDCurrentTopPanelFromManager();
             !shown || !shown->isAddToPopManager) {  // ignores windows that open by themselves
    clean();
  }
}
