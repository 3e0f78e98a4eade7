/*
 * Shows one operation of a building as a button with an icon, a name and badges for price or time,
 * and carries out its taps. initWithData() stores the operation and picks the look; operations
 * whose state changes start a timer, and updateTime() then refreshes them by kind. A tap first
 * runs the built-in action for speed-ups and boosts, then the caller's handler. Since
 * initWithData() doesn't undo greying, inactivity or shifted nodes, reset() has to come before the
 * button is given another operation.
 */
#include "app/game/city/buildings/buildTipButton.h"

#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/progress/unlocks.h"
#include "app/game/city/buildings/operationTests.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/armyLogic.h"
#include "engine/scene/action.h"

VIEW_CLASS(buildTipButton);
VIEW_SAMPLE(buildTipButton, [] { return Args{}; });

namespace {

constexpr double kNameWidth = 100, kBgPadX = 10, kBgPadY = 5;
constexpr double kMiddleLift = 5;  // raises the gold price above the icon
constexpr double kPyramidScale = 0.9;
constexpr double kBoostSeconds = 86400;
constexpr double kHaloTurn = 3;  // seconds for a full turn
constexpr int kPyramidCastleLv = 8;
constexpr int kActivityOpen = 2;  // the state of the activity for reviving troops while it is open
constexpr Color kCoolingColor{230, 230, 230};

struct ResourceLook {
  int bid;
  const char *name, *boostIcon, *collectIcon;
};
constexpr ResourceLook kResources[] = {
    {BUILDID::FARM, "bulidDyf_title_1002", "icon_building_up_food.png", "icon_middle_food.png"},
    {BUILDID::SAWMILL, "bulidDyf_title_1003", "icon_building_up_wood.png", "icon_middle_wood.png"},
    {BUILDID::IRON_MINE, "bulidDyf_title_1004", "icon_building_up_iron.png",
     "icon_middle_iron.png"},
    {BUILDID::STEEL, "bulidDyf_title_1005", "icon_building_up_silver.png",
     "icon_middle_silver.png"},
    {BUILDID::CRYSTAL_MINE, "common_text_3969", "icon_building_up_crystal.png",
     "icon_middle_crystal.png"},
};

// Null without an entity or for a building that isn't in the list; callers then fall back to the
// operation's own picture or to an empty message.
const ResourceLook* resourceOf(const Ref<buildingEntity>& entity) {
  if (!entity) return nullptr;
  auto found = std::ranges::find(kResources, entity->getBuildBid(), &ResourceLook::bid);
  return found == std::end(kResources) ? nullptr : found;
}

// Call it after the text and its scale are final. The size is multiplied by the scale here: a text
// of 200 by 20 at scale 0.5 gets a background of 110 by 15.
void fitBackground(Node& background, const Text& text) {
  const Size drawn = text.contentSize();
  background.setSize(
      {drawn.width * text.scaleX() + kBgPadX, drawn.height * text.scaleY() + kBgPadY});
}

// A missing building gives -1, so it fails a test such as `>= 0` and counts as below a required
// level.
int levelOf(int bid) {
  auto cell = playerCity().getBuildCell(bid, 0);
  return cell ? cell->info().lv() : -1;
}

bool isAtHome() {
  return !allianceDesRead::getPlayerBattleGroundMigration() &&
         !allianceDesRead::getPlayerConquestWarMigration();
}

// Operations whose button is only greyed out while they are unavailable. A tap still tells the
// player why.
struct Availability {
  std::string_view opName;
  bool (*isAvailable)();
};
// Being listed here is enough to make initWithData() start the timer, after which updateTime()
// evaluates the rule on its ticks. The rules are plain function pointers, so their lambdas can't
// capture anything.
constexpr Availability kAvailabilities[] = {
    {BOP_NAME::BOP_TROOPS_PROMOTION,
     [] { return levelOf(BUILDID::CASTLE) >= 0 && hasTroopsToPromote(); }},
    {BOP_NAME::BOP_ALLIANCE_TREASURE,
     [] {
       return allianceTreasureCtrl::isOpenWith(levelOf(BUILDID::DEPOT)) &&
              module<allianceMgr>().hasJoinAlliance();
     }},
    {BOP_NAME::BOP_PVE_ISLAND_MAIN, isAtHome},
    {BOP_NAME::BOP_PVE_ISLAND_DAILY,
     [] { return isAtHome() && askModule("islandCtrl", "isDailyUnlock").isTrue(); }},
    {BOP_NAME::BOP_ARTIFACT_RUNE, [] { return hasFullyRefinedEquipment(); }},
    {BOP_NAME::BOP_ARTIFACT_FORGE, [] { return hasFullyRefinedEquipment(); }},
    {BOP_NAME::BOP_ARTIFACT_SMELT, [] { return hasFullyRefinedEquipment(); }},
    {BOP_NAME::BOP_BEAUTY, [] { return VornDIsBeautyOpenForClassB(); }},
    {BOP_NAME::BOP_LIMIT_ATTR, [] { return module<allianceMgr>().hasJoinAlliance(); }},
};

const Availability* availabilityOf(std::string_view opName) {
  auto found = std::ranges::find(kAvailabilities, opName, &Availability::opName);
  return found == std::end(kAvailabilities) ? nullptr : found;
}

bool isPremiumShopNew() {
  // A stored time of 0 counts as not seen yet; otherwise the shop is new again once the day has
  // changed. The time is kept per user id.
  const double seen =
      VornDConfigGet("Game:MainCityView:clickPremiumVipMallBtn~integer", {.byUID = true}).num();
  return seen == 0 || !serviceFunctions::isSameDay(seen, serviceFunctions::systemTime());
}

}  // namespace

