#include "app/state/arena/arenaRead.h"

#include <algorithm>
#include <cmath>

#include "app/common/device/settings.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/base/configTable.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace {

const ConfigTable arena("arena");

constexpr double kLastShare = 0.12;  // strength near the last rank, as a share of the first rank's
constexpr int kTroopKinds = 3, kTroopTypes = 4;  // army types in a team, and altogether
constexpr int kHeroes = 2;
constexpr double kDay = 24 * 3600;

// The power of a team whose strength is the given share of the first rank's. The top few stand out.
// All teams become stronger when the strongest of the other lords does.
double powerAt(double share) {
  constexpr double kOfRoot = 200, kUsual = 0.13, kSteep = 12;
  double most = 0;
  for (const Member& lord : module<realmWorld>().lords())
    if (lord.minfo().uid() != ownUid()) most = std::max(most, lord.uinfo().totalFc());
  return kOfRoot * std::sqrt(most) * (kUsual * share + (1 - kUsual) * std::pow(share, kSteep));
}

// Chooses a number below `count` that looks random but is always the same for the same arguments.
int chosen(long long seed, int step, int count) {
  const long long mixed = (seed % 7919 + 31) * 2654435761LL + step * 40503LL;
  return int(mixed / 64 % count);
}

Table heroesOf(long long seed, int team, double share) {
  const Table ids = heroRead::ids();
  Table heroes;
  for (int place = 1; place <= kHeroes && ids.size() > 0; ++place) {
    // No hero fights in two teams.
    const int at = (chosen(seed, 0, ids.size()) + kHeroes * (team - 1) + place - 1) % ids.size();
    heroes.set(std::to_string(place), Table{{"id", parseNumber(ids[at + 1].text()).value_or(0)},
                                            {"lv", 10 + int(40 * share)},
                                            {"star", 1 + int(4 * share)}});
  }
  return heroes;
}

// Troops of three types (ids from 401, 501 and so on) whose combined power is about `power`.
Table armiesOf(long long seed, int team, double share, double power) {
  Table armies;
  const int level = 2 + int(4 * share);
  for (int i = 0; i < kTroopKinds; ++i) {
    const int type = 4 + (chosen(seed, team, kTroopTypes) + i) % kTroopTypes;
    const int id = type * 100 + level;
    const double each = armyltCtrl::armyAttr(id, "power").num(1);
    armies.set(std::to_string(id),
               Table{{"id", id}, {"num", std::max(1.0, std::floor(power / kTroopKinds / each))}});
  }
  return armies;
}

Table presentOf(const Table& armies) {
  Table present;
  for (const Table::Entry& e : armies) {
    const double num = std::min(e.value["num"].num(), arenaRead::soldiers(e.value["id"]));
    if (num > 0) present.set(e.key, Table{{"id", e.value["id"]}, {"num", num}});
  }
  return present;
}

double priceAt(const char* list, int place, double beyond) {
  const Table prices = arena.rows()[list].table();
  return place < prices.size() ? prices[place + 1].num() : beyond;
}

}  // namespace

// ---- opponents

int arenaRead::lastRank() { return arena.rows()["ranks"].integer(); }

int arenaRead::getUnLockRank(int team) { return arena.rows()["unlockRank"][team].integer(); }

// Strength falls evenly from the first rank to the last, and to almost nothing over the last
// `kBeginners` ranks: players there have only just started, like those who enter the arena for the
// first time.
double arenaRead::strengthAt(int rank) {
  constexpr double kBeginners = 40;
  const int place = std::clamp(rank, 1, lastRank());
  const double fallen = double(place - 1) / std::max(1, lastRank() - 1);
  return (1 - (1 - kLastShare) * fallen) * std::min(1.0, (lastRank() + 1 - place) / kBeginners);
}

arenaTeamBoard arenaRead::defenceAt(int rank, long long seed) {
  const double share = strengthAt(rank), power = powerAt(share);
  arenaTeamBoard board;
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i) {
    if (getUnLockRank(i) && rank > getUnLockRank(i)) continue;
    arenaTeam team;
    team.heros(heroesOf(seed, i, share));
    team.armies(armiesOf(seed, i, share, power * (1.1 - 0.1 * i)));
    team.power(calcTeamPower(team));
    board.team(i, team);
  }
  return board;
}

arenaTeam arenaRead::ownTeam(const Table& kept) {
  arenaTeam team;
  if (kept.isEmpty()) return team;
  Table heroes;
  for (const Table::Entry& e : kept["heros"].table())
    if (auto hero = module<heroCtrl>().getHero(e.value))
      heroes.set(e.key.text(), hero->table.deepCopy());
  team.armies(kept["armies"].table().deepCopy());
  team.heros(heroes);
  return team;
}

double arenaRead::soldiers(ArmyId armyId) {
  const armyCtrl& own = module<armyCtrl>();
  return own.getArmyCount(armyId, gArmyOpType::all) -
         own.getArmyCount(armyId, gArmyOpType::wounded);
}

arenaTeamBoard arenaRead::withPresent(const arenaTeamBoard& kept) {
  arenaTeamBoard board = kept.table.copy();
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i) {
    if (board.team(i).isEmpty()) continue;
    arenaTeam team = board.team(i).table.copy();
    const Table present = presentOf(team.armies());
    if (present.isEmpty())
      team = arenaTeam();  // a team without soldiers would only lose
    else
      team.armies(present);
    board.team(i, team);
  }
  return board;
}

