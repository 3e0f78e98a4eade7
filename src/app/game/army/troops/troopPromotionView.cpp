/*
 * Lists the soldiers and traps at home that can be promoted, and promotes a number of the chosen
 * kind. `buildList` reads the kinds, makes the cells and selects one; the cell's callback leads to
 * `singleSliderChange`, which shows both kinds and sets up the slider. From there `computing`
 * keeps the costs, the time and the gold up to date. `itemList_` and `promotion_` have the same
 * order, and `armyId_` is 0 while nothing is chosen. When a kind runs out, the cells are removed
 * and the list is built again.
 */
#include "app/game/army/troops/troopPromotionView.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/msgNotice.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyltCtrl.h"

VIEW_CLASS(troopPromotionView);
VIEW_SAMPLE(troopPromotionView, [] { return Args{}; });

namespace {

constexpr int kInRow = 4;

// A kind without an army type is looked up with type 0.
int promotedTo(int id) {
  return armyLogic::getPromotionTargets(id).of(armyltCtrl::getArmyTypr(id).value_or(0));
}

}  // namespace

void troopPromotionView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  armyDesRead::loadSoldierPromotionRes();
  auto title = extendedChild<commonFramTitle>(*this, "Top_CCS_commonFramTitle_flag");
  title->setTitle(i18n("soldier_promotion_1"));
  bindBtnClose();
  Node& costs = node().at("Node_res");
  costs.setZ(10);
  costs_.create(costs);
  if (gzym()) costs_.setColors({190, 20, 0}, {60, 20, 0});
  slider_ = extendedChild<commonSlider>(*this, "CCS_commonSlider_promotion");
  slider_->setSliderCallBack([this](double count) {
    tableCurSoldier.armyCount(count);
    computing();
  });
  bindClick(node().at("Button_info"), [this] { openInfo(); });
  bindClick(node().at("Button_train"), [this] { promote(); });
  bindClick(*btnTrainNow_, [this] { promoteNow(); });
  // Comes after the slider and the costs are made, because building the list selects a cell at
  // once, and that uses both.
  buildList();
  node().every(1, [this](double) { followCount(); });
}

void troopPromotionView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) { computing(); });
  followBonuses(*this, [this] { computing(); });
  VornDAddMessage(this, "MESSAGE_ARMY_TRAIN_IMM_BACK", [this](const Table&) { trainNow(); });
  VornDAddMessage(this, "MESSAGE_MAINCITY_CLOSE_PROMOTION", [this](const Table&) { closePanel(); });
}

Node* troopPromotionView::gameGuide_getTarget(std::string_view itemName, const Table&) {
  return itemName == "Button_train" ? &node().at("Button_train") : nullptr;
}

// ---- the list

void troopPromotionView::buildList() {
  // The guide may ask for a certain kind. If that kind isn't in the list, `defaultSelection` takes
  // the first cell.
  const int guided =
      mildGuideManager::getVariate("troopPromotionView_milGuide", "armyId").integer();
  readItems();
  initScroll();
  defaultSelection(guided);
}

void troopPromotionView::readItems() {
  const armyCtrl& army = module<armyCtrl>();
  // A copy, because the traps are appended to it and must not end up in the army's own list.
  Table ids = army.getArmyIDList().copy();
  for (const Table::Entry& trap : army.getTrapList()) ids.push(Value(trap.key).num());
  itemList_.clear();
  for (const Value& id : ids.values())
    if (army.getArmyCount(id, gArmyOpType::normal) > 0 && armyLogic::isCanPromotion(id))
      itemList_.push_back(id.integer());
  // The sorted order is also the order of the cells, so a place found in `itemList_` is valid in
  // `promotion_`.
  std::ranges::sort(itemList_);
}

double troopPromotionView::contentHeight() const {
  // Rounds up, so that a row that isn't full counts as well: 9 kinds in rows of 4 need 3 rows.
  const double rows = std::ceil(double(itemList_.size()) / kInRow);
  // At least as high as the visible area, so that a short list starts at the top.
  return std::max(rows * grid().rowHeight, scroll_->height());
}

