/*
 * Runs the screen on which the player picks a kind of troop or trap for one building and sets how
 * many to train. Both entry points end in open(), which fills tableCurSoldier, the state that
 * nearly all later steps read, then reads the trainable kinds and builds the wheel. Scrolling the
 * wheel stores the kind and leads through updateView() either to the lock notice or to the slider,
 * whose callback stores the count and recalculates costs, time and gold. A one-second timer
 * compares troop numbers and limits and refreshes everything when they differ. The constructor has
 * to run first, because open() uses the wheel, the slider and the stored tables it prepares.
 */
#include "app/game/army/troops/soldiersCampView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/army/armyAttributes.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/game/army/troops/eliteSoldiersDef.h"
#include "app/game/army/troops/soldiersTrainScrollSingle.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/elitePalaceAPI.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/widgets/loadingBar.h"

VIEW_CLASS(soldiersCampView);
VIEW_OPERATION(soldiersCampView, initDataWithArmyID);

namespace {

// Both stored tables are keyed by the building id as a string, and both are read per user.
constexpr std::string_view kLogKey = "Game:SoldiersCampView:trainSoldiersLog~table";
constexpr std::string_view kIndexKey = "Game:SoldiersCampView:curIndex~table";
constexpr const char* kVoiceKey = "soldierVoice";
constexpr double kVoiceDelay = 0.5;
constexpr Color kFull{255, 0, 0}, kPlain{255, 255, 255};

// The order matches what initData() unpacks: building id, type, index, building entity. The index
// is left empty.
Args campOf(int bid, int type = TRAIN_TYPE::SOLDIERS) {
  return {bid, type, Value(), module<cityBuildMgr>().getBuildByBid(bid)};
}

// Makes the portrait breathe while its feet stay in place.
Action breathing() {
  // With these numbers the lift is 150 * 0.018 = 2.7 units, just what the growth adds below the
  // middle. Only the y scale changes, and the second half undoes the first (1.018 * 1/1.018 = 1,
  // +2.7 - 2.7 = 0), so the endless loop doesn't drift.
  constexpr double kTime = 1.3, kGrowth = 1.018,
                   kFeet = 150;  // the feet's distance below the middle
  const Point lift{0, kFeet * (kGrowth - 1)};
  return repeatForever(
      sequence({parallel({scaleBy(kTime, 1, kGrowth), moveBy(kTime, lift)}),
                parallel({scaleBy(kTime, 1, 1 / kGrowth), moveBy(kTime, lift * -1)})}));
}

// Falls back to an empty table when nothing usable is stored, so that callers can look up a
// building without checking first.
Table storedTable(std::string_view key) {
  const Value stored = VornDConfigGet(key, {.byUID = true});
  return stored.isTable() ? stored.table() : Table();
}

}  // namespace

VIEW_SAMPLE(soldiersCampView, [] { return campOf(BUILDID::STABLES); });
VIEW_PHASE(soldiersCampView, training, [] {
  module<armyCtrl>().trainArmyReq(BUILDID::RANGE, 603, 60, 0);
  return campOf(BUILDID::RANGE);
});
VIEW_PHASE(soldiersCampView, traps, [] { return campOf(BUILDID::FORTRESS, TRAIN_TYPE::TRAP); });
VIEW_PHASE(soldiersCampView, luckyDay, [] {
  module<luckyDayActivityCtrl>().setEffect(gLuckyDayActivityEffectType::TRAIN_SOLDIERS);
  return campOf(BUILDID::CHARIOT_PLANT);
});
VIEW_PHASE(soldiersCampView, elite, [] {
  for (Building building : playerCity().getBuildList().values())
    if (building.bid() == BUILDID::ELITE_PALACE) building.lv(6);
  return campOf(BUILDID::ELITE_PALACE);
});
VIEW_PHASE(soldiersCampView, locked, [] {
  for (Building building : playerCity().getBuildList().values())
    if (building.bid() == BUILDID::STABLES) building.lv(0);
  return campOf(BUILDID::STABLES);
});

// ---- creating the screen

