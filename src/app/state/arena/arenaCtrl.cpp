#include "app/state/arena/arenaCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/activities/taskCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/base/configTable.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/base/putOff.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "engine/system/digest.h"

PLAYER_MODULE(arenaCtrl);
MODULE_OPERATION(arenaCtrl, getReportDetail);
MODULE_OPERATION(arenaCtrl, setLookReportInfo);

namespace {

const ConfigTable tasks("task");

const FeatureEntry<ActivityRewards> rewards(
    {gActivityTimeActivityID::ARENA_ACTIVITY,
     [] { return module<arenaCtrl>().isUnceiveRankTaskRewardNum(); }});

constexpr int kOpponents = 5, kRecords = 30, kRandomGoods = 6;
constexpr double kAnswerTime = 30;  // seconds until a request has got lost
constexpr double kListPause = 10;   // seconds between two requests for new opponents
constexpr double kDay = 24 * 3600;

double constant(const char* key) { return constantRead::getValueByKey(key).num(); }

// When the next stage ends.
double nextStage(double now) {
  const double tomorrow = serviceFunctions::getTomorrowZeroHourUTC(now);
  for (const Value& hour : arenaRead::rewardStage().values())
    if (double end = tomorrow - kDay + hour.num() * 3600; end > now) return end;
  return tomorrow;
}

// What the player's soldiers of each type in the team have besides their own strength.
Table ownAdditions(const arenaTeam& team) {
  Table heroes;
  for (const Table::Entry& e : team.heros()) heroes.set(e.key, e.value["id"]);
  return armyAdditions::ofArmy(team.armies(), heroes);
}

// The heroes' records in the place of their ids.
arenaTeam teamOf(const Table& kept) {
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

}  // namespace

arenaCtrl::arenaCtrl() : ownUid_(::ownUid()), state_(realm("arena")) {
  ladder_.resize(std::size_t(arenaRead::lastRank()));
  for (std::size_t i = 0; i < ladder_.size(); ++i) ladder_[i] = -Place(i) - 1;
  for (const Table::Entry& e : state_["lords"].table())
    put(int(parseNumber(e.key.text()).value_or(0)), Place(e.value.num()));
  put(state_["rank"].integer(), ownUid_);
  if (getRandomGoods().size() == 0) drawGoods();

  const Table earlier = state_["earlier"].table();
  state_.set("records", Table());
  for (const Value& row : earlier.values()) foughtEarlier(row.table());

  VornDAddMessage(this, "MESSAGE_COMMON_ACTIVITY_TASK_REWARD_GETBACK", [this](const Table& m) {
    if (state_["tasks"].table().isEmpty() || !m["data"].isTable()) return;
    announce("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH",
             {{"eventID", gActivityTimeActivityID::ARENA_ACTIVITY}});
  });
  // Also while the arena is open: fights that are bought after midnight are those of the new day.
  VornDAddMessage(this, "MESSAGE_GLOBAL_ZERO_REFRESH", [this](const Table&) {
    if (isDataDirty()) renewDay();
  });
  stageTime_ = nextStage(serviceFunctions::systemTime());
  timer_ = Scheduler::main().every(1, [this](double) { follow(); });
}

arenaCtrl::~arenaCtrl() {
  Scheduler::main().cancel(timer_);
  VornDRemoveMessageByTarget(this);
}

// At the end of each stage everybody earns what his rank is worth.
void arenaCtrl::follow() {
  const double now = serviceFunctions::systemTime();
  if (now < stageTime_) return;
  stageTime_ = nextStage(now);
  const Value reward = arenaRead::getRankReward(getCurRank());
  if (!reward.isTable()) return;
  Table waiting = getStageRankReward();
  const std::string id = reward[1].text();
  waiting.set(id, waiting[id].num() + reward[2].num());
  state_.set("stageReward", waiting);
  announce("MESSAGE_UI_ARENA_STAGE_RANK");
}

// ---- the ranking

arenaCtrl::Place arenaCtrl::at(int rank) const {
  return rank >= 1 && rank <= int(ladder_.size()) ? ladder_[std::size_t(rank - 1)] : 0;
}

int arenaCtrl::rankOf(Place who) const {
  const auto found = std::ranges::find(ladder_, who);
  return found == ladder_.end() ? 0 : int(found - ladder_.begin()) + 1;
}

void arenaCtrl::put(int rank, Place who) {
  if (at(rank)) ladder_[std::size_t(rank - 1)] = who;
}

arenaPlayerRow arenaCtrl::rowOf(Place who, int rank) const {
  if (who == ownUid_) return ownRow();
  // Of a robot everybody knows the rest.
  if (who < 0) return Table{{"isNpc", true}, {"index", -who}, {"rank", rank}};
  arenaPlayerRow row;
  if (auto lord = module<realmWorld>().lord(who)) {
    row.table.merge(lord->uinfo().table);
    row.abbr(lord->uinfo().allianceAbbr());
  }
  row.uid(who);
  row.rank(rank);
  row.fight(arenaRead::defenceAt(rank, who));
  row.power(arenaRead::calcFightDataPower(row.fight()));
  return row;
}

arenaPlayerRow arenaCtrl::ownRow() const {
  const LordInfo info = module<lordInfoCtrl>().getLordInfo();
  arenaPlayerRow row = info.base().table.copy();
  row.table.set("iconID", info.base().imageId());
  row.abbr(info.abbr());
  row.rank(getCurRank());
  arenaTeamBoard board = getDefendData();
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
    if (arenaTeam team = board.team(i); !team.isEmpty()) team.power(arenaRead::calcTeamPower(team));
  row.fight(board);
  row.power(getCurPower());
  return row;
}

double arenaCtrl::getCurPower() const { return arenaRead::calcFightDataPower(getDefendData()); }

std::string arenaCtrl::getRankHtmlStr(std::optional<int> rank) const {
  const int shown = rank.value_or(getCurRank());
  if (shown <= 0) return i18n("common_text_827");
  return VornDWrapHtmlTagByStyle(thousandsText(shown), inColor("#ffb648"));
}

// ---- teams

std::optional<int> arenaCtrl::getUnLockRank(int index) const {
  const int rank = arenaRead::getUnLockRank(index);
  return rank ? std::optional(rank) : std::nullopt;
}

arenaTeamBoard arenaCtrl::getDefendData() const {
  arenaTeamBoard board;
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i) {
    const auto needed = getUnLockRank(i);
    const int best = getHistoryMaxRank();
    if (needed && (best <= 0 || best > *needed)) continue;
    board.team(i, teamOf(state_["defend"].table().byId(i).table()));
  }
  return board;
}

