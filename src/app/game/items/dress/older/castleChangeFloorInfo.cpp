// What the strip shows about the dress in its middle, and what can be done with it.
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/panelDef.h"
#include "app/facade/players/playerFacts.h"
#include "app/game/items/dress/older/castleChangeFloor.h"
#include "app/state/base/shownPrice.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/shop/shopCtrl.h"

namespace {

constexpr double kStripOpenY = 180, kStripClosedY = 5, kFrameAbove = 5;
constexpr double kDesWidth = 420, kDesHeight = 80, kShortDesHeight = 55;
constexpr double kLineWidth = 550;  // the width of the image that strikes out a price

}  // namespace

// Opening raises the strip from 5 to 180 and the frame from 10 to 185. isOpen_ is set before
// updateInfo, which otherwise wouldn't send the preview.
void castleChangeFloor::setInfo(bool isOpen) {
  if (isOpen == isOpen_) return;
  isOpen_ = isOpen;
  info_->setVisible(isOpen);
  const double y = isOpen ? kStripOpenY : kStripClosedY;
  list_->setY(y);
  center_->setY(y + kFrameAbove);
  if (isOpen) updateInfo();
}

void castleChangeFloor::updateInfo() {
  if (castleListData_.empty()) return;
  // Starts from a blank state; showShop and showWardrobe then turn on just their own parts. A part
  // that only one of them shows has to be listed here, or it would linger for the next dress.
  for (Node* part : {static_cast<Node*>(&*buy_), static_cast<Node*>(&*buyWear_),
                     static_cast<Node*>(&*use_), &*sale_, &*price_, static_cast<Node*>(&*count_)})
    part->setVisible(false);
  const DressRecord& entry = current();
  node().at("Button_cart").setVisible(entry.gold().has_value());
  // A gold price marks a shop entry; without one the entry is treated as part of the wardrobe.
  entry.gold() ? showShop(entry) : showWardrobe(entry);
  // Comes after the parts are shown, because tick checks whether the sale mark is visible.
  tick();
  // While the information is closed, moving the strip doesn't change the previewed look.
  if (isOpen_) VornDSendMessage("MESSAGE_CASTLE_SKIN_CHANGE", {{"skinID", entry.dressID()}});
}

void castleChangeFloor::setDescription(const std::string& text, double height) {
  des_->setText(text);
  VornDAutoFitLabel(*des_, kDesWidth, height)->setAutoFitString(text);
}

void castleChangeFloor::showShop(const DressRecord& entry) {
  buy_->setVisible(true);
  buy_->setTitle(i18n("common_text_282"));
  buyWear_->setVisible(true);
  buyWear_->setTitle(i18n("common_text_426"));
  dressEntry::showCartIcon(*cart_, entry.inCart());
  const auto reduced = entry.saleGold();
  price_->setVisible(true);
  Text& price = price_->at<Text>("Text_price");
  price.setText(thousandsText(*entry.gold()));
  // Without a sale the text is emptied, so the reduced price of the former dress doesn't remain.
  setChildText(*price_, "Text_salePrice", reduced ? thousandsText(*reduced) : std::string());
  sale_->setVisible(reduced.has_value());
  Node& line = price_->at("Image_strike");
  line.setVisible(reduced.has_value());
  // Needs the price text to be set already: a price 110 wide scales the 550 wide line to 0.2.
  line.setScaleX(price.width() / kLineWidth);
  line.setPosition(price.position());
  setDescription(castleSkinRead::getName(entry.dressID()), reduced ? kShortDesHeight : kDesHeight);
}