Table arenaRead::asChosen(const Table& teams, const Table& kept) {
  Table all = kept.deepCopy(), gone;
  for (const Table::Entry& team : teams)
    for (const Table::Entry& hero : team.value["heros"].table()) gone.setById(hero.value, true);
  for (const Table::Entry& team : all) {
    Table heroes = team.value["heros"].table();
    for (const Table::Entry& hero : heroes.copy())
      if (gone.byId(hero.value).isTrue()) heroes.set(hero.key, {});
  }
  for (const Table::Entry& sent : teams) {
    Table team = sent.value.table().deepCopy();
    if (team.isEmpty()) {
      const Table before = kept.byId(sent.key)["armies"].table();
      // The team was sent empty because its soldiers aren't available now: the saved team stays.
      if (!before.isEmpty() && presentOf(before).isEmpty()) continue;
    } else {
      // A team sent unchanged keeps its saved soldiers, even if it has moved to another slot.
      for (const Table::Entry& old : kept)
        if (old.value["heros"].table().hasSameContent(team["heros"].table()) &&
            presentOf(old.value["armies"].table()).hasSameContent(team["armies"].table()))
          team.set("armies", old.value["armies"].table().deepCopy());
    }
    all.set(sent.key, team);
  }
  return all;
}

arenaPlayerRow arenaRead::getNpcInfo(const Value& index) {
  const int at = index.integer();
  const Table names = arena.rows()["robots"].table();
  if (at < 1 || at > lastRank() || names.isEmpty()) return {};
  // Names repeat further down the ranking; a repeated one is followed by a number.
  const int turn = (at - 1) / names.size();
  arenaPlayerRow row = Table{{"isNpc", true}, {"index", at}, {"imageId", 1 + at * 7 % 12}};
  row.nickName(names[(at - 1) % names.size() + 1].text() +
               (turn ? " " + std::to_string(turn + 1) : ""));
  row.fight(defenceAt(at, at));
  row.power(calcFightDataPower(row.fight()));
  return row;
}

arenaPlayerRow arenaRead::buildNpcInfoData(const arenaPlayerRow& info) {
  arenaPlayerRow row = getNpcInfo(info.index());
  return row.table.isEmpty() ? info : row;
}

// ---- fights

bool arenaRead::checkIsEnemyAttack(const arenaBattleRecord& record) {
  const arenaPlayerRow attacker = record.attack().info();
  return attacker.isNpc() || attacker.uid() != ownUid();
}

std::string arenaRead::calcRankChangeNum(int afterRank, int beforRank) {
  // An unranked player counts as one place below the last rank.
  auto place = [](int rank) { return rank > 0 ? rank : lastRank() + 1; };
  return thousandsText(std::abs(place(afterRank) - place(beforRank)));
}

double arenaRead::calcTeamArmyNum(const arenaTeam& team) {
  double count = 0;
  for (const Table::Entry& e : team.armies()) count += e.value["num"].num();
  return count;
}

double arenaRead::calcTeamPower(const arenaTeam& team) {
  double power = 0;
  for (const Table::Entry& e : team.armies())
    power += e.value["num"].num() * armyltCtrl::armyAttr(e.value["id"], "power").num();
  for (int place = 1; place <= kHeroes; ++place)
    if (team.hero(place).isTable()) power += Hero(team.hero(place)).getCombat();
  return std::floor(power);
}

double arenaRead::calcFightDataPower(const arenaTeamBoard& board) {
  double power = 0;
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i) power += calcTeamPower(board.team(i));
  return power;
}

std::optional<double> arenaRead::getFightPrice(int bought) {
  const double price = priceAt("fightPrice", bought, -1);
  return price < 0 ? std::nullopt : std::optional(price);
}

// Returns only the rewards meant for the player's castle level.
Table arenaRead::getFightReward(bool isWin) {
  const int castleLv = playerCity().getCastleLv();
  Table rewards;
  for (const Value& reward : arena.rows()[isWin ? "winReward" : "loseReward"].table().values())
    if (castleLv >= reward["castleLv"].num() &&
        castleLv < reward["belowCastleLv"].num(castleLv + 1))
      rewards.push(Table{{"itemID", reward["itemID"]}, {"num", reward["num"]}});
  return rewards;
}

// ---- rewards of the ranks

List<arenaRead::RankReward> arenaRead::getRankRewardList() {
  return arena.rows()["rankReward"].table().deepCopy();
}

Value arenaRead::getRankReward(int rank) {
  for (const RankReward& band : getRankRewardList())
    if (rank >= band.rank()[1].num() && rank <= band.rank()[2].num()) return band.reward();
  return {};
}

Table arenaRead::rewardStage() { return arena.rows()["rewardStage"].table().copy(); }

double arenaRead::stageEnd(double time) {
  const double tomorrow = serviceFunctions::getTomorrowZeroHourUTC(time);
  for (const Value& hour : rewardStage().values())
    if (double end = tomorrow - kDay + hour.num() * 3600; end > time) return end;
  return tomorrow;
}

// ---- shop

int arenaRead::scoreId() { return arena.rows()["scoreId"].integer(); }
List<arenaGoods> arenaRead::staticGoods() { return arena.rows()["staticGoods"].table().deepCopy(); }
List<arenaGoods> arenaRead::randomGoods() { return arena.rows()["randomGoods"].table().deepCopy(); }
int arenaRead::shopRefreshNum() { return arena.rows()["shopRefreshPrice"].table().size(); }
double arenaRead::getRefreshShopPrice(int used) {
  // Refreshes beyond the last listed price cost the same as the last one.
  return priceAt("shopRefreshPrice", std::min(used, shopRefreshNum() - 1), 0);
}

// ---- questions that the player has muted

void arenaRead::setNoMoreTipConfig(std::string_view key) {
  VornDConfigSet(key, serviceFunctions::systemTime(), {.byUID = true});
}

bool arenaRead::isNoMoreTipToday(std::string_view key) {
  const double time = VornDConfigGet(key, {.byUID = true}).num();
  return time > 0 && serviceFunctions::isSameDayByServerTimeZone(time);
}
