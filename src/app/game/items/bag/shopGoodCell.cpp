/*
 * Handles the touches and the shared drawing of a shop cell, while derived classes fill in the
 * good. The buy button leads to the purchase window, or to a message if the item is sold out. A
 * touch on the picture asks the row for the tip, at once or after a delay. Both do nothing until
 * setFloor has supplied the row.
 */
#include "app/game/items/bag/shopGoodCell.h"

#include <utility>

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/game/items/bag/shopFloor.h"
#include "app/game/items/bag/shopSingleBuy.h"
#include "app/state/overall/publicRead.h"

namespace {

using namespace gBagViewGroupIdDefine;

// Each of these parts is drawn together with the same parts of the other cells.
constexpr struct {
  const char* node;
  int group;
} kGroups[] = {{"Image_plate", GROUPID_SHOP_FRAME_4_NODE},
               {"Button_buy", GROUPID_SHOP_BTN_NODE},
               {"icon_point", GROUPID_SHOP_BTN_GOLD_NODE},
               {"Button_tip", GROUPID_SHOP_BTN_ITEM_NODE},
               {"Image_bg", GROUPID_SHOP_ITEM_BG_NODE},
               {"Image_item", GROUPID_SHOP_ITEM_NODE},
               {"Image_1", GROUPID_SHOP_CAN_BUY_BG_NODE},
               {"Text_num", GROUPID_SHOP_TEXT_CAN_BUY_NODE},
               {"frame_square_frm", GROUPID_SHOP_OUT_FRAME_NODE},
               {"Sprite_3", GROUPID_SHOP_OUT_FRAME_NODE},
               {"Sprite_jiaobu", GROUPID_SHOP_OUT_FRAME_NODE},
               {"Items_hot_1", GROUPID_SHOP_HOT_NODE},
               {"Text_point", GROUPID_SHOP_TEXT_NODE},
               {"Text_name", GROUPID_SHOP_TEXT_NODE},
               {"Text_3", GROUPID_SHOP_TEXT_NODE},
               {"Text_name_0", GROUPID_SHOP_TEXT_NODE},
               {"Text_nowPrice", GROUPID_SHOP_TEXT_NODE},
               {"Text_oldPrice", GROUPID_SHOP_TEXT_NODE}};

// The colours of the name and its outline if the player's level is too low for the item. The dark
// red is readable on wood only with a light outline.
constexpr Color kTooEarly{190, 40, 40}, kAroundTooEarly{255, 230, 208};

}  // namespace

void shopGoodCell::ctor(const Args&) {
  picture_ = createView<commonItems>(icon_.get());
  bindCellTap(*buy_, [this] {
    if (floor_) showBuyView();
  });
  // Touches pass on to what lies beneath, so a drag that starts on the picture can still scroll
  // the list.
  tip_->setSwallowsTouches(false);
  tip_->onTouch([this](const Touch& touch) { tipTouched(touch); });
  joinGroups();
}

void shopGoodCell::showName(Text& label, Color usual) const {
  const bool isTooEarly = publicRead::checkLevelCondition(good_.id());
  label.setText(publicRead::getName(good_.id()));
  // Colour and outline are set in both cases, because a reused label may still have the red look
  // of its previous item.
  label.setTextColor(isTooEarly ? kTooEarly : usual);
  label.setOutline(kAroundTooEarly, isTooEarly ? 2 : 0);
}

void shopGoodCell::joinGroups() {
  // Names that the cell doesn't contain are skipped, so one table serves cells with different
  // parts.
  for (const auto& part : kGroups)
    if (Node* found = node().find(part.node)) found->setGroupID(part.group);
}

void shopGoodCell::setFloor(shopFloor* floor, ScrollView* listView) {
  floor_ = floor;
  list_ = listView;
}

void shopGoodCell::showLeft(const Value& cur, const Value& max) {
  // Only a missing count means that there is no limit; a count of 0 is still shown.
  const bool isLimited = !cur.isNothing();
  limitGround_->setVisible(isLimited);
  limitNum_->setVisible(isLimited);
  if (isLimited) limitNum_->setText(i18n("common_text_155", {{"member", cur}, {"total", max}}));
}

void shopGoodCell::tipTouched(const Touch& touch) {
  if (!floor_ || touch.phase == TouchPhase::Moved) return;
  // Any phase except Moved ends a pending wait, so a finger lifted before the delay is over never
  // opens the tip. Resetting the id to 0 keeps an old timer from being cancelled twice.
  node().cancel(std::exchange(tipTimer_, 0));
  if (touch.phase != TouchPhase::Began) return floor_->closeItemInfo();
  // Parts of the cell that are scrolled out of the list must not react.
  if (!VornDIsNodeVisibleOnScroll(*tip_, list_.get(), touch)) return;
  auto tell = [this] {
    // The row is checked again because this may run later from the timer, when the row may be
    // gone.
    if (floor_) floor_->openItemInfo(good_.id());
  };
  if (tipDelay() <= 0) return tell();
  tipTimer_ = node().after(tipDelay(), tell);
}

void shopGoodCell::showBuyView() {
  if (tellsSoldOut() && shopSingleBuy::tellSoldOut(good_)) return;
  Handle<basePanel> panel = VornDCreatePanel("shopSingleBuy");
  panel->initData({good_});
  // The icon's origin is passed in world coordinates, since the window has a different parent;
  // setActionData converts it back.
  Point from = icon_->toWorld(Point());
  panel.as<shopSingleBuy>()->setActionData(Table{{"x", from.x}, {"y", from.y}});
  panel->show();
}
