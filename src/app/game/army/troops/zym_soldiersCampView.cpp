/*
 * Fits the common training screen to this edition by overriding the steps of soldiersCampView.
 * Opening it sets up the selection effect, the shortcuts and the building's scene; after that,
 * showSoldier redraws whatever depends on the chosen kind. Nearly all of it reads tableCurSoldier,
 * so the building and kind stored there must be right before these steps run. While a queue runs,
 * the screen shows the kind in the queue, which can differ from the chosen one. An answer about a
 * promotion refreshes the cells of both kinds involved.
 */
#include "app/game/army/troops/zym_soldiersCampView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/city/unlockedTroops.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/zym_cityCtrl.h"
#include "engine/scene/stage.h"

VIEW_OVERLAY(soldiersCampView);

// ---- creating and opening the screen

void zym_soldiersCampView::initNewUi() {
  setChildText(node(), "Text_speedUp", i18n("common_text_317"));
  node().at<Text>("Text_name").setMarkup(true);
  bindShortcuts();
  createSecelted();
}

void zym_soldiersCampView::createSecelted() {
  Ref<Node> frame = VornDCreatAnimation("Buildsoldier_EF").node;
  if (Stage::get().display().height < 960) frame->setScale(0.8);
  node().at("Node_4").addChild(frame);
}

// Displays lower than 960 get the smaller portrait; at exactly 960 the base's scale already
// applies. createSecelted uses the same limit for its frame, so change both together.
double zym_soldiersCampView::portraitScale() const {
  return Stage::get().display().height < 960 ? 0.6 : soldiersCampView::portraitScale();
}

// The building is tested after the base has taken in the data. A building id of 0 shows no unlock
// view.
void zym_soldiersCampView::initData(const Args& data) {
  soldiersCampView::initData(data);
  if (tableCurSoldier.bid()) VornDShowArmyUnlockView(tableCurSoldier.bid());
}

// Opens the screen for a kind instead of a building. The building is derived from the kind, and
// the kind is stored in tableCurSoldier first, so it is already there when initData sets up the
// screen.
void zym_soldiersCampView::initDataWithArmyID(ArmyId armyId, int type) {
  const int bid = armyDesRead::getBuildID(armyId);
  tableCurSoldier.armyData(Table{{"armyid", armyId}});
  initData({bid, type, Value(), module<cityBuildMgr>().getBuildByBid(bid)});
}

void zym_soldiersCampView::decorate() {
  const int bid = tableCurSoldier.bid();
  constexpr int kOwn[] = {BUILDID::BARRACKS, BUILDID::FORTRESS, BUILDID::STABLES};
  // Buildings that aren't in kOwn borrow the range's scene; the elite palace, for example, shows
  // the range with its own extra image on top.
  const int scene = std::ranges::count(kOwn, bid) ? bid : BUILDID::RANGE;
  Node& ground = node().at("FLIP_img_soldierBg");
  ground.showFrame("camp_scene_" + std::to_string(scene) + ".png");
  node().at("Image_elite").setVisible(bid == BUILDID::ELITE_PALACE);
  if (bid != BUILDID::FORTRESS) return;
  // A trap is placed in the middle of the picture, or on short screens above the panel that would
  // cover it.
  constexpr double kAbovePanel = 130;
  const Rect panel = node().at("Image_workBg").worldBox();
  // The panel's upper edge is known in world coordinates, but the trap is placed inside the
  // ground, so the point is converted first.
  const double lowest = ground.toNode({panel.x, panel.y + panel.height + kAbovePanel}).y;
  const double height = Stage::get().display().height;
  // The limits are tested from the lowest up: a height of 960 gives 0.9, 1000 gives 0.7 and 1200
  // gives 0.8.
  picture_->setScale(height <= 960 ? 0.9 : height <= 1136 ? 0.7 : 0.8);
  // The reference keeps the picture alive between leaving its old parent and joining the ground.
  Ref<Node> trap(picture_.get());
  trap->removeFromParent(false);
  // The higher of the two positions wins. With a ground 400 high and a lowest of 250, the trap
  // stands at 250 rather than 200.
  trap->setPosition(ground.width() / 2, std::max(ground.height() / 2, lowest));
  ground.addChild(trap);
}

void zym_soldiersCampView::onExitPanel() {
  soldiersCampView::onExitPanel();
  module<armyCtrl>().clearMaxTrain();
}

// ---- the chosen kind

void zym_soldiersCampView::showSoldier() {
  // Runs for the chosen kind, so each step below must also undo what the previous kind left
  // visible.
  portraitBase_->setVisible(!isTrapMode() && tableCurSoldier.bid() != BUILDID::BARRACKS);
  initArmyButtonState();
  initTrapInfoState();
  initPromotionButton();
  initSpecialEffect();
}

// Keeps the screen silent while it isn't on the stage.
void zym_soldiersCampView::playVoice() {
  if (isOnStage()) soldiersCampView::playVoice();
}

// Without a cap the count stays as it is. A cap of 300 turns 500 into 300 but leaves 200 alone.
double zym_soldiersCampView::startCount(double count) const {
  const auto cap = module<armyCtrl>().getCurAidMaxTrain(armyId());
  return cap ? std::min(double(*cap), count) : count;
}

