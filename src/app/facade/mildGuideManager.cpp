/*
 * Leads the player through an errand: to a building, to an operation on its ring, and to a button
 * of the screen that opens. Starting an errand stores its parameters for the panels involved and
 * moves to the building. The hook `panelStacked` then calls `updatePanelShow`, which draws the
 * finger once the errand's screen appears. All of this shares one `State`, so a new errand
 * replaces the last.
 */
#include "app/facade/mildGuideManager.h"

#include "app/common/basePanel.h"
#include "app/common/coreHooks.h"
#include "app/common/gameDefines.h"
#include "app/common/gameMessageManager.h"
#include "app/common/gamePanelManager.h"
#include "app/common/guideFinger.h"
#include "app/constdef/cityBuildConstDef.h"
#include "app/constdef/guideTaskDef.h"
#include "app/constdef/zym_buildDef.h"
#include "app/facade/navigation.h"

namespace {

constexpr const char* kFingerName = "mildGuideFinger";
constexpr double kSecondsToRing = 0.9;  // until the camera stands and the ring is open

// Where an errand leads: a building, an operation on its ring, then a node of the screen that
// opens.
struct Errand {
  int kind;
  int bid;  // 0: that of the parameters
  std::string_view operation;
  const char* screen;
  const char* target;
};
// Rows with an empty operation and screen end at the building: no button hint is sent and no
// finger is drawn by `updatePanelShow`. `errandOf` takes the first row of a kind, so a second row
// of the same kind would have no effect.
constexpr Errand kErrands[] = {
    {gNewPLayerTaskType::BUILD_UPGRADE, 0, BOP_NAME::BOP_UPGRADE, "buildCreateInfoPanel",
     "Button_upgrade"},
    {gNewPLayerTaskType::TRAIN_SOLDIERS, 0, "OpTrain", "soldiersCampView", "Button_train"},
    {gNewPLayerTaskType::TRAIN_ARMY_CLICK, 0, "OpTrain", "soldiersCampView", "Button_train"},
    {gNewPLayerTaskType::GOTO_PROMOTION_ARMY, BUILDID::TROOP_DETAILS,
     BOP_NAME::BOP_TROOPS_PROMOTION, "troopPromotionView", "Button_promotion"},
    {gNewPLayerTaskType::RESEARCH_TECHNOLOGY, BUILDID::COLLEGE, "OpResearch", "collegeView",
     "Button_research"},
    {gNewPLayerTaskType::RESEARCH_TECHNOLOGY_SPECIAL, BUILDID::COLLEGE, "OpResearch", "collegeView",
     "Button_research"},
    {gNewPLayerTaskType::HERO_LEVEL_UPGRADE, BUILDID::DRILL_GROUDS, BOP_NAME::BOP_HERO_LIST,
     "heroBagView", "Button_upgrade"},
    {gNewPLayerTaskType::CLICK_QINGBAO_STATION, ZYM_BUILDID::QINGBAO_STATION, {}, "", ""},
    {gNewPLayerTaskType::JUMP_TO_BUILDING, 0, {}, "", ""},
    {gNewPLayerTaskType::JUMP_TO_UNLOCK_BUILDING, 0, {}, "", ""},
    {gNewPLayerTaskType::JUMP_TO_CITY_EVENT, 0, {}, "", ""},
    {gNewPLayerTaskType::JUMP_TO_SPECIAL_SOLIDER_MACHINE, BUILDID::ELITE_PALACE, "OpTrain", "", ""},
};

struct State {
  const Errand* errand = nullptr;
  Table variables;  // by screen
  Weak<Node> finger;
};
State& state() {
  // The state is never destroyed, so code that runs while the program shuts down can still use it.
  static auto* s = new State;
  return *s;
}

const Errand* errandOf(int kind) {
  for (const Errand& errand : kErrands)
    if (errand.kind == kind) return &errand;
  return nullptr;
}

// Looks for the building in a fixed order: the errand's own `bid`, then "bid" of the parameters,
// then "condition" or, without that, "conditions". If the condition is a table, its entry 1 is the
// building. The result is nothing when none of these is given, and the errand then doesn't start.
Value buildingOf(const Errand& errand, const Table& parameters) {
  if (errand.bid) return errand.bid;
  if (!parameters["bid"].isNothing()) return parameters["bid"];
  Value condition =
      parameters["condition"].isNothing() ? parameters["conditions"] : parameters["condition"];
  return condition.isTable() ? condition[1] : condition;
}

// Only the initializer's effect matters: it sets the hook during static initialization, before any
// errand can start.
[[maybe_unused]] const bool areHooksSet = [] {
  coreHooks().panelStacked = &mildGuideManager::updatePanelShow;
  return true;
}();

}  // namespace

void mildGuideManager::starMildByNewPlayerQuestID(int kind, const Table& parameters) {
  // The old errand ends even if the new one turns out to be unknown or has no building.
  clean();
  const Errand* errand = errandOf(kind);
  if (!errand) return;
  Value bid = buildingOf(*errand, parameters);
  if (bid.isNothing()) return;
  state().errand = errand;
  // The copy keeps the resolved "bid" out of the caller's table.
  Table variables = parameters.copy();
  variables.set("bid", bid);
  setVariate("buildTipPanel", variables);
  if (*errand->screen) setVariate(errand->screen, variables);
  VornDRemoveAllPanelFromManager();
  VornDGotoCityBuild({{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP_HAND},
                      {"bid", bid},
                      {"iid", parameters["iid"]}});
  if (!errand->operation.empty()) {
    // The message goes out at once, while the camera is still moving, so the delay travels with
    // it.
    VornDSendMessage("MESSAGE_SHOW_BUILD_TIP_BUTTON_HAND",
                     {{"btnName", errand->operation}, {"delay", kSecondsToRing}});
  }
}

void mildGuideManager::clean() {
  if (state().finger) state().finger->removeFromParent();
  state() = {};
}

void mildGuideManager::setVariate(std::string_view panel, const Table& record) {
  state().variables.set(panel, record);
}

Table mildGuideManager::getVariate(std::string_view panel) {
  return state().variables[panel].table();
}

Value mildGuideManager::getVariate(std::string_view panel, std::string_view name) {
  return getVariate(panel)[name];
}

Node* mildGuideManager::drawFingerToTarget(Node* target) {
  // There is one finger at a time. A null target therefore just removes the old one.
  if (state().finger) state().finger->removeFromParent();
  if (!target) return nullptr;
  Ref<Node> finger = VornDFingerAction();
  finger->setName(kFingerName);
  // On a target of 200 by 80 the finger stands at (100, 40), its middle.
  finger->setPosition(target->width() / 2, target->height() / 2);
  target->addChild(finger, 1000);
  // The target owns the finger from here on. The weak reference empties by itself if the target is
  // destroyed together with the finger.
  state().finger = finger;
  return finger.get();
}

void mildGuideManager::deleteRunEffect(Node& widget) {
  if (Node* finger = widget.child(kFingerName)) finger->removeFromParent();
}

void mildGuideManager::updatePanelShow(std::string_view className) {
  const Errand* errand = state().errand;
  if (!errand || className != errand->screen) return;
  basePanel* panel = VornDSearchPanelFromManagerByName(className);
  // The errand is done when the finger stands at its last target.
  state().errand = nullptr;
  // The target may be null if the panel has no such node; `drawFingerToTarget` accepts that.
  if (panel) drawFingerToTarget(panel->gameGuide_getTarget(errand->target));
}
