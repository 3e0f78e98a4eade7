// Rewards a player who takes a famous city for their alliance, once in each war.

#include "app/constdef/activityDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/battles/ownBattles.h"
#include "app/realm/contests/prizes.h"
#include "app/state/base/records.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/famousCityRead.h"

// Checks each battle report for a famous city won by the player's attack and gives that city's
// prizes, at most once for each opening of the activity. The opening's number, stored by city, is
// what tells a new war from the last one.
static const FeatureEntry<OwnBattle> taken({[](const Table& target, const Mail& report) {
  const Table data = report.property().data();
  const bool isTaken = target["objType"] == gMapObjTypeDef::mapTypeFamousCity &&
                       data["result"] == 0 &&
                       mailFunctions::getIsPlayerAttack(ownUid(), data["battleInfo"]);
  // Players without an alliance get nothing, and nothing is recorded for them.
  if (!isTaken || !module<realmWorld>().own().minfo().aid()) return;
  const Value city = target["objId"];
  Table wars = records("famousCities")["rewarded"].table();  // the last rewarded war, by city
  const int war = module<activityShowCtrl>().getOpenCountById(gActivityTimeActivityID::FAMOUS_CITY);
  // Taking the same city again in the same war ends here.
  if (wars.byId(city) == war) return;
  wars.setById(city, war);
  std::vector<Prize> prizes;
  // A reward key that isn't a number becomes item 0.
  for (const Table::Entry& reward : famousCityRead::getFamousCityRewards(city.integer()))
    prizes.push_back({parseNumber(reward.key.text()).value_or(0), reward.value.num()});
  givePrizesOfPlace({{"mapType", target["objType"]}, {"objId", city}}, prizes);
}});
