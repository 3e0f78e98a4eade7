/*
 * Turns the selected building into a ring of operation buttons. The setters, or `showBuilding`
 * with all of them at once, store the building; `initView` then clears the ring and schedules
 * `delayInitView`, which chooses the operations as a table, makes sorted buttons from it and
 * spreads them on an arc. Buttons come from a pool and go back to it before each new layout.
 * Delayed steps run as tagged actions on the node, so a newer layout can cancel those of an older
 * one. Guide checks run when the buttons start to spread and again shortly after they have
 * arrived.
 */
#include "app/game/city/buildings/buildTipPanel.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/screenFit.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/facade/city/cityBadges.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/city/buildings/operationTests.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/player/guideCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/premiumStoreCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/action.h"

VIEW_CLASS(buildTipPanel);
VIEW_SAMPLE(buildTipPanel, [] { return Args{BUILDID::FARM}; });
VIEW_OPERATION(buildTipPanel, showBuilding);
VIEW_OPERATION(buildTipPanel, hideTip);

namespace {

constexpr double ACTION_TIME = 0.13;       // seconds in which the buttons spread and the name opens
constexpr double TIME_DELAY_INIT = 0.001;  // seconds from `initView` to the layout
constexpr double kShowEnd = 0.02;          // seconds to wait after the buttons have spread
// Each kind of action has its own tag, so that one can be stopped without touching the others.
constexpr int tag_act_init_view = 30000, tag_act_tip_show_end = 999, tag_act_single_btn = 1000;
constexpr double circleRadius = 260;
constexpr double circleOffsetNormal = 170, circleOffsetCooling = 115;
constexpr double kSqueezed = 0.1;
constexpr int kMostButtons = 7;
constexpr int kAppointmentLv = 19;  // below this level, the drill ground offers no appointments
constexpr int kFirstTitleBuilding = 30001;
constexpr Point kHandPlace{-35, 25};  // the place of the fingertip, from the button's middle
constexpr std::string_view buildTopTipHandNodeName = "buildTopTipHand";

constexpr int kProducers[] = {BUILDID::FARM, BUILDID::SAWMILL, BUILDID::IRON_MINE, BUILDID::STEEL,
                              BUILDID::CRYSTAL_MINE};

// Takes the table by value but changes the caller's: a `Table` is a shared handle, and the
// `add...` methods below rely on this. Operations are keyed by name, so setting a name to `{}`
// takes the operation out again.
void add(Table operations, std::string_view opName) {
  operations.set(opName, BOP_List::create(opName));
}

// Removes the pointing hand, because the button may be reused for a different operation.
void removeHand(const Handle<buildTipButton>& button) {
  if (Node* hand = button->node().child(buildTopTipHandNodeName))
    hand->as<cityBuildTopTipHand>().endTime();
}

void guide(std::string_view module) {
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"guideModule", module}});
}

}  // namespace

void buildTipPanel::ctor(const Args& bid) {
  if (const auto entity = bid.empty() ? nullptr : module<cityBuildMgr>().getBuildByBid(bid[0]))
    showBuilding(entity->building());
  // The gift button depends on state outside the building, so this message leads to a complete new
  // layout.
  VornDAddMessage(this, "MESSAGE_MAINCITY_CASTLE_GIFT_MSG", [this](const Table&) { initView(); });
}

void buildTipPanel::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SHOW_BUILD_TIP_BUTTON_HAND",
                  [this](const Table& m) { showBtnHand(m); });
  // A boost or an upgrade may begin late, when the player has already selected the building again.
  VornDAddMessages(
      this,
      {"MESSAGE_MAINCITYVIEW_RES_ADDITION_CHANGED", "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK"},
      [this](const Table&) {
        // Compares the building with the values noted by `delayInitView`. Without this test, each
        // of these messages would rebuild the ring and replay its opening, even when neither boost
        // nor level had changed.
        if (node().isVisible() && relyBuildEntity &&
            (relyBuildEntity->getHasBuff() != isBoosted_ || relyBuildEntity->getBuildLv() != lv_))
          initView();
      });
}

void buildTipPanel::setRelyBuildEntity(const Value& entity) {
  relyBuildEntity = entity.object<buildingEntity>();
}