arenaTeamBoard arenaCtrl::getFightData() const {
  arenaTeamBoard board;
  const Table kept = state_["fight"].table();
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
    if (kept.byId(i).isTable()) board.team(i, teamOf(kept.byId(i).table()));
  return board;
}

bool arenaCtrl::isWaitConfigArmy() const {
  const arenaTeamBoard board = getDefendData();
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
    if (board.isOpen(i) && board.team(i).isEmpty()) return true;
  return false;
}

arenaCtrl::Lineup arenaCtrl::lineup(const Table& teams, const arenaTeamBoard& slots) const {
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
      if (!module<heroCtrl>().getHero(e.value)) return {gErrDef::Err_HERO_NOT_HAVE, {}};
      if (used.byId(e.value).isTrue()) return {gErrDef::Err_ILLEGAL_PARAMS, {}};
      used.setById(e.value, true);
      heroIds.push(e.value);
    }
    double count = 0;
    for (const Table::Entry& e : sent["armies"].table()) {
      const double num = e.value["num"].num();
      if (num <= 0 || num > playerGoods::count(e.value["id"]))
        return {gErrDef::Err_SET_COMPILE_EXPARMY_OVER, {}};
      count += num;
    }
    if (count > buildLogic::getExpArmyCount(heroIds).total)
      return {gErrDef::Err_SET_COMPILE_EXPARMY_OVER, {}};
    line.board.team(i, teamOf(sent.table()));
  }
  if (!line.board.hasTeam()) line.error = gErrDef::Err_ILLEGAL_PARAMS;
  return line;
}

Request arenaCtrl::reqSaveDefend(const Table& defence) {
  return putOff("arenaCtrl.reqSaveDefend", std::tie(defence), [this](const Table& defence) {
    const Table teams = defence["teams"].table();
    const Lineup line = lineup(teams, getDefendData());
    if (line.error != gErrDef::Err_None) return deny(line.error);
    state_.set("defend", teams.deepCopy());
    replyData({});
    announce("MESSAGE_UI_ARENA_UPDATE_DEFEND");
  });
}

