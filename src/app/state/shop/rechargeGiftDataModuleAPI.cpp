/*
 * Registers the module and two operations, whose fixed answers stand in the class.
 */
#include "app/state/shop/rechargeGiftDataModuleAPI.h"

#include "app/state/base/moduleOperations.h"

PLAYER_MODULE(rechargeGiftDataModuleAPI);
MODULE_OPERATION(rechargeGiftDataModuleAPI, isSevenDaysOpen);
MODULE_OPERATION(rechargeGiftDataModuleAPI, get7DLeftTime);