void buildTipButton::ctor(const Args&) {
  // The places from the layout are kept because later steps move these nodes; the moves start from
  // here, so they don't add up.
  iconPlace_ = icon_->position();
  middlePlace_ = middle_->position();
  topPlace_ = topBg_->position();
  // The name is below the button's picture. Without a handler of its own, a tap on the name
  // would reach the city.
  for (Node* pressed : {static_cast<Node*>(&*button_), &*nameBg_})
    pressed->onClick(own([this] { btnClickCallBack(); }));
}

std::optional<Queue> buildTipButton::getQueue() const {
  return buildEntity_ ? buildEntity_->getQueue() : std::nullopt;
}

// ---- set-up

void buildTipButton::initWithData(const Data& data) {
  // An operation without a name leaves the button as it was; after reset() that means a button
  // that ignores taps.
  if (data.opType.OpName().empty()) return;
  opType_ = data.opType;
  buildEntity_ = data.buildEntity;
  handler_ = data.handler;
  icon_->setFrame(iconFrame());
  icon_->setScale(is(BOP_NAME::BOP_PYRAMID) ? kPyramidScale : 1);
  showExtras(false, false, false, false);
  showName(i18n(opType_->Desc()));

  if (is(BOP_NAME::BOP_SPEED_UP_BY_GOLD)) {
    middle_->setVisible(true);
    middle_->setY(middlePlace_.y + kMiddleLift);
    beginTime();
  } else if (is(BOP_NAME::BOP_BOOST)) {
    if (buildEntity_ && buildEntity_->getHasBuff()) {
      beginTime();
    } else {
      updateBoostGold();
    }
  } else if (is(BOP_NAME::BOP_BOOST_BY_TOOL)) {
    updateBoostTool();
  } else if (is(BOP_NAME::BOP_PREMIUM_VIP_MALL)) {
    highlight(Highlight::PremiumVip, isPremiumShopNew());
  } else if (is(BOP_NAME::BOP_CITY_GIFT)) {
    icon_->setX(iconPlace_.x - 2);
    highlight(Highlight::LowGuide, true);
  } else if (is(BOP_NAME::BOP_PYRAMID) || is(BOP_NAME::BOP_COLLECT) ||
             is(BOP_NAME::BOP_RESUSCITATE) || availabilityOf(opType_->OpName())) {
    beginTime();
  }
}