void soldiersCampView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  bindBtnClose();
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_new")
      ->setBackgroundAndTitleVisible(false);
  wheel_ = createView<commonListView>(&node().at("Size_ListView_soldier"));
  wheel_->changeDistanceMultiple();
  slider_ = extendedChild<commonSlider>(*this, "CCS_commonSlider_slider");
  // This callback is how a count reaches the rest of the screen: it is stored first, because
  // updateTrainNode() reads it back from tableCurSoldier to work out costs and time.
  slider_->setSliderCallBack([this](double count) {
    tableCurSoldier.armyCount(count);
    updateTrainNode();
  });
  // This panel is only the template that initWheel() clones. It stays hidden, and each clone is
  // made visible there.
  node().at("panelSoldier").setVisible(false);
  node().at<Button>("Button_unLock").setTitle(i18n("WesternGunslinger_text_12"));
  toolInfo_->setVisible(false);
  elite_->setVisible(false);
  if (VornDFIsRA()) {
    VornDFScaleX(*portrait_);
    VornDFScaleX(*portraitBase_);
  }
  picture_->setScale(portraitScale());
  // The breathing runs on portrait_, while size and offset are set on picture_, so the endless
  // relative actions and the fixed placement don't disturb each other.
  portrait_->run(breathing());
  bindButtons();
  if (isLowScreen()) raiseValues();
  initNewUi();
  VornDCreatAnimation("soldiersCampView", &node());
  trainSoldiersLog_ = storedTable(kLogKey);
  curIndexes_ = storedTable(kIndexKey);
}

// A height of exactly 960 doesn't count as low. The answer also decides the size of the wheel's
// cells and whether the tip and the battle position are shown, so these change together.
bool soldiersCampView::isLowScreen() { return Stage::get().display().height < 960; }

// Short screens don't show where the troops stand in battle, so the values move up into that space.
void soldiersCampView::raiseValues() {
  constexpr double kRow = 50;
  std::vector<std::string> parts{"Node_have", "Node_trap", "Text_elite"};
  for (const char* part : {"spriteIcon_", "Image_loadingBg_", "loadingbarValue_", "Text_Value_"})
    for (const char* row : {"1", "2", "3"}) parts.push_back(std::string(part) + row);
  // The shift is added to the current y, so this may run only once per view: a second call would
  // raise the parts by 100 in all. Parts that the layout lacks are skipped.
  for (const std::string& part : parts)
    if (Node* node = this->node().find(part)) node->setY(node->y() + kRow);
}

void soldiersCampView::initNewUi() {
  setChildText(node(), "Text_elite", i18n("common_text_3231"));
  setChildText(node(), "Text_speedUp", i18n("common_text_018"));
  setChildText(node(), "Text_Point_Name", i18n("army_text_01"));
  node().at("Button_fire").setVisible(false);
  node().at("Sprite_lv").setVisible(false);
}

// For example, a height of 900 gives 0.65, 960 gives 0.75, 1136 gives 0.85 and 1280 gives 1.
double soldiersCampView::portraitScale() const {
  const double height = Stage::get().display().height;
  return height < 960 ? 0.65 : height == 960 ? 0.75 : height <= 1136 ? 0.85 : 1;
}

// ---- opening

void soldiersCampView::initDataWithArmyID(ArmyId armyId, int type) {
  VornDHideCurrentSceneViewAndMainUI({{"isHideCurrentSceneView", false}, {"isHideMainUI", false}});
  needHiddleMainScene_ = true;
  const int bid = armyDesRead::getBuildID(armyId);
  // Only the id is known here. It has to be stored before open(), which looks up its place among
  // the kinds and begins there; updateView() later replaces this table with the full entry.
  tableCurSoldier.armyData(Table{{"armyid", armyId}});
  open(bid, type, {}, module<cityBuildMgr>().getBuildByBid(bid));
}

void soldiersCampView::initData(const Args& data) {
  open(data[0], data[1].integer(), data[2], data[3].object<buildingEntity>());
}

