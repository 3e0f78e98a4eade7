/*
 * Joins marching armies into one fighter for each side, lets them fight, and writes the result
 * back into the marches. captainOf and together pool the soldiers by id, and lead adds the heroes
 * and bonuses of one leading march. fight takes the attackers' losses and leaves the defenders' to
 * its caller, as isTaken shows. A march loses soldiers by the share of the pooled army that fell.
 */
#include "app/realm/battles/marchFights.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/shared/fallenSoldiers.h"
#include "app/realm/shared/mails.h"
#include "app/realm/world/marchNews.h"
#include "app/realm/world/marches.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"

static double countOf(const Table& army) {
  double count = 0;
  for (const Table::Entry& troop : army) count += troop.value.num();
  return count;
}

// Rounds down, also below zero: 7.9 becomes 7, and -2.5 becomes -3.
Table marchFights::goods(int id, double num) { return {{"id", id}, {"num", std::floor(num)}}; }

// Turns a list of goods into numbers by id: 100 and then 50 of one id make 150. The table is a
// handle, so the caller's army grows although it is passed by value.
void marchFights::muster(Table army, const Table& troops) {
  for (const Value& troop : troops.values())
    army.setById(troop["id"], army.byId(troop["id"]).num() + troop["num"].num());
}

Value marchFights::toldOf(const Table& target) {
  using namespace gMapObjTypeDef;
  if (target["objType"] == mapObjTypeBoss)
    return Table{{"key", worldMapDefine::getWorldBossName(target["objId"])}};
  if (target.has("name")) return target["name"];
  // The target was gone before the army set out.
  if (!target.has("objType"))
    return Table{{"key", "map_place"}, {"x", target["x"].text()}, {"y", target["y"].text()}};
  const bool isAlliances = target["objType"] == mapObjTypeAllianceBuild;
  return Table{{"mapType", target["objType"]},
               {"objId", target["objId"]},
               {"subMapType", target[isAlliances ? "objId" : "subMapType"]}};
}

// True if the player's alliance is on one side and an ally of it on the other. Relations are asked
// only of the player's alliance, so a march between two other alliances is not spared.
bool marchFights::spares(const MarchQueue& march, long long aid) {
  const realmWorld& world = module<realmWorld>();
  const long long own = world.own().minfo().aid();
  const auto sender = world.lord(march.uid());
  if (!own || !sender || march.farKingdom()) return false;
  const long long from = sender->minfo().aid();
  const allianceRelationCtrl& relations = module<allianceRelationCtrl>();
  return (from == own && relations.isAlly(aid)) || (aid == own && relations.isAlly(from));
}

std::optional<MarchQueue> marchFights::ownAmong(const List<MarchQueue>& marches) {
  for (const MarchQueue& march : marches)
    if (march.uid() == ownUid()) return march;
  return {};
}

void marchFights::tellTooLate(const List<MarchQueue>& attackers) {
  if (!ownAmong(attackers)) return;
  mails::tell(Table{{"key", "mail_too_late"}, {"name", toldOf(attackers[1].to())}},
              Table{{"key", "mail_too_late_text"}});
}

// The share of the fallen who are brought home to the hospital. Bonuses for beds raise it, too: the
// hospitals of grown cities are seldom full, so more beds alone would be of little use.
static double savedShare(const MarchQueue& march) {
  using namespace gTechnologyType;
  constexpr double kSaved = 0.5, kByBeds = 0.5;
  if (march.uid() != ownUid()) return kSaved;
  const technologyCtrl& research = module<technologyCtrl>();
  // Research of 0.15 and a bed bonus of 0.4 give 0.5 + 0.15 + 0.5 * 0.4 = 0.85. The cap keeps the
  // wounded from outnumbering the fallen.
  return std::min(1.0, kSaved + research.getTechnologyPower(JUNIOR_COLLECT_TREATMENT) +
                           research.getTechnologyPower(EXPEDITION_LOSS) +
                           kByBeds * bonusOf(PlayerBonus::Beds));
}