std::string buildTipButton::iconFrame() const {
  if (const ResourceLook* resource = resourceOf(buildEntity_)) {
    if (is(BOP_NAME::BOP_BOOST_BY_TOOL)) return resource->boostIcon;
    if (is(BOP_NAME::BOP_COLLECT)) return resource->collectIcon;
  }
  return opType_->PicFile();
}

// The background is fitted last, because fitting the text may change its size or scale.
void buildTipButton::showName(const std::string& name) {
  name_->setText(name);
  VornDMultiLineFitWithoutAutoFit(*name_, {.width = kNameWidth, .isIsotropic = true});
  fitBackground(*nameBg_, *name_);
}

void buildTipButton::showExtras(bool top, bool coin, bool middle, bool bottom) {
  for (Node* node : {static_cast<Node*>(&*top_), &*topBg_}) node->setVisible(top);
  coin_->setVisible(coin);
  middle_->setVisible(middle);
  for (Node* node : {static_cast<Node*>(&*bottom_), &*bottomBg_}) node->setVisible(bottom);
}

// Returns the button to a neutral state for reuse. The coin, the price and the duration keep their
// visibility, because initWithData() hides them anyway.
void buildTipButton::reset() {
  opType_ = {};
  buildEntity_ = nullptr;
  handler_ = {};
  setActive(true);
  icon_->setScale(1);
  setGray(false);
  icon_->setPosition(iconPlace_);
  middle_->setPosition(middlePlace_);
  middle_->setTextColor({255, 255, 255});
  endTime();
  for (Highlight which :
       {Highlight::Pyramid, Highlight::PremiumVip, Highlight::LifeTree, Highlight::LowGuide})
    highlight(which, false);
  name_->setText("");
  mildGuideManager::deleteRunEffect(*button_);
}

// Changes only the look. A grey button still takes taps, as during the cooldown, when a tap tells
// the remaining time; setActive() is what stops the action.
void buildTipButton::setGray(bool isGray) {
  VornDSetNodeGray(icon_.get(), isGray);
  icon_->fields().set("isGray", isGray ? 1 : 0);
}

void buildTipButton::setActive(bool isActive) { isActive_ = isActive; }

// ---- countdowns

void buildTipButton::beginTime() {
  // Ends a running timer first, so that there is at most one. The new handle is stored before the
  // first update, because that update may already call endTime().
  endTime();
  timeHandler_ = VorndCreateTimer(this, [this](double) { updateTime(); });
  updateTime();
}

void buildTipButton::endTime() {
  // A handle of 0 means that no timer runs. It is cleared along with the removal, so a second call
  // does no more than hide the badge.
  if (timeHandler_) VornDManagerRemoveTimer(this, std::exchange(timeHandler_, 0));
  top_->setVisible(false);
  topBg_->setVisible(false);
}

void buildTipButton::updateTime() {
  if (!opType_) return;
  if (is(BOP_NAME::BOP_SPEED_UP_BY_GOLD)) return updateSpeedUpByGold();
  if (is(BOP_NAME::BOP_BOOST)) return updateBoost();
  if (is(BOP_NAME::BOP_COLLECT)) {
    // With nothing to collect, the button is grey and a tap only asks for the tip to be removed.
    const bool hasGoods = buildEntity_ && buildEntity_->getCurrentHarvest() > 0;
    setGray(!hasGoods);
    return setActive(hasGoods);
  }
  if (is(BOP_NAME::BOP_PYRAMID)) {
    highlight(Highlight::Pyramid, isActivityOpen(gActivityTimeActivityID::PYRAMIDACTIVITY));
    // Grey below castle level 8, and also without a castle, whose level is then -1.
    return setGray(levelOf(BUILDID::CASTLE) < kPyramidCastleLv);
  }
  if (is(BOP_NAME::BOP_RESUSCITATE)) {
    const Value state = askModule("resurrectionCtrl", "getResurrectionState");
    return highlight(Highlight::LifeTree, state == kActivityOpen);
  }
  if (const Availability* rule = availabilityOf(opType_->OpName())) setGray(!rule->isAvailable());
}

