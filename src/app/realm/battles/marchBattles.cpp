// Armies that reach a monster, a foreign city or another alliance's building fight there, if the
// player's soldiers are on either side. The fallen are lost or wounded, and the winners bring home
// the spoils.
#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/allianceWorks/damage.h"
#include "app/realm/allianceWorks/strikes.h"
#include "app/realm/battles/battleNews.h"
#include "app/realm/battles/cityDefence.h"
#include "app/realm/battles/marchFights.h"
#include "app/realm/battles/ownBattles.h"
#include "app/realm/shared/allianceGifts.h"
#include "app/realm/shared/allianceNews.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/mails.h"
#include "app/realm/shared/strongestFirst.h"
#include "app/realm/world/garrisons.h"
#include "app/realm/world/marchEnd.h"
#include "app/realm/world/marches.h"
#include "app/realm/world/monsters.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/battles/battleRule.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/items/resDesRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/guards.h"
#include "app/state/world/huntStamina.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapMoveLineServerType;
using namespace marchFights;

namespace {

constexpr int kSpeedUp = 200102, kSpeedUpFrom = 5;
constexpr double kElitePoints = 10;  // gained for each level of a defeated monster
constexpr int kStrongBeast = 10;     // from this level on, the battle has a different film

bool isBeast(const Table& target) {
  return target["objType"] == gMapObjTypeDef::mapObjTypeNpc ||
         target["objType"] == gMapObjTypeDef::mapObjTypeBoss;
}

Fighter beast(const Table& target) {
  using namespace worldMapDefine;
  const Value id = target["objId"];
  const int level = target["lv"].integer(1);
  const bool isBoss = target["objType"] == gMapObjTypeDef::mapObjTypeBoss;
  const Table info{
      {"told", toldOf(target)},
      {"picture", isBoss ? "head_" + getWorldBossShow(id)["icon"].text()
                         : "head_monster_" + std::to_string(getMonsterKind(id)) + ".png"},
      {"pveType", isBoss                 ? 3
                  : level < kStrongBeast ? 1
                                         : 2}};
  return Table{{"info", info}, {"armies", guards::ofMonster(level, isBoss)}};
}

// Young cities get more spoils, because they need more than their farms yield, and have little time
// to gather.
double helpForYoung() {
  constexpr int kGrown = 16, kLevels = 8;  // castle levels
  constexpr double kPerLevel = 0.2;
  return 1 + kPerLevel * std::clamp(kGrown - playerCity().getCastleLv(), 0, kLevels);
}

// Returns what the player gets for a monster of that level. A boss costs more stamina, and yields
// more. Joining a rally costs none, and yields the usual amount.
Table spoilsOf(int level, double stamina) {
  constexpr double kUsual = huntStamina(gMapObjTypeDef::mapObjTypeNpc),
                   kMost = huntStamina(gMapObjTypeDef::mapObjTypeBoss);
  const double times =
      (playerGoods::useFind() ? 2 : 1) * std::clamp(stamina, kUsual, kMost) / kUsual;
  const double worth = monsters::spoilsOf(level) * times * helpForYoung();
  Table spoils;
  for (auto [id, share] : {std::pair{gIDDef::FOOD, 0.7}, {gIDDef::WOOD, 0.5}, {gIDDef::IRON, 0.1}})
    if (playerCity().getCastleLv() >= resDesRead::getUnLockLevel(id))
      spoils.push(goods(id, std::floor(worth * share)));
  if (playerCity().getBuildMaxLv(BUILDID::ELITE_PALACE) > 0)
    spoils.push(goods(gIDDef::ELITE_POINT, kElitePoints * level * times));
  if (level >= kSpeedUpFrom) spoils.push(goods(kSpeedUp, level / kSpeedUpFrom * times));
  return spoils;
}

// Sends home the rallies that still gather against a defeated target.
void disbandRallies(const Table& fallen, double at) {
  std::vector<MarchQueue> idle;
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
    if (const MarchQueue rally = e.value;
        rally.status() == gMapMoveLineStatusType::moveLineStatusTypeRally &&
        rally.getToId() == fallen["id"])
      idle.push_back(rally);
  for (const MarchQueue& rally : idle) {
    tellTooLate(module<KingdomMapCell>().getMassQueuesAttackQueues(rally));
    marches::turnBack(rally, at);
  }
}

// Fights a monster or a boss. The player's own army brings home the player's spoils.
void hunt(const List<MarchQueue>& hunters, MarchQueue own) {
  const Table target = hunters[1].to();
  // Somebody else has already defeated the target.
  if (!module<realmMap>().object(target["id"])) return;
  const bool isWon = fight(hunters, beast(target)).isAttackWin();
  const double stamina = own.data()["stamina"].num();
  MarchQueue(hunters[1]).data().set("stamina", {});  // spent, so it isn't refunded
  const bool isBoss = target["objType"] == gMapObjTypeDef::mapObjTypeBoss;
  const bool isRewarded =
      !isBoss || monsters::countBossFight((long long)target["objId"].num(), isWon);
  const int level = target["lv"].integer(1);
  if (!isWon) return;
  if (isRewarded) own.data().set("gathered", spoilsOf(level, stamina));
  if (isBoss)  // the gift is sent in the leader's name
    allianceGifts::sendForBoss(*module<realmWorld>().lord(hunters[1].uid()), target["objId"],
                               level);
  monsters::defeat(target["x"].integer(), target["y"].integer());
  disbandRallies(target, hunters[1].statusEndTime());
  tellDeed(PlayerDeed::Hunt);
}

// ---- cities

// The player's soldiers and traps that are at home.
Table ownGarrison() {
  const armyCtrl& army = module<armyCtrl>();
  Table all;
  const auto add = [&all](const Value& id, double count) {
    if (count > 0) all.push(goods(id.integer(), count));
  };
  for (const Value& id : army.getArmyIDList().values())
    add(id, army.getArmyCount(id, gArmyOpType::normal));
  for (const Table::Entry& trap : army.getTrapList()) add(trap.key, trap.value.num());
  return all;
}

// Fallen soldiers are taken to the hospital. Those who find no bed there die.
void takeLossesAtHome(const Table& garrison, const Outcome& outcome) {
  for (const Value& troop : strongestFirst(garrison).values()) {
    const Value id = troop["id"];
    const double num = troop["num"].num();
    const double fallen =
        num - std::floor(num * outcome.left.byId(id).num() / outcome.sent.byId(id).num(1));
    if (fallen <= 0) continue;
    playerGoods::gain(id, -fallen);
    if (!serviceFunctions::isTrapID(id))
      outcome.tellWounded(ownUid(), id, fallen, playerGoods::addWounded(id, fallen));
  }
}

// The enemies take what they can carry, except for what the city keeps safe.
void plunder(const List<MarchQueue>& enemies) {
  double load = 0;
  for (const MarchQueue& march : enemies)
    for (const Value& troop : march.from()["army"].table().values())
      load += troop["num"].num() * armyDesRead::getFreeWeightAndSp(troop["id"]);
  for (int id : {gIDDef::FOOD, gIDDef::WOOD})
    playerGoods::pay(id, std::floor(std::clamp(playerCity().getNormalRes(id), 0.0, load / 2)));
}

bool isOwnAlliance(const Member& lord) {
  const long long own = module<realmWorld>().own().minfo().aid();
  return own && lord.minfo().aid() == own;
}

double powerOfFallen(const Table& sent, const Table& left) {
  double power = 0;
  for (const Table::Entry& troop : sent)
    power += (troop.value.num() - left.byId(troop.key).num()) * armyltCtrl::powerOf(troop.key);
  return power;
}

// Logs that an outsider has beaten a member at that place. `type` is a gALogType.
void logPlunder(int type, const Member& attacker, const Member& victim, CityTile place) {
  allianceNews::add(type, {{"user", victim.uinfo().nickName()},
                           {"pos", Table{{"x", place.x}, {"y", place.y}}},
                           {"abbr", attacker.uinfo().allianceAbbr()},
                           {"atk", attacker.uinfo().nickName()}});
}

void logCityPlunder(const Member& attacker, const Member& victim) {
  const Table city = victim.uinfo().table;
  logPlunder(gALogType::CITY_PLUNDER, attacker, victim, {city["x"].integer(), city["y"].integer()});
}

// Adds the battle to the history of the player's alliance, if one of its members took part.
void keepBattle(const Member& attacker, const Member& defender, bool isWon) {
  if (!isOwnAlliance(attacker) && !isOwnAlliance(defender)) return;
  allianceNews::addBattle({{"atk", battleNews::sideOf(attacker)},
                           {"def", battleNews::sideOf(defender)},
                           {"winner", (isWon ? attacker : defender).minfo().uid()}});
}

// A battle in which none of the player's soldiers take part: the stronger side wins.
void raidWithoutPlayer(const Member& attacker, const Member& victim) {
  constexpr double kFallen = 0.25;  // share of the soldiers at home
  const bool isWon = attacker.uinfo().totalFc() > victim.uinfo().totalFc();
  keepBattle(attacker, victim, isWon);
  if (!isWon || !isOwnAlliance(victim)) return;
  strikes::suffered(attacker, victim,
                    std::floor(victim.uinfo().totalFc() * garrisons::kAtHome * kFallen));
  logCityPlunder(attacker, victim);
}

// The armies that have arrived to help defend the target of the attack.
List<MarchQueue> helpersIn(const MarchQueue& attack) {
  List<MarchQueue> helpers;
  for (const MarchQueue& march : module<KingdomMapCell>().getMassQueuesDefendQueues(attack))
    if (march.isWorking()) helpers.push(march);
  return helpers;
}

bool isOwn(const Member& lord) { return lord.minfo().uid() == ownUid(); }

void takeDefendersLosses(const Member& lord, const CityDefence& city, const FoughtBattle& battle) {
  const Outcome outcome = ofDefence(battle, city.fighter);
  for (const MarchQueue& march : city.helpers) takeLosses(march, outcome);
  if (isOwn(lord)) return takeLossesAtHome(city.atHome, outcome);
  double all = 0, left = 0;
  for (const Value& troop : city.atHome.values()) {
    all += troop["num"].num();
    left += troop["num"].num() * outcome.left.byId(troop["id"]).num() /
            outcome.sent.byId(troop["id"]).num(1);
  }
  garrisons::weaken(lord, all > 0 ? left / all : 0);
}

void raid(const List<MarchQueue>& attackers, const Member& lord) {
  const bool isAtHome = isOwn(lord);
  std::optional<MarchQueue> own = ownAmong(attackers);
  const List<MarchQueue> helpers = helpersIn(attackers[1]);
  const Member attacker = *module<realmWorld>().lord(attackers[1].uid());
  // Only battles with the player's soldiers are fought out.
  if (!own && !isAtHome && !ownAmong(helpers)) return raidWithoutPlayer(attacker, lord);
  if (isAtHome && module<kingdomMapCtrl>().reqIsSafe()) return;

  const CityDefence city = defenceOf(lord, helpers);
  const double load = own ? own->data()["load"].num() / std::max(1.0, double(own->totalNum())) : 0;
  const FoughtBattle battle = fight(attackers, city.fighter);
  const bool isWon = battle.isAttackWin();
  takeDefendersLosses(lord, city, battle);
  const double lostPower = powerOfFallen(city.fighter.armies(), battle.defendLeft());
  if (isOwnAlliance(lord)) strikes::suffered(attacker, lord, lostPower);
  const double gold = own ? strikes::dealtBack(lord, lostPower) : 0;
  keepBattle(attacker, lord, isWon);
  if (isWon && isOwnAlliance(lord)) logCityPlunder(attacker, lord);
  if (isWon && isAtHome) plunder(attackers);
  if (!own) return;
  Table spoils;
  if (isWon) {  // the survivors carry what they can, as long as there is something to take
    const double each = std::min(load * own->totalNum() / 2, garrisons::storesOf(lord));
    spoils = Table::list({goods(gIDDef::FOOD, each), goods(gIDDef::WOOD, each)});
    garrisons::plunder(lord, each);
  }
  if (gold > 0) spoils.push(goods(gIDDef::GOLD, gold));
  own->data().set("gathered", spoils);
}

// Returns the lord whom the march attacks. Returns nothing if that is the sender, a member of the
// sender's alliance, which the sender may have joined on the way, or the player while their city is
// away on a battlefield.
std::optional<Member> foe(const MarchQueue& march) {
  const auto lord = module<realmWorld>().lord(march.to()["uid"]);
  const auto sender = module<realmWorld>().lord(march.uid());
  if (!lord || !sender || lord->minfo().uid() == sender->minfo().uid()) return {};
  if (isOwn(*lord) && worldMapDefine::isInWar()) return {};
  const long long aid = sender->minfo().aid();
  if (aid && lord->minfo().aid() == aid) return {};
  return lord;
}

// ---- alliances' buildings

// The cannons of the player's alliance: each one that is complete and within reach of the building
// counts as a number of extra soldiers.
double gunnersFor(const Table& building) {
  constexpr double kNear = 15, kFar = 30;  // tiles
  constexpr double kCannon = 2000, kHeavyCannon = 4000;
  constexpr int kDamage = 35003;
  if (building["aid"] != module<realmWorld>().own().minfo().aid()) return 0;
  double gunners = 0;
  for (const TerritoryBuilding& cannon :
       module<allianceTerritoryAPI>().getAllianceCannonBuildingInfo()) {
    const bool isHeavy = cannon.bid() == gAllianceBuilding::HEIGHT_CANNON;
    const CityTile at = cannon.getPos();
    if (cannon.isPlaced() && cannon.buildingState() != gAllianceBuildingWorldState::build &&
        std::hypot(at.x - building["x"].num(), at.y - building["y"].num()) <=
            (isHeavy ? kFar : kNear))
      gunners += isHeavy ? kHeavyCannon : kCannon;
  }
  return gunners * (1 + module<allianceScience>().getBonus(kDamage));
}

// Everybody who defends the building: its own watch, and the armies that guard it.
Fighter watchOf(const Table& building, const List<MarchQueue>& guards) {
  return together({{"told", toldOf(building)}, {"picture", "icon_alliance_territory_build.png"}},
                  guards::watch(gunnersFor(building)), guards);
}

void storm(const List<MarchQueue>& attackers) {
  const MarchQueue first = attackers[1];
  const Table building = first.to();
  const auto holder = module<realmWorld>().alliance(building["aid"]);
  const auto attacker = module<realmWorld>().lord(first.uid());
  if (!holder || !attacker || attacker->minfo().aid() == holder->property().aid() ||
      spares(first, holder->property().aid()))
    return;
  if (!module<realmMap>().object(building["id"])) return;  // taken down meanwhile
  const List<MarchQueue> guards = helpersIn(first);
  const bool isWon = isTaken(attackers, watchOf(building, guards), guards);
  battleNews::tellSiege(first, *attacker, holder, isWon);
  if (!isWon) return;
  const CityTile place{building["x"].integer(), building["y"].integer()};
  if (holder->property().aid() == module<realmWorld>().own().minfo().aid())
    return damageBuilding(place);
  const double left = std::max(0.0, std::ceil(100 * damageForeignBuilding(place)));
  if (const auto own = ownAmong(attackers))
    if (const auto report = module<mailMgr>().query(own->data()["report"]))
      report->property().data().set(
          "title", Table{{"key", "mail_building_won"}, {"name", toldOf(building)}, {"num", left}});
}

void attack(MarchQueue march) {
  if (march.farKingdom() && !module<conquestWarCtrl>().isFoughtIn(march.farKingdom())) return;
  const List<MarchQueue> all = module<KingdomMapCell>().getMassQueuesAttackQueues(march);
  if (isBeast(march.to())) {
    if (const auto own = ownAmong(all)) hunt(all, *own);
  } else if (march.to()["objType"] == gMapObjTypeDef::mapObjTypeAllianceBuild) {
    storm(all);
  } else if (const auto lord = foe(march); lord && !spares(march, lord->minfo().aid())) {
    raid(all, *lord);
  }
}

// Soldiers of the player who are beaten while they dig lose what they have dug. Adds the loss to
// the report.
void loseHarvest(const MarchQueue& diggers) {
  Table lost;
  for (const Value& dug : diggers.data()["gathered"].table().values())
    if (dug["num"].num() > 0) lost.push(goods(dug["id"].integer(), -dug["num"].num()));
  diggers.data().set("gathered", {});
  const List<Mail> mails = module<mailMgr>().getMails();
  mails[mails.size()].property().data().set("spoils", lost);
}

// Attacks the player's soldiers who dig at the field. They go home if they are beaten.
void driveOff(MarchQueue march) {
  const auto sender = module<realmWorld>().lord(march.uid());
  if (!sender || isOwnAlliance(*sender)) return;
  const CityTile field{march.to()["x"].integer(), march.to()["y"].integer()};
  for (const MarchQueue& digger : module<kingdomMapCtrl>().garrison(field.x, field.y)) {
    if (digger.uid() != ownUid()) continue;
    const Fighter defender = captainOf(Table::list({digger}));
    const FoughtBattle battle = fight(Table::list({march}), defender);
    keepBattle(*sender, module<realmWorld>().own(), battle.isAttackWin());
    if (battle.isAttackWin()) {
      marches::turnBack(digger, march.statusEndTime());
      loseHarvest(digger);
      const realmWorld& world = module<realmWorld>();
      if (const auto attacker = world.lord(march.uid()))
        logPlunder(gALogType::RES_POINT_PLUNDER, *attacker, world.own(), field);
    }
    takeLosses(digger, ofDefence(battle, defender));
  }
}

void meetGuardians(MarchQueue march) {
  if (march.to()["uid"] != ownUid()) return;
  holdsCity({{"told", Table{{"key", "devilvalley_text_20"}}},
             {"picture", "junshitandingbao_touxibudui.png"}},
            march);
}

// Tells the player that the rally set out before their army had reached it.
void missRally(MarchQueue march) {
  if (const auto rally = module<KingdomMapCell>().localQueueMgr.getQueue(march.massId()))
    tellTooLate(Table::list({*rally, march}));
}

void scout(MarchQueue march) {
  const auto lord = foe(march);
  if (march.uid() != ownUid()) return;
  if (!lord) return tellTooLate(Table::list({march}));
  const CityDefence city = defenceOf(*lord, {});
  Table found;
  double count = 0;
  for (const Value& troop : city.atHome.values()) {
    if (troop["num"].num() > 0) found.push(troop);
    count += troop["num"].num();
  }
  // The report also gives the strength of the walls, because strong walls hold off an army that is
  // many times as large as the garrison.
  found.push(goods(BUILDID::WALLS, city.fighter.walls()));
  const Table content{{"key", "mail_scout_text"}, {"num", count}};
  if (const double stores = garrisons::storesOf(*lord); stores > 0)
    for (int id : {gIDDef::FOOD, gIDDef::WOOD}) found.push(goods(id, stores));
  const Table told{{"name", lord->uinfo().nickName()},
                   {"abbr", lord->uinfo().allianceAbbr()},
                   {"content", content},
                   {"place", Table{{"mapType", march.to()["objType"]},
                                   {"x", march.to()["x"]},
                                   {"y", march.to()["y"]},
                                   {"kingdomId", march.to()["kingdomId"]}}},
                   {"goods", found}};
  mails::add(Table{{"property", Table{{"sender", 0},
                                      {"mailType", gMailType::SCOUT_REPORT},
                                      {"source", gMailSource::SCOUT_CITY_SUCCESS},
                                      {"isRead", false},
                                      {"data", told}}}});
}

// Lets the army attack, and adds to the report what the battle has brought the player, or cost them
// at home.
void attackAndTell(MarchQueue march) {
  constexpr int kPlundered[] = {gIDDef::FOOD, gIDDef::WOOD};
  const List<MarchQueue> all = module<KingdomMapCell>().getMassQueuesAttackQueues(march);
  const auto own = ownAmong(all);
  const int mails = module<mailMgr>().getMails().size();
  std::vector<double> before;
  for (int id : kPlundered) before.push_back(playerGoods::count(id));
  attack(march);
  if (module<mailMgr>().getMails().size() == mails) return tellTooLate(all);
  Table spoils;
  for (const Value& won : own ? own->data()["gathered"].table().values() : std::vector<Value>())
    if (won["num"].num() > 0) spoils.push(goods(won["id"].integer(), won["num"].num()));
  for (std::size_t i = 0; i < before.size(); ++i)
    if (const double lost = before[i] - playerGoods::count(kPlundered[i]); lost > 0)
      spoils.push(goods(kPlundered[i], -lost));
  const Mail report = module<mailMgr>().getMails()[mails + 1];
  report.property().data().set("spoils", spoils);
  for (const OwnBattle* listener : FeatureEntry<OwnBattle>::all())
    listener->fought(march.to(), report);
}

const FeatureEntry<MarchEnd> hunts({moveLineTypeKillNpc, &attackAndTell});
const FeatureEntry<MarchEnd> raids({moveLineTypeAttackLord, &attackAndTell});
const FeatureEntry<MarchEnd> duels({moveLineTypeDuel, &attackAndTell});
const FeatureEntry<MarchEnd> fieldRaids({moveLineTypeAttackResource, &driveOff});
const FeatureEntry<MarchEnd> guardians({moveLineTypeNpcAttack, &meetGuardians});
const FeatureEntry<MarchEnd> rallies({moveLineTypeMass, &attackAndTell});
const FeatureEntry<MarchEnd> bossRallies({moveLineTypeMassBoss, &attackAndTell});
const FeatureEntry<MarchEnd> stragglers({moveLineTypeMassSlave, &missRally});
const FeatureEntry<MarchEnd> storms({moveLineTypeAttackAllianceBuild, &attackAndTell});
const FeatureEntry<MarchEnd> jointStorms({moveLineTypeMassAllianceBuild, &attackAndTell});
const FeatureEntry<MarchEnd> scouts({moveLineTypeScout, &scout});

}  // namespace