// The order matters: decorate() needs the building and type, placeOf() and startPlace() need the
// list from readKinds(), and the lucky day has to be known before costs are drawn.
void soldiersCampView::open(BuildingId bid, int type, const Value& index,
                            const Ref<buildingEntity>& entity) {
  tableCurSoldier.bid(bid.integer());
  tableCurSoldier.type(type);
  tableCurSoldier.index(index);
  tableCurSoldier.armyCount(0);  // the player hasn't chosen a count yet
  buildEntity = entity;
  costs_.create(*trainInfo_, false);
  decorate();
  if (module<armyCtrl>().getTrainArmy(bid)) module<armyCtrl>().getTrainArmyReq(bid.integer());
  readKinds();
  const int start = startPlace(placeOf(armyId()));
  setChildText(node(), "Text_btnTrain", i18n(isTrapMode() ? "common_text_042" : "common_text_061"));
  setChildText(node(), "Text_trainNow", instantTitle());
  node()
      .at<Button>("Button_Cancel")
      .setTitle(i18n(isTrapMode() ? "common_text_384" : "common_text_383"));
  findTraining();
  updateLuckyDay();
  initWheel(start);
  // Taken just before the timer starts, so that the first tick compares with the present numbers
  // and doesn't refresh without a change.
  counts_ = counts();
  node().every(1, [this](double) { followCounts(); });
}

bool soldiersCampView::isTrapMode() const { return tableCurSoldier.type() == TRAIN_TYPE::TRAP; }

std::string soldiersCampView::instantTitle() const {
  return i18n(isTrapMode() ? "common_text_379" : "common_text_317");
}

void soldiersCampView::readKinds() {
  tableSoldierList = armyLogic::getCanTrainList(tableCurSoldier.bid());
}

// Places count from 1, so 0 is free to mean "not found"; an id of 0 also gives 0. If an id
// occurred twice, the last place would win.
int soldiersCampView::placeOf(int armyId) const {
  int place = 0;
  for (int i = 1; i <= tableSoldierList.list.size(); ++i)
    if (armyId && tableSoldierList.list[i].armyid() == armyId) place = i;
  return place;
}

// Returns the place on the wheel to begin with: `openedPlace` unless it is 0, otherwise that of the
// kind that the player trained here last, or of the best kind if it has been unlocked since. If the
// guide leads the player to a lower kind, returns the place of that kind.
int soldiersCampView::startPlace(int openedPlace) {
  // A building without a log gets one and begins at the best kind. If the log says 602 but the
  // best kind is now 603, the new id is recorded and the saved place is ignored; otherwise the
  // saved place is used. When a kind was asked for, an existing log is left as it is, so the newly
  // unlocked kind isn't marked as seen.
  const std::string bid = std::to_string(tableCurSoldier.bid());
  const int top = tableSoldierList.maxIndex;
  const Value topId = top ? tableSoldierList.list[top].armyid() : 0;
  int start = top;
  if (Value log = trainSoldiersLog_[bid]; !log.isTable()) {
    trainSoldiersLog_.set(bid, Table{{"maxArmyId", topId}, {"trainArmyId", topId}});
  } else if (!openedPlace && log["maxArmyId"].num() != topId.num()) {
    log.table().set("maxArmyId", topId);
  } else if (Value saved = curIndexes_[bid]; saved.isNumber()) {
    start = saved.integer();
  }
  if (openedPlace) start = openedPlace;
  const Table guided = mildGuideManager::getVariate("soldiersCampView");
  // The guide can only lower the place: with a start of 4, a guided 2 gives 2, while a guided 6
  // leaves 4. It also overrides a kind that was asked for.
  if (guided["bid"].num() == tableCurSoldier.bid() && guided["lv"].isTrue())
    start = std::min(guided["lv"].integer(), start);
  // The inner max keeps the upper bound at 1 or more, since std::clamp is undefined when the
  // bounds cross, as they would for an empty list. A start of 0, when no kind is unlocked, becomes
  // 1.
  return std::clamp(start, 1, std::max(1, tableSoldierList.list.size()));
}

