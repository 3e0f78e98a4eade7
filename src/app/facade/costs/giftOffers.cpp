/*
 * Tells which gifts are on offer, opens their screens and starts their purchase, mostly by asking
 * other modules by name. What the player has seen is kept per user in three settings tables that
 * map an id to true; `isMarked` reads them and `mark` writes them. Lucky gifts and recharge tasks
 * go through `markSeen`, which also sends a message, while best rewards are marked silently.
 * Recommended gifts use a table in memory instead, with the time of the last look.
 */
#include "app/facade/costs/giftOffers.h"

#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/textSplitting.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/progress/playerVersions.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"
#include "app/state/shop/rechargeGiftV3Ctrl.h"
#include "app/state/shop/rechargeRead.h"

namespace {

constexpr const char* kSeenGifts = "Game:luckyGiftTrigger:checkedGiftList~table";
constexpr const char* kSeenTasks = "Game:rechargeTask:checkedTaskList~table";
constexpr const char* kSeenRewards = "VornDOpenBestRewardByActivityID~table";

bool isMarked(const char* marks, const std::string& id) {
  return VornDConfigGet(marks, {.byUID = true}).table().byId(id).isTrue();
}

// Reads the whole table, adds one id and writes the table back, so earlier marks survive and
// marking an id twice changes nothing.
void mark(const char* marks, const std::string& id) {
  Table all = VornDConfigGet(marks, {.byUID = true}).table();
  all.set(id, true);
  VornDConfigSet(marks, all, {.byUID = true});
}

// The mark is stored before the message goes out, so whoever asks again on receiving it already
// finds the offer seen.
void markSeen(const char* marks, const Value& id) {
  mark(marks, id.text());
  VornDSendMessage("MESSAGE_CLIENT_RECHARGE_GIFT_CHECKSTATE_CHANGE");
}

// The number in a field, which may be a text.
std::optional<double> numberIn(const Value& field) {
  // An empty result means that there is no number, which keeps it apart from a real 0.
  return field.isNumber() ? field.num() : parseNumber(field.text());
}

}  // namespace

// ---- offers that the player has seen

void VornDCheckTriggerLuckyGift(PackId giftId) {
  if (!rechargeRead::getTriggerLuckyShowCfg(giftId).isNothing()) markSeen(kSeenGifts, giftId);
}

bool VornDIfTriggerLuckyGiftChecked(PackId giftId) { return isMarked(kSeenGifts, giftId.text()); }

void VornDCheckRechargeTask(TaskId taskID) { markSeen(kSeenTasks, taskID); }
bool VornDIfRechargeTaskChecked(TaskId taskID) { return isMarked(kSeenTasks, taskID.text()); }

// Activity 12 with subtype 3 at its second opening gives "Game:Acticity:NotGreen_12_3_2~bool". The
// count makes every opening a new key, so an old mark doesn't hide a new opening. The spelling is
// part of the stored key: with another one, existing marks would no longer be found.
std::string gGenUniqueGreenKey(ActivityId activityId, const Value& subType,
                               const Value& openCount) {
  return "Game:Acticity:NotGreen_" + activityId.text() + "_" + subType.text() + "_" +
         openCount.text() + "~bool";
}

static Table& watchedGifts() {
  static Table times;  // by the gift's number
  return times;
}

Value gGetShouTuiWatched(PackId giftId) { return watchedGifts()[Key::of(giftId.num())]; }

void gSetShouTuiWatched(PackId giftId) {
  watchedGifts().set(Key::of(giftId.num()), serviceFunctions::systemTime());
}

// Stores an empty value, after which `gGetShouTuiWatched` answers as for a gift that was never
// seen.
void gSetShouTuiNotWatched(PackId giftId) { watchedGifts().set(Key::of(giftId.num()), {}); }

// ---- pop-ups

