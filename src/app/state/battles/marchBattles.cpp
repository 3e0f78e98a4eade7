// Armies of the player's that reach a monster or a foreign city fight there. The fallen are lost or
// wounded, and whoever wins brings home what he took.
#include <algorithm>
#include <cmath>

#include "app/constdef/chat/mailDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/realm/realmWorld.h"
#include "app/state/world/marchEnd.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapMoveLineServerType;

namespace {

constexpr double kAtHome = 0.08;  // of a player's power are soldiers in his city
constexpr int kSpeedUp = 200102, kSpeedUpFrom = 5;

Table goods(int id, double num) { return {{"id", id}, {"num", std::floor(num)}}; }

// Foot soldiers of that rank before archers.
Table soldiers(int rank, double num) {
  return Table::list({goods(400 + rank, num * 0.6), goods(600 + rank, num * 0.4)});
}

Fighter monster(const Table& target) {
  const int level = worldMapDefine::getMonsterLevel(target["objId"]);
  const Table info{
      {"nickName", worldMapDefine::getMonsterName(target["objId"])},
      {"picture", worldMapDefine::getMultiMonsterConfig(target["objId"])[1]["monsterImage"]}};
  return Table{{"info", info},
               {"armies", soldiers(1 + (level - 1) / 5, 40 * level + 12 * level * level)}};
}

Fighter garrison(const Member& lord) {
  const int rank = std::clamp(1 + lord.uinfo().cityLevel() / 4, 1, 7);
  const double power = armyltCtrl::armyAttr(400 + rank, ARMY_ATTR::POWER).num(1);
  return Table{{"info", lord.uinfo()},
               {"armies", soldiers(rank, lord.uinfo().totalFc() * kAtHome / power)}};
}

Fighter attacker(const MarchQueue& march) {
  Table army, heroes, heroIds = march.from()["heros"].table().byId(ownUid()).table();
  for (const Value& troop : march.from()["army"].table().values())
    army.setById(troop["id"], troop["num"]);
  for (const Value& id : heroIds.values())
    if (const auto hero = module<heroCtrl>().getHero(id)) heroes.push(*hero);
  return Table{{"info", module<realmWorld>().own().uinfo()},
               {"armies", army},
               {"heros", heroes},
               {"additions", armyAdditions::ofArmy(army, heroIds)}};
}

void takeLosses(MarchQueue march, const Table& left) {
  Table army, wounded;
  double count = 0;
  for (const Value& troop : march.from()["army"].table().values()) {
    const double alive = left.byId(troop["id"]).num();
    const double hurt = std::floor((troop["num"].num() - alive) / 2);
    if (alive > 0) army.push(goods(troop["id"].integer(), alive));
    if (hurt > 0) wounded.push(goods(troop["id"].integer(), hurt));
    count += alive;
  }
  march.from().merge({{"army", army}, {"totalCount", count}});
  march.totalNum(count);
  march.data().set("wounded", wounded);
}

// Whether the player's army has won.
bool fight(const MarchQueue& march, const Fighter& defender) {
  const FoughtBattle battle =
      module<mailMgr>().fight(attacker(march), defender, gMailType::BATTLE_REPORT);
  takeLosses(march, battle.attackLeft());
  return battle.isAttackWin();
}

void hunt(MarchQueue march) {
  const Table target = march.to();
  if (march.uid() != ownUid() || target["objType"] != gMapObjTypeDef::mapObjTypeNpc) return;
  // Somebody else may have been faster.
  if (!module<realmMap>().object(target["id"]) || !fight(march, monster(target))) return;
  const int level = worldMapDefine::getMonsterLevel(target["objId"]);
  Table spoils =
      Table::list({goods(gIDDef::FOOD, 1000 * level), goods(gIDDef::WOOD, 1000 * level)});
  if (level >= kSpeedUpFrom) spoils.push(goods(kSpeedUp, level / kSpeedUpFrom));
  march.data().set("gathered", spoils);
  module<realmMap>().defeat(target["x"].integer(), target["y"].integer());
  tellDeed(PlayerDeed::Hunt);
}

// Whoever is left carries what he can.
void raid(MarchQueue march) {
  const auto lord = module<realmWorld>().lord(march.to()["uid"]);
  if (march.uid() != ownUid() || !lord || lord->minfo().uid() == ownUid()) return;
  const double load = march.data()["load"].num() / std::max(1.0, double(march.totalNum()));
  if (!fight(march, garrison(*lord))) return;
  const double each = load * march.totalNum() / 2;
  march.data().set("gathered", Table::list({goods(gIDDef::FOOD, each), goods(gIDDef::WOOD, each)}));
}

const FeatureEntry<MarchEnd> hunts({moveLineTypeKillNpc, &hunt});
const FeatureEntry<MarchEnd> raids({moveLineTypeAttackLord, &raid});

}  // namespace