void arenaCtrl::setNewcomer() {
  if (const int rank = getCurRank()) put(rank, -rank);
  offer_.clear();
  state_.set("bestRank", 0);
  for (const char* kept : {"records", "defend", "fight", "stageReward"}) state_.set(kept, Table());
}

// ---- the day's counters

bool arenaCtrl::isDataDirty() const {
  return !serviceFunctions::isSameDayByServerTimeZone(state_["day"].num());
}

void arenaCtrl::renewDay() {
  state_.set("day", serviceFunctions::systemTime());
  for (const char* counter : {"fights", "boughtFights", "paidFights", "shopRefreshes"})
    state_.set(counter, 0);
  state_.set("boughtGoods", Table());
  drawGoods();
  announce("MESSAGE_UI_ARENA_ZERO_REFRESH");
}

Request arenaCtrl::reqNewDay() {
  return putOff("arenaCtrl.reqNewDay", [this] {
    if (isDataDirty()) renewDay();
    replyData({});
  });
}

arenaCtrl::FightCount arenaCtrl::getSubFightCount() const {
  const int perDay = int(constant("TRIAL_CHALLENGE_NUM"));
  const int left = perDay + state_["boughtFights"].integer() - state_["fights"].integer();
  return {std::max(0, left), perDay};
}

arenaCtrl::FightPrice arenaCtrl::getBuyFightNumGold() const {
  const auto price = arenaRead::getFightPrice(state_["boughtFights"].integer());
  return {price.has_value(), price.value_or(0)};
}

int arenaCtrl::getSubRewardCount() const {
  return std::max(0, int(constant("TRIAL_REWARD_NUM")) - state_["paidFights"].integer());
}

Request arenaCtrl::reqBuyFightNum() {
  return putOff("arenaCtrl.reqBuyFightNum", [this] {
    const FightPrice price = getBuyFightNumGold();
    if (!price.canBuy) return refuse(gErrDef::Err_LIMIT_USE_TIMES);
    if (!playerGoods::pay(gIDDef::GOLD, price.gold)) return refuse(gErrDef::Err_GOLD_NOT_REACH);
    state_.set("boughtFights", state_["boughtFights"].num() + 1);
    replyData({});
  });
}

// ---- opponents

std::optional<double> arenaCtrl::getRefreshDownTime() const {
  const double left = listTime_ + kListPause - serviceFunctions::systemTime();
  return left > 0 ? std::optional(std::ceil(left)) : std::nullopt;
}

// Mostly players who stand above, the better the further; one of them below.
void arenaCtrl::drawOpponents() {
  const int own = getCurRank() ? getCurRank() : int(ladder_.size()) + 1;
  offer_.clear();
  auto offer = [&](double rank) {
    int chosen = std::clamp(int(rank), 1, int(ladder_.size()));
    while (chosen == own || std::ranges::count(offer_, chosen)) ++chosen;
    if (at(chosen)) offer_.push_back(chosen);
  };
  for (int i = 0; i < kOpponents - 1; ++i)
    offer(own * (0.6 + 0.1 * i) - Random::whole(0, own / 20));
  offer(own + Random::whole(1, 5));
}

Request arenaCtrl::reqFightList(bool isNew) {
  return putOff("arenaCtrl.reqFightList", std::tie(isNew), [this](bool isNew) {
    if (isNew && getRefreshDownTime()) return deny(gErrDef::Err_CONDITION_NOT_REACH);
    if (isNew) listTime_ = serviceFunctions::systemTime();
    if (isNew || offer_.empty()) drawOpponents();
    Table rows;
    for (int rank : offer_) rows.push(rowOf(at(rank), rank));
    replyData({{"fightList", rows}});
  });
}

Tab arenaCtrl::tabReqFightList(bool isNew) {
  return {{"s1",
           [this, isNew](Context& c) {
             c.call(g_t::select(Tab(tabRequest(&arenaCtrl::reqFightList, isNew)), kAnswerTime),
                    "s2", {"", "reply"});
           }},
          {"s3", [](Context& c) {
             if (c.v["reply"]["err"] == gErrDef::Err_None) c.output({c.v["reply"]});
           }}};
}

Request arenaCtrl::reqArenaOpen(int firstRank, int count) {
  return putOff(
      "arenaCtrl.reqArenaOpen", std::tie(firstRank, count), [this](int firstRank, int count) {
        Table rows, data;
        for (int rank = std::max(1, firstRank); rank < firstRank + count && at(rank); ++rank) {
          rows.push(rowOf(at(rank), rank));
          if (at(rank) == ownUid_) data.set("rank", rank);
        }
        data.set("topList", rows);
        replyData(data);
      });
}

