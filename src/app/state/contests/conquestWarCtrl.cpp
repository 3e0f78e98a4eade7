#include "app/state/contests/conquestWarCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/cheatGMCtrl.h"
#include "app/state/base/putOff.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(conquestWarCtrl);

namespace {

constexpr int kBetrayalQueue = 100;
constexpr int kRankingPage = 20;

constexpr double kDay = 86400;
constexpr double kStateSeconds = 3 * kDay, kPreparing = kDay, kFighting = 4 * 3600;

int stateAfter(int state) {
  using namespace gConquestWarState;
  switch (state) {
    case WAITING:
      return PREPARE;
    case PREPARE:
      return OPENING;
    case OPENING:
      return FINISH;
    default:
      return WAITING;
  }
}

const FeatureEntry<GmCommand> nextState({"/kgyzzt", [](const std::vector<std::string>&) {
                                           auto& war = module<conquestWarCtrl>();
                                           war.setState(stateAfter(war.getConquestWarState()));
                                         }});
const FeatureEntry<GmCommand> match({"/kgyzpp", [](const std::vector<std::string>&) {
                                       module<conquestWarCtrl>().setState(
                                           gConquestWarState::PREPARE);
                                     }});

// The player's place in a ranking; 0 for who didn't fight.
int ownPlace(const Table& ranking) {
  const double own = module<realmWorld>().own().minfo().uid();
  for (int i = 1; i <= ranking.size(); ++i)
    if (ranking[i]["uid"].num() == own) return i;
  return 0;
}

double left(const Value& time) {
  return std::max(0.0, std::floor(time.num() - serviceFunctions::systemTime()));
}

}  // namespace

conquestWarCtrl::conquestWarCtrl() : war_(realm("conquestWar")) {
  timer_ = Scheduler::main().every(1, [this](double) {
    const int state = getConquestWarState();
    if (state == gConquestWarState::LOCK || getLeftTime() > 0) return;
    setState(stateAfter(state), scoreOf(war_["kid"]) >= scoreOf(war_["matchKid"]));
  });
}

conquestWarCtrl::~conquestWarCtrl() { Scheduler::main().cancel(timer_); }

std::optional<int> conquestWarCtrl::matchKid() const {
  Value kid = war_["matchKid"];
  return kid.isNothing() ? std::nullopt : std::optional(kid.integer());
}
Table conquestWarCtrl::matchKingdomInfo() const { return war_["matchKingdomInfo"].table(); }
Table conquestWarCtrl::endInfo() const { return war_["endInfo"].table(); }
Table conquestWarCtrl::reportData() const { return war_["reportData"].table(); }

int conquestWarCtrl::getConquestWarState() const {
  return war_["state"].integer(gConquestWarState::LOCK);
}
double conquestWarCtrl::getLeftTime() const { return left(war_["stateEndTime"]); }

bool conquestWarCtrl::isPlayerConquestWarMigration() const {
  return allianceDesRead::getPlayerConquestWarMigration();
}

std::optional<double> conquestWarCtrl::getConquestWarWinBuffLefttime() const {
  double time = left(war_["winBuffEndTime"]);
  return time > 0 ? std::optional(time) : std::nullopt;
}

std::optional<Queue> conquestWarCtrl::queryQueue(int queue) const {
  Value betrayal = war_["betrayal"];
  if (queue != kBetrayalQueue || !betrayal.isTable() || Queue(betrayal).getRemainTime() <= 0)
    return {};
  return Queue(betrayal);
}

void conquestWarCtrl::setState(int state, bool isWon) {
  using namespace gConquestWarState;
  const bool isFought = getConquestWarState() == OPENING && state == FINISH;
  const double seconds = state == PREPARE   ? kPreparing
                         : state == OPENING ? kFighting
                                            : kStateSeconds;
  war_.set("state", state);
  war_.set("stateEndTime", serviceFunctions::systemTime() + seconds);
  if (state == NOT_MATCH) war_.set("matchKid", {});
  if (state == PREPARE && !matchKid()) {
    for (const Table::Entry& kingdom : matchKingdomInfo())
      if (kingdom.key.text() != war_["kid"].text())
        war_.set("matchKid", parseNumber(kingdom.key.text()));
  }
  if (state == FINISH) {
    war_.set("isLastBattleWin", isWon);
    if (isWon)
      war_.set("winBuffEndTime", serviceFunctions::systemTime() + CONQUESTWAR_WIN_BUFF_LASTTIME);
    // Only the loser's capital was taken.
    endInfo()["mySelf"].table().set("beOccupy", isWon ? Value() : Value(1));
    endInfo()["enemy"].table().set("beOccupy", isWon ? Value(1) : Value());
  }
  if (isFought) record(isWon);
  announce("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH");
}

double conquestWarCtrl::scoreOf(const Value& kid) const {
  return matchKingdomInfo().byId(kid)["kingdomScore"].num();
}

// The result, the history and the honour board tell of the war that was fought.
void conquestWarCtrl::record(bool isWon) {
  Table war{{"time", serviceFunctions::systemTime()}};
  for (auto [kid, end, side, hasWon] : {std::tuple{war_["kid"], "mySelf", "sk", isWon},
                                        {war_["matchKid"], "enemy", "tk", !isWon}}) {
    const double score = scoreOf(kid);
    endInfo()[end].table().set("score", score);
    war.set(side, Table{{"kname", matchKingdomInfo().byId(kid)["kname"]},
                        {"score", score},
                        {"result", hasWon ? gConquestWarResult::WIN : gConquestWarResult::LOSE}});
    for (const Value& kingdom : war_["honour"].table().values()) {
      if (kingdom["kid"].num() != kid.num()) continue;
      kingdom.table().set("total", kingdom["total"].num() + 1);
      kingdom.table().set("win", kingdom["win"].num() + hasWon);
    }
  }
  war_["history"].table().push(war);
}

