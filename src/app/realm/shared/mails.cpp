#include "app/realm/shared/mails.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/records.h"
#include "app/state/battles/battleRule.h"
#include "app/state/battles/reportedArmy.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace {

// A loser who has killed less than this share of the enemy's soldiers has lost heavily.
constexpr double kHeavyLoss = 0.2;

int sourceOf(int mailType, bool isAttacker, bool isWin) {
  using namespace gMailSource;
  if (mailType == gMailType::ARENA_BATTLE) return isWin ? ARENA_BATTLE_WIN : ARENA_BATTLE_LOSE;
  if (isAttacker) return isWin ? ATTACT_CITY_VICTORY : ATTACT_CITY_LOSE;
  return isWin ? DEFENSE_CITY_VICTORY : DEFENSE_CITY_LOSE;
}

// Completes a fighter from a new game's file with the data of the player whose id the file names.
Fighter fighterOf(const Table& row) {
  Table info = row.copy();
  if (auto lord = module<realmWorld>().lord(row["uid"])) info.merge(lord->uinfo().table);
  return Table{{"info", info},
               {"armies", row["armies"]},
               {"heros", row["heros"]},
               {"walls", row["walls"]},
               {"towers", row["towers"]}};
}

// Adds the portrait and the alliance under the names that reports use, because fighters taken from
// rankings have other names for them.
Fighter completed(const Fighter& fighter) {
  Table info = fighter.info().copy();
  for (auto [name, other] : {std::pair{"iconID", "imageId"}, std::pair{"allianceAbbr", "abbr"}})
    if (info[name].isNothing()) info.set(name, info[other]);
  Fighter whole = fighter.table.copy();
  whole.info(info);
  return whole;
}

double countOf(const Table& left) {
  double count = 0;
  for (const Table::Entry& e : left) count += e.value.num();
  return count;
}

// The part of `troop` that belongs to one army: `num` soldiers after the first `from`, with the
// same share of losses. The kills of all parts add up to those of the whole troop.
ReportedTroop partOf(const ReportedTroop& troop, double from, double num) {
  const double all = troop.survive() + troop.fallen(),
               left = std::floor(num * troop.survive() / all),
               wounded = std::floor((num - left) / 2);
  ReportedTroop part = troop.table.copy();
  part.survive(left);
  part.wounded(wounded);
  part.lost(num - left - wounded);
  part.kill(std::floor(troop.kill() * (from + num) / all) - std::floor(troop.kill() * from / all));
  return part;
}

// Splits a side's army into one army for each player. Heroes, walls and traps are the captain's.
// The reader's army comes first, or else the captain's, because the reader is shown only the losses
// of the first army.
Table armiesOf(const ReportedArmy& army, const Fighter& fighter) {
  if (fighter.companions().isEmpty()) return Table::list({army});
  Table captains, armies = Table::list({Table{{"uinfo", army.uinfo()}, {"detailInfo", captains}}});
  for (const Table::Entry& e : fighter.companions()) {
    const double uid = Value(e.key).num();
    const auto lord = module<realmWorld>().lord(uid);
    armies.push(
        Table{{"uinfo", Table{{"id", uid}, {"nickName", lord ? lord->uinfo().nickName() : ""}}},
              {"detailInfo", Table()}});
  }
  for (const ReportedTroop& troop : army.detailInfo()) {
    if (!troop.isSoldier()) {
      captains.push(troop);
      continue;
    }
    double counted = 0;
    int place = 1;
    for (const Table::Entry& e : fighter.companions()) {
      const double num = e.value.table().byId(troop.battleItemId()).num();
      ++place;
      if (num > 0) armies[place]["detailInfo"].table().push(partOf(troop, counted, num));
      counted += num;
    }
    const double rest = troop.survive() + troop.fallen() - counted;
    if (rest > 0) captains.push(partOf(troop, counted, rest));
  }
  for (int i = 2; i <= armies.size(); ++i)
    if (armies[i]["uinfo"]["id"].num() == double(ownUid())) armies.insert(1, armies.remove(i));
  return armies;
}

double fallenIn(const List<ReportedArmy>& armies) {
  double fallen = 0;
  for (const ReportedArmy& army : armies)
    for (const ReportedTroop& troop : army.detailInfo())
      if (troop.isSoldier()) fallen += troop.fallen();
  return fallen;
}

// Each army's losses are rounded up. Adds the soldiers who fell only by this to the enemy's kills,
// so that the report's numbers agree.
void addRoundedKills(const List<ReportedArmy>& killers, const List<ReportedArmy>& armies,
                     const ReportedArmy& whole) {
  std::optional<ReportedTroop> best;
  for (const ReportedArmy& army : killers)
    for (const ReportedTroop& troop : army.detailInfo())
      if (!best || troop.kill() > best->kill()) best = troop;
  if (best) best->kill(best->kill() + fallenIn(armies) - fallenIn(Table::list({whole})));
}

Table sideOf(const ReportedArmy& army, const Fighter& fighter) {
  return {{"uinfo", army.uinfo()},
          {"allianceInfo", Table{{"abbr", fighter.info()["allianceAbbr"].text()}}}};
}