void troopPromotionView::initScroll() {
  const Grid places = grid();
  const double height = contentHeight();
  scroll_->setInnerSize({scroll_->width(), height});
  for (std::size_t i = 0; i < itemList_.size(); ++i) {
    // Cell 5 is in column 1 and row 1. Heights count from the bottom, so its centre lies one and a
    // half rows below the top of the content.
    const double column = double(i % kInRow), row = double(i / kInRow);
    auto cell = createView<troopPromotionSingle>();
    cell->node().setAnchor(0.5, 0.5);
    cell->node().setPosition(VornDFPosXForRight(places.firstX + column * places.stepX),
                             height + places.top - (row + 0.5) * places.rowHeight);
    cell->initData(itemList_[i]);
    cell->setBtnCallBack([this](int id) { singleSliderChange(id); });
    scroll_->addChild(cell.node());
    promotion_.push_back(cell);
  }
}

// Setting `armyId_` to 0 makes `computing` and `followCount` leave the old kind alone until
// `buildList` selects a new one.
void troopPromotionView::removeChildSingle() {
  scroll_->removeAllChildren();
  promotion_.clear();
  armyId_ = 0;
}

void troopPromotionView::defaultSelection(int armyId) {
  if (itemList_.empty()) return;
  auto found = std::ranges::find(itemList_, armyId);
  const std::size_t place = found == itemList_.end() ? 0 : std::size_t(found - itemList_.begin());
  troopPromotionSingle& cell = *promotion_[place];
  cell.defaultSelection();
  // The cell's height counts from the bottom, but the percentage from the top. With a content of
  // 1000, a view of 400 and a cell at 700, this gives 100 - 500 / 600 * 100, about 17. A cell at
  // 900 would give a negative value, which is clamped to 0.
  const double beyond = contentHeight() - scroll_->height();
  if (beyond > 0)
    scroll_->jumpToPercent(
        std::clamp(100 - (cell.node().y() - scroll_->height() / 2) / beyond * 100, 0.0, 100.0));
}

// ---- the choice

double troopPromotionView::have() const {
  return module<armyCtrl>().getArmyCount(armyId_, gArmyOpType::normal);
}

// Refreshes the screen when armies return or fall, or when better kinds are unlocked.
void troopPromotionView::followCount() {
  for (const auto& cell : promotion_) cell->updateCount();
  if (slider_->isTooLow()) return;  // the player may still be typing a count
  // Goes on only if the number at home has changed or the kind now becomes another one.
  if (!armyId_ || (have_ == have() && promotionId_ == promotedTo(armyId_))) return;
  // Kept because `singleSliderChange` sets up the slider anew; the player's count is offered again
  // afterwards.
  const double offered = slider_->getSliderCurValue();
  singleSliderChange(armyId_);
  slider_->offer(offered);
}

void troopPromotionView::singleSliderChange(int id) {
  // `armyId_` must still hold the previous kind here, so it is changed only after the loop. When
  // the same kind is merely refreshed, its cell stays selected.
  for (const auto& cell : promotion_)
    if (armyId_ != id) cell->getBtnTag(armyId_);
  armyId_ = id;
  const int bid = armyDesRead::getBuildID(id);
  const auto kinds = armyLogic::getCanTrainList(bid);
  tableCurSoldier.bid(bid);
  // The list counts from 1, and the place found is stored as the index of the kind.
  for (int i = 1; i <= kinds.list.size(); ++i) {
    if (kinds.list[i].armyid() != id) continue;
    tableCurSoldier.armyData(kinds.list[i]);
    tableCurSoldier.index(i);
  }
  tableCurSoldier.type(TRAIN_TYPE::PROMOTION);
  tableCurSoldier.armyCount(armyLogic::getMaxTrainCount(bid).total);
  promotionId_ = promotedTo(id);
  showKind("Node_crunSoldier", id);
  showKind("Node_nextSoldier", promotionId_);
  initSlier();
}

void troopPromotionView::showKind(const char* place, int id) {
  Node& kind = node().at(place);
  const auto special = module<armyCtrl>().getArmySpecialInfo(id);
  setChildText(kind, "Text_soldierName", armyDesRead::getName(id, special.has_value()));
  Node& icon = kind.at("CCS_soldierItem");
  auto* item = icon.view<soldierItem>();
  // The first call turns the node into a `soldierItem`; later calls find that view and only fill
  // it again.
  if (!item)
    item = VornDGetExtendChildFromCCSByName(&kind, "CCS_soldierItem").as<soldierItem>().get();
  item->initData(id, special);
}

