/*
 * Levels up a gem by feeding it others, and keeps the grid, the bars and the buttons in step with
 * the choice. setToMid sets curMid, the present gem, and toMid, the one it becomes; a toMid of 0
 * or less means the highest level. The selected material lives in choice_: cell taps and the quick
 * selection change it, and the display is then drawn again from it. onLevelUp starts the request
 * with its animation. Bag messages that arrive meanwhile are only noted in hasBagChanged_ and
 * handled when that flow has ended.
 */
#include "app/game/items/warGem/wargemLevelUpView.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/tips.h"
#include "app/common/effects/pieSprites.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/facade/items/warGemEffect.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/scene/stage.h"

VIEW_CLASS(wargemLevelUpView);
VIEW_SAMPLE(wargemLevelUpView, [] { return Args{930304, true, Table{{"lv", 0}, {"idx", 2}}}; });
VIEW_PHASE(wargemLevelUpView, highest, [] {
  return Args{930410, true, Table{{"lv", 0}, {"idx", 4}}};
});

namespace {

constexpr Size kCell{141, 113};
constexpr CellPadding kPadding{.left = 20, .top = 10};
constexpr Size kSpacing{-10, 7};
constexpr Point kRingMiddle{166, 168};
constexpr double kHelpGap = 30, kStoneGap = 5;
constexpr double kTapGap = 0.15;  // seconds; changes in quicker succession come from a long press
constexpr int kLevelUpSound = 6;
constexpr int kRestFrame = 80;  // the frame at which the attributes' timeline stops
constexpr const char* kAttributeLayout = "wargemNodeLevelUp2";

}  // namespace

Ref<Node> wargemLevelUpView::makeNode(const ViewTarget&) {
  // Heights from 1200 to 1300 use the plain layout. Those from 900 up to 1200 share the "_1136"
  // layout with those above 1300.
  const double height = Stage::get().display().height;
  const char* layout = height < 900                     ? "wargemLevelUpView_ipad"
                       : height < 1200 || height > 1300 ? "wargemLevelUpView_1136"
                                                        : "wargemLevelUpView";
  return basePanel::makeNode(layout);
}

void wargemLevelUpView::ctor(const Args&) {
  useController = true;
  showTitle(*this, i18n("soul_stone_title_09"));
  Text& hint = node().at<Text>("Text_hint");
  hint.setText(i18n("soul_stone_des_09"));

  ring_ = gCreateCircleProgressBar(node().at<Sprite>("Sprite_ring"));
  ring_->setPosition(kRingMiddle);
  // The pie drawn from this sprite takes its place. If the sprite stayed visible, the ring would
  // look full at any percentage.
  node().at("Sprite_ring").setVisible(false);
  node().at("Image_ring_bg").addChild(ring_);
  playTimeline(*attributes_, kAttributeLayout)->hold(kRestFrame);

  bindClick(*levelUp_, [this] { onLevelUp(); });
  bindClick(*fastSelect_, [this] { onFastSelect(); });
  bindClick(*shop_, [] { VornDCreatePanel("wargemGemShopView")->show(); });
  bindClick(node().at("Button_help"), [] { openOverview("wargemLevelUpHelpView"); });
  scroll_->setInertia(0.8);
  // The blocker and the two lights belong to the level-up and stay out of sight until its flow
  // uses them.
  blocker_->setVisible(false);
  barLight_->setOpacity(0);
  iconLight_->setOpacity(0);
}

void wargemLevelUpView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UI_WARGEM_DATA_BAG", [this](const Table&) { bagChanged(); });
  VornDAddMessage(this, "MESSAGE_UI_WARGEM_LEVEL_UP_RSP", [this](const Table& reply) {
    if (!(reply["err"] == gErrDef::Err_None)) return showGemRefusal(reply);
    if (!isInlaid_) return;
    // The next gem is loaded before the timelines start, so that they play with its values.
    nextMid();
    playTimeline(*attributes_, kAttributeLayout, {.isLooped = false});
    timeline().play({.isLooped = false});
    VornDPlaySound(soundFileRead::getWarGemSound(kLevelUpSound));
  });
}