// Counts all fallen soldiers as wounded, because nobody dies in the arena.
void saveAll(const ReportedArmy& army) {
  for (ReportedTroop troop : army.detailInfo())
    if (troop.isSoldier()) troop.table.merge({{"lost", 0}, {"wounded", troop.fallen()}});
}

// A new game's file only names the fighters of a battle. The battle is decided once, when the file
// is first read.
const FeatureEntry<RecordsBeginning> toldInShort(
    {"mails", [](Table told) {
       if (!told["mails"].isTable()) return;
       const Table file = told["mails"].table();
       told.set("mails", {});
       List<Mail> all = Table();
       told.merge({{"all", all}, {"replays", Table()}});
       for (const Value& row : file.values()) {
         if (!row["fight"].isTable()) {
           all.push(Table{{"property", row}});
           continue;
         }
         const Table fought = row["fight"].table();
         mails::fight(fighterOf(fought["attacker"].table()), fighterOf(fought["defender"].table()),
                      row["mailType"].integer(), fought["warType"].integer());
         Mail::Property report = all[all.size()].property();
         report.time(row["time"].num());
         report.isRead(row["isRead"].isTrue());
       }
     }});

}  // namespace

void mails::add(Mail mail) {
  Mail::Property property = mail.property();
  if (!property.mid()) {
    long long newest = 0;
    for (const Mail& other : module<mailMgr>().getMails())
      newest = std::max(newest, other.property().mid());
    property.mid(newest + 1);
  }
  if (!property.time()) property.time(serviceFunctions::systemTime());
  module<mailMgr>().getMails().push(mail);
  push("MESSAGE_GREEN_POINT_UPDATE",
       {{"type", GREEN_POINT_NOTICE_TYPE::MAIL}, {"mid", property.mid()}});
}

void mails::drop(const Mail& mail) {
  const Value recordKey = mail.property().data()["recordKey"];
  if (recordKey.isText()) records("mails")["replays"].table().set(recordKey.text(), nullptr);
  Table all = module<mailMgr>().getMails().table;
  for (int i = all.size(); i > 0; --i)
    if (Mail(all[i]).getID() == mail.getID()) all.remove(i);
}

void mails::tell(const Value& title, const Value& content, const Table& goods) {
  add(Table{{"property",
             Table{{"sender", 0},
                   {"mailType", gMailType::SYSTEM_NOTICE},
                   {"isRead", false},
                   {"data", Table{{"title", title}, {"content", content}, {"goods", goods}}}}}});
}

FoughtBattle mails::fight(const Fighter& one, const Fighter& other, int mailType, int warType) {
  const Fighter attacker = completed(one), defender = completed(other);
  const battleRule::Outcome outcome = battleRule::fight(attacker, defender, warType);
  const bool isAtkWin = outcome.battle.isAtkWin();
  if (mailType == gMailType::ARENA_BATTLE)
    for (const ReportedArmy& army : {outcome.attackArmy, outcome.defenceArmy}) saveAll(army);
  Table kept = records("mails"), replays = kept["replays"].table();
  const int number = kept["lastBattle"].integer(replays.count()) + 1;
  const std::string recordKey = "battle_" + std::to_string(number);
  kept.set("lastBattle", number);
  replays.set(recordKey, outcome.battle);

  const double attackLeft = countOf(outcome.attackLeft);
  const double defendLeft = countOf(outcome.defenceLeft);
  const bool isAttacker =
      attacker.info()["uid"] == Value(ownUid()) || attacker.companions().byId(ownUid()).isTable();
  const bool isWin = isAttacker == isAtkWin;
  const double kills = isAttacker ? outcome.attackKills : outcome.defenceKills;
  const double enemies = kills + (isAttacker ? defendLeft : attackLeft);
  const Table attackers = armiesOf(outcome.attackArmy, attacker),
              defenders = armiesOf(outcome.defenceArmy, defender);
  addRoundedKills(defenders, attackers, outcome.attackArmy);
  addRoundedKills(attackers, defenders, outcome.defenceArmy);
  Mail report =
      Table{{"property",
             Table{{"sender", 0},
                   {"mailType", mailType},
                   {"source", sourceOf(mailType, isAttacker, isWin)},
                   {"isRead", false},
                   {"data", Table{{"recordKey", recordKey},
                                  {"warType", warType},
                                  {"result", isAtkWin ? 0 : 1},
                                  {"isHeavyLose", !isWin && kills < enemies * kHeavyLoss ? 1 : 0},
                                  {"defenderUid", defender.info()["uid"]},
                                  {"playerInfo1", sideOf(outcome.attackArmy, attacker)},
                                  {"playerInfo2", sideOf(outcome.defenceArmy, defender)},
                                  {"battleInfo", Table{{"attackArmyInfo", attackers},
                                                       {"defenceArmyInfo", defenders}}}}}}}};
  add(report);
  return Table{{"isAttackWin", isAtkWin},          {"recordKey", recordKey},
               {"mailId", report.getID()},         {"attackKillSum", outcome.attackKills},
               {"attackRemain", attackLeft},       {"attackHeros", attacker.heros()},
               {"attackLeft", outcome.attackLeft}, {"defendKillSum", outcome.defenceKills},
               {"defendRemain", defendLeft},       {"defendHeros", defender.heros()},
               {"defendLeft", outcome.defenceLeft}};
}