void soldiersCampView::initWheel(int start) {
  const bool isShort = isLowScreen();
  Node& holderTemplate = node().at("panelSoldier");
  for (const TrainKind& kind : tableSoldierList.list) {
    Ref<Node> holder = holderTemplate.clone();
    holder->setVisible(true);
    // The tag and the cell's name below are how refreshCells() finds a cell again;
    // wheelScrollBack() relies on the name too. Changing either here breaks those lookups.
    holder->setTag(kind.armyid());
    auto cell = createView<soldiersTrainScrollSingle>();
    cell->node().setName("soldiersTrainScrollSingle");
    cell->node().setTouchEnabled(false);  // taps are meant for the wheel's item
    cell->initData(kind, module<armyCtrl>().getArmySpecialInfo(kind.armyid()));
    cell->node().setAnchor(0.5, 0.5);
    cell->node().setPosition(holder->width() / 2, holder->height() / 2 + (isShort ? 27 : 40));
    if (isShort) cell->node().setScale(0.8);
    holder->addChild(cell.node());
    wheel_->pushBackCustomItem(holder);
  }
  wheel_->setQuickRefresh(true);
  wheel_->setIsVoiceType();
  // The same handler serves both callbacks, so it may run repeatedly for one kind and has to
  // tolerate that.
  wheel_->setHandle([this](Node& item, bool, int) { wheelScrollBack(item); });
  wheel_->setEndHandle([this](Node& item, bool, int) { wheelScrollBack(item); });
  // The wheel counts from 0 and places count from 1, so place 3 is index 2.
  wheel_->setCurSelectedIndex(start - 1);
}

// Rereads the list before touching the cells, so that they get current entries. It only updates
// holders already on the wheel: an id missing from the new list or without a holder is skipped,
// and no cell is added or removed.
void soldiersCampView::refreshCells(const std::vector<int>& armies) {
  readKinds();
  updateView();
  for (int id : armies) {
    const int place = placeOf(id);
    Node* holder = wheel_->getChildByTag(id);
    Node* cell = holder ? holder->child("soldiersTrainScrollSingle") : nullptr;
    if (place && cell)
      cell->as<soldiersTrainScrollSingle>().initData(tableSoldierList.list[place],
                                                     module<armyCtrl>().getArmySpecialInfo(id));
  }
}

// Updates all kinds on the wheel. Keeps the chosen count, if the player could already choose one.
void soldiersCampView::refreshAllCells() {
  // Saved first because refreshing sets up the slider again, which can change the stored count
  // through its callback. The ids are also collected beforehand, since refreshCells() replaces the
  // list being walked.
  const double offered = tableCurSoldier.armyCount();
  std::vector<int> all;
  for (const TrainKind& kind : tableSoldierList.list) all.push_back(kind.armyid());
  refreshCells(all);
  if (offered > 0 && trainInfo_->isVisible()) slider_->offer(offered);
}

struct Scene {
  int bid;
  std::string_view background;
  std::string_view effect;
  double x, y;  // the portrait's offset from its place in the layout
};

void soldiersCampView::decorate() {
  // The stables have no row, so for them the background, effects and portrait position stay as the
  // layout has them.
  constexpr Scene kScenes[] = {
      {BUILDID::BARRACKS, "camp_scene_119.png", "FNoChange_EF_2", 0, 0},
      {BUILDID::FORTRESS, "camp_scene_120.png", "FNoChange_EF_3", 0, -10},
      {BUILDID::RANGE, "camp_scene_117.png", "FNoChange_EF_1", 0, 0},
      {BUILDID::CHARIOT_PLANT, "camp_scene_118.png", "FNoChange_EF_1", 0, -10},
      {BUILDID::ELITE_PALACE, "camp_scene_302.png", "FNoChange_EF_1", 0, 0},
  };
  for (const Scene& scene : kScenes) {
    if (scene.bid != tableCurSoldier.bid()) continue;
    for (const char* effect : {"FNoChange_EF_1", "FNoChange_EF_2", "FNoChange_EF_3"})
      node().at(effect).setVisible(effect == scene.effect);
    node().at("Centent_FLIP_img_soldierBg").showFrame(scene.background);
    // The offset is added to the current position, so a second call on the same view would move
    // the portrait again.
    picture_->setPosition(picture_->x() + scene.x, picture_->y() + scene.y);
  }
  node().at("imgFrame").setVisible(tableCurSoldier.bid() != BUILDID::FORTRESS);
  node().at("Panel_tip").setVisible(!isTrapMode() && !isLowScreen());
  node().at("Text_elite").setVisible(tableCurSoldier.bid() == BUILDID::ELITE_PALACE);
}

// ---- the choice