// Shows the changed bag. During a level-up the cells stay as the player left them, because their
// gems fly out of them; everything is refreshed afterwards.
void wargemLevelUpView::bagChanged() {
  if (!isInlaid_) return;
  if (isLevelling()) {
    hasBagChanged_ = true;
    return;
  }
  // A late answer to an earlier request may have levelled up the gem, or taken it out.
  const int gem = gemInside(otherData);
  if (gem != curMid) return gem ? initData({gem, isInlaid_, otherData.table}) : closePanel();
  // The gem is the same but the bag isn't, so the choice is set up and filled automatically again
  // before the grid and the progress read it.
  setToMid(curMid);
  if (toMid <= 0) return;
  initAutoMaterialCount();
  refreshGrid();
  updateMaterialProgress();
}

void wargemLevelUpView::initData(const Args& data) {
  // Once set, this stays set: a later call without the flag doesn't undo it. Until then initData
  // only keeps the data, and bagChanged does nothing.
  isInlaid_ = isInlaid_ || data[1].isTrue();
  // bagChanged finds the current gem through this table, and the level-up request takes its lv and
  // idx from it.
  otherData = data[2].table();
  if (!isInlaid_) return;
  // Comes first, because everything below depends on toMid and on the choice that is set up for
  // it.
  setToMid(data[0].integer());
  const bool isMax = toMid <= 0;
  initAutoMaterialCount();
  buildGrid(!isMax);
  updateMaterialProgress();
  showBlocks(isMax);
  // Follows showBlocks, because it scales the button's text, and showBlocks is what sets that
  // text.
  if (isMax) updateLevelMax();
}

// ---- the gem

void wargemLevelUpView::setToMid(int gemId) {
  // Only a real change of gem is reported to nextLevel_. The first gem, which replaces 0, and a
  // reload of the same one are not.
  const int before = std::exchange(curMid, gemId);
  if (before != 0 && before != gemId) nextLevel_.hasCome();
  toMid = warGemltCtrl::getGemMaterialIDAfterMerge(gemId);
  // The grid and the progress both read choice_, so it must know the new pair of gems before they
  // are refreshed.
  choice_.setGem(curMid, toMid);
  showGem();
  refreshGrid();
  updateMaterialProgress();
}

void wargemLevelUpView::showGem() {
  // The icons show the gem that the level-up leads to, while the name is that of the present gem.
  // At the highest level both come from curMid.
  const int shown = toMid > 0 ? toMid : curMid;
  for (Sprite* icon : {&*icon_, &*iconLight_}) {
    icon->setFrame(wargemResRead::getIcon(shown));
    VornDAdjustGemScale(icon, shown);
  }
  node().at("Image_stone").showFrame(wargemResRead::getIcon(shown));
  Text& name = node().at<Text>("Text_name");
  name.setText(wargemResRead::getName(curMid));
  // The help button keeps a gap of 30 to the end of the name: a name 120 wide puts it at 90, or at
  // -90 when mirrored.
  const double x = name.width() / 2 + kHelpGap;
  node().at("Button_help").setX(VornDFIsRA() ? -x : x);
  if (toMid <= 0) return;
  auto level = [](int gem) {
    return i18n("common_text_100", {{"lv", wargemResRead::getLevel(gem)}});
  };
  setChildText(node(), "Text_lv_cur", level(curMid));
  setChildText(node(), "Text_lv_next", level(toMid));
  setChildText(node(), "Text_attr_cur", wargemResRead::getAttrByID(curMid));
  if (auto bonus = wargemResRead::getAttrBuff(toMid))
    setChildText(node(), "Text_attr_next",
                 wargemResRead::getAttrNameEx(bonus->type(), bonus->count()).value);
}

// Moves on to toMid without looking at what the bag reports. At the highest level it reloads the
// same gem.
void wargemLevelUpView::nextMid() {
  initData({toMid > 0 ? toMid : curMid, isInlaid_, otherData.table});
}

void wargemLevelUpView::showBlocks(bool isMax) {
  node().at("Node_max").setVisible(isMax);
  node().at("Node_notMax").setVisible(!isMax);
  node().at("Text_hint").setVisible(!isMax);  // at the highest level the gem needs no more gems
  levelUp_->setTitle(i18n(isMax ? "common_text_283" : "warstone_upgrade"));
  setChildText(node(), "Text_stone", i18n(isMax ? "common_text_3900" : "soul_stone_des_03"));
  VornDToCenter(&node().at("Node_stone"), kStoneGap, !VornDFIsRA(), isMax);
  ring_->setPercentage(isMax ? 100 : 0);
}