void conquestWarCtrl::setBetrayal(double seconds) {
  war_.set("betrayal", Table{{"qtype", kBetrayalQueue},
                             {"totaltime", seconds},
                             {"finishTime", serviceFunctions::systemTime() + seconds}});
  announce("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH");
}

// The scores of those who fought, the best first, with what the lists show of them.
Table conquestWarCtrl::ranking() const {
  std::vector<Value> scores = war_["scores"].table().values();
  std::ranges::stable_sort(
      scores, [](const Value& a, const Value& b) { return a["score"].num() > b["score"].num(); });
  Table ranking;
  for (const Value& entry : scores) {
    auto lord = module<realmWorld>().lord(entry["uid"]);
    if (!lord) continue;
    PlayerInfo player = lord->uinfo();
    ranking.push(Table{{"uid", player.uid()},
                       {"iconID", player.iconID()},
                       {"avatar", player.avatar()},
                       {"avatarFrameId", 0},
                       {"nickName", player.nickName()},
                       {"score", entry["score"]},
                       {"aid", lord->minfo().aid()},
                       {"alliancerank", lord->minfo().rank()},
                       {"abbr", player.allianceAbbr()},
                       {"kid", entry["kid"].isNothing() ? war_["kid"] : entry["kid"]},
                       {"power", player.totalFc()}});
  }
  return ranking;
}

Request conquestWarCtrl::getConquestWarInfoReq() {
  return putOff("conquestWarCtrl.getConquestWarInfoReq",
                [this] { answer("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH"); });
}

Request conquestWarCtrl::getConquestWarRankReq() {
  return putOff("conquestWarCtrl.getConquestWarRankReq", [this] {
    const Table list = ranking();
    const int place = ownPlace(list);
    answer("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_RANKDATA",
           {{"data", Table{{"ranklist", list},
                           {"myrank", place},
                           {"myscore", place ? list[place]["score"] : Value(0)}}}});
  });
}

Request conquestWarCtrl::reqGetRankInAlliance(int index) {
  return putOff("conquestWarCtrl.reqGetRankInAlliance", std::tie(index), [this](int index) {
    Member own = module<realmWorld>().own();
    Table page, reply{{"rankList", page}, {"wget", false}};
    int place = 0;
    for (const Value& entry : ranking().values()) {
      if (entry["aid"].num() != own.minfo().aid()) continue;
      ++place;
      if (entry["uid"].num() == own.minfo().uid())
        reply.set("myInfo", Table{{"rank", place}, {"score", entry["score"]}});
      if (place < index) continue;
      if (page.size() == kRankingPage) {
        reply.set("wget", true);
        break;
      }
      page.push(entry);
    }
    reply.set("idx", std::max(1, index) + page.size());
    answer("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_ALLIANCE_RANKDATA", reply);
  });
}

Request conquestWarCtrl::reqGetConquestWarBattleResult() {
  return putOff("conquestWarCtrl.reqGetConquestWarBattleResult", [this] {
    answer("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_HISTORY",
           {{"data", war_["history"].table().deepCopy()}});
  });
}
Request conquestWarCtrl::getHonorRankReq() {
  return putOff("conquestWarCtrl.getHonorRankReq", [this] {
    answer("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_HONOURDATA",
           {{"data", war_["honour"].table().deepCopy()}});
  });
}
Request conquestWarCtrl::reqGetConquestWarStageInfo() {
  return putOff("conquestWarCtrl.reqGetConquestWarStageInfo", [this] {
    Table stages = war_["stages"].table().deepCopy();
    const Table list = ranking();
    if (const int place = ownPlace(list))
      stages.merge({{"personRank", place}, {"personScore", list[place]["score"]}});
    answer("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_STAGE", {{"data", stages}});
  });
}

// Nobody reports himself.
Request conquestWarCtrl::reqSearch(const std::string& text) {
  return putOff("conquestWarCtrl.reqSearch", std::tie(text), [this](const std::string& text) {
    const double own = module<realmWorld>().own().minfo().uid();
    Table found;
    for (const Value& entry : ranking().values()) {
      if (!isNameFound(entry["nickName"].text(), text) || entry["uid"].num() == own) continue;
      Table candidate = entry.table().copy();
      candidate.merge({{"diffScore", entry["score"]},
                       {"isReported", war_["reported"].table().byId(entry["uid"]).isTrue()},
                       {"isBetrayer", false}});
      found.push(candidate);
    }
    answer("MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTLIST", {{"data", found}});
  });
}

Request conquestWarCtrl::reqReport(const Value& uid) {
  return putOff("conquestWarCtrl.reqReport", std::tie(uid), [this](const Value& uid) {
    int leftTimes = reportData()["leftTimes"].integer();
    if (leftTimes < 1) return refuse(gErrDef::Err_LIMIT_USE_TIMES);
    reportData().set("leftTimes", leftTimes - 1);
    war_["reported"].table().setById(uid, true);
    answer("MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTBACK");
  });
}