// The building's index serves as both button id and UId. The fields must be complete before the
// layout runs, because `delayInitView` reads them and not the `building` passed here.
void buildTipPanel::showBuilding(const Building& building) {
  setRelyBuildBtnId(building.index());
  setRelyBuildCfgId(building.bid());
  setRelyBuildIid(building.iid());
  setRelyBuildUId(building.index());
  setRelyBuildEntity(module<cityBuildMgr>().entityOf(building));
  initView();
}

// Gives 0 when the city has no cell for this building id and plot.
int buildTipPanel::getBuildState() const {
  auto cell = playerCity().getBuildCell(relyBuildCfgId, relyBuildIid);
  return cell ? cell->info().state() : 0;
}

// The old buttons vanish immediately, while the new ones are chosen a moment later. Stopping the
// pending layout first means that several calls in quick succession end in a single layout, made
// with the latest fields.
void buildTipPanel::initView() {
  nameFrame_->setScale(kSqueezed, 1);
  recycleAllBtns();
  node().stopActionsByTag(tag_act_tip_show_end);
  node().stopActionsByTag(tag_act_init_view);
  node().run(
      sequence({delay(TIME_DELAY_INIT), [this] { delayInitView(); }}).tagged(tag_act_init_view));
}

void buildTipPanel::hideTip() {
  // Otherwise `buildTipShowEnd` could still run and point a guide finger at a ring that has just
  // been hidden.
  node().stopActionsByTag(tag_act_tip_show_end);
  node().setVisible(false);
  recycleAllBtns();
}

// ---- choosing the operations

void buildTipPanel::delayInitView() {
  if (relyBuildBtnId.isNothing() || relyBuildCfgId.isNothing()) return;
  // In `newMode` the building's data are looked up by its kind, otherwise by the UId of the one
  // building.
  const bool isByKind = node().fields()["newMode"].isTrue();
  auto info =
      isByKind ? CBInfoGetBuildInfoByCfgId(relyBuildCfgId) : CBGetCityBuildByUId(relyBuildUId);
  if (!info) return;
  name_->setText(i18n(info->BuildingName()));
  // Without an entity, only a building in the normal state gets buttons; in other states just the
  // name is set.
  if (!relyBuildEntity && info->CityBuildingState() != EnumCityBuildingStates::eCBS_Normal) return;
  // Noted for `onMessageListener`, which lays the ring out again only if one of these two has
  // changed since.
  isBoosted_ = relyBuildEntity && relyBuildEntity->getHasBuff();
  lv_ = relyBuildEntity ? relyBuildEntity->getBuildLv() : 0;
  const Choice choice = chooseOperations(*info);
  // Must be set before `RearrangeBtnByCircle`, which takes the height of the arc from it.
  circleOffsetY = choice.offset;
  buttonList = GetButtonArrayByOpList(choice.operations);
  RearrangeBtnByCircle(buttonList);
}

// Picks one of three base lists (cooling, training or normal) and adjusts it. The lists are
// deep-copied because the adjustments write into the table and would otherwise alter the
// building's own data.
buildTipPanel::Choice buildTipPanel::chooseOperations(const CityBuildingInfo& info) const {
  if (!relyBuildEntity) return {info.NormalOperateList().deepCopy(), circleOffsetNormal};
  // The state of the cell counts only while the building has a queue; without one it is treated as
  // normal.
  const int state = relyBuildEntity->getBuildQueue() ? getBuildState() : BUILD_STATE::NORMAL;
  if (state == BUILD_STATE::BUILDING || state == BUILD_STATE::DEMOLISHING ||
      state == BUILD_STATE::UPGRADEING) {
    Table operations = info.CoolingOperateList().deepCopy();
    addSpeedUpByTool(operations);
    // While building or demolishing, only the speed-up by tool is added; an upgrade also keeps the
    // extras of the particular building.
    if (state == BUILD_STATE::UPGRADEING) addBuildingExtras(operations);
    return {operations, circleOffsetCooling};
  }
  const bool isTraining = relyBuildEntity->getIsTraining();
  Table operations = isTraining ? info.TrainingOperateList().deepCopy() : idleOperations(info);
  addExtras(operations);
  return {operations, isTraining ? circleOffsetCooling : circleOffsetNormal};
}

