/*
 * Prices badges in gold and tells which kind a badge item belongs to. Limits, purchases and prices
 * by kind come from the `warBadges` record, through `row`.
 */
#include "app/state/shop/badgeExchangeCtrl.h"

#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"

PLAYER_MODULE(badgeExchangeCtrl);
MODULE_OPERATION(badgeExchangeCtrl, getCostGoldByCount);

// Every id but that of the advanced badge counts as common, even one that isn't a war badge.
int badgeExchangeCtrl::kindOf(ItemId badgeId) {
  return badgeId.num() == gBadgeItemID::ADVANCED_BADGE_ID ? gBadgeExchangeType::ADVANCED_BADGE_TYPE
                                                          : gBadgeExchangeType::COMMON_BADGE_TYPE;
}

Value badgeExchangeCtrl::row(int kind) const { return records("warBadges").byId(kind); }

double badgeExchangeCtrl::getCostGoldByCount(double count, ItemId badgeId) const {
  // The science badge has to be tested first, because `kindOf` would take it for a common badge.
  // Its price is a constant of the configuration, not part of the record.
  const Value price = badgeId == gBadgeItemID::SCIENCE_BADGE_ID
                          ? constantRead::getValueByKey("TECHNOLOGY_EMBLEM_PRICE")
                          : row(kindOf(badgeId))["price"];
  return count * price.num();
}

int badgeExchangeCtrl::getOpenLv() const { return CASTLE_MAXLV_NOWAR; }