void wargemLevelUpView::updateLevelMax() {
  levelUp_->setBright(false);
  VornDSetButtonGaryColor(*levelUp_);
  VornDAutoScaleButtonText(levelUp_.get(), 160);
  selectionBar_->setPercent(100);
  if (auto bonus = wargemResRead::getAttrBuff(curMid)) {
    const auto [name, value] = wargemResRead::getAttrNameEx(bonus->type(), bonus->count());
    setChildText(node(), "Text_max_attr", i18n(name));
    setChildText(node(), "Text_max_value", value);
  }
  setChildText(node(), "Text_max_lv",
               i18n("common_text_100", {{"lv", wargemResRead::getLevel(curMid)}}) +
                   "<font color=\"#58BF16\">" + i18n("war_stone_level_max") + "</font>");
}

// ---- the material

void wargemLevelUpView::initAutoMaterialCount() {
  // The result of the automatic selection decides whether the quick button can be used. Clearing
  // the choice doesn't come through here and so leaves the button enabled.
  hasEnough_ = choice_.initAutoMaterialCount();
  if (toMid > 0) onSelfMaterialCountChange();
  fastSelect_->setEnabled(hasEnough_);
  showFastSelect();
}

void wargemLevelUpView::onSelfMaterialCountChange() {
  const bool isEnough = choice_.isMaterialEnough();
  levelUp_->setBright(isEnough);
  VornDSetButtonGaryColor(*levelUp_);
  // A choice that suffices turns the quick button into a cancel button. One that doesn't leaves
  // isReset alone, since the callers that need it off switch it off themselves.
  if (!isEnough) return;
  isReset = true;
  showFastSelect();
}

// One button has two roles: with isReset it clears the choice, and without it it selects gems
// automatically.
void wargemLevelUpView::showFastSelect() {
  const char* look = isReset ? "zym_common_btn_red_long.png" : "zym_common_btn_claim_long.png";
  fastSelect_->setImages(look, look, "zym_common_btn_gray_long.png");
  fastSelect_->setTitle(i18n(isReset ? "warstone_btn_cancel_choose" : "stonechange_text_06"));
  VornDSetButtonGaryColor(*fastSelect_);
}

void wargemLevelUpView::onFastSelect() {
  const bool clears = isReset;
  isReset = !clears;
  if (toMid > 0) {
    if (clears) {
      choice_.clear();
      onSelfMaterialCountChange();
    } else {
      initAutoMaterialCount();
    }
    buildGrid(true);
    updateMaterialProgress();
    showBlocks(false);
  }
  // Set once more, because onSelfMaterialCountChange turns it on whenever the choice is enough. A
  // tap has to switch the button's role in any case.
  isReset = !clears;
  showFastSelect();
}

// Returns the gems that can be fed: those of the same kind and universal ones, each up to the gem's
// own level.
std::vector<int> wargemLevelUpView::materialIds() const {
  using namespace wargemResRead;
  // A gem's id is its kind plus its level. If gemKind gives 930300 and the level is 4, the loop
  // adds 930301 to 930304.
  const int level = warGemltCtrl::gemLevel(curMid);
  std::vector<int> ids;
  for (int i = 1; i <= level; ++i) ids.push_back(warGemltCtrl::gemKind(curMid) + i);
  // The universal gems are cut to the levels that exist and that the gem may take. With universal
  // levels 2 to 5 and a gem of level 4, 2 to 4 remain; a gem of level 1 gets none.
  const int first = std::max(1, getLevel(getMinUniversalWargemId()));
  const int last = std::min(getLevel(getMaxUniversalWargemId()), level);
  for (int i = first; i <= last; ++i) ids.push_back(getUniversalWargemBaseId() + i);
  return ids;
}

void wargemLevelUpView::buildGrid(bool isSorted) {
  std::vector<int> ids = materialIds();
  if (isSorted) {
    // Tuples compare from left to right and false sorts before true. Owned gems therefore come
    // first, then those of the gem's own kind before universal ones, then lower levels. An owned
    // universal gem precedes a missing one of the same kind.
    auto rank = [](int gem) {
      return std::tuple(module<warGemCtrl>().getItemCount(gem) <= 0,
                        wargemResRead::isUniversalWargemId(gem), wargemResRead::getLevel(gem));
    };
    std::ranges::stable_sort(ids, std::less(), rank);
  }
  // The grid is created once with this table, so later calls replace the table's contents and fill
  // the existing cells again.
  rows_->replace(Table::listOf(ids));
  if (grid_.get())
    refreshGrid();
  else
    grid_ = VornDCreateLayout(
        scroll_->inner(),
        {.eTable = rows_,
         .scroll = &*scroll_,
         .createCell =
             [this](const CellInfo&) {
               Handle<wargemCompositeListSingle> cell = createView<wargemCompositeListSingle>();
               // The returned bool tells the cell whether the choice has changed.
               cell->setClickCallBack([this](int gem, int, wargemCompositeListSingle&) {
                 return itemClickCallBack(gem);
               });
               cell->setRemoveBtnClickCallBack([this](int gem, int, wargemCompositeListSingle&) {
                 return onItemRemoveClickCallBack(gem);
               });
               return Ref<Node>(VornDConvertToLayoutNode(cell.node().get(), {0.5, 0.5}, kCell));
             },
         .refreshCell = [this](const CellInfo& info) { fillCell(info); },
         .getCellSize = [](const Value&) { return kCell; },
         .start = VornDFIsRA() ? gStartCorner::top_right : gStartCorner::top_left,
         .padding = kPadding,
         .spacing = kSpacing});
  scroll_->jumpToTop();
}