void zym_soldiersCampView::initTrapInfoState() {
  Node& info = node().at("Node_TrapInfo");
  info.setVisible(tableCurSoldier.bid() == ZYM_BUILDID::FORTRESS);
  if (!info.isVisible()) return;
  const double have = module<armyCtrl>().getTrapTotalCount();
  const double room = armyLogic::getTotalTrapCapacity().total;
  Text& title = info.at<Text>("Text_trap_title");
  title.setText(i18n("train_trap_volume"));
  Text& count = info.at<Text>("Text_trap_count");
  count.setText(
      i18n("common_text_155", {{"member", thousandsText(have)}, {"total", thousandsText(room)}}));
  // Red from the moment the room is used up: 100 traps in a room of 100 are already red.
  count.setTextColor(room <= have ? Color{255, 0, 0} : Color{255, 255, 255});
  // Comes after the text is set, because the centring depends on the width of the count.
  VornDAlignNodeArrayOnCenterX(0, {&info.at("Image_trap_icon"), &count}, VornDFIsRA(), {5});
}

namespace {

// Ties a building to one group of glows under the node "special_effect". Buildings without an
// entry in kAuras, such as the fortress, get no glow.
struct Aura {
  int bid;
  const char* group;
  double height;  // relative to the portrait's height
};
constexpr Aura kAuras[] = {{BUILDID::STABLES, "small", 0.7},
                           {BUILDID::RANGE, "small", 0.7},
                           {BUILDID::CHARIOT_PLANT, "small", 0.7},
                           {BUILDID::BARRACKS, "normal", 0.5}};
// Names of nodes inside a group, lowest levels first. They are looked up as spelled here, so they
// must agree with the layout.
constexpr const char* kAuraColors[] = {"grey", "green", "bule", "purple", "orange", "red"};

void hideAllChildren(Node* parent) {
  if (!parent) return;
  for (const Ref<Node>& child : parent->children()) child->setVisible(false);
}

}  // namespace

// Shows a glow behind the soldier. Its colour shows the soldier's level and changes every two
// levels.
void zym_soldiersCampView::initSpecialEffect() {
  Node& effect = node().at("special_effect");
  effect.setZ(-5);
  // Hiding comes before the early returns, so a kind without a glow doesn't keep that of the kind
  // before it.
  hideAllChildren(&effect);
  const Aura* aura = std::ranges::find(kAuras, tableCurSoldier.bid(), &Aura::bid);
  if (aura == std::end(kAuras)) return;
  const Rect box = picture_->box();
  // With a portrait box at y 10 that is 200 high, a height of 0.7 puts the glow at 10 + 140 = 150.
  effect.setPosition(0, box.y + box.height * aura->height);
  // A portrait scale of 0.7 leaves the glow at its own size; 0.6 shrinks it to about 0.86.
  effect.setScale(picture_->scale() / 0.7);
  effect.setVisible(true);
  Node& group = effect.at(aura->group);
  hideAllChildren(&group);
  const int level = armyLogic::getArmyOrTrapLv(armyId());
  // Keeps the index within the six colours: level 1 gives 0, level 3 gives 1 and level 12 gives 5.
  // Other levels show nothing, as the group is still hidden here.
  if (level < 1 || level > 12) return;
  group.setVisible(true);
  group.at(kAuraColors[(level - 1) / 2]).setVisible(true);
}

// ---- training

bool zym_soldiersCampView::isBuildingBusy() {
  const auto building = module<zym_cityCtrl>().getBuildDataByBuildId(tableCurSoldier.bid());
  if (!building) return false;
  // A side effect besides the answer: buildEntity is updated even when the building turns out not
  // to be busy. Without a building it keeps its old value.
  buildEntity = module<cityBuildMgr>().entityOf(*building);
  return building->state() == ZYM_BUILD_STATE::DEMOLISHING ||
         building->state() == ZYM_BUILD_STATE::UPGRADEING;
}

void zym_soldiersCampView::showTrainedArmy(const Queue& queue) {
  // Taken from the queue and not from the chosen kind, since the player may be looking at another
  // kind while this one is trained.
  const Value id = queue.data()["armyid"];
  const auto special = module<armyCtrl>().getArmySpecialInfo(id);
  Node& training = node().at("Node_trainQueue");
  training.at<Text>("Text_name")
      .setText(i18n_html("common_text_036",
                         {{"name", armyDesRead::getName(id, special.has_value())},
                          {"num", thousandsText(queue.data()["armycount"])}},
                         {{"num", Table{{"color", "#FFE27A"}}}}));
  auto cell = cellChild<soldiersTrainScrollSingle>(training, "CCS_soldiersTrainScrollSingle");
  cell->initData(queue.data(), special);
  cell->hideInTraining();
}

// The time's text can change its width with a tick, so the row is centred again.
void zym_soldiersCampView::queueTicked() {
  VornDToCenter(&node().at("Node_train_time"), 10, VornDFIsRA());
}

// ---- answers

void zym_soldiersCampView::trainNow(const Table& message) {
  soldiersCampView::trainNow(message);
  // A message from the drill ground concerns a promotion, which takes soldiers from one kind and
  // adds them to another, so both cells are refreshed.
  if (message["bid"].num() == ZYM_BUILDID::DRILL_GROUDS) refreshCells({armyId(), promotedTo()});
}

// Returns the kind that the chosen one is promoted to, or the chosen one if it can't be promoted.
int zym_soldiersCampView::promotedTo() const {
  // An unknown type is looked up as 0. A target of 0 means there is none, and trainNow then simply
  // passes the same kind twice.
  const auto type = armyltCtrl::getArmyTypr(armyId());
  const int target = armyLogic::getPromotionTargets(armyId()).of(type.value_or(0));
  return target ? target : armyId();
}
