// The arena's fights: the teams of both sides, how they meet, and the results.
#include "app/realm/arena/fights.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <random>
#include <vector>

#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/arena/day.h"
#include "app/realm/arena/ladder.h"
#include "app/realm/arena/replies.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/mails.h"
#include "app/realm/shared/tasks.h"
#include "app/state/activities/taskCtrl.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/base/configTable.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/city/buildLogic.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/player/ownUid.h"

namespace {

const ConfigTable tasks("task");

Table arena() { return records("arena"); }
arenaCtrl& own() { return module<arenaCtrl>(); }

// ---- teams

// The teams that the player sends, with their heroes' records, or the error if these teams can't
// fight.
struct Lineup {
  std::string_view error;
  arenaTeamBoard board;
};

Lineup lineup(const Table& teams, const arenaTeamBoard& slots) {
  Lineup line{gErrDef::Err_None, {}};
  Table used;
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i) {
    const Value sent = teams.byId(i);
    if (!sent.isTable()) continue;
    if (!slots.isOpen(i)) return {gErrDef::Err_ILLEGAL_PARAMS, {}};
    if (sent.table().isEmpty()) {
      line.board.team(i, {});
      continue;
    }
    Table heroIds;
    for (const Table::Entry& e : sent["heros"].table()) {
      // A hero can only be in one team.
      if (!module<heroCtrl>().getHero(e.value) || used.byId(e.value).isTrue())
        return {gErrDef::Err_HERO_NOT_HAVE, {}};
      used.setById(e.value, true);
      heroIds.push(e.value);
    }
    double count = 0;
    for (const Table::Entry& e : sent["armies"].table()) {
      const double num = e.value["num"].num();
      if (num <= 0 || num > arenaRead::soldiers(e.value["id"]))
        return {gErrDef::Err_SET_COMPILE_EXPARMY_OVER, {}};
      count += num;
    }
    if (count > buildLogic::getExpArmyCount(heroIds).total)
      return {gErrDef::Err_SET_COMPILE_EXPARMY_OVER, {}};
    line.board.team(i, arenaRead::ownTeam(sent.table()));
  }
  if (!line.board.hasTeam()) line.error = gErrDef::Err_ILLEGAL_PARAMS;
  return line;
}

const Rule saveDefence(arenaCtrl::reqSaveDefend, [](const Table& defence) -> Answer {
  const Table teams = defence["teams"].table();
  const Lineup line = lineup(teams, own().getDefendData());
  if (line.error != gErrDef::Err_None) return arenaDenial(line.error);
  arena().set("defend", arenaRead::asChosen(teams, arena()["defend"].table()));
  push("MESSAGE_UI_ARENA_UPDATE_DEFEND");
  return arenaReply();
});

// ---- the two sides of a fight

std::vector<int> filled(const arenaTeamBoard& board) {
  std::vector<int> teams;
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
    if (!board.team(i).isEmpty()) teams.push_back(i);
  return teams;
}

Table heroesOf(const arenaTeamBoard& board) {
  Table all;
  for (int team : filled(board)) all.set(std::to_string(team), board.team(team).heros().deepCopy());
  return all;
}

arenaPlayerRow withoutTeams(const arenaPlayerRow& row) {
  arenaPlayerRow info = row.table.copy();
  info.table.set("fight", {});
  return info;
}

arenaSide sideOf(const arenaPlayerRow& row) {
  return Table{{"info", withoutTeams(row)}, {"beforRank", row.rank()}, {"afterRank", row.rank()}};
}

// The bonuses of other players' soldiers, which match the strength of their teams. With the usual
// research the player beats weaker opponents, but hardly ever a stronger one.
Table additionsAt(int rank, const Table& army) {
  constexpr double kAtFirstRank[] = {900, 350, 900};  // per mille of attack, defence and life
  Table ofEach, additions;
  for (double most : kAtFirstRank) ofEach.push(std::floor(most * arenaRead::strengthAt(rank)));
  for (const Table::Entry& e : army) additions.setById(e.key, ofEach);
  return additions;
}

Fighter fighterOf(const arenaPlayerRow& row, int number) {
  const arenaTeam team = row.fight().team(number);
  Fighter fighter = Table{
      {"info", withoutTeams(row)}, {"armies", team.armies().deepCopy()}, {"heros", team.heros()}};
  if (row.uid() == ownUid()) {
    Table heroes;
    for (const Table::Entry& e : team.heros()) heroes.set(e.key, e.value["id"]);
    fighter.additions(armyAdditions::ofArmy(team.armies(), heroes));
    fighter.dread(module<dressCtrl>().getDread());
  } else {
    fighter.additions(additionsAt(arenaLadder::strengthRank(row), team.armies()));
  }
  return fighter;
}

