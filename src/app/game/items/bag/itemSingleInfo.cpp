/*
 * Describes the bag item that was tapped and runs the actions behind its buttons. initData takes
 * the record, lays out the texts and buttons, and starts a one-second timer that renews whatever
 * depends on a waiting time. Items fall into two groups: dynamic ones, vouchers among them, are
 * looked up and used through their nDynamicId, the others through their id and a count. A tap on
 * the use button goes through use, which may open the batch panel or ask a question, and useOne,
 * which checks again and sends the request.
 */
#include "app/game/items/bag/itemSingleInfo.h"

#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/items/itemOffers.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/overall/publicRead.h"
#include "engine/layout/layout.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(itemSingleInfo);

namespace {

constexpr int kVoucher = 3;  // a time configuration type: the item expires at a fixed time
constexpr double kColumn = 155;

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

// Decides how an item is handled throughout this view: dynamic items are checked and requested by
// nDynamicId, the others by id.
bool isDynamic(ItemId itemId) {
  return backpackltCtrl::getBackpackTypeEx(itemId) == gBackpackDef::NORMAL;
}

bool isDiscount(ItemId itemId) {
  return backpackltCtrl::getResultType(itemId) == gItemEffectDef::JINGSHI_DAIJINQUAN;
}

// Returns a voucher's discount, and the lowest price that it can be used for.
Table discountOf(ItemId itemId) {
  // The result holds the lowest price at 1 and the discount at 2, so the two change places on
  // their way into num1 and num2.
  Value amounts = backpackltCtrl::getResult(itemId);
  return {{"num1", thousandsText(amounts[2])}, {"num2", thousandsText(amounts[1])}};
}

bool isShieldCooling(ItemId itemId) {
  return backpackltCtrl::getItemType(itemId) == gItemType::PEACE_SHIELD &&
         module<buffCtrl>().isBuffOpenEx(gBuffSource::CITY, gBuffEffect::SHIELD_CD);
}

// Returns the question that the player must confirm before using an item. For a dress that the
// player already owns for ever, the question says how much gold the player gets instead.
std::string useQuestion(ItemId itemId) {
  const Value dress = backpackltCtrl::getResult(itemId);
  // A result that isn't a single number can't be a dress id, so it gets the ordinary question.
  if (!dress.isNumber() || !module<dressCtrl>().ownsForEver(dress))
    return i18n("common_text_315", {{"name", itemDesRead::getName(itemId)}});
  const double gold = dressltCtrl::getDressGold(dressltCtrl::getDressType(dress),
                                                dressltCtrl::getDressLifetime(dress).value_or(0));
  return i18n("dressup_text_02",
              {{"dressName", castleSkinRead::getName(dress)}, {"num", thousandsText(gold)}});
}

}  // namespace

// Returns a reference, so an override must also return an object that outlives the call, such as a
// static one.
const itemSingleInfo::Look& itemSingleInfo::look() const {
  static constexpr Look kLook{.title = {255, 192, 0},
                              .usable = {400, 90},
                              .usableWithTime = {400, 90},
                              .findable = {400, 90},
                              .plain = {550, 90},
                              .time = "#ff1717",
                              .aroundTime = "#FFFFFF"};
  return kLook;
}

// The result is markup, so the label that shows it must have markup switched on: ctor does this
// for time_, refreshName for title_.
std::string itemSingleInfo::inTimeColors(const char* text, const std::string& time) const {
  return i18n_html(text, {{"time", time}},
                   {{"time", inColor(look().time)}, {"__default", inColor(look().aroundTime)}});
}

Ref<Node> itemSingleInfo::makeNode(const ViewTarget& target) {
  // Uses the node that the caller supplies, and loads the view's own layout only without one.
  return target.node ? target.node : loadLayout("itemSingleInfo");
}

void itemSingleInfo::ctor(const Args&) {
  time_->setMarkup(true);
  time_->setVisible(false);
  countdown_ = VornDCreateTimerLabel(*time_);
  countdown_->setTimeLast([this](const std::string& time, double) {
    return inTimeColors("valentine_text_01", "  " + time);
  });
  countdown_->setTimeEndListener([this] { time_->setVisible(false); });
  use_->onClick([this] { use(); });
  examine_->onClick([this] { examine(); });
  go_->onClick([this] {
    VornDPlaySound();
    itemLogic::itemDoJump(item_.id());
  });
  // The positions from the layout are remembered because showOthers moves the examine button
  // between them.
  useY_ = use_->y();
  examineY_ = examine_->y();
}

