// The conquest war between two kingdoms: who has fought how well, and who is reported.
#include <algorithm>
#include <cmath>
#include <vector>

#include "app/constdef/world/conquestWarDef.h"
#include "app/realm/base/rule.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "engine/system/digest.h"

namespace {

constexpr int kRankingPage = 20;

Table war() { return records("conquestWar"); }

// ---- the war's points

constexpr double kFighting = 4 * 3600;
constexpr int kLeast = 80, kMost = 120;  // of what was usual before, in percent

void forAllScores(const Fn<void(Table holder, const char* score)>& act) {
  for (const Table::Entry& kingdom : war()["matchKingdomInfo"].table())
    act(kingdom.value.table(), "kingdomScore");
  for (const Value& lord : war()["scores"].table().values()) act(lord.table(), "score");
}

// A war begins without points, and with all chests to be earned.
void beginPoints() {
  forAllScores([](Table holder, const char* score) {
    if (!holder.has("usual")) holder.set("usual", holder[score]);
    holder.set("goal", std::floor(holder["usual"].num() * Random::whole(kLeast, kMost) / 100));
    holder.set(score, 0);
  });
  for (const char* info : {"personStageInfo", "allianceStageInfo"})
    for (const Table::Entry& stage : war()["stages"][info].table())
      stage.value.table().set("receiveStatus", 0);
}

// They grow as long as it is fought.
void addPoints(double now) {
  const double left = std::max(0.0, war()["stateEndTime"].num() - now);
  const double share = std::clamp(1 - left / kFighting, 0.0, 1.0);
  forAllScores([share](Table holder, const char* score) {
    if (holder.has("goal")) holder.set(score, std::floor(holder["goal"].num() * share));
  });
}

const FeatureEntry<Clockwork> states({[](double, double now) {
  const conquestWarCtrl& ctrl = module<conquestWarCtrl>();
  auto isFought = [&] { return ctrl.getConquestWarState() == gConquestWarState::OPENING; };
  while (ctrl.getConquestWarState() != gConquestWarState::LOCK &&
         war()["stateEndTime"].num() <= now) {
    if (isFought()) addPoints(now);
    module<conquestWarCtrl>().advance();
    if (isFought()) beginPoints();
  }
  if (isFought()) addPoints(now);
}});

// ---- the ranking

// The player's place in a ranking; 0 for who didn't fight.
int ownPlace(const Table& ranking) {
  const double own = module<realmWorld>().own().minfo().uid();
  for (int i = 1; i <= ranking.size(); ++i)
    if (ranking[i]["uid"].num() == own) return i;
  return 0;
}

// The scores of those who fought, the best first, with what the lists show of them.
Table ranking() {
  std::vector<Value> scores = war()["scores"].table().values();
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
                       {"kid", entry["kid"].isNothing() ? war()["kid"] : entry["kid"]},
                       {"power", player.totalFc()}});
  }
  return ranking;
}

const Rule look("conquestWarCtrl.getConquestWarInfoReq",
                []() -> Answer { return {"MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH"}; });

const Rule ranks("conquestWarCtrl.getConquestWarRankReq", []() -> Answer {
  const Table list = ranking();
  const int place = ownPlace(list);
  return {"MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_RANKDATA",
          {{"data", Table{{"ranklist", list},
                          {"myrank", place},
                          {"myscore", place ? list[place]["score"] : Value(0)}}}}};
});

const Rule ranksInAlliance("conquestWarCtrl.reqGetRankInAlliance", [](int index) -> Answer {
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
  return {"MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_ALLIANCE_RANKDATA", reply};
});

const Rule history("conquestWarCtrl.reqGetConquestWarBattleResult", []() -> Answer {
  return {"MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_HISTORY",
          {{"data", war()["history"].table().deepCopy()}}};
});

const Rule honours("conquestWarCtrl.getHonorRankReq", []() -> Answer {
  return {"MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_HONOURDATA",
          {{"data", war()["honour"].table().deepCopy()}}};
});

const Rule stages("conquestWarCtrl.reqGetConquestWarStageInfo", []() -> Answer {
  Table stages = war()["stages"].table().deepCopy();
  const Table list = ranking();
  if (const int place = ownPlace(list))
    stages.merge({{"personRank", place}, {"personScore", list[place]["score"]}});
  return {"MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_STAGE", {{"data", stages}}};
});

// Nobody reports himself.
const Rule search("conquestWarCtrl.reqSearch", [](const std::string& text) -> Answer {
  const double own = module<realmWorld>().own().minfo().uid();
  Table found;
  for (const Value& entry : ranking().values()) {
    if (!isNameFound(entry["nickName"].text(), text) || entry["uid"].num() == own) continue;
    Table candidate = entry.table().copy();
    candidate.merge({{"diffScore", entry["score"]},
                     {"isReported", war()["reported"].table().byId(entry["uid"]).isTrue()},
                     {"isBetrayer", false}});
    found.push(candidate);
  }
  return {"MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTLIST", {{"data", found}}};
});

const Rule report("conquestWarCtrl.reqReport", [](long long uid) -> Answer {
  int leftTimes = module<conquestWarCtrl>().reportData()["leftTimes"].integer();
  if (leftTimes < 1) return refusal(gErrDef::Err_LIMIT_USE_TIMES);
  module<conquestWarCtrl>().reportData().set("leftTimes", leftTimes - 1);
  war()["reported"].table().setById(uid, true);
  return {"MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTBACK"};
});

}  // namespace