// Teams with the same number fight each other. A team without an opponent wins without a fight. In
// a draw the defender wins.
arenaBattleRecord fight(const arenaPlayerRow& attacker, const arenaPlayerRow& defender) {
  int ahead = int(filled(attacker.fight()).size()) - int(filled(defender.fight()).size());
  List<arenaRoundReport> rounds;
  for (int team : filled(attacker.fight())) {
    if (defender.fight().team(team).isEmpty()) continue;
    const FoughtBattle fought =
        mails::fight(fighterOf(attacker, team), fighterOf(defender, team), gMailType::ARENA_BATTLE);
    ahead += fought.isAttackWin() ? 1 : -1;
    arenaRoundReport round = fought.table.copy();
    round.atkIndex(team);
    round.defendIndex(team);
    rounds.push(round);
  }
  arenaBriefReports reports;
  reports.attackHeros(heroesOf(attacker.fight()));
  reports.defendHeros(heroesOf(defender.fight()));
  reports.data(rounds);

  arenaBattleRecord record;
  record.battleTime(serviceFunctions::systemTime());
  record.isWin(ahead > 0);
  record.attack(sideOf(attacker));
  record.defend(sideOf(defender));
  record.briefReports(reports);
  // An attacker who wins swaps ranks with the defender, unless the attacker's rank is already
  // better.
  const int rank = attacker.rank(), other = defender.rank();
  if (ahead > 0 && (rank <= 0 || rank > other)) {
    record.attack().afterRank(other);
    record.defend().afterRank(rank);
  }
  return record;
}

void keep(const arenaBattleRecord& record) {
  Table kept = arena()["records"].table();
  kept.push(record);
  if (kept.size() > arenaBattleRecord::kKept) kept.remove(1);
  arena().set("records", kept);
}

// The mails that report the rounds of a fight that has just been decided.
List<Mail> reportsOf(const arenaBattleRecord& record) {
  List<Mail> reports = Table();
  for (const arenaRoundReport& round : record.briefReports().data())
    if (const auto mail = module<mailMgr>().query(round.mailId())) reports.push(*mail);
  return reports;
}

arenaPlayerRow opponentAt(arenaLadder::Place who, int rank) {
  arenaPlayerRow row = arenaLadder::rowOf(who, rank);
  if (row.isNpc()) row = arenaRead::getNpcInfo(row.index());
  row.rank(rank);
  return row;
}

// Keeps the record of a fight that took place at `time`. The reports on its rounds are marked as
// read, because the arena's records already show the fight.
void keepFrom(double time, const arenaBattleRecord& record) {
  arenaBattleRecord(record).battleTime(time);
  for (const Mail& report : reportsOf(record)) {
    report.property().time(time);
    report.property().isRead(true);
  }
  keep(record);
}

// Decides and records a fight that took place before the game began. `row` holds {time, rank,
// other, otherRank, isDefence}.
void foughtEarlier(const Table& row) {
  const arenaPlayerRow other =
      opponentAt(arenaLadder::Place(row["other"].num()), row["otherRank"].integer());
  arenaPlayerRow player = arenaLadder::ownRow();
  player.rank(row["rank"].integer());
  const bool isDefence = row["isDefence"].isTrue();
  if (!isDefence) player.fight(own().getFightData());
  player.power(arenaRead::calcFightDataPower(player.fight()));
  arenaBattleRecord record = isDefence ? fight(other, player) : fight(player, other);
  keepFrom(row["time"].num(), record);
}

void beginRecords() {
  const Table earlier = arena()["earlier"].table();
  arena().set("earlier", Table());
  for (const Value& row : earlier.values()) foughtEarlier(row.table());
}

const Rule fights(arenaCtrl::reqGetBattleRecord, []() -> Answer {
  beginRecords();
  return arenaReply({{"recordList", own().getRecords()}});
});

// ---- results of a fight

void tellTasks() {
  for (const Value& id : arena()["tasks"].table().values()) {
    auto task = module<taskCtrl>().getTaskCellByDynamicId(id);
    // The task is to reach a rank, so its progress jumps from 0 to the target.
    if (task && own().getHistoryMaxRank() <= tasks.value(task->taskId(), "num").num())
      tasks::advance(id, task->target());
  }
  push("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH",
       {{"eventID", gActivityTimeActivityID::ARENA_ACTIVITY}});
}

