/*
 * Answers whether the player can afford something, and turns lists of ids and counts into tables.
 * Gold and spar are read from the lord's base info, items from the backpack and other resources
 * from the city. Some checks also tell the player about a shortage, unless notShow is set; they
 * return at once and don't wait for the player's reaction. The table functions at the end use no
 * game state.
 */
#include "app/facade/costs/costChecks.h"

#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/strings/numberText.h"
#include "app/common/strings/textSplitting.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/city/cityResources.h"
#include "app/facade/payment/rechargeEntries.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/resDesRead.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/badgeExchangeCtrl.h"
#include "app/state/shop/shopltCtrl.h"

namespace {

constexpr int kGoldPage = 1;
constexpr const char* kGreenButton = "zym_common_btn_green_long.png";

// Asked for anew at each check, so that no check works with an old balance.
LordBase lord() { return module<lordInfoCtrl>().getBaseInfo(); }

// Names the missing amount in a message box and leads to the recharge page on a yes. The coin is a
// picture tag put into the message as "image1", so the box has to be shown as rich text. The red
// style applies to the number only.
void offerGold(double missing) {
  std::string coin = VornDWrapReplaceTag({{"param", "#common_jinbi.png"},
                                          {"name", "图片2"},
                                          {"width", 35},
                                          {"height", 22},
                                          {"custom", "Sprite"},
                                          {"offsety", 3},
                                          {"scale", 1}});
  // Dark red is only readable on the dark box with a light outline.
  Table red{{"color", "#be1400"}, {"outline", Table{{"color", "#ffe9c4"}, {"size", 2}}}};
  std::string message = i18n_html(
      "ZYM_common_text_4993", {{"num", thousandsText(missing)}, {"image1", coin}}, {{"num", red}});
  MsgBoxOptions options{.isRichText = true};
  options.data.yesStyle = {kGreenButton, kGreenButton, kGreenButton};
  VornDShowMsgBox(
      message, i18n("defend_text_1"), i18n("common_text_185"),
      [](int result) {
        // Any other way of leaving the box has no effect.
        if (result != MSGBOX_CALLBACK_YES) return;
        VornDShowRechargeGiftViewV3(gRechargeEntranceEnumV3::ROAD25, {{"pageType", kGoldPage}});
      },
      options);
}

}  // namespace

// Returns the owned amount along with the verdict, so callers can show both without asking twice.
// Owning exactly the needed count is enough.
OwnedAmount VornDEnoughRes(ResourceId rid, double needCount) {
  int id = rid.integer();
  double count = id == gIDDef::GOLD   ? lord().gold()
                 : id == gIDDef::SPAR ? lord().spar()
                                      : gGetResCount(rid);
  return {needCount <= count, count};
}

// The box names the shortage, not the price: with 380 gold and a need of 500 it asks for 120. A
// false tells the caller to stop; the purchase isn't resumed after a recharge.
bool VornDEnoughGold(double needGold, bool notShow) {
  double missing = needGold - lord().gold();
  if (missing <= 0) return true;
  if (!notShow) offerGold(missing);
  return false;
}

bool VornDEnoughItem(ItemId itemId, double needNum) {
  return module<backpackCtrl>().getItemCount(itemId) >= needNum;
}

bool VornDEnoughCurrencyForBagShop(ShopItemId shopID, double needCurrency, bool notShow) {
  // The order matters: the gold check comes last, so the offer of gold appears only for a known
  // shop item that is sold for gold. For other currencies the answer is false, without a message.
  return !shopID.isNothing() && shopltCtrl::getShopItemCurrencyType(shopID) == gIDDef::GOLD &&
         VornDEnoughGold(needCurrency, notShow);
}

bool VornDEnoughWarBadge(int needBadge, ItemId badgeID, bool notShow) {
  if (badgeID == gBadgeItemID::SCIENCE_BADGE_ID) return true;  // sold without a limit
  badgeExchangeCtrl& badges = module<badgeExchangeCtrl>();
  int kind = badgeExchangeCtrl::kindOf(badgeID), left = badges.getLeftCanBuyNum(kind);
  if (needBadge <= left || left == 0) return true;
  bool isAdvanced = kind == gBadgeExchangeType::ADVANCED_BADGE_TYPE;
  if (!notShow)
    VornDShowMsgTip(i18n(isAdvanced ? "common_text_1947_new" : "common_text_1947",
                         {{"max", badges.getMostLimit(kind)}}));
  return false;
}

// Too little spar gives just a tip, and no request is sent.
void VornDExchangeSparToGold(double num, bool isUseRight) {
  if (lord().spar() < num) {
    VornDShowMsgTip(i18n("gems_text_2"));
    return;
  }
  module<lordInfoCtrl>().reqExchangeSparToGold(num, isUseRight);
}

bool VornDResIsLock(ResourceId rid) {
  return resDesRead::getUnLockLevel(rid) <= playerCity().getCastleLv();
}

// True for an item: any id that gIDDef doesn't know as one of its own counts as one.
bool VornDJudgeResOrItem(ThingId qid) { return !gIDDef::isKnown(int(qid.num())); }

// ---- lists of id and count

Table VornDArrary2Table(std::string_view text) {
  // The text "501,3,502,7" gives two records, with id 501 and num 3, then id 502 and num 7. The
  // order of the text is kept.
  Table records;
  for (const auto& [id, count] : pairsOf(Table::listOf(VornDStringSplit(text, ","))))
    records.push(Table{{"id", id}, {"num", count}});
  return records;
}

// Gives a table from id to count, for looking up. If an id occurs twice, the later count replaces
// the earlier one: 1, 5, 1, 7 gives 7 for id 1.
Table VornDIntArr2Table(const Table& list) {
  Table counts;
  for (const auto& [id, count] : pairsOf(list)) counts.set(Key(id.integer()), count.num());
  return counts;
}

// Gives a list of records instead, so it keeps the order and also repeated ids: 1, 5, 1, 7 gives
// two records for id 1. Both fields are turned into numbers, which VornDArrary2Table doesn't do
// itself.
Table VornDIntArr2FormatTable(const Table& list) {
  Table records;
  for (const auto& [id, count] : pairsOf(list))
    records.push(Table{{"id", id.num()}, {"num", count.num()}});
  return records;
}