// ---- fights

// The first team of each side meets the first of the other, and so on. A team that finds nobody
// wins without a fight. If neither side is ahead, the defender has held his ground.
arenaBattleRecord arenaCtrl::fight(const arenaPlayerRow& attacker, const arenaPlayerRow& defender) {
  auto filled = [](const arenaTeamBoard& board) {
    std::vector<int> teams;
    for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
      if (!board.team(i).isEmpty()) teams.push_back(i);
    return teams;
  };
  auto heroes = [](const arenaTeamBoard& board) {
    Table all;
    for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
      if (!board.team(i).isEmpty()) all.set(std::to_string(i), board.team(i).heros().deepCopy());
    return all;
  };
  auto fighter = [this](const arenaPlayerRow& row, int team) {
    Table info = row.table.copy();
    info.set("fight", {});
    const arenaTeam own = row.fight().team(team);
    Fighter fighter =
        Table{{"info", info}, {"armies", own.armies().deepCopy()}, {"heros", own.heros()}};
    if (row.uid() == ownUid_) fighter.additions(ownAdditions(own));
    return fighter;
  };
  const std::vector<int> attack = filled(attacker.fight()), defend = filled(defender.fight());
  int ahead = int(attack.size()) - int(defend.size());
  List<arenaRoundReport> rounds;
  for (std::size_t i = 0; i < std::min(attack.size(), defend.size()); ++i) {
    const FoughtBattle fought = module<mailMgr>().fight(
        fighter(attacker, attack[i]), fighter(defender, defend[i]), gMailType::ARENA_BATTLE);
    ahead += fought.isAttackWin() ? 1 : -1;
    left_.set(fought.recordKey(),
              Table{{"attack", fought.attackLeft()}, {"defend", fought.defendLeft()}});
    arenaRoundReport round = fought.table.copy();
    round.atkIndex(attack[i]);
    round.defendIndex(defend[i]);
    rounds.push(round);
  }
  arenaBriefReports reports;
  reports.attackHeros(heroes(attacker.fight()));
  reports.defendHeros(heroes(defender.fight()));
  reports.data(rounds);

  auto side = [](const arenaPlayerRow& row) {
    arenaPlayerRow info = row.table.copy();
    info.table.set("fight", {});
    return arenaSide(Table{{"info", info}, {"beforRank", row.rank()}, {"afterRank", row.rank()}});
  };
  arenaBattleRecord record;
  record.battleTime(serviceFunctions::systemTime());
  record.isWin(ahead > 0);
  record.attack(side(attacker));
  record.defend(side(defender));
  record.briefReports(reports);
  // The winner takes the better of the two ranks.
  const int own = attacker.rank(), other = defender.rank();
  if (ahead > 0 && (own <= 0 || own > other)) {
    record.attack().afterRank(other);
    record.defend().afterRank(own);
  }
  return record;
}

void arenaCtrl::keep(const arenaBattleRecord& record) {
  Table records = state_["records"].table();
  records.push(record);
  if (records.size() > kRecords) records.remove(1);
}

// A fight from before the login: {time, rank, other, otherRank, isDefence}.
void arenaCtrl::foughtEarlier(const Table& row) {
  arenaPlayerRow own = ownRow(),
                 other = rowOf(Place(row["other"].num()), row["otherRank"].integer());
  if (other.isNpc()) other = arenaRead::getNpcInfo(other.index());
  own.rank(row["rank"].integer());
  other.rank(row["otherRank"].integer());
  const bool isDefence = row["isDefence"].isTrue();
  if (!isDefence) own.fight(getFightData());
  own.power(arenaRead::calcFightDataPower(own.fight()));
  arenaBattleRecord record = isDefence ? fight(other, own) : fight(own, other);
  record.battleTime(row["time"].num());
  for (const arenaRoundReport& round : record.briefReports().data()) {
    Mail::Property report = module<mailMgr>().query(round.mailId())->property();
    report.time(row["time"].num());
    report.isRead(true);
  }
  keep(record);
}