void troopPromotionView::initSlier() {
  have_ = have();
  const double most = std::min(armyLogic::getPromotionCount(), have_);
  // The exchange stores the current kind and returns the one that the slider showed before. Thus
  // `keepsChoice` is true for 402 after 402, but false for 403 after 402, so a new kind doesn't
  // take over the old kind's count.
  slider_->initData({.maxValue = most,
                     .minValue = 1,
                     .curValue = most,
                     .editBoxData = {.color = gzym() ? Color{255, 234, 0} : Color{175, 175, 175}},
                     .keepsChoice = std::exchange(countedArmyId_, armyId_) == armyId_});
}

void troopPromotionView::computing() {
  // Messages about resources and bonuses can arrive while nothing is chosen.
  if (!armyId_) return;
  // `soldiersPromotion` uses this count, too.
  tableCurSoldier.armyCount(slider_->getSliderCurValue());
  const auto [seconds, gold] = showPromotionCosts(costs_, tableCurSoldier, promotionId_, armyId_);
  costs_.alignOnScreen(slider_->node().y() + 50);
  trainGold_ = gold;
  trainTime_->setText(VornDConvertSecondToString(seconds));
  goldNow_->setText(thousandsText(gold));
  alignButtons();
}

// ---- promoting

void troopPromotionView::promote() {
  if (have() == 0) return isClose();
  if (slider_->isTooLow()) return;
  if (have() < slider_->getSliderCurValue()) return showNotPromotion();
  computing();
  if (tableCurSoldier.needElite()) return tellElitePointsShort();
  if (!tableCurSoldier.needRes()) return trainArmySent(OPERATE_MODE::NORMAL);
  if (VornDIsGameGuide()) return trainArmySent(OPERATE_MODE::GOLD_REPLACE);
  // Remembers the kind, because the list can be rebuilt and another kind selected while the
  // question is open. The order would then go to a kind that the player didn't confirm.
  buyMissingResources(costs_, RESBUYVIEW_TYPE::PROMOTION_ARMY, *slider_,
                      own([this, asked = armyId_] {
                        if (armyId_ != asked)
                          return showNotPromotion();  // none of that kind are left
                        trainArmySent(OPERATE_MODE::GOLD_REPLACE);
                      }));
}

void troopPromotionView::promoteNow() {
  if (have() == 0) return isClose();
  if (slider_->isTooLow()) return;
  if (have() < slider_->getSliderCurValue()) return showNotPromotion();
  computing();
  promoteAtOnce(*this, *btnTrainNow_, own([this] { return trainGold_; }),
                [this] { trainArmySent(OPERATE_MODE::IMMEDIATELY); });
}

void troopPromotionView::trainArmySent(int mode) {
  sendPromotion(*this, promotionId_, slider_->getSliderCurValue(), mode, armyId_);
}

void troopPromotionView::trainNow() {
  VornDCloseLoading(btnTrainNow_.get());
  // Taken before `readItems` fills the list anew. If 5 kinds have become 4, the cells are rebuilt;
  // otherwise they stay, and with them the scroll position, and only the numbers change.
  const std::size_t before = itemList_.size();
  readItems();
  if (itemList_.empty()) return closePanel();
  if (itemList_.size() < before) {
    removeChildSingle();
    return buildList();
  }
  initSlier();
  for (const auto& cell : promotion_) cell->updateCount();
}

// ---- when none of the chosen kind are left

void troopPromotionView::isClose() {
  readItems();
  if (!itemList_.empty()) return showNotPromotion();
  msgNotice::notice(i18n("promotion_text_1"));
  closePanel();
}

void troopPromotionView::showNotPromotion() {
  // The list is rebuilt only after the player confirms. `buildList` reads the kinds again, so
  // changes made in the meantime are included.
  VornDShowMsgBox(i18n("promotion_text_2"), i18n("common_text_911"), {}, onYes(own([this] {
                    removeChildSingle();
                    buildList();
                  })));
}

void troopPromotionView::openInfo() {
  if (!armyId_) return isClose();
  const auto targets = armyLogic::getPromotionTargets(armyId_);
  // The order of the values is the one that `soldiersPromotion` reads. It gets `tableCurSoldier`
  // itself, so it starts with the kind and count chosen here.
  openPanel("soldiersPromotion", {armyId_, armyltCtrl::getArmyTypr(armyId_).value_or(0),
                                  targets.first, targets.second, tableCurSoldier});
}
