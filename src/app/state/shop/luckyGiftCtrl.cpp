/*
 * Picks the lucky gifts out of all packs, using the rules of `rechargeGiftV3Ctrl`. The list is
 * built anew on each call.
 */
#include "app/state/shop/luckyGiftCtrl.h"

#include "app/state/base/moduleOperations.h"
#include "app/state/shop/rechargeGiftV3Ctrl.h"
#include "app/state/shop/rechargeRead.h"

PLAYER_MODULE(luckyGiftCtrl);
MODULE_OPERATION(luckyGiftCtrl, getLuckyGiftData);
MODULE_OPERATION(luckyGiftCtrl, getLuckyGiftDataById);

Table luckyGiftCtrl::getLuckyGiftData() const {
  Table gifts;
  // A pack must both be a lucky gift and exist for the player at present.
  for (const Value& rid : rechargeRead::getPacks().values())
    if (rechargeGiftV3Ctrl::isLuckyGift(rid) && rechargeGiftV3Ctrl::isGiftExists(rid))
      gifts.push(rechargeGiftV3Ctrl::getGiftDataById(rid));
  return gifts;
}

// Searches only the gifts listed now, so a gift that no longer exists gives nothing, even if its
// pack is configured.
Value luckyGiftCtrl::getLuckyGiftDataById(PackId id) const {
  for (const Value& gift : getLuckyGiftData().values())
    if (gift["ID"].num() == id.num()) return gift;
  return {};
}