void soldiersCampView::wheelScrollBack(Node& item) {
  Node* cell = item.child("soldiersTrainScrollSingle");
  if (!cell) return;
  tableCurSoldier.armyData(cell->as<soldiersTrainScrollSingle>().tableSingleData);
  readKinds();
  // The exchange remembers the new kind and compares it with the previous one, so repeated
  // callbacks for the same kind don't ask for the voice again.
  if (std::exchange(voiceOf_, armyId()) != armyId())
    VornDDelayCallOnce(kVoiceKey, own([this] { playVoice(); }), kVoiceDelay);
  selected_ = wheel_->getCurSelectedIndex();
  updateView();
  if (Node* tip = node().find("Panel_tip"); tip && tip->isVisible()) updateTip();
}

// The kind is read when the delay ends, not when it starts, so the sound belongs to the kind
// selected at that moment.
void soldiersCampView::playVoice() { VornDPlaySound(armyDesRead::getArmySound(armyId())); }

double soldiersCampView::countAtHome() const {
  return module<armyCtrl>().getArmyCount(armyId(), gArmyOpType::normal);
}

// Returns the numbers of troops at home, and the limits for training and for traps.
std::vector<double> soldiersCampView::counts() const {
  // The two limits come first, then one number per kind in list order. followCounts() compares
  // whole vectors, so a changed number of kinds counts as a difference too.
  std::vector<double> counts{armyLogic::getMaxTrainCount(tableCurSoldier.bid()).total,
                             armyLogic::getTotalTrapCapacity().total};
  for (const TrainKind& kind : tableSoldierList.list)
    counts.push_back(module<armyCtrl>().getArmyCount(kind.armyid(), gArmyOpType::normal));
  return counts;
}

// Refreshes the screen when armies return, are healed or fall, or when a limit rises.
void soldiersCampView::followCounts() {
  // counts_ is left untouched here, so a change that happens meanwhile is still noticed on a later
  // tick.
  if (slider_->isTooLow()) return;  // the player may still be typing a count
  const std::vector<double> now = counts();
  if (std::exchange(counts_, now) != now) refreshAllCells();
}

void soldiersCampView::updateView() {
  if (!armyId()) return;
  if (!isTrapMode()) readKinds();
  // Swaps the cell's possibly outdated data for the entry just read, so the lock test below sees
  // the current state. A kind that isn't in the list keeps the data it has.
  if (int place = placeOf(armyId())) tableCurSoldier.armyData(tableSoldierList.list[place]);
  const bool isOpen = tableCurSoldier.armyData().iscantrain();
  updatePortrait();
  showSoldier();
  trainInfo_->setVisible(isOpen);
  unLock_->setVisible(!isOpen);
  if (!isOpen) return showLock();
  updateToolTrainInfo();
  initSlier();
}

void soldiersCampView::updatePortrait() {
  // The old figure is removed first, or figures would pile up with each refresh. A spine without a
  // figure is the sign to show the still picture, which is also what a locked elite kind gets.
  elite_->removeAllChildren();
  eliteSoldiersDef::Spine spine;
  if (armyDesRead::getModelType(armyId()) == worldMapDefine::soldierType_JingYing &&
      tableCurSoldier.armyData().iscantrain())
    spine = eliteSoldiersDef::getSpineByLv(armyLogic::getArmyLV(armyId()));
  elite_->setVisible(bool(spine.figure));
  picture_->setVisible(!spine.figure);
  if (!spine.figure) return void(picture_->setFrame(armyDesRead::getPortrait(armyId())));
  spine.figure->setName("spine_elite");
  spine.figure->setAnimation(0, "animation", true);
  elite_->setScale(spine.scale);
  elite_->addChild(spine.figure);
}

void soldiersCampView::showLock() {
  const int bid = tableCurSoldier.bid();
  const int level = armyltCtrl::armyAttr(armyId(), ARMY_ATTR::BARRACK_LEVEL).integer();
  // The requirement is shown as a war level once the converted level reaches CASTLE_MIN_WARLV, and
  // as the plain building level below that.
  const int warLevel = buildLogic::transformBuildLvToWarLv(level);
  const Value shown = warLevel >= CASTLE_MIN_WARLV
                          ? Value(i18n("common_text_1948", {{"lv", warLevel}}))
                          : Value(level);
  unLockDes_->setText(
      i18n("common_text_327", {{"name", buildDescribeRead::getName(bid)}, {"lv", shown}}));
}

// ---- values of the chosen kind

