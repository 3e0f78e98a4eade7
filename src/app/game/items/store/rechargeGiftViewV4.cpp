/*
 * Fills a scrolling list with the packs that are on sale for this player, and lets other code jump
 * to a pack or category. refresh filters the packs through isOnSale into packs_, which the list
 * displays; it runs once before the list is built and again when a message says that the offers
 * may have changed. Jumps to a pack or category use goTo, which scrolls to the first pack that
 * fits. A jump by id also remembers that pack, so that its cell can be marked.
 */
#include "app/game/items/store/rechargeGiftViewV4.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/payment/catalogue.h"
#include "app/facade/payment/rechargeAnalytics.h"
#include "app/game/items/store/rechargeGiftSingle.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/overall/publicRead.h"
#include "app/state/shop/privilegeGiftCtrl.h"
#include "app/state/shop/rechargeGiftV3Ctrl.h"
#include "app/state/shop/rechargeRead.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(rechargeGiftViewV4);
VIEW_OPERATION(rechargeGiftViewV4, switchToPageByGiftIDList);
VIEW_OPERATION(rechargeGiftViewV4, switchToPageByCategory);
VIEW_OPERATION(rechargeGiftViewV4, switchToGiftOrDailySpecialPage);
VIEW_OPERATION(rechargeGiftViewV4, switchShouTui);
VIEW_OPERATION(rechargeGiftViewV4, switchToDefaultPage);
VIEW_SAMPLE(rechargeGiftViewV4, [] { return Args{}; });

namespace {

constexpr Size kRow{640, 164};

bool holds(const Table& ids, PackId rid) {
  return std::ranges::any_of(ids.values(), [&](const Value& id) { return id.num() == rid.num(); });
}

// Whether the player can use everything in the pack: nothing needs a higher castle, and a player
// who owns the second builder isn't offered it again.
bool isOfUse(PackId rid) {
  // One unsuitable item rules out the whole pack. Entries that aren't items are skipped, and a
  // true checkLevelCondition counts against the pack. A pack without goods passes.
  for (const auto& [id, count] : pairsOf(rechargeRead::getGoods(rid)))
    if (backpackltCtrl::isItem(id) &&
        (publicRead::checkLevelCondition(id) || !shopCtrl::isOfUse(id)))
      return false;
  return true;
}

bool isOnSale(PackId rid) {
  if (!rechargeGiftV3Ctrl::isGiftExists(rid) || !isOfUse(rid)) return false;
  // Returns before the checks below, so they apply only to packs that have a payment entry.
  if (paymentManager::getPaymentBullets(rid).isNothing()) return true;  // the pack costs no money
  const bool isCastleGift = paymentManager::rid2BuyType(rid) == gBuyType::PRIVILEGE_GIFT;
  // A castle gift must also be among those the player can buy at the moment; for other kinds of
  // pack that list isn't asked.
  return paymentManager::judgeGiftExclusive(rid) &&
         (!isCastleGift || holds(module<privilegeGiftCtrl>().getCurCanBuyRechargeID(), rid));
}

}  // namespace

void rechargeGiftViewV4::ctor(const Args& params) {
  showTitle(*this, i18n("store_title"));
  // Without an entrance in the arguments, ROAD25 is logged and passed on to the cells.
  entrance_ = params[0]["entrance"].integer(gRechargeEntranceEnumV3::ROAD25);
  paymentManager::recordRechargeActionV3(paymentManager::kRechargeLog,
                                         gRechargeActionEnumV3::ClickEntrance, entrance_,
                                         gRechargeSubCategoryEnumV3::undefine);
  ScrollView& scroll = node().at<ScrollView>("Top_Size_ScrollView_packs");
  // Runs before the list is created, so that the list starts with the filtered packs.
  refresh();
  list_ = VornDCreateLayout(
      scroll.inner(),
      {.eTable = packs_,
       .scroll = &scroll,
       .createCell = [](const CellInfo&) { return createView<rechargeGiftSingle>().node(); },
       .refreshCell =
           [this](const CellInfo& info) {
             // A pack can be focused without a mark: isMarked_ is false when the caller of the
             // jump asked for no effect.
             const bool isFocused =
                 isMarked_ && !focused_.isNothing() && info.data.num() == focused_.num();
             info.cell->as<rechargeGiftSingle>().showPack(info.data, entrance_, isFocused);
           },
       .getCellSize = [](const Value&) { return kRow; }});
}