void buildTipButton::removeRing() {
  Table which;
  if (buildEntity_) which.set("buildIndex", buildEntity_->getBuildIndex());
  VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TIP", which);
}

void buildTipButton::updateSpeedUpByGold() {
  auto queue = getQueue();
  if (!queue) return removeRing();
  const bool isCooling = buildEntity_->getHasSpeedUpCooling();
  middle_->setTextColor(isCooling ? kCoolingColor : Color{255, 255, 255});
  setGray(isCooling);
  if (isCooling)
    return middle_->setText(VornDConverSecondToDate(buildEntity_->getSpeedUpCoolingTime()));
  // The price is for all the time that is left; the dialog that follows deducts the free minutes.
  middle_->setText(Value(serviceFunctions::timeConvertToGold(
                             queue->getRemainTime(), armyLogic::isArmyQueueType(queue->qtype())))
                       .text());
  // At zero the timer is stopped before the message goes out, so that no further tick sends it
  // again.
  if (queue->getRemainTime() > 0) return;
  endTime();
  removeRing();
}

// Runs on each tick while the timer lasts: during a boost the name turns into the remaining time
// and the action is blocked. Once the time is 0, the same call brings back the name, the price and
// the action.
void buildTipButton::updateBoost() {
  const double left = buildEntity_ ? buildEntity_->getBuffRemainTime() : 0;
  const bool isBoosted = left > 0;
  showName(isBoosted ? i18n("common_text_536", {{"time", VornDConverSecondToDate(left)}})
                     : i18n(opType_->Desc()));
  setGray(isBoosted);
  setActive(!isBoosted);
  isBoosted ? showExtras(false, false, false, false) : updateBoostGold();
}

// The badge and its text share one place. updateBoostTool() shifts both, so it begins here;
// otherwise repeated calls would add up the shift.
void buildTipButton::restTopBadge() {
  topBg_->setPosition(topPlace_);
  top_->setPosition(topPlace_);
}

void buildTipButton::updateBoostGold() {
  if (!buildEntity_) return;
  restTopBadge();
  showExtras(true, true, false, true);
  top_->setText(Value(buildEntity_->getBoostGold()).text());
  fitBackground(*topBg_, *top_);
  bottom_->setText(VornDConverSecondToDate(kBoostSeconds));
  fitBackground(*bottomBg_, *bottom_);
}

void buildTipButton::updateBoostTool() {
  if (!buildEntity_) return;
  restTopBadge();
  showExtras(true, false, false, true);
  top_->setText(i18n("common_text_531", {{"num", buildEntity_->getBoostToolNum()}}));
  fitBackground(*topBg_, *top_);
  bottom_->setText(VornDConverSecondToDate(kBoostSeconds));
  fitBackground(*bottomBg_, *bottom_);
  // Moves the label to the place of the hidden coin.
  const double shift = (topBg_->width() / 2 - 6) * (VornDFIsRA() ? 1 : -1);
  // With a background 60 wide the shift is 24: to the left, or to the right in a mirrored layout.
  for (Node* node : {static_cast<Node*>(&*top_), &*topBg_}) node->setX(node->x() + shift);
}

// ---- highlights