namespace {

// Pairs an attribute with the function that gives the value at which its bar is full. The order of
// kWorths is the order of the rows: row 1 uses entry 0.
struct Worth {
  std::string_view attribute;
  double (*highest)();
};
constexpr Worth kWorths[] = {{ARMY_ATTR::ATTACK, armyltCtrl::armyAttcakMax},
                             {ARMY_ATTR::DEFENSE, armyltCtrl::armyDeffenMax},
                             {ARMY_ATTR::LIFE, armyltCtrl::armyBloodMax}};
constexpr double kPowerY = 410, kPowerUnderPointsY = 359.5;

void showWorths(Node& view, int armyId, bool isTrap) {
  for (int row = 1; row <= 3; ++row) {
    const std::string number = std::to_string(row);
    // Traps show only the first row. The hidden rows are still filled, which is harmless to the
    // display.
    const bool isShown = row == 1 || !isTrap;
    for (const char* part : {"spriteIcon_", "Text_Value_", "Image_loadingBg_", "loadingbarValue_"})
      view.at(part + number).setVisible(isShown);
    const Worth& worth = kWorths[row - 1];
    const double value = gGetArmyAttrAndSp(armyId, worth.attribute, true);
    const double highest = isTrap ? armyltCtrl::trapAttcakMax() : worth.highest();
    setChildText(view, "Text_Value_" + number, thousandsText(value));
    // The bar takes a percentage: a value of 300 against a highest of 1200 fills 25.
    view.at<LoadingBar>("loadingbarValue_" + number).setPercent(value / highest * 100);
  }
}

// Marks where the troops stand in battle: one of eight places, in two rows of four.
void showPlace(Node& view, int place) {
  // A place of 0 means that there is nothing to mark: the points are hidden and the power line
  // goes to 410 instead of 359.5.
  view.at("Node_Point_Bottom").setVisible(place > 0);
  view.at("Node_power").setY(place > 0 ? kPowerUnderPointsY : kPowerY);
  for (int i = 1; i <= 8 && place > 0; ++i) {
    Node& point = view.at("Node_point_" + std::to_string(i));
    point.setVisible(i == place);
    if (i == place) view.at("EF_common_Whiteblock_1").setPosition(point.position());
  }
}

}  // namespace

void soldiersCampView::showSoldier() {
  const int bid = tableCurSoldier.bid();
  Node& capacity = node().at("Node_trap");
  capacity.setVisible(isTrapMode() || bid == BUILDID::ELITE_PALACE);
  portraitBase_->setVisible(!isTrapMode() && bid != BUILDID::BARRACKS);
  node().at("Button_fire").setVisible(isTrapMode());
  if (capacity.isVisible()) {
    const double have = isTrapMode() ? module<armyCtrl>().getTrapTotalCount()
                                     : elitePalaceAPI::getEliteSoldierCount();
    const double room = isTrapMode() ? armyLogic::getTotalTrapCapacity().total
                                     : elitePalaceAPI::getEliteSoldierLimit();
    Text& line = node().at<Text>("Text_trap");
    line.setText(
        i18n("common_text_329", {{"cur", thousandsText(have)}, {"max", thousandsText(room)}}));
    line.setTextColor(have == room ? kFull : kPlain);
  }
  // On low screens 0 is passed on purpose, because raiseValues() has moved the values into the
  // space of the points.
  showPlace(node(), isLowScreen() ? 0 : armyDesRead::getArmyPosition(armyId()));
  setChildText(node(), "Text_haveValue", thousandsText(countAtHome()));

  const bool isSpecial = module<armyCtrl>().getArmySpecialInfo(armyId()).has_value();
  Text& name = node().at<Text>("Text_soldierName");
  name.setText(armyDesRead::getName(armyId(), isSpecial));
  node().at("Sprite_icon").showFrame(armyDesRead::getLvImg(armyId()));
  setChildText(node(), "textPower", i18n("common_text_1418", {{"power", ""}}));
  setChildText(node(), "textPowerValue",
               thousandsText(gGetArmyAttrAndSp(armyId(), ARMY_ATTR::POWER, true)));
  showWorths(node(), armyId(), isTrapMode());
  // Has to follow setText(), as the offset depends on the name's width: 100 wide at scale 0.8
  // gives 80 + 30 = 110. Both buttons share one spot, which works because one shows only for traps
  // and the other only for troops.
  for (const char* button : {"Button_info", "Button_fire"})
    node().at(button).setX(name.x() + VornDFSign(-1) * (name.width() * name.scaleX() + 30));
  node().at("Button_info").setVisible(!isTrapMode());
}

