/*
 * Puts one item from a list row to work, taken from the bag or paid for on the spot. Both paths
 * let itemLogic take over special items first, and only what it leaves alone goes on to a
 * controller as a request.
 */
#include "app/game/cityBuffs/cityBuffItems.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/shop/shopCtrl.h"
#include "app/state/shop/shopltCtrl.h"

void cityBuffItems::use(const ItemBarControl& control) {
  const int item = control.itemID();
  if (!itemLogic::checkUseCond(item, true)) return;
  // The count panel needs both a use limit above 1 and more than one piece on the row; a row
  // holding 1 goes straight to a single use.
  const bool canChoose = !itemLogic::isItemSkinMakeSure(item) &&
                         !itemLogic::checkItemSpecialBeforeUse(item) &&
                         backpackltCtrl::getUseMax(item) > 1 && control.itemCount() > 1;
  if (canChoose)
    return void(openPanel("itemSingleUse", {Table{{"id", item}, {"count", control.itemCount()}}}));
  if (!itemLogic::checkItemSpecial(item, 1)) module<backpackCtrl>().reqUseItem(item, 1);
}

void cityBuffItems::buy(const ItemBarControl& control, bool asksFirst) {
  // The row is captured by copy, since a confirm callback can run this after buy() has returned.
  const auto pay = [control] {
    if (!VornDEnoughCurrencyForBagShop(control.shopID(), control.needGold())) return;
    const std::optional<ShopItem> sold = shopltCtrl::getShopItemByItemID(control.itemID());
    if (!sold) return void(VornDShowMsgTip(i18n("notice_0170")));
    module<shopCtrl>().reqBuyInItemShop(control.shopID(), 1, true);
  };
  Table options{{"needBuy", true}};
  if (asksFirst)
    options.set("comfirmUseCallBack", [pay](const Args&) -> Value {
      pay();
      return {};
    });
  if (!itemLogic::checkItemSpecial(control.itemID(), 1, options)) pay();
}