void buildTipButton::highlight(Highlight which, bool isOn) {
  // A light is created when it is first needed and then kept, so that calls on each tick only set
  // its visibility.
  Ref<Node>& light = highlights_[int(which)];
  if (!isOn) {
    // The pyramid's light is discarded and built anew the next time; the others are just hidden.
    if (light && which == Highlight::Pyramid) {
      light->removeFromParent();
      light = nullptr;
    } else if (light) {
      light->setVisible(false);
    }
    return;
  }
  if (!light) {
    if (which == Highlight::LifeTree) {
      light = VornDCreateEffectNode({{.plist = "ring_spark", .scale = 1.47}});
    } else {
      // Two rings half a turn apart, with the turning halo at order 1 beneath the second ring at
      // order 2.
      const double scale = which == Highlight::LowGuide ? 1 : 1.2;
      light = VornDCreateEffectNode(
          {{.plist = "ring_spark", .scale = scale},
           {.plist = "ring_spark", .scale = scale, .rotate = 180, .zorder = 2}});
      Ref<Sprite> halo = make<Sprite>("ring_halo.png");
      halo->run(repeatForever(rotateBy(kHaloTurn, 360)));
      light->addChild(halo, 1);
    }
    light->setPosition(iconPlace_);
    button_->addChild(light, 3);
  }
  light->setVisible(true);
}

// ---- taps

void buildTipButton::btnClickCallBack() {
  if (!opType_) return;
  auto sound = opType_->Sound();
  sound ? VornDPlaySound(*sound) : VornDPlaySound();
  // An inactive button still plays its sound, but the tap only asks for the tip to be removed;
  // neither the action nor the handler runs.
  if (!isActive_) return VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TIP");
  const Fn<void()> handler = handler_;  // copied, because `doOwnAction` may remove this button
  doOwnAction();
  if (handler) handler();
}

// Other operations have no action here and rely on the handler.
void buildTipButton::doOwnAction() {
  if (is(BOP_NAME::BOP_SPEED_UP_BY_GOLD)) {
    // Without a building this goes on to doSpeedUpByGold(), which finds no queue and only asks for
    // the removal.
    if (!buildEntity_ || !buildEntity_->getHasSpeedUpCooling()) return doSpeedUpByGold();
    const double left = buildEntity_->getSpeedUpCoolingTime();
    VornDShowMsgTip(i18n("common_text_3251", {{"time", VornDConvertSecondToString(left)}}));
  } else if (is(BOP_NAME::BOP_SPEED_UP_BY_TOOL)) {
    doSpeedUpByTool();
  } else if (is(BOP_NAME::BOP_BOOST)) {
    doBoost();
  } else if (is(BOP_NAME::BOP_BOOST_BY_TOOL)) {
    doBoostByTool();
  }
}

void buildTipButton::doSpeedUpByGold() {
  if (auto queue = getQueue()) {
    // During the guide the request goes out at once, without the speed-up box.
    if (VornDIsGameGuide()) {
      module<queueCtrl>().speedUpQueueReq(queue->qtype(), SPEEDUP_TYPE::GOLD);
    } else {
      VornDShowSpeedUpBox(queue->table, {});
    }
  }
  VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TIP");
}

void buildTipButton::doSpeedUpByTool() {
  auto queue = getQueue();
  if (!queue) return VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TIP");
  openPanel("commonSpeedUpByItemBox", {queue->qtype()});
}

void buildTipButton::doBoost() {
  if (!buildEntity_) return;
  const ResourceLook* resource = resourceOf(buildEntity_);
  const std::string message =
      resource ? i18n("common_text_535", {{"num", 1}, {"name", i18n(resource->name)}}) : "";
  // The callback holds its own reference to the building, because the button may be reset before
  // the answer comes. Gold is checked at that moment against the current price; answers other than
  // yes go straight to the building.
  VornDShowBuyBox(message, buildEntity_->getBoostGold(), i18n("common_text_054"),
                  [entity = buildEntity_](int answer) {
                    if (answer == MSGBOX_CALLBACK_YES && !VornDEnoughGold(entity->getBoostGold()))
                      return;
                    entity->doBoostCallBack(answer);
                  },
                  {.canBuy = true});
}

void buildTipButton::doBoostByTool() {
  if (!buildEntity_) return;
  // The animation starts right after the request is made, without waiting here for a reply.
  buildEntity_->doRequestBoostByTool();
  buildEntity_->showAnimBoost();
}