CityDefence defenceOf(const Member& lord, const List<MarchQueue>& helpers) {
  const Table atHome = isOwn(lord) ? ownGarrison() : garrisons::of(lord);
  Table heroes, heroIds;
  for (int slot : {1, 2})
    if (const auto id = module<heroCtrl>().getGarrionHero(slot); isOwn(lord) && id)
      if (const auto hero = module<heroCtrl>().getHero(*id)) {
        heroes.push(*hero);
        heroIds.push(*id);
      }
  Fighter fighter = together(lord.uinfo().table, atHome, helpers);
  fighter.heros(heroes);
  fighter.isInCity(true);
  if (isOwn(lord)) {
    fighter.additions(armyAdditions::ofDefence(fighter.armies(), heroIds));
    fighter.walls(buildLogic::getWallDefence().total);
    fighter.towers(buildLogic::getTurretAttack().total);
    fighter.dread(module<dressCtrl>().getDread());
  } else {
    const int level = std::max(1, lord.uinfo().cityLevel());
    fighter.walls(cityltCtrl::buildLvInfo(BUILDID::WALLS, level, "defValue").num());
    if (const auto own = ownAmong(helpers)) lead(fighter, *own);
  }
  return {atHome, helpers, fighter};
}

bool holdsCity(const Table& raiders, const MarchQueue& march) {
  if (module<kingdomMapCtrl>().reqIsSafe() || worldMapDefine::isInWar()) return true;
  const Member own = module<realmWorld>().own();
  const CityDefence city = defenceOf(own, helpersIn(march));
  Fighter attacker = together(raiders, march.from()["army"].table(), {});
  attacker.heros(march.from()["heros"].table().byId(march.uid()).table());
  const FoughtBattle battle = mails::fight(attacker, city.fighter, gMailType::BATTLE_REPORT);
  tellPlace(battle, march);
  takeLosses(march, ofAttack(battle, attacker));
  takeDefendersLosses(own, city, battle);
  if (const auto report = module<mailMgr>().query(battle.mailId()))
    for (const OwnBattle* listener : FeatureEntry<OwnBattle>::all())
      listener->fought(march.to(), *report);
  return !battle.isAttackWin();
}