bool VornDSIfPopUpGiftExist(PackId giftId) {
  // Two modules can know the gift. The second is asked only if the first has no data for it.
  return askModule("luckyGiftCtrl", "getLuckyGiftDataById", {giftId}).isTrue() ||
         askModule("rechargeActivityCtrl", "getGiftData", {giftId}).isTrue();
}

void VornDShowGiftPopView(PackId giftId) {
  if (!VornDSIfPopUpGiftExist(giftId)) {
    VornDShowMsgTip(i18n("ZYM_common_text_4949"));
    return;
  }
  std::string layout = rechargeRead::getTriggerLuckyShowCfg(giftId)["csb"].text();
  Handle<basePanel> popUp = VornDCreateUinquePanel("rechargeAccountLuckyHeroView", layout);
  popUp->show();
  popUp->initData({giftId});
}

bool VornDOpenBestRewardByActivityID(ActivityId activityId, const Value& subType) {
  Value best = askModule("castleSkinRead", "getBestConfig", {activityId, subType});
  // Only a configuration whose `if_pop` is exactly 1 pops up. Without a configuration the field
  // isn't 1 either, and nothing is marked.
  if (best["if_pop"].num() != 1) return false;
  std::string count = askModule("activityShowCtrl", "getOpenCountById", {activityId}).text();
  std::string opening = subType.isNothing()
                            ? activityId.text() + count
                            : activityId.text() + "_" + count + "_" + subType.text();
  if (isMarked(kSeenRewards, opening)) return false;
  // Marked as soon as it is due, so a second call during the same opening returns false.
  mark(kSeenRewards, opening);
  openPanel("commonBestRewardView", {best});
  return true;
}

// ---- offers

Table VornDGetPetGiftList() {
  // The stage picks the constant: stage 3 reads "PET_GIFT3", a list of ids separated by
  // semicolons. Each id is looked up as a number but returned as the text it was read as.
  Value stage = askModule("kingdomCtrl", "getKingdomStage", {module<gametop>().getKingdomID()});
  std::string ids = constantRead::getValueByKey("PET_GIFT" + stage.text()).text();
  Table onSale;
  for (const std::string& id : VornDSplitString(ids, ";")) {
    Table gift = rechargeGiftV3Ctrl::getGiftDataById(Value(id).num());
    // An id without gift data is dropped first, so the time check is asked only about real gifts.
    if (!gift.isEmpty() &&
        askModule("rechargeActivityCtrl", "checkExtraTimeValid", {gift}).isTrue())
      onSale.push(id);
  }
  return onSale;
}

// The first source that fits decides. A LIMIT gift with 3 in `extraData` has 3 left; otherwise 2
// in `already_buy` and 5 in `buy_limit` leave 3. Failing both, a ladder gift uses `extraTime`, or
// 1 if that isn't a number, and other gifts count as 1. Data that isn't a table gives 0.
double VornDGetGiftRemainBuyTimes(const Value& giftData) {
  if (!giftData.isTable()) return 0;
  std::optional<double> left = numberIn(giftData["extraData"]);
  if (left && giftData["payType"].num() == gRechargeActivityBuyType::LIMIT) return *left;
  std::optional<double> bought = numberIn(giftData["already_buy"]);
  std::optional<double> limit = numberIn(giftData["buy_limit"]);
  if (bought && limit) return *limit - *bought;
  bool isLadder = rechargeGiftV3Ctrl::isLadderGift(giftData["ID"]);
  return isLadder ? numberIn(giftData["extraTime"]).value_or(1) : 1;
}