void itemSingleInfo::initData(const Table& record) {
  item_ = BagItem(record["itemData"]);
  // Points the arrow at the middle of the cell's column. Column 2 gives 155 * 2.5 = 387.5 out of a
  // width of 620, before the position is adapted to the reading direction.
  arrow_->setX(VornDFPosXForRight(kColumn * (record["itemPos"].num() + 0.5), 4 * kColumn));
  // The order matters: showUse picks the room for the description by whether time_ is visible, and
  // showOthers places the examine button by whether use_ is visible.
  showTime();
  showUse();
  showOthers();
  refreshDes();
  refreshName();
  // initData can run again for another item; without this, each call would leave one more timer
  // running.
  node().cancel(nameTimer_);
  nameTimer_ = node().every(1, [this](double) {
    refreshName();
    refreshDes();
    refreshUse();
  });
}

// ---- items that are usable for a limited time

bool itemSingleInfo::isVoucher() const {
  // Testing isDynamic first means that a voucher is always a dynamic item too.
  return isDynamic(item_.id()) && backpackltCtrl::getTimeConfigType(item_.id()) == kVoucher;
}

bool itemSingleInfo::canBeOpenedNow() const {
  return module<backpackCtrl>().canUseSurpriseItem(item_.nDynamicId().value_or(0)).canUse;
}

// For a voucher the bag's own entry takes precedence, and the record's time is the fallback. An
// item without a time yields 0, which showTime treats as expired and hides.
double itemSingleInfo::expiry() const {
  const double own = item_.invalidtime().value_or(0);
  if (!isVoucher()) return own;
  auto voucher = module<backpackCtrl>().canUseDaiJinQuanItem(item_.nDynamicId().value_or(0)).item;
  return voucher ? voucher->invalidTime() : own;
}

double itemSingleInfo::wait() const {
  auto thing = module<backpackCtrl>().canUseSurpriseItem(item_.nDynamicId().value_or(0)).item;
  // An item that isn't found, or whose waiting time has passed, gives 0 rather than a negative
  // time.
  return thing ? std::max(0.0, thing->getRemainTime()) : 0;
}

void itemSingleInfo::showTime() {
  // An expiry of 5000 at server time 4400 starts a countdown of 600 seconds.
  const double left = expiry() - serviceFunctions::systemTime();
  time_->setVisible(left > 0);
  if (left > 0) {
    countdown_->beginTime(left);
  } else {
    // Stops a countdown that may still be running for the item shown before.
    countdown_->endTime();
  }
}

// ---- texts

void itemSingleInfo::refreshName() {
  const Value id = item_.id();
  const bool isWaiting = isDynamic(id) && !isVoucher() && !canBeOpenedNow();
  const std::string name =
      isDiscount(id) ? i18n("luckygift_text_05", discountOf(id)) : itemDesRead::getName(id);
  // Markup is on only while a waiting time is shown, so a plain name is never parsed as markup. In
  // the waiting case the name is escaped for the same reason, as it is joined to real markup.
  title_->setMarkup(isWaiting);
  title_->setTextColor(look().title);
  if (!isWaiting) return title_->setText(name);
  title_->setText(VornDHtmlEscape(name) +
                  inTimeColors("surprise_gift_des_09", VornDConvertSecondToStringNoDay(wait())));
}

void itemSingleInfo::refreshDes() {
  const Value id = item_.id();
  description_->setText(isDiscount(id) ? i18n("luckygift_text_06", discountOf(id))
                                       : publicRead::getDes(id));
}

// ---- the item's buttons