// Returns the operations of an idle building. From the highest ordinary level on, there is no
// button for upgrades, but one for war levels if the building has them.
Table buildTipPanel::idleOperations(const CityBuildingInfo& info) const {
  using namespace BOP_NAME;
  Table operations = info.NormalOperateList().deepCopy();
  const int bid = relyBuildEntity->getBuildBid(), iid = relyBuildEntity->getIid();
  const bool isFull = buildLogic::buildLvIsFull(bid, iid);
  if (relyBuildEntity->getBuildLv() >= CASTLE_MAXLV_NOWAR) {
    operations.set(BOP_UPGRADE, {});
    if (cityltCtrl::isOpenWL(bid) && !isFull) add(operations, BOP_WAR);
    // Comes after the addition above, so it also removes a war operation that was already in the
    // normal list.
    if (!buildLogic::isBuildingUnlock(bid, iid) || isFull) operations.set(BOP_WAR, {});
  }
  // Covers a building that is full below `CASTLE_MAXLV_NOWAR`, which the block above does not
  // reach.
  if (isFull) operations.set(BOP_UPGRADE, {});
  return operations;
}

void buildTipPanel::addSpeedUpByTool(Table operations) const {
  if (getHasAnySpeedUpTool()) add(operations, BOP_NAME::BOP_SPEED_UP_BY_TOOL);
}

// Adds and removes operations of particular buildings, also while they are being upgraded.
void buildTipPanel::addBuildingExtras(Table operations) const {
  using namespace BOP_NAME;
  const int bid = relyBuildEntity->getBuildBid();
  // The appointment is in the base list and is taken out here: at level 18 it goes, at level 19 it
  // stays.
  if (bid == BUILDID::DRILL_GROUDS && relyBuildEntity->getBuildLv() < kAppointmentLv)
    operations.set(BOP_HERO_APPOINT, {});
  if (bid == BUILDID::CASTLE &&
      !askModule("privilegeGiftCtrl", "getCurCanBuyRechargeID").table().isEmpty())
    add(operations, BOP_CITY_GIFT);
  if (bid == BUILDID::DEPOT) add(operations, BOP_ALLIANCE_TREASURE);
}

void buildTipPanel::addExtras(Table operations) const {
  using namespace BOP_NAME;
  const int bid = relyBuildEntity->getBuildBid();
  if (bid == kFirstTitleBuilding && castleLv() >= CASTLE_MAXLV_NOWAR)
    add(operations, BOP_BADGEBOURSE);
  addBuildingExtras(operations);
  if (bid == cityBuildConstDef::fixedBuildDef::ResurrectionHall &&
      module<lordInfoCtrl>().getBaseInfo().isSrcKingWarEnabled())
    add(operations, BOP_STRING_OF_LIFE);
  if (bid == cityBuildConstDef::fixedBuildDef::HuoChuang &&
      module<premiumStoreCtrl>().getShowEnter())
    add(operations, BOP_PREMIUM_VIP_MALL);

  // Producers are offered a boost only if a boost tool is in stock and no boost is running. They
  // do not reach the second branch, so they get no speed-up by tool here.
  if (std::ranges::find(kProducers, bid) != std::end(kProducers)) {
    if (relyBuildEntity->getBoostToolNum() > 0 && !relyBuildEntity->getHasBuff())
      add(operations, BOP_BOOST_BY_TOOL);
  } else if (relyBuildEntity->getIsTraining() &&
             (VornDGetBuildTypeByBid(bid) == BUILD_TYPE::INNER || bid == BUILDID::HOSTPITAL)) {
    addSpeedUpByTool(operations);
  }
}

// True if the backpack lists at least one speed-up item for the type of the building's queue.
bool buildTipPanel::getHasAnySpeedUpTool() const {
  auto kind = relyBuildEntity ? relyBuildEntity->getQueueType() : std::nullopt;
  return !getSpeedUpItemList(Value(kind)).isEmpty();
}

// Works in two steps: the queue type is translated to a speed-up type, and the backpack is then
// asked for the items of that type.
Table buildTipPanel::getSpeedUpItemList(const Value& queueType) const {
  return Table::listOf(module<backpackCtrl>().getSpeedUpItemList(Value(getSpeedUpType(queueType))));
}

std::optional<int> buildTipPanel::getSpeedUpType(const Value& queueType) {
  return backpackltCtrl::getSpeedUpTypeOfQueue(queueType.integer());
}

// ---- the buttons

