/*
 * Completes a copy of the stored chest with its remaining wait and state.
 */
#include "app/state/activities/fbTreasureCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/records.h"

FriendChest fbTreasureCtrl::getData() const {
  FriendChest chest = records("friendChest").deepCopy();
  chest.cdTime(std::max(0.0, chest.waitsUntil() - serviceFunctions::systemTime()));
  // Needs `cdTime` from the line above. A chest with too little help is `Filling` even during the
  // wait.
  chest.state(chest.cur() < chest.total() ? FriendChest::Filling
              : chest.cdTime() > 0        ? FriendChest::Waiting
                                          : FriendChest::Full);
  return chest;
}