Handle<basePanel> VornDOpenCastleGiftView(const Value& _id, const Value& fromCenter,
                                          const Value& pointID, PackId giftId,
                                          const Value& showMainUi) {
  // Whether anything can be bought is checked for version 3 only; with other versions the view is
  // always created. `giftId` reaches only the version 3 screen, and `showMainUi` only the other
  // one.
  if (askModule("privilegeGiftCtrl", "getGiftVersion").num() == gCastleGiftVersion::VERSION_3) {
    if (askModule("privilegeGiftCtrl", "getCurCanBuyRechargeID").table().isEmpty()) return {};
    return openPanel("rechargeAccountCastleGiftMainNode", {_id, fromCenter, pointID, giftId});
  }
  Handle<basePanel> offer =
      VornDCreatePanel("rechargeCastleGiftView", {}, {Table{{"showMainUi", showMainUi}}});
  offer->initData({_id.num(), fromCenter, pointID});
  offer->show();
  return offer;
}

void VornDBuyVipExclusiveGift(int targetLv) {
  vipCtrl& vip = module<vipCtrl>();
  bool isReached = vip.isCurrentVipLvEnoughToClaimExclusiveGift(targetLv);
  // The claim is looked up only once the level is reached. Inside this branch a reached level
  // therefore means that the gift is already claimed, and that picks the tip.
  if (!isReached || vip.isVipExclusiveGiftHadBeenClaimed(targetLv)) {
    VornDShowMsgTip(i18n(isReached ? "vip_err_text_tip_44004" : "vip_err_text_tip_44003"));
    return;
  }
  int version = vip.getPlayerVersion(), giftVersion = vip.getExclusiveCashGiftVersion(targetLv);
  // Version 0 pays in gold. Any other version goes straight to the recharge request, with neither
  // the gold check nor the question below.
  if (version != 0) {
    Table gift = vipLocalData::getCashGiftInfo(targetLv, giftVersion);
    return void(vip.reqBuyVipRechargeGift(gift["rechargeID"]));
  }
  double price = vipLocalData::getExclusiveGiftPrice(targetLv, version, giftVersion).realPrice;
  // Gold is checked before the question, so the player isn't asked to confirm a price he can't
  // pay. The request after a yes names only the level, not the price.
  if (!VornDEnoughGold(price)) return;
  VornDShowMsgBox(i18n("common_text_4308", {{"Price", price}, {"Lv", targetLv}}),
                  i18n("common_text_204"), i18n("common_text_185"),
                  onYes([targetLv] { module<vipCtrl>().requestBuyVipExclusiveGift(targetLv); }),
                  {.align = Align::Center});
}

// With the pairs (10, 1), (50, 2) and (90, 1), kingdom 60 takes type 2 from the second pair and
// stops at the third, so the answer is true. The pairs must be in ascending order of kingdom,
// because the first larger one ends the search. A kingdom before the first pair keeps type 1.
bool VornDIsCashServer() {
  constexpr int kTestsGifts = 2;
  std::vector<std::string> pieces =
      VornDSplitString(VornDGetConstantValue("CASH_GIFT_TEST_SWITCH").text(), ";");
  int type = 1;
  // Each type applies from its kingdom up to the next kingdom in the list.
  for (const Value& pair :
       serviceFunctions::tableFormat(Table::listOf(pieces), {"kid", "type"}).values()) {
    if (pair["kid"].num() > VornDGetSourceKid()) break;
    type = pair["type"].integer();
  }
  return type == kTestsGifts;
}

bool VornDIsAllianceGiftItem(ItemId itemId) {
  return backpackltCtrl::getItemType(itemId) == gItemType::ALLIANCE_GIFT;
}

// Other items are ignored, so a caller needn't check the type first.
void gShowAllianceGiftTip(ItemId itemId, Node* target) {
  if (!VornDIsAllianceGiftItem(itemId)) return;
  Handle<basePanel> tip = VornDCreatePanel("allianceGiftItemTip");
  tip->show();
  tip->initData({itemId, Value(target)});
}

bool VornDIsCashPurchaseGift(PackId giftId) {
  return askModule("cashPurchaseCtrl", "isNotRelated", {giftId}).isTrue();
}

bool VornDIsGoldTrainGift(PackId giftId) {
  return askModule("goldTrainCtrl", "isNotRelated", {giftId}).isTrue();
}