buildTipPanel::Buttons buildTipPanel::GetButtonArrayByOpList(const Table& operations) {
  std::vector<BuildOperation> chosen;
  for (const Table::Entry& e : operations) chosen.push_back(BuildOperation(e.value));
  auto drop = [&](std::string_view opName) {
    std::erase_if(chosen, [&](const BuildOperation& o) { return o.OpName() == opName; });
  };
  // Eight operations including the speed-up by gold become seven. Only this one operation gives
  // way, so nine would still leave eight. The count is taken before the activity test below.
  if (chosen.size() > kMostButtons) drop(BOP_NAME::BOP_SPEED_UP_BY_GOLD);
  if (!isActivityOpen(gActivityTimeActivityID::LEGEND_HERO_ACTIVITY))
    drop(BOP_NAME::BOP_LEGEND_DRAW_HERO);
  // The first button lands at the left end of the arc, so negating the index mirrors the ring:
  // indices 1, 2, 3 then come out as 3, 2, 1. Being stable, the sort keeps operations with equal
  // indices in table order.
  std::ranges::stable_sort(chosen, {}, [](const BuildOperation& o) {
    return VornDFIsRA() ? -o.OpSortIndex() : o.OpSortIndex();
  });
  Buttons buttons;
  for (const BuildOperation& operation : chosen) buttons.push_back(createButtonByOpType(operation));
  return buttons;
}

void buildTipPanel::RearrangeBtnByCircle(const Buttons& buttons) {
  buildTipShowBegin();
  const int count = int(buttons.size()), middle = (count + 1) / 2;
  // Up to three buttons stand 30 degrees apart, more of them about 25.7.
  const double step = count < 4 ? 180.0 / 6 : 180.0 / 7;
  // Centres the row on -90 degrees, straight down. Three buttons stand at -120, -90 and -60; a
  // single one at -90; seven reach from about -167 to -13.
  double degrees = -180 + (180 - step * (count - 1)) / 2;
  for (int i = 1; i <= count; ++i, degrees += step) {
    Node& button = buttons[i - 1]->node();
    const double angle = degrees * std::numbers::pi / 180;
    const Point way{std::cos(angle) * circleRadius, std::sin(angle) * circleRadius};
    const Point centre{0, circleOffsetY};
    // A button from the pool may still be running its last spread, which would fight with the new
    // position.
    button.stopActionsByTag(tag_act_single_btn);
    // Starts halfway out and at half size. With an offset of 170, a button at -90 degrees moves
    // from (0, 40) to (0, -90).
    button.setPosition(way * 0.5 + centre);
    button.setScale(0.5);
    // From three buttons on, the middle one lies lowest and the outer ones overlap it: five get
    // -97, -98, -99, -98, -97. With two, the left one lies on top.
    button.setZ(count >= 3 ? std::abs(i - middle) - 99 : count - i + 1);
    button.setVisible(true);
    button.run(parallel({moveTo(ACTION_TIME, way + centre), scaleTo(ACTION_TIME, 1)})
                   .tagged(tag_act_single_btn));
  }
  nameFrame_->stopActions();
  nameFrame_->setScale(kSqueezed, 1);
  nameFrame_->run(scaleTo(ACTION_TIME, 1));
  // Replaces the end step of an earlier layout, so `buildTipShowEnd` runs once, 0.15 seconds after
  // the latest one.
  node().stopActionsByTag(tag_act_tip_show_end);
  node().run(sequence({delay(ACTION_TIME + kShowEnd), [this] { buildTipShowEnd(); }})
                 .tagged(tag_act_tip_show_end));
}

// Creates a view only when the pool is empty, so the number of button views grows to the largest
// ring shown so far and then stays.
Handle<buildTipButton> buildTipPanel::createButtonByOpType(const BuildOperation& operation) {
  Handle<buildTipButton> button;
  if (tbBtnNotUse.empty()) {
    button = createView<buildTipButton>();
    node().addChild(button.node(), 1);
  } else {
    button = tbBtnNotUse.back();
    tbBtnNotUse.pop_back();
  }
  // The handler captures its own copy of the operation, because the caller's list is gone by the
  // time the player taps.
  button->initWithData({.opType = operation,
                        .buildEntity = relyBuildEntity,
                        .handler = own([this, operation] { operate(operation); })});
  tbBtnInuse.push_back(button);
  return button;
}