static marchFights::Outcome outcomeOf(const FoughtBattle& battle, const char* side,
                                      const Table& sent, const Table& left) {
  marchFights::Outcome outcome{sent, left, {{"mail", battle.mailId()}, {"side", side}}, {}};
  // This refers into the report itself, so that tellWounded can change what the player reads.
  // Without a report it stays empty.
  if (const auto report = module<mailMgr>().query(battle.mailId()))
    outcome.told = report->property().data()["battleInfo"][side];
  return outcome;
}

marchFights::Outcome marchFights::ofAttack(const FoughtBattle& battle, const Fighter& attacker) {
  return outcomeOf(battle, "attackArmyInfo", attacker.armies(), battle.attackLeft());
}

marchFights::Outcome marchFights::ofDefence(const FoughtBattle& battle, const Fighter& defender) {
  return outcomeOf(battle, "defenceArmyInfo", defender.armies(), battle.defendLeft());
}

// Takes half of these fallen off the reported wounded and adds the real number instead. With 100
// fallen and 50 wounded in the report, a call with 100 and 70 gives 50 + 70 - 50 = 70 wounded and
// 30 lost. Working by difference lets several marches of one lord be corrected in turn.
void marchFights::Outcome::tellWounded(PlayerId uid, ArmyId id, double fallen,
                                       double wounded) const {
  for (ReportedTroop troop : troopsOf(told, uid)) {
    if (!troop.isSoldier() || id != troop.battleItemId()) continue;
    const double all = troop.fallen();
    const double hurt = std::clamp(troop.wounded() + wounded - std::floor(fallen / 2), 0.0, all);
    troop.table.merge({{"lost", all - hurt}, {"wounded", hurt}});
  }
}

void marchFights::takeLosses(MarchQueue march, const Outcome& outcome) {
  const double saved = savedShare(march);
  Table army, wounded = march.data()["wounded"].table();
  double count = 0;
  for (const Value& troop : march.from()["army"].table().values()) {
    const Value id = troop["id"];
    // The outcome must come from a battle in which this army was pooled, because the number sent
    // is the divisor. If 600 of 1000 are left, a march that brought 250 keeps 150; with a saved
    // share of 0.5, its 100 fallen are 50 wounded and 50 dead.
    const double alive =
        std::floor(troop["num"].num() * outcome.left.byId(id).num() / outcome.sent.byId(id).num());
    const double hurt = wholeBelow((troop["num"].num() - alive) * saved);
    if (alive > 0) army.push(goods(id.integer(), alive));
    if (hurt > 0) wounded.push(goods(id.integer(), hurt));
    if (march.uid() == ownUid()) tellFallen(id, troop["num"].num() - alive - hurt);
    outcome.tellWounded(march.uid(), id, troop["num"].num() - alive, hurt);
    count += alive;
  }
  march.from().merge({{"army", army}, {"totalCount", count}});
  march.totalNum(count);
  march.data().set("wounded", wounded);
  if (march.uid() == ownUid()) {
    Table battles = march.data()["battles"].table();
    battles.push(outcome.place);
    march.data().set("battles", battles);
  }
  marchNews::weakened(march);
  // This comes last, when the army, its count and the wounded have been stored.
  if (march.isWorking() && count == 0) marches::turnBack(march);
}

// Another lord's bonuses, as shown in their details.
static Table ofOtherCaptain(const Table& army) {
  using namespace gBuffEffect;
  const Table plus = records("lordInfo")["warPlus"].table();
  Table additions;
  for (const Table::Entry& e : army) {
    Table ofKind;
    // Each kind of soldier gets the same three numbers, in this order; the army is read only for
    // its ids.
    for (int buff : {TROOP_ATTACK_BOOST, TROOP_DEFENSE_BOOST, TROOP_HP_BOOST})
      ofKind.push(plus.byId(buff).num());
    additions.setById(e.key, ofKind);
  }
  return additions;
}

// Call this when the fighter's armies are complete, since the bonuses are set for the kinds found
// there. The fighter is a handle, so the caller's own is changed.
void marchFights::lead(Fighter fighter, const MarchQueue& captain) {
  const Table heroes = captain.from()["heros"].table().byId(captain.uid()).table();
  fighter.heros(heroes);
  if (captain.uid() != ownUid()) return fighter.additions(ofOtherCaptain(fighter.armies()));
  Table ids;
  for (const Value& hero : heroes.values()) ids.push(hero["id"]);
  fighter.additions(armyAdditions::ofArmy(fighter.armies(), ids));
  fighter.dread(module<dressCtrl>().getDread());
}