Request arenaCtrl::reqFight(const Table& sent) {
  return putOff("arenaCtrl.reqFight", std::tie(sent), [this](const Table& sent) {
    if (isDataDirty()) renewDay();
    const int rank = sent["rank"].integer();
    const Place other = at(rank);
    if (!other || other == ownUid_ || std::max<Place>(other, 0) != Place(sent["uid"].num()))
      return deny(gErrDef::Err_LOCAL_ARENA_FIGHT_PLAYER_CHANGE);
    if (getSubFightCount().left <= 0) return refuse(gErrDef::Err_LIMIT_USE_TIMES);
    arenaPlayerRow defender = rowOf(other, rank);
    if (defender.isNpc()) defender = arenaRead::getNpcInfo(defender.index());
    defender.rank(rank);
    const Lineup line = lineup(sent["teams"].table(), defender.fight());
    if (line.error != gErrDef::Err_None) return deny(line.error);

    // A third team that this opponent doesn't meet waits for the next one.
    Table kept = state_["fight"].table().copy();
    kept.merge(sent["teams"].table().deepCopy());
    state_.set("fight", kept);
    arenaPlayerRow attacker = ownRow();
    attacker.fight(line.board);
    attacker.power(arenaRead::calcFightDataPower(line.board));
    const arenaBattleRecord record = fight(attacker, defender);
    keep(record);

    Table rewards;
    if (getSubRewardCount() > 0) {
      rewards = arenaRead::getFightReward(record.isWin());
      for (const Value& reward : rewards.values())
        playerGoods::gain(reward["itemID"], reward["num"].num());
      state_.set("paidFights", state_["paidFights"].num() + 1);
    }
    state_.set("fights", state_["fights"].num() + 1);
    tellDeed(PlayerDeed::Duel);
    const int before = getCurRank();
    if (record.attack().afterRank() != before) changeRank(rank, other);
    replyData({{"result", record.table.deepCopy()},
               {"isWin", record.isWin()},
               {"rewards", rewards},
               {"redis", record.redis()}});
    announce("MESSAGE_UI_ARENA_FIGHT_RESULT");
    if (getCurRank() != before) announce("MESSAGE_UI_ARENA_RANK_CHANGE", {{"oldRank", before}});
    if (!rewards.isEmpty()) announce("MESSAGE_UI_ARENA_NOTIFY_COIN");
  });
}

void arenaCtrl::changeRank(int rank, Place loser) {
  put(getCurRank(), loser);
  put(rank, ownUid_);
  offer_.clear();
  if (getHistoryMaxRank() <= 0 || rank < getHistoryMaxRank()) state_.set("bestRank", rank);
  advanceTasks();
}

Request arenaCtrl::reqGetBattleRecord() {
  return putOff("arenaCtrl.reqGetBattleRecord", [this] {
    replyData({{"recordList", getRecords()}});
  });
}

Mail arenaCtrl::processMailInfo(const Mail& mail, bool isRedis) const {
  Mail prepared = mail.table.copy();
  prepared.table.set("isRedis", isRedis);
  return prepared;
}

Table arenaCtrl::getReportDetail(const Value& reportKey) const {
  return left_[reportKey.text()].table();
}

// ---- rewards

void arenaCtrl::advanceTasks() {
  for (const Value& id : state_["tasks"].table().values()) {
    auto task = module<taskCtrl>().getTaskCellByDynamicId(id);
    // Its target is a rank; it is reached at once or not at all.
    if (task && getHistoryMaxRank() <= tasks.value(task->taskId(), "num").num())
      module<taskCtrl>().advance(id, task->target());
  }
  announce("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH",
           {{"eventID", gActivityTimeActivityID::ARENA_ACTIVITY}});
}

Table arenaCtrl::getSortedTaskData() const {
  std::vector<Table> tasks;
  for (const Value& id : state_["tasks"].table().values())
    if (auto task = module<taskCtrl>().getTaskCellByDynamicId(id))
      tasks.push_back({{"id", task->taskId()}, {"status", task->status()}, {"dynamicId", id}});
  std::ranges::stable_sort(tasks, {}, [](const Table& task) {
    const int status = task["status"].integer();
    return status == gTaskStatus::COMPLETE ? 0 : status == gTaskStatus::REWARD ? 2 : 1;
  });
  return Table::listOf(tasks);
}

int arenaCtrl::countTasks(int status) const {
  const Table tasks = getSortedTaskData();
  return int(std::ranges::count_if(tasks.values(),
                                   [&](const Value& task) { return task["status"] == status; }));
}