// Moves the buttons from last to first, and `createButtonByOpType` takes them from the back of the
// pool. After A, B, C the pool ends in A, so A is again the first to be used.
void buildTipPanel::recycleAllBtns() {
  while (!tbBtnInuse.empty()) {
    Handle<buildTipButton> button = tbBtnInuse.back();
    tbBtnInuse.pop_back();
    button->node().setVisible(false);
    // The hand is a child of the button and would otherwise reappear with it under another
    // operation.
    removeHand(button);
    button->reset();
    tbBtnNotUse.push_back(button);
  }
}

// Searches the latest layout and returns an empty handle if the operation has no button there, so
// callers must test the result.
Handle<buildTipButton> buildTipPanel::getBtnByOpName(std::string_view opName) const {
  for (const Handle<buildTipButton>& button : buttonList)
    if (button->getOpName() == opName) return button;
  return {};
}

// ---- guides

void buildTipPanel::buildTipShowBegin() {
  // The guides below depend on the kind of building, which is read from the entity.
  if (!relyBuildEntity) return;
  guideCtrl& guides = module<guideCtrl>();
  const int bid = relyBuildEntity->getBuildBid();
  auto begin = [](std::string_view module) {
    guide(module);
    mildGuideManager::clean();
  };
  if (bid == BUILDID::BLACK_SMITH) {
    if (guides.isGuideNotCompleted(gGuideModule::FORGE_EQUIPMENT)) {
      begin(gGuideModule::FORGE_EQUIPMENT);
    } else if (hasFullyRefinedEquipment()) {
      // Reached only once the forging guide is completed; unlike `begin`, it leaves the mild guide
      // as it is.
      guide(gGuideModule::SQ_GUIDE);
    }
  } else if (bid == cityBuildConstDef::buildIndexDef::index_PetCenter) {
    if (guides.updateGuideModule(gGuideModule::PET_UNLOCK)) mildGuideManager::clean();
  } else if (bid == BUILDID::MIRACLE) {
    if (guides.isGuideNotCompleted(gGuideModule::MIRACLE_BUILDING))
      begin(gGuideModule::MIRACLE_BUILDING);
  } else if (bid == EnumCityBuildingCfgId::ePveIsland) {
    if (!worldMapDefine::inInCrossWar() && guides.isGuideNotCompleted(gGuideModule::KEST_PVE))
      begin(gGuideModule::KEST_PVE);
  } else if (bid == BUILDID::HELP) {
    userSDKManager::logEvent(TDonEvent::click_notice_building, Table());
  }
}

// Continues a mild guide that has led the player to this building. It waits until the buttons have
// arrived, so that the finger is drawn at a button's final place.
void buildTipPanel::buildTipShowEnd() {
  if (VornDIsGameGuide()) return;
  const Value bid = mildGuideManager::getVariate("buildTipPanel", "bid");
  if (bid.isNothing() || !relyBuildEntity) return;
  // The player has opened a different building from the one the guide meant, so the guide is
  // dropped.
  if (bid.num() != relyBuildEntity->getBuildBid()) return mildGuideManager::clean();
  const bool isHurried = relyBuildEntity->getQueueType() &&
                         mildGuideManager::getVariate("buildTipPanel", "queuePriority").isTrue();
  if (!isHurried) return mildGuideManager::updatePanelShow("mainCityView");
  // Prefers the tool and falls back on gold. The guide is cleaned even if neither button is in the
  // ring.
  Handle<buildTipButton> button = getBtnByOpName(BOP_NAME::BOP_SPEED_UP_BY_TOOL);
  if (!button) button = getBtnByOpName(BOP_NAME::BOP_SPEED_UP_BY_GOLD);
  mildGuideManager::clean();
  if (button) mildGuideManager::drawFingerToTarget(&button->button());
}

void buildTipPanel::showBtnHand(const Table& message) {
  // Copies the name out of the message for use after the delay. The button is looked up only then,
  // so the hand goes to the ring as it is at that moment, or nowhere if the operation is no longer
  // in it.
  node().after(message["delay"].num(), own([this, name = message["btnName"].text()] {
                 Handle<buildTipButton> button = getBtnByOpName(name);
                 if (!button) return;
                 // Keeps repeated messages from stacking several hands on one button.
                 removeHand(button);
                 Handle<cityBuildTopTipHand> hand = createView<cityBuildTopTipHand>();
                 // `removeHand` finds the hand by this name.
                 hand.node()->setName(std::string(buildTopTipHandNodeName));
                 hand.node()->setPosition(kHandPlace);
                 button->node().addChild(hand.node(), 2);
               }));
}
