/*
 * Fills one cell of the item shop from a `ShopItem`. `initData` keeps a copy in `good_`, and
 * `updateView` then redraws the cell from that copy, so a purchase and the end of a countdown
 * refresh it by the same path. `ctor` makes the countdown label that `showTime` starts and stops,
 * so it has to run before the cell is filled.
 */
#include "app/game/items/bag/shopSingleItem.h"

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/state/overall/publicRead.h"
#include "app/state/shop/dailyLimitShopItemMgr.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/layout/layout.h"

VIEW_CLASS(shopSingleItem);

namespace {

using namespace gBagViewGroupIdDefine;

// 3650 days in seconds. `showTime` passes over an end that is further away than this, so it gets
// no countdown.
constexpr double kLongestCountdown = 3650.0 * 24 * 3600;
constexpr double kStrikeMargin = 3;

// By the kind of limit (`ShopItem::limit`).
constexpr const char* kLimitTexts[] = {"",
                                       "common_text_3779",
                                       "common_text_4771",
                                       "common_text_4436",
                                       "common_text_4770",
                                       "common_text_4771"};

}  // namespace

Ref<Node> shopSingleItem::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("shopSingleItem");
}

void shopSingleItem::ctor(const Args& params) {
  shopGoodCell::ctor(params);
  countdown_ = VornDCreateTimerLabel(*time_);
  countdown_->setTimeEndListener([this] {
    // A discount can end while the goods stay on sale. Then the cell is just redrawn.
    if (shopltCtrl::isShopItemValid(good_)) return timeOutUpdate();
    VornDSendMessage("MESSAGE_ITEM_LIMITITEM_TIMEOUT_BACK");  // the shop no longer sells the item
  });
  VornDCreatAnimation("shopSingleItem", &node());
}

void shopSingleItem::onMessageListener() {
  VornDAddMessages(this, {"MESSAGE_MALL_BUY_SUCCESS", "MESSAGE_MALL_SUCCESS"},
                   [this](const Table& message) {
                     // The message names the goods, so cells with other goods ignore it. Passing
                     // `good_` back in keeps the goods but reads the counts of purchases again.
                     if (message["shopItemID"] == good_.shopItemID()) initData(good_);
                   });
}

// ---- contents of the cell

void shopSingleItem::initData(const ShopItem& good) {
  good_ = good;
  updateView();
}

void shopSingleItem::updateView() {
  picture_->initData({{"itemID", good_.id()}});
  picture_->addBgEffect(good_.id(), GROUPID_SHOP_ITEM_BG_NODE);
  picture_->addFrameEffect(good_.id(), GROUPID_SHOP_OUT_FRAME_NODE);
  setHotVisible(good_.hot());
  showNames();
  showPrice();
  showLimit();
  showTime();
  showTop();
  // `setShowEfItemID` just stores the id, so the highlight appears or goes at the next
  // `updateView`.
  shine_->setVisible(!jumpItemId_.isNothing() && jumpItemId_.num() == good_.itemId());
  VornDSendMessage("MESSAGE_ITEM_DISCOUNT_TIMEOUT_BACK");
}

void shopSingleItem::showNames() {
  // Both labels get the name, because `showTime` hides `name_` while a countdown is shown.
  for (Text* name : {&*name_, &*timeName_}) showName(*name, nameColor());
}

void shopSingleItem::showPrice() {
  // Either sign of a discount switches to the two prices. With a price of 900 and a discount price
  // of 600, `nowPrice_` shows 600 and `oldPrice_` shows 900.
  const bool isDiscounted = good_.originalPrice() || shopltCtrl::isReduced(good_);
  price_->setText(thousandsText(good_.price()));
  price_->setVisible(!isDiscounted);
  cutPrice_->setVisible(isDiscounted);
  nowPrice_->setText(thousandsText(good_.discountPrice()));
  oldPrice_->setText(thousandsText(good_.price()));
  // The width is read after the text is set: a text 50 wide gets a line of 50 + 2 * 3 = 56.
  strike_->setSize(oldPrice_->width() + 2 * kStrikeMargin, strike_->height());
  if (good_.currencyType()) currency_->setFrame(publicRead::getSIcon(good_.currencyType()));
  arrangePrice();
}

void shopSingleItem::showLimit() {
  const Table left = module<shopCtrl>().getLimitDataByID(good_.shopItemID()).value_or(Table());
  showLeft(left["cur"], left["max"]);
  const int kind = good_.limit();
  // Keeps the index inside the table: kinds 1 to 5 have a text, and 0 or an unknown kind shows
  // none.
  const bool isKnown = kind > 0 && kind < int(std::size(kLimitTexts));
  limitText_->setText(isKnown ? i18n(kLimitTexts[kind]) : "");
}

// Shows the time until the discount ends or, without a discount, until the sale ends.
void shopSingleItem::showTime() {
  const double now = serviceFunctions::systemTime();
  double left = 0;
  // The discount's end comes first, and `left == 0` stops a later end from replacing it. At 1000,
  // with ends at 900 and 4600, the first has passed and `left` becomes 3600.
  for (double end : {good_.Dendtime(), good_.endtime()})
    if (left == 0 && end > now && end - now <= kLongestCountdown) left = end - now;
  timeRow_->setVisible(left > 0);
  name_->setVisible(left <= 0);
  if (left > 0) {
    countdown_->beginTime(left);
  } else {
    // The cell may have shown goods with a countdown before, which must not go on.
    countdown_->endTime();
  }
}

void shopSingleItem::showTop() {
  // Kind 0 means no limit, so such goods don't count as sold out. With a limit of 5, the mark goes
  // once 5 have been bought.
  const bool isSoldOut =
      good_.limit() != 0 &&
      good_.limitNum() == module<dailyLimitShopItemMgr>().getBuyCount(good_.shopItemID());
  topMark_->setVisible(good_.top() == 1 && !isSoldOut);
}

// Shows the item again, because the shop may now sell it on different terms.
void shopSingleItem::timeOutUpdate() {
  // If the shop doesn't find the item, the cell keeps its old data.
  if (auto good = module<shopCtrl>().getShopItemByItemID(good_.itemId())) good_ = *good;
  updateView();
}
