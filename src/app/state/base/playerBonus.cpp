#include "app/state/base/playerBonus.h"

#include <algorithm>
#include <cmath>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/gameIDDef.h"

double bonusOf(PlayerBonus bonus) {
  double share = 0;
  for (const BonusSource* source : FeatureEntry<BonusSource>::all()) share += source->share(bonus);
  return share;
}

void followBonuses(View& screen, Fn<void()> refresh) {
  VornDAddMessages(
      &screen,
      {"MESSAGE_MAINCITYVIEW_RES_ADDITION_CHANGED", "MESSAGE_MAINCITYVIEW_CITYBUFF_ADD",
       "MESSAGE_MAINCITYVIEW_CITYBUFF_DISAPPEAR", "MESSAGE_ITEM_CASTLE_DRESS_CHANGE",
       "MESSAGE_LORDVALUE_VIP", "MESSAGE_UPDATE_TECHNOLOGY", "MESSAGE_ALLIANCE_SCIENCE_NOTIFY"},
      [refresh](const Table&) { refresh(); });
}

Table reducedCosts(const Table& costList, double share) {
  if (share <= 0) return costList;
  Table costs;
  for (const auto& [id, count] : pairsOf(costList)) {
    const bool isItem = serviceFunctions::getIDType(id) == gIDType::ITEM;
    const double amount = count.num();
    costs.push(id);
    costs.push(isItem ? amount : wholeAbove(amount * std::max(0.0, 1 - share)));
  }
  return costs;
}
