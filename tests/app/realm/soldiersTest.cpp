// Wherever the player's soldiers go and whatever happens there, their number stays the same, except
// for the dead.
#include <cmath>

#include "app/constdef/city/operateDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/shared/fallenSoldiers.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "realmTest.h"

namespace {

using namespace gMapMoveLineServerType;
using namespace gMapObjTypeDef;

double dead = 0;
const FeatureEntry<FallenSoldiers> graves({[](ArmyId, double count) { dead += count; }});

double countOf(const Table& troops) {  // by id, or as a list of {id, num}
  double count = 0;
  for (const Table::Entry& e : troops) count += e.value.num() + e.value["num"].num();
  return count;
}

double soldiers() {
  const Table army = records("army");
  double all = dead + countOf(army["troops"].table()) + countOf(army["wounded"].table());
  for (const Value& work : records("queues")["queues"].table().values())
    all += work["data"]["armycount"].num() + countOf(work["data"]["army"].table());
  for (const MarchQueue& march : module<KingdomMapCell>().ownMarches())
    all += countOf(march.from()["army"].table()) + countOf(march.data()["wounded"].table());
  return all;
}

Table someSoldiers() {
  Table some;
  for (const Table::Entry& e : records("army")["troops"].table())
    some.push(Table{{"id", Value(e.key).integer()}, {"num", std::floor(e.value.num() / 8)}});
  return some;
}

}  // namespace

class SoldiersTest : public RealmTest {
 protected:
  // Sends soldiers to the first place of that type that belongs to an ally, or to somebody else if
  // `isAllys` is false. Returns whether they set out.
  bool send(int march, int place, bool isAllys) {
    const long long own = module<realmWorld>().own().minfo().aid();
    for (const MapObject& object : module<realmMap>().objects()) {
      if (object.objType() != place || (object.aid() == own) != isAllys || object.uid() == ownUid())
        continue;
      constexpr double kRally = 300;
      bool isSent = false;
      kingdomMapCtrl::send(march, object.x(), object.y(), someSoldiers(), Table(), kRally, 0,
                           Table(), "", 0)
          .then([&](const Answer& answer) { isSent = answer.isDone(); });
      tick();
      return isSent;
    }
    return false;
  }
};

TEST_F(SoldiersTest, NobodyIsLostOrDoubledOnTheWay) {
  const double all = soldiers();
  struct Case {
    int march, place;
    bool isAllys = false;
  };
  for (const Case& c : {Case{moveLineTypeKillNpc, mapObjTypeNpc},
                        {moveLineTypeMassBoss, mapObjTypeBoss},
                        {moveLineTypeCollResource, mapObjTypeResource},
                        {moveLineTypeAttackLord, mapObjTypePlayer},
                        {moveLineTypeMass, mapObjTypePlayer},
                        {moveLineTypeArmyHelp, mapObjTypePlayer, true},
                        {moveLineTypeGuardAllianceBuild, mapObjTypeAllianceBuild, true},
                        {moveLineTypeAttackAllianceBuild, mapObjTypeAllianceBuild},
                        {moveLineTypeOccupy, mapObjTypeCastale},
                        {moveLineTypeAtkNeutralBuild, mapTypeNeutralBuild},
                        {moveLineTypeMassFamousCity, mapTypeFamousCity}})
    EXPECT_TRUE(send(c.march, c.place, c.isAllys)) << c.march;

  module<armyCtrl>().cureWoundedArmyReq(records("army")["wounded"].table(), OPERATE_MODE::NORMAL);
  for (double seconds : {60, 300, 600, 1200, 3600, 7200, 86400}) {
    tick(seconds);
    tick(1);
    EXPECT_EQ(soldiers(), all) << seconds;
  }
  EXPECT_GT(dead, 0);

  Table out;
  for (const MarchQueue& march : module<KingdomMapCell>().ownMarches()) out.push(march.id());
  EXPECT_FALSE(out.isEmpty());  // soldiers who help or guard are still out
  kingdomMapCtrl::callBack(out);
  tick(86400);
  tick(1);
  EXPECT_EQ(module<KingdomMapCell>().ownMarches().size(), 0);
  EXPECT_EQ(soldiers(), all);
}
