#include "app/realm/battles/captains.h"

#include <map>
#include <optional>

#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/battles/marchFights.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"

using namespace gBuffEffect;

namespace {

// Attack, defence and health: of all soldiers, and of the infantry, which cavalry, archers and
// siege engines follow.
constexpr int kOfAll[] = {TROOP_ATTACK_BOOST, TROOP_DEFENSE_BOOST, TROOP_HP_BOOST};
constexpr int kOfArms[] = {INFANTRY_ATTACK_BOOST, INFANTRY_DEFENSE_BOOST, INFANTRY_HP_BOOST};

// Per mille by buff; the other lords all have the same.
Table bonusesOfOthers() { return records("lordInfo")["warPlus"].table(); }

// The player's rally, or else those who hold a place with him. He comes first.
List<MarchQueue> ledByPlayer() {
  const kingdomMapCtrl& map = module<kingdomMapCtrl>();
  List<MarchQueue> led;
  for (const MarchQueue& own : map.kingdomMapCell.ownMarches()) {
    if (marchKind::isRally(own.queueType()) && !own.isWorking())
      return map.kingdomMapCell.getMassQueuesAttackQueues(own);
    if (!own.isWorking() || led.size() > 0) continue;
    led.push(own);
    for (const MarchQueue& other : map.garrison(own.to()["x"].integer(), own.to()["y"].integer()))
      if (other.id() != own.id()) led.push(other);
  }
  return led;
}

// What the soldiers of each arm have on average: several kinds of them may march together.
Table bonusesOfPlayer() {
  const List<MarchQueue> led = ledByPlayer();
  if (led.size() == 0) return {};
  const Fighter fighter = marchFights::captainOf(led);
  std::map<int, double> sums, counts;  // by buff
  for (const Table::Entry& e : fighter.additions()) {
    const int type = armyDesRead::getArmyType(e.key);
    const double count = fighter.armies().byId(e.key).num();
    if (type < gArmyType::infantryDf || type > gArmyType::siegeVehicles) continue;
    for (int i = 0; i < int(std::size(kOfArms)); ++i) {
      const int buff = kOfArms[i] + (type - 1) / 2;
      sums[buff] += e.value[i + 1].num() * count;
      counts[buff] += count;
    }
  }
  Table bonuses;
  for (const auto& [buff, sum] : sums) bonuses.setById(buff, sum / counts[buff]);
  return bonuses;
}

const Rule tell("lordInfoCtrl.reqCaptainWarPlus", [](const Value& uid) {
  if (!module<realmWorld>().lord(uid)) return Answer(Table{{"err", gErrDef::Err_UID_NOT_LEGAL}});
  const bool isPlayer = uid.num() == ownUid();
  return Answer(Table{{"rspData", isPlayer ? bonusesOfPlayer() : bonusesOfOthers().deepCopy()}});
});

}  // namespace

Table captains::additionsOfOthers(const Table& army) {
  Table additions;
  for (const Table::Entry& troop : army) {
    Table ofKind;
    for (int buff : kOfAll) ofKind.push(bonusesOfOthers().byId(buff).num());
    additions.set(troop.key, ofKind);
  }
  return additions;
}
