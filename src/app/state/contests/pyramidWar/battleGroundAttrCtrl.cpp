/*
 * Works out which talents count in the player's present battle and what they add. Chosen talents
 * come from the `allianceWar` records, the cheering talent from the result of the championship's
 * cheers; `getBonus` joins both with the configured values, and a feature entry feeds three
 * talents into the player's general bonuses.
 */
#include "app/state/contests/pyramidWar/battleGroundAttrCtrl.h"

#include <algorithm>

#include "app/common/strings/textSplitting.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"

MODULE_OPERATION(battleGroundAttrCtrl, getBonus);

namespace {

constexpr BonusId kBonuses[] = {{PlayerBonus::March, gPyramidTalent::MARCH},
                                {PlayerBonus::Healing, gPyramidTalent::HEALING},
                                {PlayerBonus::WallDefence, gPyramidTalent::WALLS}};
const FeatureEntry<BonusSource> ofTalents({[](PlayerBonus bonus) {
  return addedBy(kBonuses, bonus,
                 [](int talent) { return module<battleGroundAttrCtrl>().getBonus(talent, 1); });
}});

}  // namespace

bool battleGroundAttrCtrl::isCheerWinner() const {
  const long long own = module<allianceMgr>().getOwnAid();
  // Testing `own` first keeps a player without an alliance from ever counting as a winner.
  return own && module<allianceWarCtrl>().getIsPyramidPostSeasonCheerWinAid().num() == double(own);
}

Table battleGroundAttrCtrl::getPyramidBattleAttr() const {
  const Table talents = records("allianceWar")["talents"].table();
  // Stored talents count only in the kingdom recorded with them, so elsewhere the list is empty.
  const bool isThere = talents["kingdom"] == module<lordInfoCtrl>().getCurrentKid();
  return isThere ? talents["active"].table().copy() : Table();
}

int battleGroundAttrCtrl::getChoicesLeft() const {
  constexpr int kMost = 2;
  return worldMapDefine::isInPyramid() ? std::max(0, kMost - getPyramidBattleAttr().size()) : 0;
}

double battleGroundAttrCtrl::getBonus(int place, int value) const {
  if (!worldMapDefine::isInPyramid()) return 0;
  const bool isActive = placeOfId(getPyramidBattleAttr(), place) ||
                        (place == gPyramidTalent::CHEERS && isCheerWinner());
  if (!isActive) return 0;
  // The text holds percentages split by semicolons, and `value` counts from 1: of "10;25", value 2
  // gives 25 / 100 = 0.25, and value 3 gives 0.
  const auto values =
      VornDStringSplit(pyramidWarltCtrl::getPyramidWarTalentData()[place]["num"].text(), ";");
  return value <= int(values.size()) ? Value(values[std::size_t(value - 1)]).num() / 100 : 0;
}
