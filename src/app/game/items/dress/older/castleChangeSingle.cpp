/*
 * Fills one card from a dress record and turns touches on it into calls of two handlers. A record
 * with a gold price is laid out as an offer of the shop, any other as a wardrobe entry, and a
 * timer refreshes what changes with time. initData has to run before touches arrive, since it sets
 * the record and the icon scale that they use.
 */
#include "app/game/items/dress/older/castleChangeSingle.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/player/dressDef.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/scene/touch.h"

VIEW_CLASS(castleChangeSingle, .isPart = true);

namespace {

constexpr Size kCastle{140, 140};
constexpr double kOtherScale = 0.87, kPressed = 0.1, kRoom = 176;
constexpr double kPriceY = 26, kReducedPriceY = 16;
constexpr double kLineWidth = 550;  // the width of the image that strikes out a price

}  // namespace

void castleChangeSingle::ctor(const Args&) {
  panel_->setSwallowsTouches(false);
  panel_->onTouch([this](const Touch& touch) { touched(touch); });
}

void castleChangeSingle::initData(const DressRecord& entry) {
  classData_ = entry;
  showIcon();
  updateInfo();
  tick();
  if (!timer_) timer_ = VorndCreateTimer(this, [this](double) { tick(); });
}

void castleChangeSingle::showIcon() {
  const bool isCastle = dressltCtrl::getDressType(classData_.dressID()) == gDressType::CASTLE;
  icon_->setFrame(castleSkinRead::getIcon(classData_.dressID()));
  if (icon_->frame()) icon_->setSize(isCastle ? kCastle : icon_->frame()->size);
  // Long nameplates are scaled down to fit the card.
  iconScale_ = isCastle ? 1 : std::min(kOtherScale, kRoom / std::max(1.0, icon_->width()));
  // An icon 220 wide gets 176 / 220 = 0.8, while at 200 the quotient 0.88 is capped at 0.87.
  // touched needs the stored value to undo its enlargement.
  icon_->setScale(iconScale_);
}

void castleChangeSingle::updateInfo() {
  // Hides these parts first, since a refilled card may still show some of its last record.
  for (Node* part : {&*shop_, &*sale_, &*new_}) part->setVisible(false);
  for (Text* words : {&*tip_, &*saleTime_, &*state_}) words->setVisible(false);
  classData_.gold() ? showShop() : showWardrobe();
}

void castleChangeSingle::showShop() {
  shop_->setVisible(true);
  dressEntry::showCartIcon(*cart_, classData_.inCart());
  const auto reduced = classData_.saleGold();
  price_->setText(thousandsText(*classData_.gold()));
  price_->setY(reduced ? kReducedPriceY : kPriceY);
  sale_->setVisible(reduced.has_value());
  salePrice_->setVisible(reduced.has_value());
  if (reduced) salePrice_->setText(thousandsText(*reduced));
  Node& line = node().at("Image_strike");
  line.setVisible(reduced.has_value());
  // Comes after the price has its text and y, because both are read here: a price 110 wide scales
  // the line to 110 / 550 = 0.2.
  line.setScaleX(price_->width() / kLineWidth);
  line.setPosition(price_->position());
}

void castleChangeSingle::showWardrobe() {
  if (const auto item = classData_.itemID()) {
    state_->setVisible(true);
    state_->setText(
        i18n("common_text_3455", {{"count", thousandsText(classData_.itemNum().value_or(0))}}));
    new_->setVisible(!module<backpackCtrl>().getNewItemInfo(*item).byId(*item).isNothing());
  } else if (dressEntry::isWorn(classData_)) {
    tip_->setVisible(true);
    tip_->setText(i18n("common_text_3454"));
  }
}

void castleChangeSingle::tick() {
  dressEntry::update(classData_);
  if (const auto seconds = classData_.saleTime()) {
    saleTime_->setVisible(*seconds >= 0);
    if (*seconds >= 0) saleTime_->setText(VornDConvertSecondToString(*seconds));
  } else if (dressEntry::isOwned(classData_)) {
    state_->setVisible(true);
    state_->setText(dressEntry::shownLifetime(classData_));
  } else if (sale_->isVisible()) {
    // The sale mark still shows although the entry has no sale time left, as happens when update
    // has just removed a finished sale. The new layout brings back the full price and hides the
    // mark, so the next tick skips this branch.
    return updateInfo();
  }
  if (!classData_.gold()) return;
  tip_->setVisible(classData_.isOwn());
  tip_->setText(i18n("common_text_3456"));
}

// An ID alone can fit two cards, one for the owned dress and one for an item that gives it. An
// owned `current` therefore lights only an owned card, and an item only an item card; otherwise
// the ID decides.
bool castleChangeSingle::updateCurDress(const DressRecord& current) {
  bool isLit = current.dressID() == classData_.dressID();
  if (dressEntry::isOwned(current)) {
    isLit = isLit && dressEntry::isOwned(classData_);
  } else if (current.itemID()) {
    isLit = isLit && classData_.itemID();
  }
  select_->setVisible(isLit);
  return isLit;
}

// ---- touches

void castleChangeSingle::touched(const Touch& touch) {
  const bool isOnCart = classData_.gold() && node().at("Image_cart").hits(touch.at);
  if (touch.phase == TouchPhase::Began && !isOnCart) icon_->setScale(iconScale_ + kPressed);
  if (touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Moved) return;
  // Comes before the checks below, so that a canceled touch or a drag also ends the enlargement.
  icon_->setScale(iconScale_);
  if (touch.phase == TouchPhase::Canceled || !touch.isTap()) return;
  const Ref<Node> list = scroll_ ? scroll_.lock() : Ref<Node>(node().parent());
  if (!VornDIsNodeVisibleOnScroll(*panel_, list.get(), touch)) return;
  VornDPlaySound();
  // A tap on the cart icon also chooses the card. toggleCart relies on this check, as it calls the
  // handler directly.
  if (isOnCart && actionHandle_) toggleCart();
  choose();
}

void castleChangeSingle::toggleCart() {
  shopCtrl& shop = module<shopCtrl>();
  const bool isAdded = !classData_.inCart();
  classData_.inCart(isAdded);
  if (isAdded) {
    shop.addToShoppingCart(*classData_.shopItemID());
    actionHandle_(icon_->toWorldFromAnchor({0, 0}), classData_.dressID());
  } else {
    shop.removeFromShoppingCart(*classData_.shopItemID());
    actionHandle_({}, 0);
  }
  // updateInfo hides the texts about time and ownership, so tick has to follow to show them again.
  updateInfo();
  tick();
}

void castleChangeSingle::choose() {
  if (!handle_ || select_->isVisible()) return;
  select_->setVisible(true);
  const bool wasNew = new_->isVisible();
  // Only showWardrobe turns the mark on, and only for an entry with an item, so itemID is set
  // here.
  if (wasNew) module<backpackCtrl>().clickNewItem(*classData_.itemID());
  new_->setVisible(false);
  handle_(classData_, wasNew);
}
