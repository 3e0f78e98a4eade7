#include "app/state/items/surpriseGiftltCtrl.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable gifts("surpriseGift");

}  // namespace

Table surpriseGiftltCtrl::getSurpirseItemConfig() { return gifts.row("items")["list"].table(); }
