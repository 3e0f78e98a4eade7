#include "app/realm/arena/ladder.h"

#include <algorithm>
#include <cstdint>
#include <random>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/realm/arena/replies.h"
#include "app/realm/base/rule.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"

namespace {

constexpr int kOpponents = 5;

Table arena() { return records("arena"); }

// Draws five opponents: if possible, four of a better rank and one of a lower rank. The result
// depends only on the player's rank and the number of earlier draws.
Table drawOpponents() {
  const int draw = arena()["draws"].integer();
  arena().set("draws", draw + 1);
  const int last = arenaRead::lastRank(), rank = module<arenaCtrl>().getCurRank();
  const int own = rank ? rank : last + 1;
  std::mt19937 chance(std::uint32_t(own * 1000 + draw));
  auto upTo = [&chance](int most) { return int(chance() % std::uint32_t(most + 1)); };
  std::vector<Value> ranks;
  auto offer = [&](double wanted) {
    int chosen = std::clamp(int(wanted), 1, last);
    while (chosen == own || std::ranges::count(ranks, Value(chosen))) ++chosen;
    if (arenaLadder::at(chosen)) ranks.push_back(chosen);
  };
  for (int i = 0; i < kOpponents - 1; ++i) offer(own * (0.6 + 0.1 * i) - upTo(own / 20));
  offer(own + 1 + upTo(4));
  return Table::listOf(ranks);
}

const Rule opponents(arenaCtrl::fightList, [](bool isNew) -> Answer {
  if (isNew && module<arenaCtrl>().getRefreshDownTime())
    return arenaDenial(gErrDef::Err_CONDITION_NOT_REACH);
  if (isNew) arena().set("listTime", serviceFunctions::systemTime());
  if (isNew || arena()["opponents"].table().isEmpty()) arena().set("opponents", drawOpponents());
  Table rows;
  for (const Value& rank : arena()["opponents"].table().values())
    rows.push(arenaLadder::rowOf(arenaLadder::at(rank.integer()), rank.integer()));
  return arenaReply({{"fightList", rows}});
});

const Rule page(arenaCtrl::reqArenaOpen, [](int firstRank, int count) -> Answer {
  Table rows, data;
  for (int rank = std::max(1, firstRank); rank < firstRank + count; ++rank) {
    const arenaLadder::Place who = arenaLadder::at(rank);
    if (!who) break;
    rows.push(arenaLadder::rowOf(who, rank));
    if (who == ownUid()) data.set("rank", rank);
  }
  data.set("topList", rows);
  return arenaReply(data);
});

// Remembers the strength of a player who is about to change ranks.
void keepStrength(const arenaPlayerRow& row) {
  Table ranks = arena()["firstRanks"].table();
  ranks.setById(row.uid(), arenaLadder::strengthRank(row));
  arena().set("firstRanks", ranks);
}

}  // namespace

// At first, each rank is held by the robot of the same number. `lords` lists only the ranks that
// have changed hands.
arenaLadder::Place arenaLadder::at(int rank) {
  if (rank < 1 || rank > arenaRead::lastRank()) return 0;
  if (rank == module<arenaCtrl>().getCurRank()) return ownUid();
  const Value moved = arena()["lords"].table().byId(rank);
  return moved.isNothing() ? -rank : Place(moved.num());
}

arenaPlayerRow arenaLadder::rowOf(Place who, int rank) {
  if (who == ownUid()) return ownRow();
  // The client knows everything else about a robot.
  if (who < 0) return Table{{"isNpc", true}, {"index", -who}, {"rank", rank}};
  arenaPlayerRow row;
  if (auto lord = module<realmWorld>().lord(who)) {
    row.table.merge(lord->uinfo().table);
    row.abbr(lord->uinfo().allianceAbbr());
  }
  row.uid(who);
  row.rank(rank);
  row.fight(arenaRead::defenceAt(strengthRank(row), who));
  row.power(arenaRead::calcFightDataPower(row.fight()));
  return row;
}

arenaPlayerRow arenaLadder::ownRow() {
  const LordInfo info = module<lordInfoCtrl>().getLordInfo();
  const arenaCtrl& own = module<arenaCtrl>();
  arenaPlayerRow row = info.base().table.copy();
  row.table.set("iconID", info.base().imageId());
  row.abbr(info.abbr());
  row.rank(own.getCurRank());
  arenaTeamBoard board = arenaRead::withPresent(own.getDefendData());
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
    if (arenaTeam team = board.team(i); !team.isEmpty()) team.power(arenaRead::calcTeamPower(team));
  row.fight(board);
  row.power(own.getCurPower());
  return row;
}

int arenaLadder::strengthRank(const arenaPlayerRow& other) {
  if (other.isNpc()) return other.index();
  return arena()["firstRanks"].table().byId(other.uid()).integer(other.rank());
}

void arenaLadder::take(int rank) {
  const Place loser = at(rank);
  if (loser > 0) keepStrength(rowOf(loser, rank));
  const int before = module<arenaCtrl>().getCurRank();
  if (before) arena()["lords"].table().setById(before, loser);
  arena().set("rank", rank);
  arena().set("opponents", Table());
}