void wargemLevelUpView::refreshGrid() {
  // setToMid gets here before buildGrid has created the grid for the first time.
  if (!grid_.get()) return;
  for (const CellInfo& info : grid_->getArrCellData())
    if (info.cell) fillCell(info);
}

void wargemLevelUpView::fillCell(const CellInfo& info) {
  auto& cell = info.cell->as<wargemCompositeListSingle>();
  const int gem = info.getData().integer();
  cell.initDataForLevelUp(gem, info.index, false, gem == curMid);
  cell.updateIsInlay(curMid);
  cell.updateView(false, choice_.gemMaterialList(), gem);
  cell.setlockHide(false);
}

bool wargemLevelUpView::itemClickCallBack(int gemId) {
  // The result is either the key of a text that explains the refusal, or null if the gem may be
  // added. A refusal leaves the choice as it was.
  if (const char* refusal = choice_.checkMaterialOperatable(gemId)) {
    VornDShowMsgTip(i18n(refusal));
    return false;
  }
  choice_.addMaterialCount(gemId, 1);
  showChange();
  return true;
}

bool wargemLevelUpView::onItemRemoveClickCallBack(int gemId) {
  // Happens before the removal, so the button offers the selection again even if nothing could be
  // taken out. If the remaining gems still suffice, showChange turns it back.
  isReset = false;
  showFastSelect();
  if (!choice_.subMaterialCount(gemId, 1)) return false;
  showChange();
  return true;
}

// Shows the changed choice. During a long press the bar doesn't start from 0 with each gem, or it
// would never get far.
void wargemLevelUpView::showChange() {
  const double now = Scheduler::main().time();
  // Stores the new time while comparing it with the previous one. Changes 0.1 seconds apart count
  // as a long press, and changes 0.5 seconds apart as taps.
  const bool isTap = now - std::exchange(changedAt_, now) > kTapGap;
  refreshGrid();
  updateMaterialProgress(isTap);
  onSelfMaterialCountChange();
}

// ---- the progress

void wargemLevelUpView::showCount(double stones, double need) {
  progress_->setText(
      i18n("common_text_1641", {{"cur", thousandsText(stones)}, {"total", thousandsText(need)}}));
}

void wargemLevelUpView::updateMaterialProgress(bool rises) {
  const bool isMax = toMid <= 0;
  // Both bars are shares of the same need. Of 80 stones, 20 own ones give 25 percent for the base
  // bar, and a value of 60 gives 75 for the selection bar, before wholeBelow is applied.
  const double need = choice_.getNeed(), value = choice_.getCurrentMateralToLv1Count();
  const double percent = isMax ? 100 : wholeBelow(value / need * 100);
  baseBar_->setPercent(wholeBelow(choice_.getOwnStones() / need * 100));
  // The percentage jumps to its final value at once. Only the count and the selection bar can be
  // animated.
  setChildText(node(), "Text_percent", leftToRight(VornDAddPercentSign(percent)));
  const double count = isMax ? need : value;
  // The animation writes the count and the selection bar itself, so the function returns once it
  // has started. The direct update below serves the other cases: the flag isn't set yet, the gem
  // is at its highest level, there is no flow, or the caller wants no rise.
  if (isBarNewAnimation && !isMax) {
    if (Ref<Context> flow = c()) {
      flow->abort("tabNewBarProgressAni");  // an earlier animation would end with outdated values
      if (rises)
        return flow->call(tabNewBarProgressAni(count, need, percent), "tabNewBarProgressAni");
    }
  }
  showCount(count, need);
  selectionBar_->setPercent(percent);
}
