// The conquest war between two kingdoms: scores, rewards, and reports of traitors.
#include <algorithm>
#include <cmath>
#include <map>
#include <vector>

#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/battles/ownBattles.h"
#include "app/realm/contests/prizes.h"
#include "app/realm/world/marchEnd.h"
#include "app/realm/world/marches.h"
#include "app/state/base/passedEnds.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/battles/reportedArmy.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/city/armyLogic.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/contests/conquestWarltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/system/digest.h"

namespace {

constexpr int kRankingPage = 20;
constexpr const char* kName = "activity_name_9001034";  // the war's name in mails

Table war() { return records("conquestWar"); }

// ---- the player's score

// Returns the points for an event. The condition of a row is a resource or a level (4, "10"), or a
// range of levels ("1-3").
double scoreFor(int kind, int which) {
  for (const Value& row : conquestWarltCtrl::getConquestWarScoreConf(kind).values()) {
    const std::string range = row["condition"].text();
    const std::size_t dash = range.find('-');
    const double first = parseNumber(range.substr(0, dash)).value_or(0);
    const double last =
        dash == std::string::npos ? first : parseNumber(range.substr(dash + 1)).value_or(0);
    if (which >= first && which <= last) return row["score"].num();
  }
  return 0;
}

bool isFought() {
  return module<conquestWarCtrl>().getConquestWarState() == gConquestWarState::OPENING;
}

bool isOwn(PlayerId uid) { return uid.num() == double(ownUid()); }

// Adds to the player's score. Fractions of a point are kept until they add up to a whole point.
void addOwnPoints(double points) {
  if (!isFought() || points <= 0) return;
  const double sum = war()["part"].num() + points, whole = wholeBelow(sum);
  war().set("part", std::max(0.0, sum - whole));
  for (const Value& entry : war()["scores"].table().values())
    if (isOwn(entry["uid"])) return entry.table().set("score", entry["score"].num() + whole);
  war()["scores"].table().push(Table{{"uid", ownUid()}, {"score", whole}});
}

// Gives the player points for a defeated monster or, in other battles, for each fallen enemy
// soldier and for an attack on the palace.
void countBattle(const Table& target, const Mail& report) {
  using namespace gConquestWarScoreEventTp;
  const Table data = report.property().data();
  const int objType = target["objType"].integer();
  if (objType == gMapObjTypeDef::mapObjTypeNpc || objType == gMapObjTypeDef::mapObjTypeBoss) {
    if (data["result"] == 0) addOwnPoints(scoreFor(KILL_MONSTER, target["lv"].integer(1)));
    return;
  }
  const Value armies = data["battleInfo"];
  const bool isAttack = mailFunctions::getIsPlayerAttack(ownUid(), armies);
  const bool isStorming = isAttack && objType == gMapObjTypeDef::mapObjTypeCastale;
  const List<ReportedArmy> enemies = armies[isAttack ? "defenceArmyInfo" : "attackArmyInfo"];
  double points = isStorming ? scoreFor(ATTACK_CASTLE, 1) : 0;
  for (const ReportedArmy& army : enemies)
    for (const ReportedTroop& troop : army.detailInfo())
      if (troop.isSoldier())
        points +=
            troop.fallen() * scoreFor(KILL_ENEMY, armyLogic::getArmyOrTrapLv(troop.battleItemId()));
  addOwnPoints(points);
}
const FeatureEntry<OwnBattle> battles({&countBattle});

const FeatureEntry<DeedListener> harvests({[](PlayerDeed deed, double amount) {
  constexpr std::pair<PlayerDeed, int> kGoods[] = {{PlayerDeed::GatherFood, gIDDef::FOOD},
                                                   {PlayerDeed::GatherWood, gIDDef::WOOD},
                                                   {PlayerDeed::GatherIron, gIDDef::IRON},
                                                   {PlayerDeed::GatherMithril, gIDDef::MITHRIL}};
  for (const auto& [gathering, res] : kGoods)
    if (deed == gathering)
      addOwnPoints(amount * scoreFor(gConquestWarScoreEventTp::COLLECT_RESOURCE, res));
}});

constexpr double kFighting = 4 * 3600, kMinute = 60;

// Returns the points for a minute of holding that place.
double scoreOfHolding(const MapObject& place) {
  using namespace gConquestWarScoreEventTp;
  if (place.objType() == gMapObjTypeDef::mapObjTypeCastale)
    return scoreFor(OCUPPY_CASTLE_WITH_ALLIANCE, 1);
  return place.objType() == gMapObjTypeDef::mapTypeNeutralBuild
             ? scoreFor(ATTACK_STRONGHOLD, worldMapDefine::getNeutralBuildingLv(place.objId()))
             : 0;
}

// Adds points for each minute of the war that the player's armies spend in places of their
// alliance. Several armies in one place earn no more than the first.
void countHolding(double now) {
  const double end = war()["stateEndTime"].num();
  const double before = std::max(war()["heldUntil"].num(), end - kFighting);
  if (now <= before) return;
  war().set("heldUntil", now);
  const long long aid = module<realmWorld>().own().minfo().aid();
  // By place: since when the player has held it, and the points for a minute.
  std::map<std::string, std::pair<double, double>> held;
  for (const MarchQueue& march : module<KingdomMapCell>().ownMarches()) {
    if (!march.isWorking()) continue;
    const auto place = module<realmMap>().object(march.to()["id"]);
    if (!place || !aid || place->aid() != aid) continue;
    const double came = march.statusStartTime();
    double& since = held.try_emplace(place->id(), came, scoreOfHolding(*place)).first->second.first;
    since = std::min(since, came);
  }
  for (const auto& [place, hold] : held) {
    const auto minutesUntil = [since = hold.first](double time) {
      return std::floor(std::max(0.0, time - since) / kMinute);
    };
    addOwnPoints((minutesUntil(std::min(now, end)) - minutesUntil(before)) * hold.second);
  }
}

// ---- scores of other players

constexpr int kLeast = 80, kMost = 120;  // percent of the usual score
constexpr int kReports = 3;

void forAllOthers(const Fn<void(Table holder, const char* score)>& act) {
  for (const Table::Entry& kingdom : war()["matchKingdomInfo"].table())
    act(kingdom.value.table(), "kingdomScore");
  for (const Value& lord : war()["scores"].table().values())
    if (!isOwn(lord["uid"])) act(lord.table(), "score");
}

// Begins a war without points, and with all rewards for stages still to be earned.
void beginPoints() {
  forAllOthers([](Table holder, const char* score) {
    if (!holder.has("usual")) holder.set("usual", holder[score]);
    holder.set("goal", std::floor(holder["usual"].num() * Random::whole(kLeast, kMost) / 100));
    holder.set(score, 0);
  });
  for (const Value& lord : war()["scores"].table().values())
    if (isOwn(lord["uid"])) lord.table().set("score", 0);
  for (const char* info : {"personStageInfo", "allianceStageInfo"})
    war()["stages"].table().set(info, Table());
  module<conquestWarCtrl>().reportData().set("leftTimes", kReports);
  war().merge({{"reported", Table()}, {"part", 0}});
  war().set("aid", module<realmWorld>().own().minfo().aid());
  module<conquestWarCtrl>().setBetrayal(module<conquestWarCtrl>().getLeftTime());
}

// The scores of the other players grow as long as the war is fought.
void addPoints(double now) {
  const double left = std::max(0.0, war()["stateEndTime"].num() - now);
  const double share = std::clamp(1 - left / kFighting, 0.0, 1.0);
  forAllOthers([share](Table holder, const char* score) {
    if (holder.has("goal")) holder.set(score, std::floor(holder["goal"].num() * share));
  });
  // The player's points also count for their kingdom.
  Table home = war()["matchKingdomInfo"].table().byId(war()["kid"]).table();
  for (const Value& lord : war()["scores"].table().values())
    if (isOwn(lord["uid"]) && home.has("goal"))
      home.set("kingdomScore", home["kingdomScore"].num() + lord["score"].num());
}

// ---- the ranking

// Returns the player's place in a ranking; 0 if they didn't fight.
int ownPlace(const Table& ranking) {
  for (int i = 1; i <= ranking.size(); ++i)
    if (isOwn(ranking[i]["uid"])) return i;
  return 0;
}

// Returns the players by score, the best first, with the data that the lists show.
Table listOf(std::vector<Value> scores) {
  std::ranges::stable_sort(
      scores, [](const Value& a, const Value& b) { return a["score"].num() > b["score"].num(); });
  Table list;
  for (const Value& entry : scores) {
    auto lord = module<realmWorld>().lord(entry["uid"]);
    if (!lord) continue;
    PlayerInfo player = lord->uinfo();
    const auto alliance = module<realmWorld>().alliance(lord->minfo().aid());
    list.push(Table{{"uid", player.uid()},
                    {"iconID", player.iconID()},
                    {"avatar", player.avatar()},
                    {"avatarFrameId", 0},
                    {"nickName", player.nickName()},
                    {"score", entry["score"]},
                    {"aid", lord->minfo().aid()},
                    {"alliancerank", lord->minfo().rank()},
                    {"abbr", player.allianceAbbr()},
                    {"kid", alliance ? Value(alliance->property().sourceKid()) : war()["kid"]},
                    {"power", player.totalFc()}});
  }
  return list;
}

// The players who have scored.
Table ranking() {
  std::vector<Value> scores = war()["scores"].table().values();
  std::erase_if(scores, [](const Value& entry) { return entry["score"].num() <= 0; });
  return listOf(std::move(scores));
}

// The points of an alliance's members, and the alliance's place among all alliances.
struct AllianceScore {
  double points = 0;
  int rank = 0;
};
AllianceScore allianceScore(const Table& ranking, long long aid) {
  std::map<long long, double> points;
  for (const Value& lord : ranking.values())
    if (const long long of = (long long)lord["aid"].num()) points[of] += lord["score"].num();
  const auto own = points.find(aid);
  if (own == points.end()) return {};
  return {own->second, 1 + int(std::ranges::count_if(points, [&](const auto& other) {
                         return other.second > own->second;
                       }))};
}

// ---- rewards

// Gives the rewards of the stages that have been reached, each once.
void payStages(int kind, const char* info, double points, int paid, const char* title) {
  const Table stages = conquestWarltCtrl::getStageRewardByType(kind);
  Table known = war()["stages"][info].table();
  for (int i = 1; i <= stages.size(); ++i) {
    if (points < stages[i]["needscore"].num() || known.byId(i)["receiveStatus"].integer()) continue;
    known.setById(std::to_string(i), Table{{"receiveStatus", paid}});
    givePrizes(Table{{"key", title}, {"num", i}}, prizesOf(stages[i]["reward"]), kName);
  }
}

// A player who joins another alliance keeps the rewards received so far, and misses those of the
// stages that the new alliance has already reached.
void changeAlliance(long long aid, double points) {
  using namespace gAllianceReceiveStatus;
  if (war()["aid"].num(double(aid)) != double(aid)) {
    const Table stages =
        conquestWarltCtrl::getStageRewardByType(gConquestWarStageRewardType::ALLIANCE);
    Table known = war()["stages"]["allianceStageInfo"].table();
    for (int i = 1; i <= stages.size(); ++i) {
      const int status = known.byId(i)["receiveStatus"].integer();
      if (status == RECEIVE_IN_NOW_ALLIANCE || status == RECEIVE_IN_BEFORE_ALLIANCE)
        known.setById(std::to_string(i), Table{{"receiveStatus", RECEIVE_IN_BEFORE_ALLIANCE}});
      else
        known.setById(
            std::to_string(i),
            Table{{"receiveStatus",
                   aid && points >= stages[i]["needscore"].num() ? CANNOT_RECEIVE : NO_RECEIVE}});
    }
  }
  war().set("aid", aid);
}

void payReached() {
  const Table list = ranking();
  const long long aid = module<realmWorld>().own().minfo().aid();
  const AllianceScore alliance = allianceScore(list, aid);
  changeAlliance(aid, alliance.points);
  if (const int place = ownPlace(list))
    payStages(gConquestWarStageRewardType::PERSON, "personStageInfo", list[place]["score"].num(),
              gPersonReceiveStatus::HAVE_RECEIVED, "common_text_3146");
  payStages(gConquestWarStageRewardType::ALLIANCE, "allianceStageInfo", alliance.points,
            gAllianceReceiveStatus::RECEIVE_IN_NOW_ALLIANCE, "common_text_3147");
}

// Gives the player the rewards for their place in the ranking and for the outcome of the war.
void payEnd() {
  const int place = ownPlace(ranking());
  for (const Value& tier : conquestWarltCtrl::getConquestWarPersonalReward().values()) {
    if (place < tier["startrank"].num() || place > tier["endrank"].num()) continue;
    std::vector<Prize> prizes;
    for (const Value& reward : tier["reward"].table().values())
      prizes.push_back({reward["id"].num(), reward["count"].num()});
    givePrizes("world_boss_title_04", prizes, kName);
  }
  enum Outcome { kVictory = 1, kDraw, kDefeat };
  auto points = [](KingdomId kid) {
    return war()["matchKingdomInfo"].table().byId(kid)["kingdomScore"].num();
  };
  const double own = points(war()["kid"]), other = points(war()["matchKid"]);
  const int outcome = own > other ? kVictory : own < other ? kDefeat : kDraw;
  for (const Value& row : conquestWarltCtrl::getConquestWarKingdomReward().values())
    if (row["type"] == outcome) givePrizes("server_war_title_15", prizesOf(row["reward"]), kName);
}

// ---- the enemy's kingdom

// Returns the name of an alliance from that kingdom: the player's own, or any other.
Value allianceOf(const Value& kingdom, bool isOwn) {
  const long long aid = module<realmWorld>().own().minfo().aid();
  for (const Alliance& alliance : module<realmWorld>().alliances())
    if (alliance.property().sourceKid() == kingdom && (alliance.property().aid() == aid) == isOwn)
      return alliance.property().name();
  return {};
}

// Records which palaces were taken, and by whom. `advance` has already marked the loser's palace as
// taken, but the map takes precedence: the enemy's palace is taken if the player's alliance holds
// it, and the palace at home isn't taken if an alliance still holds it.
void tellOccupation() {
  const long long aid = module<realmWorld>().own().minfo().aid();
  const int enemy = module<conquestWarCtrl>().matchKid().value_or(0);
  const Table end = module<conquestWarCtrl>().endInfo();
  Table atHome = end["mySelf"].table(), atEnemys = end["enemy"].table();
  for (const MapObject& place : module<realmMap>().objects())
    if (place.objType() == gMapObjTypeDef::mapObjTypeCastale && place.aid())
      atHome.set("beOccupy", {});
  bool isHeld = false;
  for (const MapObject& place : module<realmMap>().objects(enemy))
    isHeld |= aid && place.objType() == gMapObjTypeDef::mapObjTypeCastale && place.aid() == aid;
  if (isHeld) atEnemys.set("beOccupy", 1);
  atHome.set("occupyName", allianceOf(enemy, false));
  atEnemys.set("occupyName", allianceOf(war()["kid"], isHeld));
}

// After the war, armies that hold a place in the enemy's kingdom or gather against one go home, and
// the places belong to the enemy again.
void leaveEnemy(double time) {
  std::vector<MarchQueue> leaving;
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
    if (const MarchQueue march = e.value;
        march.farKingdom() && !march.isReturning() &&
        (march.isWorking() || march.status() == gMapMoveLineStatusType::moveLineStatusTypeRally))
      leaving.push_back(march);
  for (const MarchQueue& march : leaving) marches::turnBack(march, time);
  const Table held = records("mapObjects")["farHolders"].table();
  if (held.isEmpty()) return;
  records("mapObjects").set("farHolders", Table());
  Table given;
  for (const Table::Entry& e : held)
    if (const auto place = module<realmMap>().object(e.key.text())) given.push(*place);
  push("MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY", {{"data", given}});
}

void end() {
  const double time = war()["stateEndTime"].num();
  const ItIsStill then(time);
  countHolding(time);
  addPoints(time);
  payReached();
  payEnd();
  module<conquestWarCtrl>().advance();
  tellOccupation();
  leaveEnemy(time);
}

void passTo(double time) {
  PassedEnds passed(time);
  while (module<conquestWarCtrl>().getConquestWarState() != gConquestWarState::LOCK &&
         passed.take(war()["stateEndTime"].num())) {
    war().set("stateEndTime", passed.time());
    if (isFought()) {
      end();
      continue;
    }
    module<conquestWarCtrl>().advance();
    if (isFought()) beginPoints();
  }
  if (isFought()) countHolding(time);
}
const FeatureEntry<MarchSeason> season({&passTo});

// Announces the beginning and the end of the winner's buff, as for the city's other buffs.
void tellGlory(double before, double now) {
  const double end = war()["winBuffEndTime"].num();
  const auto isNow = [&](double time) { return before < time && time <= now; };
  if (isNow(end - CONQUESTWAR_WIN_BUFF_LASTTIME)) push("MESSAGE_MAINCITYVIEW_CITYBUFF_ADD");
  if (isNow(end)) push("MESSAGE_MAINCITYVIEW_CITYBUFF_DISAPPEAR");
}

const FeatureEntry<Clockwork> states({[](double before, double now) {
  marches::advance(now);
  passTo(now);
  tellGlory(before, now);
  if (!isFought()) return leaveEnemy(now);
  addPoints(now);
  payReached();
  if (timesBetween(before, now, kMinute)) push("MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH");
}});

// ---- requests

const Rule look(conquestWarCtrl::getConquestWarInfoReq,
                []() -> Answer { return {"MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH"}; });

const Rule ranks(conquestWarCtrl::getConquestWarRankReq, []() -> Answer {
  const Table list = ranking();
  const int place = ownPlace(list);
  return {"MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_RANKDATA",
          {{"data", Table{{"ranklist", list},
                          {"myrank", place},
                          {"myscore", place ? list[place]["score"] : Value(0)}}}}};
});

const Rule ranksInAlliance(conquestWarCtrl::reqGetRankInAlliance, [](int index) -> Answer {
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

const Rule history(conquestWarCtrl::reqGetConquestWarBattleResult, []() -> Answer {
  return {"MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_HISTORY",
          {{"data", war()["history"].table().deepCopy()}}};
});

const Rule honours(conquestWarCtrl::getHonorRankReq, []() -> Answer {
  return {"MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_HONOURDATA",
          {{"data", war()["honour"].table().deepCopy()}}};
});

const Rule stages(conquestWarCtrl::reqGetConquestWarStageInfo, []() -> Answer {
  Table stages = war()["stages"].table().deepCopy();
  const Table list = ranking();
  if (const int place = ownPlace(list))
    stages.merge({{"personRank", place}, {"personScore", list[place]["score"]}});
  const AllianceScore alliance = allianceScore(list, module<realmWorld>().own().minfo().aid());
  stages.merge({{"allianceRank", alliance.rank}, {"allianceScore", alliance.points}});
  return {"MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_STAGE", {{"data", stages}}};
});

// Returns the points that the enemy has won from a player's soldiers. Some players lose hardly any.
double pointsLost(const Value& entry) {
  constexpr int kMost = 30;  // percent of the points that the player has won
  return std::floor(entry["score"].num() * (entry["uid"].integer() % kMost) / 100);
}

// Returns the players with that name, whether they fought or not.
Table playersCalled(const std::string& name) {
  std::vector<Value> found;
  for (const Member& lord : module<realmWorld>().lords()) {
    if (!isNameFound(lord.uinfo().nickName(), name)) continue;
    const Value uid = lord.minfo().uid();
    double score = 0;
    for (const Value& entry : war()["scores"].table().values())
      if (entry["uid"] == uid) score = entry["score"].num();
    found.push_back(Table{{"uid", uid}, {"score", score}});
  }
  return listOf(std::move(found));
}

// Players can't report themselves, and only members of a kingdom can betray it.
const Rule search(conquestWarCtrl::reqSearch, [](const std::string& text) -> Answer {
  Table found;
  for (const Value& entry : playersCalled(text).values()) {
    if (isOwn(entry["uid"]) || entry["kid"].num() != war()["kid"].num()) continue;
    Table candidate = entry.table().copy();
    candidate.merge({{"diffScore", pointsLost(entry)},
                     {"isReported", war()["reported"].table().byId(entry["uid"]).isTrue()},
                     {"isBetrayer", false}});
    found.push(candidate);
  }
  return {"MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTLIST", {{"data", found}}};
});

// A repeated report counts once.
const Rule report(conquestWarCtrl::reqReport, [](long long uid) -> Answer {
  if (war()["reported"].table().byId(uid).isTrue())
    return {"MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTBACK"};
  int leftTimes = module<conquestWarCtrl>().reportData()["leftTimes"].integer();
  if (leftTimes < 1) return refusal(gErrDef::Err_LIMIT_USE_TIMES);
  module<conquestWarCtrl>().reportData().set("leftTimes", leftTimes - 1);
  war()["reported"].table().setById(uid, true);
  return {"MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTBACK"};
});

}  // namespace