static void addCompanion(Table& companions, const MarchQueue& march) {
  // The entry must exist before muster adds to it; further marches of the same lord add to the
  // same one.
  if (!companions.byId(march.uid()).isTable()) companions.setById(march.uid(), Table());
  marchFights::muster(companions.byId(march.uid()).table(), march.from()["army"].table());
}

// The first march leads, so the list can't be empty, and its sender must be known to the realm.
// That lord isn't listed among the companions.
Fighter marchFights::captainOf(const List<MarchQueue>& marches) {
  const MarchQueue first = marches[1];
  Table army, companions;
  for (const MarchQueue& march : marches) {
    muster(army, march.from()["army"].table());
    if (march.uid() != first.uid()) addCompanion(companions, march);
  }
  Fighter fighter = Table{{"info", module<realmWorld>().lord(first.uid())->uinfo()},
                          {"armies", army},
                          {"companions", companions}};
  lead(fighter, first);
  return fighter;
}

// Unlike captainOf, this lists each helper as a companion and sets no heroes or bonuses; the
// caller adds those.
Fighter marchFights::together(const Table& info, const Table& atHome,
                              const List<MarchQueue>& helpers) {
  Table army, companions;
  muster(army, atHome);
  for (const MarchQueue& march : helpers) {
    muster(army, march.from()["army"].table());
    addCompanion(companions, march);
  }
  return Table{{"info", info}, {"armies", army}, {"companions", companions}};
}

void marchFights::tellPlace(const FoughtBattle& battle, const MarchQueue& attack) {
  const Table target = attack.to();
  const auto report = module<mailMgr>().query(battle.mailId());
  if (!report || attack.farKingdom()) return;
  report->property().data().set("place", Table{{"mapType", target["objType"]},
                                               {"subMapType", target["subMapType"]},
                                               {"objId", target["objId"]},
                                               {"x", target["x"]},
                                               {"y", target["y"]}});
}

FoughtBattle marchFights::fight(const List<MarchQueue>& attackers, const Fighter& defender) {
  const Fighter attacker = captainOf(attackers);
  const FoughtBattle battle = mails::fight(attacker, defender, gMailType::BATTLE_REPORT);
  tellPlace(battle, attackers[1]);
  // The pooled army is a table of its own, so shrinking one march doesn't change the shares of the
  // next.
  const Outcome outcome = ofAttack(battle, attacker);
  for (const MarchQueue& one : attackers) {
    if (one.uid() == ownUid()) one.data().set("report", battle.mailId());
    takeLosses(one, outcome);
  }
  return battle;
}

bool marchFights::isTaken(const List<MarchQueue>& attackers, const Fighter& defender,
                          const List<MarchQueue>& helpers) {
  if (!ownAmong(attackers) && !ownAmong(helpers)) {
    // Without the player, numbers alone decide, and a tie holds the building: 5000 against 5000
    // doesn't take it. Neither side loses soldiers here.
    const bool isWon = countOf(captainOf(attackers).armies()) > countOf(defender.armies());
    if (isWon)
      for (const MarchQueue& helper : helpers) marches::turnBack(helper);
    return isWon;
  }
  // lead writes into the fighter, so a copy keeps the caller's defender as it was.
  const Fighter garrison = defender.table.copy();
  if (const auto place = module<realmMap>().object(attackers[1].to()["id"])) {
    const Value captain = module<kingdomMapCtrl>().getBuild(*place)["captainerId"];
    // Only a helper who is the building's captain lends heroes and bonuses; if none is, the
    // garrison fights as it was passed in.
    for (const MarchQueue& helper : helpers)
      if (captain == helper.uid()) lead(garrison, helper);
  }
  const FoughtBattle battle = fight(attackers, garrison);
  const Outcome outcome = ofDefence(battle, defender);
  for (const MarchQueue& helper : helpers) {
    // Beaten helpers go home even with survivors. If the building holds, they stay, except those
    // that takeLosses sends back for having nobody left.
    if (battle.isAttackWin()) marches::turnBack(helper);
    takeLosses(helper, outcome);
  }
  return battle.isAttackWin();
}