// Scrolls two texts through the strip endlessly, one after the other.
void soldiersCampView::updateTip() {
  constexpr double kStrip = 550, kLeastGap = 30, kSpeed = 120;
  Text &first = node().at<Text>("Text_tip1"), &second = node().at<Text>("Text_tip2");
  first.setText(armyDesRead::getTip(armyId()));
  second.setText(armyDesRead::getTipDes(armyId()));
  // Short texts are spread out: widths 200 and 150 give 550 - 350 - 30 = 170. Widths 400 and 300
  // would give -180, so the least gap of 30 applies.
  const double gap = std::max(kLeastGap, kStrip - first.width() - second.width() - kLeastGap);
  const double a = first.width() + gap, b = second.width() + gap;
  const double ahead = VornDFSign(1);
  const auto travel = [ahead](double way) { return moveBy(way / kSpeed, {ahead * way, 0}); };
  const auto putBehind = [ahead](Text& text, Text& other, double way) -> Action {
    // The other text's position is read when the action runs, not when it is built, so the spacing
    // is measured from where that text really is.
    return [&text, &other, ahead, way] { text.setX(other.x() - ahead * way); };
  };
  // The moves are relative, so actions left from the previous kind would add to the new ones and
  // break the spacing.
  first.stopActions();
  second.stopActions();
  first.setX(VornDFPosX(kStrip - gap, kStrip));
  second.setX(VornDFPosX(kStrip - gap - a, kStrip));
  // Both loops cover a + b and so stay in step. With a = 370 and b = 320, each takes 690 / 120 =
  // 5.75 seconds; the first text jumps behind the second after 370, and the second jumps behind
  // the first at the end.
  first.run(repeatForever(sequence({travel(a), putBehind(first, second, b), travel(b)})));
  second.run(repeatForever(sequence({travel(a + b), putBehind(second, first, a)})));
}

// ---- the number to train

void soldiersCampView::initSlier() {
  const int bid = tableCurSoldier.bid();
  double cap = 0;
  if (isTrapMode()) {
    cap = armyLogic::getMaxTrapBuildCount(armyId());
    canTrain_ = cap > 0;
  } else {
    cap = armyLogic::getMaxTrainCount(bid, armyltCtrl::getArmyTypr(armyId()).value_or(0)).total;
    // Only the elite palace can run out of room here: its button is dimmed and its time hidden at
    // a cap of 0. Other buildings keep both.
    const bool hasRoom = bid != BUILDID::ELITE_PALACE || cap > 0;
    btnTrain_->setBright(hasRoom);
    trainTime_->setVisible(hasRoom);
    hourglass_->setVisible(hasRoom);
  }
  double count = getMaxCampCount();
  const Table guided = mildGuideManager::getVariate("soldiersCampView_milGuide");
  // The guide may lower the suggested count but not raise it. A count already stored then wins if
  // larger: a maximum of 200 guided to 50 gives 50, but 80 with a stored 80.
  if (guided["bid"].num() == bid && guided["count"].isTrue())
    count = std::min(guided["count"].num(), count);
  count = std::max(count, tableCurSoldier.armyCount());
  slider_->initData({.maxValue = cap,
                     .minValue = 1,
                     .curValue = count,
                     .editBoxData = {.color = editBoxColor()},
                     .keepsChoice = std::exchange(countedArmyId_, armyId()) == armyId()});
  const double shown = slider_->getSliderCurValue();
  if (startCount(shown) < shown) slider_->offer(startCount(shown));
}

