/*
 * Fills the information box for one bag item and carries out its buttons. `initData` stores the
 * item, on which everything else relies, then sets the arrow, the countdown, the texts and the
 * buttons. A timer rewrites the title each second, because it may contain a running wait. Using an
 * item goes from `use`, which checks it and may ask or open the batch panel, to `useOne`, which
 * checks again and sends the request.
 */
#include "app/game/bagView/itemSingleInfo.h"

#include <algorithm>

#include "app/common/gameDefines.h"
#include "app/common/i18n.h"
#include "app/common/i18nHtml.h"
#include "app/common/mirroring.h"
#include "app/common/msgBox.h"
#include "app/common/panelFactory.h"
#include "app/common/screenTimers.h"
#include "app/common/serviceFunctions.h"
#include "app/common/sound.h"
#include "app/common/timeText.h"
#include "app/common/tips.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/heroAndItemData.h"
#include "app/facade/itemSources.h"
#include "app/state/backpackltCtrl.h"
#include "app/state/buffCtrl.h"
#include "app/state/itemDesRead.h"
#include "app/state/itemLogic.h"
#include "engine/layout.h"

VIEW_CLASS(itemSingleInfo);

namespace {

constexpr int kVoucher = 3;  // the time configuration of what expires at a fixed time
constexpr double kColumn = 155;
constexpr Size kNarrowText{375, 100}, kWideText{564, 100};
constexpr double kButtonsY = 96, kButtonStep = 60;

const char* useTitle(int resultType) {
  switch (resultType) {
    case gItemEffectDef::MERGE_FRAGMENG:
      return "common_text_1352";
    case gItemEffectDef::CHEST:
      return "common_text_246";
    case gItemEffectDef::EXCHANGE:
      return "common_text_1889";
    default:
      return "common_text_314";
  }
}

}  // namespace

Ref<Node> itemSingleInfo::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("itemSingleInfo");
}

void itemSingleInfo::ctor(const Args&) {
  countdown_ = VornDCreateTimerLabel(*time_);
  countdown_->setTimeLast([](const std::string& time, double) {
    return i18n("valentine_text_01", {{"time", time}});
  });
  countdown_->setTimeEndListener([this] { time_->setVisible(false); });
  title_->setMarkup(true);
  use_->onClick([this] { use(); });
  examine_->onClick([this] { examine(); });
  go_->onClick([this] {
    VornDPlaySound();
    VornDShowSourceView(item_.id());
  });
  // The remaining wait is part of the title, so the title has to be built anew every second.
  node().every(1, [this](double) { showName(); });
}

void itemSingleInfo::initData(const Table& record) {
  item_ = BagItem(record["itemData"]);
  // Points at the middle of the item's column: column 1 gives 155 * 1.5 = 232.5 within the four
  // columns' width of 620.
  arrow_->setX(VornDFPosXForRight(kColumn * (record["itemPos"].num() + 0.5), 4 * kColumn));
  // An item without an expiry has 0 here, which makes `left` negative and hides the time just as
  // for one that has expired.
  double left = expiry() - serviceFunctions::systemTime();
  time_->setVisible(left > 0);
  if (left > 0) {
    countdown_->beginTime(left);
  } else {
    countdown_->endTime();
  }
  description_->setText(itemDesRead::getDes(item_.id()));
  showName();
  showButtons();
}

// ---- things with a time of their own

bool itemSingleInfo::isVoucher() const {
  return backpackltCtrl::getTimeConfigType(item_.id()) == kVoucher;
}

// For a voucher with a dynamic id the backpack's entry decides the time. If there is no such
// entry, or the item is of another sort, its own time counts, or 0 if it has none.
double itemSingleInfo::expiry() const {
  if (!item_.nDynamicId() || !isVoucher()) return item_.invalidtime().value_or(0);
  auto voucher = module<backpackCtrl>().canUseDaiJinQuanItem(*item_.nDynamicId()).item;
  return voucher ? voucher->invalidTime() : item_.invalidtime().value_or(0);
}

// Items without a dynamic id have no opening time to wait for, so they count as ready.
bool itemSingleInfo::canBeOpenedNow() const {
  return !item_.nDynamicId() ||
         module<backpackCtrl>().canUseSurpriseItem(*item_.nDynamicId()).canUse;
}

// Seconds until the item can be opened; 0 when there is nothing to wait for. Vouchers are left out
// because their time is an expiry, not a wait.
double itemSingleInfo::wait() const {
  if (!item_.nDynamicId() || isVoucher() || canBeOpenedNow()) return 0;
  auto thing = module<backpackCtrl>().canUseSurpriseItem(*item_.nDynamicId()).item;
  return thing ? std::max(0.0, thing->getRemainTime()) : 0;
}