Request arenaCtrl::reqGetStageRank() {
  return putOff("arenaCtrl.reqGetStageRank", [this] {
    const Table waiting = getStageRankReward();
    if (waiting.isEmpty()) return deny(gErrDef::Err_CONDITION_NOT_REACH);
    Table rewards;
    for (const Table::Entry& e : waiting) {
      const double id = parseNumber(e.key.text()).value_or(0);
      playerGoods::gain(id, e.value.num());
      rewards.push(Table{{"id", id}, {"count", e.value}});
    }
    state_.set("stageReward", Table());
    replyData({{"rewards", rewards}});
    announce("MESSAGE_UI_ARENA_STAGE_RANK");
    announce("MESSAGE_UI_ARENA_NOTIFY_COIN");
  });
}

// ---- shop

double arenaCtrl::getArenaCoin() const { return playerGoods::count(arenaRead::scoreId()); }

void arenaCtrl::drawGoods() {
  std::vector<arenaGoods> pool;
  for (const arenaGoods& goods : arenaRead::randomGoods()) pool.push_back(goods);
  List<arenaGoods> drawn;
  while (!pool.empty() && drawn.size() < kRandomGoods) {
    const auto chosen = pool.begin() + Random::whole(0, (long long)pool.size() - 1);
    chosen->index(drawn.size() + 1);
    chosen->buyNum(0);
    drawn.push(*chosen);
    pool.erase(chosen);
  }
  state_.set("randomGoods", drawn);
  state_.set("goodsTime", serviceFunctions::systemTime());
}

std::optional<int> arenaCtrl::getGoodsBuyNum(const Value& shopId) const {
  const Value bought = state_["boughtGoods"].table().byId(shopId);
  return bought.isNothing() ? std::nullopt : std::optional(bought.integer());
}

int arenaCtrl::getGoodsIndex(const Value& shopId) const {
  int index = 0;
  for (const arenaGoods& goods : arenaRead::staticGoods())
    if (++index; goods.shopId() == shopId.num()) return index;
  return 0;
}

bool arenaCtrl::isShopRedPoint() const {
  const double seen = VornDConfigGet("Game:arenaShopView:redPoint~integer", {.byUID = true}).num();
  return state_["goodsTime"].num() > seen;
}

Request arenaCtrl::reqBuyGood(int index, int shopId, int count) {
  return putOff("arenaCtrl.reqBuyGood", std::tie(index, shopId, count),
                [this](int index, int shopId, int count) {
                  auto buy = [&](const arenaGoods& goods, int bought) {
                    if (count < 1 || (goods.limit() > 0 && bought + count > goods.limit()))
                      return gErrDef::Err_CONDITION_NOT_REACH;
                    if (!playerGoods::pay(arenaRead::scoreId(), goods.value()[2].num() * count))
                      return gErrDef::Err_RESOUCH_NOT_REACH;
                    playerGoods::gain(goods.item()[1], goods.item()[2].num() * count);
                    return gErrDef::Err_None;
                  };
                  auto finish = [&](std::string_view error) {
                    if (error != gErrDef::Err_None) return refuse(error);
                    replyData({});
                    announce("MESSAGE_UI_ARENA_NOTIFY_COIN");
                  };
                  if (const int place = getGoodsIndex(shopId)) {
                    const int bought = getGoodsBuyNum(shopId).value_or(0);
                    const std::string_view error = buy(arenaRead::staticGoods()[place], bought);
                    if (error == gErrDef::Err_None)
                      state_["boughtGoods"].table().setById(std::to_string(shopId), bought + count);
                    return finish(error);
                  }
                  arenaGoods goods = List<arenaGoods>(state_["randomGoods"].table())[index];
                  if (goods.shopId() != shopId) return refuse(gErrDef::Err_ILLEGAL_PARAMS);
                  const std::string_view error = buy(goods, goods.buyNum());
                  if (error == gErrDef::Err_None) goods.buyNum(goods.buyNum() + count);
                  finish(error);
                });
}

Request arenaCtrl::reqRefreshGood() {
  return putOff("arenaCtrl.reqRefreshGood", [this] {
    const int used = getShopRefreshNum();
    if (used >= arenaRead::shopRefreshNum()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    if (!playerGoods::pay(gIDDef::GOLD, arenaRead::getRefreshShopPrice(used)))
      return refuse(gErrDef::Err_GOLD_NOT_REACH);
    drawGoods();
    state_.set("shopRefreshes", used + 1);
    replyData({});
  });
}
