/*
 * Switches the bag panel between the items page and the shop page. initShowBtn does the central
 * work: it creates a page when it is first needed, hides the other one, marks the buttons and sets
 * isChosen_, so that endShow keeps a page that was picked earlier. The jump methods merely forward
 * to a page and have no effect on one that hasn't been created. The shop's button also carries a
 * mark for new goods and a burning border, which messages and a timer keep up to date.
 */
#include "app/game/items/bag/bagView.h"

#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/constdef/city/guideDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/shop/shopCtrl.h"

VIEW_CLASS(bagView);
VIEW_OPERATION(bagView, initShowBtn);
VIEW_OPERATION(bagView, shopViewJump);
VIEW_OPERATION(bagView, bagViewJump);
VIEW_OPERATION(bagView, itemsJumpToTab);
VIEW_OPERATION(bagView, storeJumpToTab);
VIEW_SAMPLE(bagView, [] { return Args(); });

namespace {

constexpr int kGuideItem = 700101;

template <class T>
Handle<T> pageAt(Node& top, const char* name, double height) {
  Handle<T> page = VornDCreatePanel(name).as<T>();
  page->node().setPosition(0, height);
  top.addChild(page.node(), -1);
  return page;
}

void mark(Button& button, bool isShown, Color color) {
  button.setEnabled(!isShown);
  button.setTitleColor(color);
}

}  // namespace

void bagView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  isHidePrePanel = true;
  title_ = extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_bag");
  title_->setTitle(i18n("common_text_307"));
  for (Button* button : {&*bagButton_, &*shopButton_}) {
    button->setPressZoom(false);
    button->onClick([this, showBag = button == bagButton_.get()] {
      VornDPlaySound();
      initShowBtn(showBag);
    });
  }
  // Only the buttons are set here. The page itself is created later by initShowBtn.
  mark(*bagButton_, true, look().shown);
  mark(*shopButton_, false, look().other);
  showRedPoint();
  updateDiscount();
  // The tick can only end the border, never start it. Testing fire_ first avoids asking the module
  // while there is no border.
  node().every(1, [this](double) {
    if (fire_ && !askModule("limitTimeDiscountShopAPI", "getActivityInfo").isTrue())
      updateDiscount();
  });
}

void bagView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH",
                  [this](const Table&) { updateDiscount(); });
  VornDAddMessage(this, "MESSAGE_BAG_RED_POINT_CHANGE", [this](const Table&) { showRedPoint(); });
}

// ---- the two pages

void bagView::initShowBtn(bool showBag) {
  isChosen_ = true;
  // Opening the shop for the first time creates it; until then shop_ is null, and every use has to
  // check for that.
  if (!showBag && !shop_) shop_ = pageAt<bagShopView>(*top_, "bagShopView", look().shopViewHeight);
  if (shop_) shop_->node().setVisible(!showBag);
  if (showBag && !items_) items_ = pageAt<bagItemsView>(*top_, "bagItemsView", look().viewHeight);
  if (items_) items_->node().setVisible(showBag);
  mark(*bagButton_, showBag, showBag ? look().shown : look().other);
  mark(*shopButton_, !showBag, showBag ? look().other : look().shown);
  if (!showBag) return;
  // Has to come after the items page became visible, because checkGuide gives up otherwise.
  checkGuide();
  // When the player goes back to the shop, it starts with its first tab.
  bool isHaveHot = !module<shopCtrl>().getShopItemList()["hot"].table().isEmpty();
  // Without popular goods the shop has no tab for "btnHot", so "btnWar" is used: it leads to
  // "battle", the first of the three remaining tabs.
  storeJumpToTab(isHaveHot ? "btnHot" : "btnWar");
}

bool bagView::shopViewJump(ItemId itemID) {
  // Returns false unless the shop is the page on display, so initShowBtn(false) has to be called
  // before.
  return shop_ && shop_->node().isVisible() && shop_->jumpToItem(itemID);
}

bool bagView::bagViewJump(ItemId itemID) {
  // The item may belong to any category, so the tab with all items is opened before the search.
  itemsJumpToTab("btnAll");
  return items_ && items_->node().isVisible() && items_->jumpToItem(itemID);
}

void bagView::itemsJumpToTab(const std::string& btnName) {
  if (items_) items_->jumpToTab(btnName);
}

void bagView::storeJumpToTab(const std::string& btnName) {
  if (shop_) shop_->jumpToTab(btnName);
}

// ---- marks on the shop's button

void bagView::showRedPoint() {
  Table news = module<shopCtrl>().getRedPoint();
  bool hasNews = false;
  // One list with news is enough to show the mark.
  for (const Table::Entry& list : news) hasNews |= list.value.isTrue();
  redPoint_->setVisible(hasNews);
}

// Puts a burning border around the shop's button while the discount shop is open, but not for
// players who have moved to another kingdom: they can't buy there.
void bagView::updateDiscount() {
  bool isOn = askModule("limitTimeDiscountShopAPI", "getActivityInfo").isTrue();
  showFireBorder(!isOn || allianceDesRead::isPlayerMigrated());
}

void bagView::showFireBorder(bool isRemove) {
  if (isRemove) {
    if (fire_) fire_->removeFromParent();
    // fire_ must be cleared as well: it tells the timer whether a border exists, and the next
    // offer creates a new one only if it is null.
    fire_ = nullptr;
    return;
  }
  // Restarts a border that is already there instead of adding a second one on top.
  if (fire_) return VornDResetEffectNode(fire_.get());
  fire_ = VornDCreateEffectNode({{.plist = "et_chongzhian_01.plist", .scale = {2.2, 1.65}}},
                                "effect_old/UI_effect/");
  fire_->setPosition(shopButton_->width() / 2, shopButton_->height() / 2);
  shopButton_->addChild(fire_, 2);
}

// ---- opening and closing the bag

void bagView::checkGuide() {
  // If the items page doesn't exist yet when the panel is entered, nothing is sent; initShowBtn
  // checks again once the page is visible.
  if (!items_ || !items_->node().isVisible()) return;
  if (module<backpackCtrl>().getItemCount(kGuideItem) < 1) return;
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"guideModule", gGuideModule::USE_ITEM_GUIDE}});
}

void bagView::doEnterFunc() {
  checkGuide();
  askModule("propCtrl", "getPumpkinCandy");
}

void bagView::onEnterPanel() { doEnterFunc(); }

void bagView::endShow() {
  if (!isChosen_) initShowBtn(true);
}

void bagView::onExitPanel() {
  // With singletonMode the marks are left alone here, and onPoolHide removes them.
  if (items_ && !singletonMode) items_->removeRedPoint();
}

void bagView::onPoolShow() {
  // A reused panel still has its last page and tab, so both are reset here, whatever isChosen_
  // says.
  initShowBtn(true);
  itemsJumpToTab("btnAll");
  doEnterFunc();
}

void bagView::onPoolHide() {
  if (items_) items_->removeRedPoint();
}

Node* bagView::gameGuide_getTarget(std::string_view itemName, const Table& parameters) {
  if (itemName == "viewClose") return VornDGetChildByName(title_.get(), "Button_close");
  if (itemName == "viewShop") return shopButton_.get();
  // Other names are looked up in the items page, so the result is null until that page has been
  // created.
  return items_ ? items_->gameGuide_getTarget(itemName, parameters) : nullptr;
}