void changeRank(int rank) {
  const int before = own().getCurRank(), best = own().getHistoryMaxRank();
  arenaLadder::take(rank);
  if (best <= 0 || rank < best) arena().set("bestRank", rank);
  tellTasks();
  push("MESSAGE_UI_ARENA_RANK_CHANGE", {{"oldRank", before}});
}

void count(const char* counter) { arena().set(counter, arena()[counter].num() + 1); }

Table payFight(bool isWin) {
  if (own().getSubRewardCount() <= 0) return {};
  const Table rewards = arenaRead::getFightReward(isWin);
  for (const Value& reward : rewards.values())
    playerGoods::gain(reward["itemID"], reward["num"].num());
  count("paidFights");
  push("MESSAGE_UI_ARENA_NOTIFY_COIN");
  return rewards;
}

const Rule attack(arenaCtrl::reqFight, [](const Table& sent) -> Answer {
  arenaDay::renew();
  const int rank = sent["rank"].integer();
  const arenaLadder::Place other = arenaLadder::at(rank);
  if (!other || other == ownUid() ||
      std::max<arenaLadder::Place>(other, 0) != arenaLadder::Place(sent["uid"].num()))
    return arenaDenial(gErrDef::Err_LOCAL_ARENA_FIGHT_PLAYER_CHANGE);
  if (own().getSubFightCount().left <= 0) return refusal(gErrDef::Err_LIMIT_USE_TIMES);
  const arenaPlayerRow defender = opponentAt(other, rank);
  const Lineup line = lineup(sent["teams"].table(), defender.fight());
  if (line.error != gErrDef::Err_None) return arenaDenial(line.error);

  beginRecords();
  arena().set("fight", arenaRead::asChosen(sent["teams"].table(), arena()["fight"].table()));
  arenaPlayerRow attacker = arenaLadder::ownRow();
  attacker.fight(line.board);
  attacker.power(arenaRead::calcFightDataPower(line.board));
  const arenaBattleRecord record = fight(attacker, defender);
  // The player sees the result immediately, so the reports are marked as read.
  for (const Mail& report : reportsOf(record)) report.property().isRead(true);
  keep(record);
  push("MESSAGE_UI_ARENA_FIGHT_RESULT");
  if (record.attack().afterRank() != attacker.rank()) changeRank(rank);
  const Table rewards = payFight(record.isWin());
  count("fights");
  if (record.isWin()) tellDeed(PlayerDeed::Duel);
  return arenaReply({{"result", record.table.deepCopy()},
                     {"isWin", record.isWin()},
                     {"rewards", rewards},
                     {"redis", record.redis()}});
});

const Rule buyFight(arenaCtrl::reqBuyFightNum, []() -> Answer {
  arenaDay::renew();
  const arenaCtrl::FightPrice price = own().getBuyFightNumGold();
  if (!price.canBuy) return refusal(gErrDef::Err_LIMIT_USE_TIMES);
  if (!playerGoods::pay(gIDDef::GOLD, price.gold)) return refusal(gErrDef::Err_GOLD_NOT_REACH);
  count("boughtFights");
  push("MESSAGE_UI_ARENA_BUY_COUNT");
  return arenaReply();
});

// ---- attacks on the player's rank

// With a chance of one in two, a lower-ranked opponent fights for the player's rank. The random
// choices depend on `time`, not on when this is called.
void defendRank(double time) {
  const int rank = own().getCurRank(), last = arenaRead::lastRank();
  if (rank <= 0 || rank >= last) return;
  std::mt19937 chance{std::uint32_t(time)};
  if (chance() % 2) return;
  const int reach = std::min(last - rank, 3 + rank / 8);
  const int from = rank + 1 + int(chance() % std::uint32_t(reach));
  beginRecords();
  const arenaBattleRecord record =
      fight(opponentAt(arenaLadder::at(from), from), arenaLadder::ownRow());
  keepFrom(time, record);
  push("MESSAGE_UI_ARENA_RECORD", {{"isVisible", true}});
  if (record.isWin()) changeRank(from);
}

}  // namespace

void arenaFights::defend(double before, double now) {
  constexpr double kPause = 6 * 3600;
  const double first =
      kPause / 2 - gZeroTimeZoneDiffTime();  // so that no fight is due at the end of a stage
  const double last = std::floor((now - first) / kPause);
  for (int ago = timesBetween(before - first, now - first, kPause) - 1; ago >= 0; --ago)
    defendRank((last - ago) * kPause + first);
}