void itemSingleInfo::showUse() {
  const Value id = item_.id();
  const bool canUse = backpackltCtrl::canUse(id) || itemLogic::checkItemSpecialBeforeUse(id);
  // Vouchers are used in purchases. In the second edition they have a disabled button.
  use_->setVisible(canUse && (gzym() || !isVoucher()));
  use_->setTitle(i18n(useTitle(backpackltCtrl::getResultType(id))));
  refreshUse();

  const bool isFindable = itemDesRead::getHeroIdByHeroFragmentId(id) > 0 || VornDItemShowJump(id);
  // The first match wins: a usable item gets the room for its button, with or without a countdown,
  // then a findable one, and the rest get the widest room.
  const Size room = canUse       ? time_->isVisible() ? look().usableWithTime : look().usable
                    : isFindable ? look().findable
                                 : look().plain;
  description_->setFit(room);
}

// Enables the button if the item can be used now. An item with a waiting time can be used as soon
// as this time is over.
void itemSingleInfo::refreshUse() {
  // A voucher counts as dynamic, so canBeOpenedNow decides for it as well. Other items are held
  // back only by a running shield cooldown.
  use_->setTouchEnabled(isDynamic(item_.id()) ? canBeOpenedNow() : !isShieldCooling(item_.id()));
}

void itemSingleInfo::showOthers() {
  const Value id = item_.id();
  go_->setVisible(VornDItemShowJump(id));
  examine_->setVisible(VornDItemShowContent(id) || itemDesRead::getHeroIdByHeroFragmentId(id) > 0);
  // Without a use button, the examine button moves up or down into its place.
  examine_->setY(use_->isVisible() ? examineY_ : useY_);
}

Value itemSingleInfo::isShowHero() const {
  // A hero fragment names its hero directly, and 0 means that it isn't one. Otherwise entry 1 of
  // the item's hero list is taken, or nothing if there is no list.
  if (int hero = itemDesRead::getHeroIdByHeroFragmentId(item_.id())) return hero;
  auto heroes = itemDesRead::getHeroIdByItemId(item_.id());
  return heroes ? (*heroes)[1] : Value();
}

void itemSingleInfo::examine() {
  VornDPlaySound();
  // An item tied to a hero opens the hero's panel; the others open the contents of the pack.
  const Value hero = isShowHero();
  if (!hero.isNothing()) return showHero(hero);
  openPanel("itemDetailView", {item_.id()});
}

void itemSingleInfo::showHero(const Value& hero) {
  openPanel("heroChipDetailView", {item_.id(), hero});
}

void itemSingleInfo::use() {
  if (isSecondTap()) return;  // the player hasn't seen the first tap's result yet
  VornDPlaySound();
  const Value id = item_.id();
  if (!itemLogic::checkUseCond(id, true)) return;
  // These items skip the question: useOne is called as if the player had said yes, with no box to
  // pass on.
  if (itemLogic::isItemSkinMakeSure(id)) return useOne(MSGBOX_CALLBACK_YES, {});
  // The count may be outdated while the effect of the last use is still running.
  if (!isDynamic(id)) item_.count(module<backpackCtrl>().getItemCount(id));
  // The batch panel needs both enough items in the bag and a high enough limit per use. Items with
  // a special check before use go on to the single question instead.
  if (!itemLogic::checkItemSpecialBeforeUse(id) && item_.count() >= BATCH_USE_MIN &&
      backpackltCtrl::getUseMax(id) >= BATCH_USE_MIN)
    return (void)openPanel("itemSingleUse", {item_});
  VornDShowMsgBox(useQuestion(id), i18n("common_text_204"), {},
                  [self = Weak<itemSingleInfo>(this)](int result, commonPromptBox& box) {
                    if (self) self->useOne(result, Value(&box.node()));
                  });
}

void itemSingleInfo::useOne(int result, const Value& box) {
  if (result != MSGBOX_CALLBACK_YES) return;
  const Value id = item_.id();
  auto& bags = module<backpackCtrl>();
  // The item may have been used up or have expired while the question was open, so ownership is
  // checked again.
  if (!bags.isThereTheItem(id).isOwned) return (void)VornDShowMsgTip(i18n("notice_0120"));
  const bool isChoice = backpackltCtrl::getItemType(id) == gItemType::CHOISE_GIFT;
  // True means that the item has been dealt with there and no request may follow. A choice gift
  // passes its whole count, the others 1.
  if (itemLogic::checkItemSpecial(id, isChoice ? item_.count() : 1, {{"target", box}})) return;
  isDynamic(id) ? bags.reqUseDyItem(id, item_.nDynamicId().value_or(0)) : bags.reqUseItem(id, 1);
}