void itemSingleInfo::showName() {
  // The timer is started in `ctor`, so a tick can come before `initData` has given an item.
  if (!item_.id()) return;
  std::string name = itemDesRead::getName(item_.id());
  if (double seconds = wait(); seconds > 0)
    name += i18n_html(
        "surprise_gift_des_09", {{"time", VornDConvertSecondToStringNoDay(seconds)}},
        {{"time", Table{{"color", "#ff5a4a"}}}, {"__default", Table{{"color", "#ffffff"}}}});
  title_->setText(name);
}

// ---- what can be done

void itemSingleInfo::showButtons() {
  const Value id = item_.id();
  bool isDynamic = item_.nDynamicId().has_value();
  bool isCooling = backpackltCtrl::getItemType(id) == gItemType::PEACE_SHIELD &&
                   module<buffCtrl>().getShieldCd() > 0;
  use_->setTitle(i18n(useTitle(backpackltCtrl::getResultType(id))));
  // A voucher with a dynamic id gets the button only if `gzym()` holds, even when `canUse` allows
  // it.
  use_->setVisible(backpackltCtrl::canUse(id) && !(isDynamic && isVoucher() && !gzym()));
  // The button stays visible but dead while the item can't be used: dynamic items follow their
  // opening time, others the shield's cooldown.
  use_->setTouchEnabled(isDynamic ? canBeOpenedNow() : !isCooling);
  examine_->setVisible(VornDItemShowContent(id) || !isShowHero().isNothing());
  go_->setVisible(VornDItemShowJump(id));

  std::vector<Button*> shown;
  for (Button* button : {use_.get(), examine_.get(), go_.get()})
    if (button->isVisible()) shown.push_back(button);
  // Centres the visible buttons on `kButtonsY`: three stand at 156, 96 and 36, two at 126 and 66,
  // and a single one at 96.
  double top = kButtonsY + kButtonStep * (double(shown.size()) - 1) / 2;
  for (std::size_t i = 0; i < shown.size(); ++i) shown[i]->setY(top - kButtonStep * double(i));
  // Without buttons the description may take the wide area; otherwise it has to leave them room.
  Size room = shown.empty() ? kWideText : kNarrowText;
  description_->setSize(room);
}

Value itemSingleInfo::isShowHero() const {
  // A hero fragment names its hero directly. For other items the first hero of the list is taken,
  // at index 1 as tables count from 1.
  if (int hero = itemDesRead::getHeroIdByHeroFragmentId(item_.id())) return hero;
  auto heroes = itemDesRead::getHeroIdByItemId(item_.id());
  return heroes ? (*heroes)[1] : Value();
}

void itemSingleInfo::examine() {
  VornDPlaySound();
  Value hero = isShowHero();
  Handle<basePanel> panel;
  // An item without a hero shows its contents. One with a hero opens one of two hero panels,
  // depending on `gzym()`.
  if (hero.isNothing()) {
    panel = VornDCreatePanel("itemDetailView");
    panel->initData({item_.id()});
  } else if (gzym()) {
    panel = VornDCreatePanel("heroDetailView");
    panel->call("setHeroIdList", {Table::list({hero})});
    panel->initData({hero});
  } else {
    panel = VornDCreatePanel("heroChipDetailView");
    panel->initData({item_.id(), hero});
  }
  panel->show();
}

void itemSingleInfo::use() {
  VornDPlaySound();
  const Value id = item_.id();
  if (!itemLogic::checkUseCond(id, true)) return;
  // Here the question is skipped and `useOne` runs as if it had been answered with yes.
  if (itemLogic::isItemSkinMakeSure(id)) return useOne(MSGBOX_CALLBACK_YES);
  // The batch panel needs both enough items in the bag and a use limit that reaches
  // `BATCH_USE_MIN`; otherwise a single use is confirmed.
  if (!itemLogic::checkItemSpecialBeforeUse(id) && item_.count() >= BATCH_USE_MIN &&
      backpackltCtrl::getUseMax(id) >= BATCH_USE_MIN)
    return (void)openPanel("itemSingleUse", {item_});
  VornDShowMsgBox(i18n("common_text_315", {{"name", itemDesRead::getName(id)}}),
                  i18n("common_text_204"), {}, own([this](int result) { useOne(result); }));
}

void itemSingleInfo::useOne(int result) {
  if (result != MSGBOX_CALLBACK_YES) return;
  const Value id = item_.id();
  auto& bags = module<backpackCtrl>();
  // Ownership is checked again because the bag can change while the question is open.
  if (!bags.isThereTheItem(id).isOwned) return (void)VornDShowMsgTip(i18n("notice_0120"));
  bool isChoice = backpackltCtrl::getItemType(id) == gItemType::CHOISE_GIFT;
  // A true result ends the use here without a request. Choice gifts are checked with the whole
  // count, others with one.
  if (itemLogic::checkItemSpecial(id, isChoice ? item_.count() : 1)) return;
  // A dynamic id names one particular item, so it has to go with the request; other items are used
  // by kind, one at a time.
  if (item_.nDynamicId()) return bags.reqUseDyItem(id, *item_.nDynamicId());
  bags.reqUseItem(id, 1);
}