// Sets action_, which use reads when the button is tapped, so the title and the action must be
// chosen together: an item is used, an owned dress is worn, and one that isn't owned is restored.
void castleChangeFloor::showWardrobe(const DressRecord& entry) {
  const bool isWorn = dressEntry::isWorn(entry);
  std::string des = castleSkinRead::getDes(entry.dressID());
  use_->setVisible(true);
  use_->setEnabled(true);
  if (entry.itemID()) {
    action_ = UseItem;
    use_->setTitle(i18n("common_text_314"));
    count_->setVisible(true);
    count_->setText(i18n(
        "common_text_1000",
        {{"name", i18n("common_text_133")}, {"msg", thousandsText(entry.itemNum().value_or(0))}}));
    // Returns before the check for a worn dress, so an item stays usable even if its dress is
    // being worn.
    return setDescription(des, kDesHeight);
  }
  const bool isOwned = dressEntry::isOwned(entry);
  action_ = isOwned ? Wear : Restore;
  use_->setTitle(i18n(isOwned ? "common_text_2264" : "common_text_1373"));
  use_->setEnabled(!isWorn);
  if (!isOwned && VornDIsSelfKing()) des += "\n" + i18n("common_text_2473");
  setDescription(des, isOwned ? kShortDesHeight : kDesHeight);
}

void castleChangeFloor::tick() {
  if (castleListData_.empty()) return;
  // A reference, so that what update changes stays in the list and is seen by the other methods.
  DressRecord& entry = castleListData_[curI_ - 1];
  dressEntry::update(entry);
  std::string text;
  // A sale time takes precedence over the lifetime. At 0 seconds it is still shown; below 0 the
  // text stays empty, even for an owned dress.
  if (const auto seconds = entry.saleTime()) {
    if (*seconds >= 0)
      text = i18n("common_text_2743", {{"time", VornDConvertSecondToString(*seconds)}});
  } else if (dressEntry::isOwned(entry)) {
    text = i18n("common_text_1762", {{"time", dressEntry::lifetimeText(entry)}});
  }
  time_->setVisible(!text.empty());
  time_->setText(text);
  // This can't go round endlessly: updateInfo hides the sale mark and showShop shows it again only
  // with a reduced price, so the tick inside it stops here.
  if (text.empty() && sale_->isVisible() && !entry.saleGold()) updateInfo();  // the sale is over
}

// Tells the owner first, giving the button's world position and the dress when adding, or an empty
// position and 0 when removing.
void castleChangeFloor::toggleCart() {
  DressRecord& entry = castleListData_[curI_ - 1];
  const bool isAdded = !entry.inCart();
  shopCtrl& shop = module<shopCtrl>();
  if (isAdded) {
    actionHandle_(node().at("Button_cart").toWorldFromAnchor({0, 0}), entry.dressID());
    shop.addToShoppingCart(*entry.shopItemID());
  } else {
    actionHandle_({}, 0);
    shop.removeFromShoppingCart(*entry.shopItemID());
  }
  // Noted in the strip's own record at once, so updateInfo below draws the new cart icon without
  // waiting for a message.
  entry.inCart(isAdded);
  updateInfo();
}

void castleChangeFloor::use() {
  const DressRecord entry = current();
  if (action_ == Restore) return void(module<dressCtrl>().restoreAchiDress(entry.dressID()));
  if (action_ == Wear) return void(module<dressCtrl>().selectDress(entry.dressID()));
  const int item = *entry.itemID();
  // Only using an item asks first. The callback holds just the item ID, so it still means the same
  // item if the strip has moved on.
  VornDShowMsgBox(i18n("common_text_315", {{"name", itemDesRead::getName(item)}}),
                  i18n("common_text_204"), {},
                  onYes([item] { module<backpackCtrl>().reqUseItem(item, 1); }));
}

// The item, the price and the choice to wear are copied into the callback, so scrolling or the end
// of a sale doesn't alter what the open dialog confirms.
void castleChangeFloor::buy(bool andWear) {
  const DressRecord entry = current();
  const double price = dressEntry::price(entry);
  VornDShowBuyBox(i18n(andWear ? "common_text_563" : "common_text_313"), price,
                  i18n(andWear ? "common_text_426" : "common_text_054"),
                  [item = *entry.shopItemID(), andWear, price](int answer) {
                    const ShownPrice shown(price);
                    if (answer == MSGBOX_CALLBACK_YES)
                      module<shopCtrl>().buyInDressShop(item, 1, andWear);
                  });
}
