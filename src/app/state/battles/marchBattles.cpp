// Armies of the player's that reach a monster or a foreign city fight there. The fallen are lost or
// wounded, and whoever wins brings home what he took.
#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/realm/realmWorld.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/marchEnd.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapMoveLineServerType;

namespace {

constexpr double kAtHome = 0.08;  // of a player's power are soldiers in his city
// Monsters of level 5 and above add this item to the spoils, one for each full five levels: level
// 4 gives none, level 12 gives 2.
constexpr int kSpeedUp = 200102, kSpeedUpFrom = 5;

Table goods(int id, double num) { return {{"id", id}, {"num", std::floor(num)}}; }

// Foot soldiers of that rank before archers.
Table soldiers(int rank, double num) {
  // Both shares are rounded down on their own, so the sum can fall short of `num`: 99 gives 59 and
  // 39.
  return Table::list({goods(400 + rank, num * 0.6), goods(600 + rank, num * 0.4)});
}

bool isBeast(const Table& target) {
  return target["objType"] == gMapObjTypeDef::mapObjTypeNpc ||
         target["objType"] == gMapObjTypeDef::mapObjTypeBoss;
}

// Bosses are worth three of the monsters of their level.
Fighter beast(const Table& target) {
  using namespace worldMapDefine;
  const Value id = target["objId"];
  const int level = target["lv"].integer(1);
  const bool isBoss = target["objType"] == gMapObjTypeDef::mapObjTypeBoss;
  const Table info = isBoss ? Table{{"nickName", i18n(getWorldBossName(id))},
                                    {"picture", getWorldBossShow(id)["icon"]}}
                            : Table{{"nickName", getMonsterName(id)},
                                    {"picture", getMultiMonsterConfig(id)[1]["monsterImage"]}};
  // Level 1 gives 40 + 12 = 52 soldiers, level 10 gives 400 + 1200 = 1600, and a boss of level 10
  // gives 4800.
  const double num = (isBoss ? 3 : 1) * (40 * level + 12 * level * level);
  // The rank rises every five levels: levels 1 to 5 field rank 1, levels 6 to 10 rank 2.
  return Table{{"info", info}, {"armies", soldiers(1 + (level - 1) / 5, num)}};
}

// Nothing is stored for a lord's garrison; it is worked out anew from city level and power, so
// `scout` and `raid` arrive at the same soldiers while those two stay the same.
Table garrison(const Member& lord) {
  // A city of level 10 has rank 1 + 10 / 4 = 3. From level 24 on the rank stays at 7.
  const int rank = std::clamp(1 + lord.uinfo().cityLevel() / 4, 1, 7);
  // The power of one foot soldier turns the lord's power into a head count, for the archers too. A
  // lord with 1,000,000 and soldiers worth 4 each has 80,000 / 4 = 20,000 at home.
  const double power = armyltCtrl::armyAttr(400 + rank, ARMY_ATTR::POWER).num(1);
  return soldiers(rank, lord.uinfo().totalFc() * kAtHome / power);
}

// Soldiers by id.
Table armyOf(const List<MarchQueue>& marches) {
  // The same soldiers from several marches are added up: 100 and 50 of id 401 become one entry of
  // 150.
  Table army;
  for (const MarchQueue& march : marches)
    for (const Value& troop : march.from()["army"].table().values())
      army.setById(troop["id"], army.byId(troop["id"]).num() + troop["num"].num());
  return army;
}

// Each army bears its part.
void takeLosses(MarchQueue march, const Table& sent, const Table& left) {
  Table army, wounded;
  double count = 0;
  for (const Value& troop : march.from()["army"].table().values()) {
    const Value id = troop["id"];
    // If 600 of 1000 are left in total, a march that sent 300 keeps 180. Of its 120 fallen, half
    // are wounded and the other 60 are gone.
    const double alive = std::floor(troop["num"].num() * left.byId(id).num() / sent.byId(id).num());
    const double hurt = std::floor((troop["num"].num() - alive) / 2);
    if (alive > 0) army.push(goods(id.integer(), alive));
    if (hurt > 0) wounded.push(goods(id.integer(), hurt));
    count += alive;
  }
  // This replaces the army that `armyOf` reads, so the totals have to be taken before the first
  // march gets here.
  march.from().merge({{"army", army}, {"totalCount", count}});
  march.totalNum(count);
  march.data().set("wounded", wounded);
}

// Whether the player's army, and those that joined it, have won.
bool fight(const MarchQueue& march, const Fighter& defender) {
  // The soldiers come from all these marches, but the heroes only from the player's entry in
  // `march`.
  const List<MarchQueue> all = module<KingdomMapCell>().getMassQueuesAttackQueues(march);
  const Table army = armyOf(all), ids = march.from()["heros"].table().byId(ownUid()).table();
  Table heroes;
  // Heroes that `getHero` doesn't find are left out of the fight.
  for (const Value& id : ids.values())
    if (const auto hero = module<heroCtrl>().getHero(id)) heroes.push(*hero);
  const Fighter attacker = Table{{"info", module<realmWorld>().own().uinfo()},
                                 {"armies", army},
                                 {"heros", heroes},
                                 {"additions", armyAdditions::ofArmy(army, ids)}};
  const FoughtBattle battle = module<mailMgr>().fight(attacker, defender, gMailType::BATTLE_REPORT);
  // Winners bear losses too, so this runs before the result is looked at.
  for (const MarchQueue& one : all) takeLosses(one, army, battle.attackLeft());
  return battle.isAttackWin();
}

// If the monster is gone, the army turns back without a fight or losses. After a defeat the losses
// stand, the monster stays on the map and nothing is gathered.
void hunt(MarchQueue march) {
  const Table target = march.to();
  // Somebody else may have been faster.
  if (!module<realmMap>().object(target["id"]) || !fight(march, beast(target))) return;
  const int level = target["lv"].integer(1);
  Table spoils =
      Table::list({goods(gIDDef::FOOD, 1000 * level), goods(gIDDef::WOOD, 1000 * level)});
  if (level >= kSpeedUpFrom) spoils.push(goods(kSpeedUp, level / kSpeedUpFrom));
  march.data().set("gathered", spoils);
  module<realmMap>().defeat(target["x"].integer(), target["y"].integer());
  tellDeed(PlayerDeed::Hunt);
}

// Whoever is left carries what he can.
void raid(MarchQueue march, const Member& lord) {
  // What one soldier carries has to be worked out before `fight`, which lowers `totalNum`. The
  // lower bound of 1 avoids dividing by zero.
  const double load = march.data()["load"].num() / std::max(1.0, double(march.totalNum()));
  if (!fight(march, Table{{"info", lord.uinfo()}, {"armies", garrison(lord)}})) return;
  // `totalNum` now counts the survivors. With a load of 10,000 for 500 soldiers each carries 20,
  // so 300 survivors bring 6000: 3000 food and 3000 wood.
  const double each = load * march.totalNum() / 2;
  march.data().set("gathered", Table::list({goods(gIDDef::FOOD, each), goods(gIDDef::WOOD, each)}));
}

// Gives nothing if no lord belongs to the target's uid, or if that lord is the player himself, so
// nobody attacks or scouts his own city.
std::optional<Member> foe(const MarchQueue& march) {
  const auto lord = module<realmWorld>().lord(march.to()["uid"]);
  return lord && lord->minfo().uid() != ownUid() ? lord : std::nullopt;
}

// The target decides between hunt and raid, not the type of the march, so a rally can go against
// either.
void attack(MarchQueue march) {
  if (march.uid() != ownUid()) return;
  if (isBeast(march.to())) return hunt(march);
  if (const auto lord = foe(march)) raid(march, *lord);
}

void scout(MarchQueue march) {
  const auto lord = foe(march);
  if (march.uid() != ownUid() || !lord) return;
  double count = 0;
  std::string kinds;
  // One pass adds up the total for the sentence and writes a line for each kind of soldier below
  // it.
  for (const Value& troop : garrison(*lord).values()) {
    count += troop["num"].num();
    kinds += "\n" + armyDesRead::getName(troop["id"]) + ": " + thousandsText(troop["num"]);
  }
  const Table told{{"name", lord->uinfo().nickName()},
                   {"content", i18n("mail_scout_text", {{"num", thousandsText(count)}}) + kinds}};
  module<mailMgr>().add(Table{{"property", Table{{"sender", 0},
                                                 {"mailType", gMailType::SCOUT_REPORT},
                                                 {"source", gMailSource::SCOUT_CITY_SUCCESS},
                                                 {"isRead", false},
                                                 {"data", told}}}});
}

// These entries tie the types of marches to what happens at their end. Three types share `attack`.
const FeatureEntry<MarchEnd> hunts({moveLineTypeKillNpc, &attack});
const FeatureEntry<MarchEnd> raids({moveLineTypeAttackLord, &attack});
const FeatureEntry<MarchEnd> rallies({moveLineTypeMass, &attack});
const FeatureEntry<MarchEnd> scouts({moveLineTypeScout, &scout});

}  // namespace