double soldiersCampView::getMaxCampCount() const {
  // While timer_ is set or the kind is locked, nothing is suggested.
  if (timer_ || !tableCurSoldier.armyData().iscantrain()) return 0;
  const int bid = tableCurSoldier.bid();
  const TrainCost cost = armyLogic::isCanTrain(bid, armyId()).cost;
  if (!isTrapMode()) {
    const double cap =
        armyLogic::getMaxTrainCount(bid, armyltCtrl::getArmyTypr(armyId()).value_or(0)).total;
    // Other troops get the full limit whatever they cost; only elite troops and traps are limited
    // here by what the player has.
    if (bid != BUILDID::ELITE_PALACE) return cap;
    const auto points = cost._costElitePointInfo();
    // With 500 points at 30 each, floor(16.67) = 16 can be paid, unless the cap is lower. Without
    // points or a point cost the result is 0, which also avoids dividing by zero.
    return points && points->costElitePoint() > 0
               ? std::min(cap, std::floor(points->currentElitePoint() / points->costElitePoint()))
               : 0;
  }
  std::optional<double> payable;
  for (const TrainResource& resource : cost._costRes()) {
    // Resources that cost nothing are skipped, as they set no limit and can't be divided by. The
    // scarcest of the others decides: 1000 / 300 gives 3 and 900 / 200 gives 4, so 3. If none
    // costs anything, payable stays empty and counts as 0.
    if (resource.rescount() <= 0) continue;
    const double count = std::floor(resource.curcount() / resource.rescount());
    payable = payable ? std::min(*payable, count) : std::max(1.0, count);
  }
  return std::min(payable.value_or(0), armyLogic::getMaxTrapBuildCount(armyId()));
}

void soldiersCampView::updateTrainNode() {
  // Cleared before the early return, so that costs of an earlier choice don't stay on the screen.
  costs_.clear();
  if (!armyId()) return;
  const double count = tableCurSoldier.armyCount();
  const auto [isOk, answer] = armyLogic::isCanTrain(tableCurSoldier.bid(), armyId());
  if (isOk) {
    for (const TrainResource& resource : answer._costRes()) {
      // The integer part is taken of the total, not of the price per unit: 1.5 for each of 3 gives
      // 4, where rounding first would give 3.
      TrainingCost cost{resource.resid(), serviceFunctions::getIntPart(resource.rescount() * count),
                        resource.curcount()};
      if (auto before = resource.rescountWithoutLuckyBless())
        cost.beforeBless = serviceFunctions::getIntPart(*before * count);
      costs_.add(cost, luckyDayIsOpen_);
    }
    if (auto points = answer._costElitePointInfo())
      costs_.addElitePoint(
          {gIDDef::ELITE_POINT, points->costElitePoint() * count, points->currentElitePoint()});
  }
  costs_.alignOnScreen(costsY());
  // From here on costs_ is asked for shortages and gold, so all costs have to be added above. The
  // price of finishing at once joins the gold from costs_ with the gold for the training time.
  tableCurSoldier.needRes(costs_.isResShort());
  tableCurSoldier.needElite(costs_.isElitePointShort());
  const double seconds = serviceFunctions::getIntPart(count * answer._costTime());
  trainTime_->setText(VornDConvertSecondToString(seconds));
  trainGold_ = costs_.gold() + serviceFunctions::timeConvertToGold(seconds, true);
  goldNow_->setText(thousandsText(trainGold_));
}

// ---- the lucky day

void soldiersCampView::updateLuckyDay() {
  const auto isOn = [] {
    return module<luckyDayActivityCtrl>().getCurEffectType() ==
           gLuckyDayActivityEffectType::TRAIN_SOLDIERS;
  };
  luckyDayIsOpen_ = isOn();
  luckyDay_->setVisible(luckyDayIsOpen_);
  if (!luckyDayIsOpen_) return costs_.closeLuck();
  // A running timer already keeps the text current, so further calls don't start a second one.
  if (luckyTimer_) return;
  const auto tick = [this, isOn] {
    const luckyDayActivityCtrl& day = module<luckyDayActivityCtrl>();
    const double left = day.getCurEffectLeftTime();
    const std::string discount = percentText(day.getDiscount());
    luckyDay_->setText(
        i18n("common_text_2659", {{"des", i18n("common_text_2663", {{"count", discount}})},
                                  {"time", VornDConvertSecondToString(left)}}));
    // The tick ends its own timer when time runs out or another effect takes over. Setting
    // luckyTimer_ to 0 lets a later updateLuckyDay() start a new one.
    if (left <= 0 || !isOn()) node().cancel(std::exchange(luckyTimer_, 0));
  };
  // The timer's id is stored before the first direct tick, so that this tick can already cancel
  // it. The direct call fills the text at once instead of a second later.
  luckyTimer_ = node().every(1, [tick](double) { tick(); });
  tick();
}