void rechargeGiftViewV4::onMessageListener() {
  VornDAddMessages(this, {"MESSAGE_SERVER_RECHARGECENTER_REFRESH", "MESSAGE_GLOBAL_ZERO_REFRESH"},
                   [this](const Table&) { refresh(); });
  // Each level of the castle has a gift of its own.
  VornDAddMessage(this, "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", [this](const Table& m) {
    if (m["bid"] == BUILDID::CASTLE) refresh();
  });
}

void rechargeGiftViewV4::refresh() {
  Table packs;
  for (const Value& rid : rechargeRead::getPacks().values())
    if (isOnSale(rid)) packs.push(rid);
  // Replaces the contents and keeps the object, because the list was given this very table.
  packs_->replace(packs);
}

// ---- jumps to a page

bool rechargeGiftViewV4::goTo(const Fn<bool(PackId rid)>& fits) {
  // Positions count from 1. The search ends at the first pack that fits, so a test with side
  // effects, like the one in switchToPageByGiftIDList, takes effect for one pack at most.
  for (int i = 1; i <= packs_->size(); ++i) {
    if (!fits(packs_->getData(i))) continue;
    list_->scrollToIndex(i);
    return true;
  }
  return false;
}

void rechargeGiftViewV4::switchToPageByGiftIDList(const Table& ids, bool dontShowGiftFocusEffect) {
  // The order of the list decides, not that of the ids: with packs 5, 7, 9 on show and ids 9, 7,
  // it goes to 7. If none of the ids is on sale, the earlier focus stays.
  goTo([&](PackId rid) {
    if (!holds(ids, rid)) return false;
    focused_ = rid;
    isMarked_ = !dontShowGiftFocusEffect;
    return true;
  });
  // Cells read the focus only when they are refreshed. This draws the new mark and removes that of
  // an earlier jump.
  list_->refreshView();
}

// Goes to the first pack of the category. If the gift that the player was sent to is in that
// category, it stays in view instead.
void rechargeGiftViewV4::switchToPageByCategory(const std::string& category) {
  if (!focused_.isNothing() && rechargeRead::getCategory(focused_) == category) return;
  goTo([&](PackId rid) { return rechargeRead::getCategory(rid) == category; });
}

void rechargeGiftViewV4::switchToGiftOrDailySpecialPage() {
  // goTo returns false if no pack on sale is in the gift category; the daily specials take its
  // place then.
  switchToPageByCategory(goTo([](PackId rid) { return rechargeRead::getCategory(rid) == "gift"; })
                             ? "gift"
                             : "dailyspecial");
}

void rechargeGiftViewV4::switchShouTui(PackId giftId) {
  // False leaves the focus mark on.
  switchToPageByGiftIDList(Table::list({giftId}), false);
}

// Scrolls to the first pack and leaves the focus alone, so a marked pack stays marked.
void rechargeGiftViewV4::switchToDefaultPage() { list_->scrollToIndex(1); }

// The castle's gift has no screen of its own: the store shows it.
class rechargeAccountCastleGiftMainNode : public rechargeGiftViewV4 {
 public:
  // Uses the list, so ctor has to have run before.
  void initData(const Args& data) override {  // the pack's id
    switchToPageByGiftIDList(Table::list({data[0]}), false);
  }
};
// Borrows the store's layout, since the inherited ctor looks up its nodes by name.
VIEW_CLASS(rechargeAccountCastleGiftMainNode, .layout = "rechargeGiftViewV4");
VIEW_SAMPLE(rechargeAccountCastleGiftMainNode, [] { return Args{8103}; });
