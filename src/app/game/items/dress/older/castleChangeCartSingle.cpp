#include "app/game/items/dress/older/castleChangeCartSingle.h"

#include <algorithm>

#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/dressDef.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(castleChangeCartSingle, .isPart = true);

namespace {

constexpr Size kIconRoom{124, 110};
constexpr double kIconScale = 0.8;

}  // namespace

void castleChangeCartSingle::ctor(const Args&) {
  check_->setSwallowsTouches(false);
  check_->onTouch([this](const Touch& touch) {
    if (touch.phase != TouchPhase::Ended) return;
    // The check box has already changed, so a tap outside the visible part of the list is undone.
    if (!VornDIsNodeVisibleOnScroll(*check_, scroll_.get(), touch))
      return setCheck(!check_->isSelected());
    handle_(*entry_.shopItemID(), check_->isSelected() ? dressEntry::price(entry_) : 0);
  });
  bindClick(node().at("Button_delete"), [this] {
    if (!isSecondTap()) remove();  // a second tap would hit the next row, which has moved up
  });
}

void castleChangeCartSingle::initData(const DressRecord& entry, double charge) {
  entry_ = entry;
  Image& icon = node().at<Image>("Image_icon");
  icon.setFrame(castleSkinRead::getIcon(entry.dressID()));
  const bool isPlate = dressltCtrl::getDressType(entry.dressID()) == gDressType::CASTLE_NAMEPLATE;
  if (icon.frame()) icon.setSize(isPlate ? icon.frame()->size : kIconRoom);
  // Long nameplates are shrunk to leave room for the text next to them.
  icon.setScale(std::min(kIconScale, kIconRoom.width * kIconScale / icon.width()));
  setCheck(charge > 0);
  setChildText(node(), "Text_name", castleSkinRead::getName(entry.dressID()));
  setChildText(node(), "Text_price", thousandsText(dressEntry::price(entry)));
}

void castleChangeCartSingle::remove() {
  const int shopItemID = *entry_.shopItemID();
  handle_(shopItemID, {});
  module<shopCtrl>().removeFromShoppingCart(shopItemID);
}
