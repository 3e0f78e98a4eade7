/*
 * Offers the gifts configured for the castle's present level, less those that paidOrders counts as
 * bought. Nothing is cached, so the list follows the castle level and the purchases by itself.
 */
#include "app/state/shop/privilegeGiftCtrl.h"

#include "app/constdef/player/rechargeDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/cityBase.h"
#include "app/state/shop/paidOrders.h"
#include "app/state/shop/privilegeGiftRead.h"

PLAYER_MODULE(privilegeGiftCtrl);
MODULE_OPERATION(privilegeGiftCtrl, getGiftVersion);
MODULE_OPERATION(privilegeGiftCtrl, IsDollarGiftType);
MODULE_OPERATION(privilegeGiftCtrl, getCurCanBuyRechargeID);

int privilegeGiftCtrl::getGiftVersion() const { return gCastleGiftVersion::VERSION_3; }
bool privilegeGiftCtrl::IsDollarGiftType() const { return true; }

Table privilegeGiftCtrl::getCurCanBuyRechargeID() const {
  Table ids;
  // Of two gifts bought 0 and 1 times, only the first stays in the list.
  for (const Value& id : privilegeGiftRead::getGiftsOfLevel(playerCity().getCastleLv()).values())
    if (module<paidOrders>().bought(id) == 0) ids.push(id);
  return ids;
}

std::optional<privilegeGiftCtrl::Offer> privilegeGiftCtrl::getUpgradeLvAndRid() const {
  const Table ids = getCurCanBuyRechargeID();
  // This has to come before ids[1], which needs at least one gift.
  if (ids.isEmpty()) return {};
  return Offer{playerCity().getCastleLv(), ids[1]};
}
