/*
 * Counts how many the player owns of the item that the springs' records name as the price of a
 * revival.
 */
#include "app/state/revival/lifeWaterCtrl.h"

#include "app/state/base/moduleOperations.h"
#include "app/state/items/playerGoods.h"

PLAYER_MODULE(lifeWaterCtrl);
MODULE_OPERATION(lifeWaterCtrl, getResurrectionState);

double lifeWaterCtrl::getCurItemCount() const { return playerGoods::count(revival()["item"]); }
