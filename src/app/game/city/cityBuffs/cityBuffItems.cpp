#include "app/game/city/cityBuffs/cityBuffItems.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/scene/secondTap.h"

void cityBuffItems::use(const ItemBarControl& control) {
  if (isSecondTap()) return;  // the player hasn't seen the first tap's result yet
  const int item = control.itemID();
  if (!itemLogic::checkUseCond(item, true)) return;
  const bool canChoose = !itemLogic::isItemSkinMakeSure(item) &&
                         !itemLogic::checkItemSpecialBeforeUse(item) &&
                         backpackltCtrl::getUseMax(item) > 1 && control.itemCount() > 1;
  if (canChoose)
    return void(openPanel("itemSingleUse", {Table{{"id", item}, {"count", control.itemCount()}}}));
  if (!itemLogic::checkItemSpecial(item, 1)) module<backpackCtrl>().reqUseItem(item, 1);
}

namespace {

bool canPay(const ItemBarControl& control) {
  if (!VornDEnoughCurrencyForBagShop(control.shopID(), control.needGold())) return false;
  if (module<shopCtrl>().getShopItemByItemID(control.itemID())) return true;
  VornDShowMsgTip(i18n("notice_0170"));
  return false;
}

void order(const ItemBarControl& control) {
  module<shopCtrl>().reqBuyInItemShop(control.shopID(), 1, true, control.isReduced());
}

}  // namespace

void cityBuffItems::buy(const ItemBarControl& control) {
  if (isSecondTap()) return;
  const auto pay = [control] {
    if (canPay(control)) order(control);
  };
  const Table options{{"needBuy", true}, {"comfirmUseCallBack", [pay](const Args&) -> Value {
                                            pay();
                                            return {};
                                          }}};
  if (!itemLogic::checkItemSpecial(control.itemID(), 1, options)) pay();
}

void cityBuffItems::buyIfPaid(const ItemBarControl& control) {
  if (canPay(control) &&
      !itemLogic::checkItemSpecial(control.itemID(), 1, Table{{"needBuy", true}}))
    order(control);
}
