// Ends the battles on the battlefields when their time is over, and reports what each fighter has
// done.
#include "app/realm/contests/battlefields.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/allianceWarltCtrl.h"
#include "app/state/contests/pyramidWar/battleGroundAttrCtrl.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/placeAtHome.h"
#include "app/state/world/worldMapDefine.h"

namespace {

constexpr double kPointsOfBuilding = 400, kKilledShare = 0.6;
constexpr int kCheerTalent = 1;  // the type of the talent that comes from cheers, not by choice

constexpr double kHonour = 50;  // what a battle's winner takes from the loser in the ranking
constexpr double kWayHome = 1;  // seconds from the end of a battle until the player is home

const allianceWarCtrl& wars() { return module<allianceWarCtrl>(); }
// Holds the battles as `wars`, by kingdom, and for the player the last `result`, the tile of their
// `home`, and the `homeTime` at which they return there.
Table fields() { return records("allianceWar"); }

void tellChange() { push("MESSAGE_SERVER_PYRAMIDBATTLE_CAMP_DATA"); }

// ---- results of a battle

struct Outcome {
  WarCamp own, other;
  bool isWin() const { return own.points() > other.points(); }
};

// Returns the two camps of the kingdom's battle; nothing if the player's alliance didn't fight.
std::optional<Outcome> outcome(int kingdom) {
  const KingdomWar war = wars().getWarData(kingdom);
  const auto red = war.camp(gAllianceWarCampType::red), blue = war.camp(gAllianceWarCampType::blue);
  const long long own = module<realmWorld>().own().minfo().aid();
  if (!own || !red || !blue) return {};
  if (red->aid() == own) return Outcome{*red, *blue};
  return blue->aid() == own ? std::optional(Outcome{*blue, *red}) : std::nullopt;
}

// Enters the battle into the history and the ranking of the regular season.
void remember(const Battlefield& battle, const Outcome& outcome) {
  Table history = records("pyramidWar")["history"].table();
  history.insert(1, Table{{"time", battle.beginTime()},
                          {"number", battle.number()},
                          {"aid", outcome.other.aid()},
                          {"score", outcome.own.points()},
                          {"otherScore", outcome.other.points()},
                          {"members", outcome.own.memberNum()},
                          {"otherMembers", outcome.other.memberNum()}});
  records("pyramidWar").set("history", history);
  for (const auto& [aid, isWinner] :
       {std::pair{outcome.own.aid(), outcome.isWin()}, {outcome.other.aid(), !outcome.isWin()}})
    for (const Value& team : records("pyramidTeams")["teams"].table().values()) {
      if (team["aid"].num() != double(aid)) continue;
      team.table().set("fought", team["fought"].num() + 1);
      team.table().set("won", team["won"].num() + isWinner);
      team.table().set("honor", std::max(0.0, team["honor"].num() + (isWinner ? 1 : -1) * kHonour));
    }
}

// Gives the player the reward that the score board and the reward screens have shown.
void reward(const Battlefield& battle, bool isWin) {
  const double points =
      battle.hasBegun() ? std::ceil(wars().pointsOf(module<realmWorld>().own())) : 0;
  const Table goods = allianceWarltCtrl::rewardFor(
      isWin ? gPersonalRewardType::WIN : gPersonalRewardType::LOSE, battle.rewardSeason(), points);
  playerGoods::gainList(goods);
  if (battle.isPostSeason() && !battle.isPlayoff() && battle.hasBegun()) {
    Table season = records("pyramidPostSeason");
    const int group = PostSeasonProgress(season["progress"]).groupId();
    const auto earned =
        pyramidWarltCtrl::getSeasonPoint(pyramidWarltCtrl::seasonPointRow(group), isWin);
    season.set("points", season["points"].num() + earned.value_or(0));
    push("MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_POINT_CHANGED");
  }
  fields().set(
      "result",
      Table{{"isWin", isWin}, {"points", points}, {"rewards", playerGoods::records(goods)}});
}

// Records the highest boost of the player's soldiers in this battle. Like talents, a boost counts
// no matter when during the battle the player used the item, or when its effect ends.
void noteBoosts() {
  if (!worldMapDefine::isInPyramid()) return;
  auto battle = wars().battlefield(module<lordInfoCtrl>().getCurrentKid());
  if (!battle || !battle->hasBegun()) return;
  double boost = 0;
  for (int buff : {gBuffEffect::TROOP_ATTACK_BOOST, gBuffEffect::TROOP_DEFENSE_BOOST})
    boost += module<buffCtrl>().getBuffEffect(buff, gBuffSource::CITY) / 1000;
  if (boost > battle->boost()) battle->boost(boost);
}

const FeatureEntry<Clockwork> ends({[](double, double now) {
  noteBoosts();
  if (const double home = fields()["homeTime"].num(); home > 0 && now >= home) leaveBattle();
  std::vector<int> ended;
  for (const Table::Entry& war : fields()["wars"].table())
    if (now >= war.value["endTime"].num()) ended.push_back(war.value["kingdomId"].integer());
  for (int kingdom : ended) finishBattle(kingdom);
}});

// Forgets the result of the player's battle once the player has seen it.
const Rule seen(pyramidWarCtrl::resetPyramidWarEnd, [] {
  fields().set("result", {});
  return Answer();
});

// Takes the player home when they leave the battlefield before the battle has ended.
const ModuleOperation leaving("allianceWarCtrl", "leave", [](const Args&) {
  leaveBattle();
  return Value();
});

// ---- facts about a battle

// Returns a fighter's row on the score board. The player's talents and research let their soldiers
// reach more buildings and destroy more power.
Table scoreOf(const Member& member, int camp, double passed) {
  const PlayerInfo player = member.uinfo();
  const double points = wars().pointsOf(member) * passed;
  const bool isOwn = member.minfo().uid() == ownUid();
  const auto more = [isOwn](int talent) {
    return 1 + isOwn * module<battleGroundAttrCtrl>().getBonus(talent, 1);
  };
  const double studied =
      module<technologyCtrl>().getTechnologyPower(gTechnologyType::PYRAMID_ATTACK_UP);
  const double destroyed = player.totalFc() * kKilledShare * passed * more(gPyramidTalent::ATTACK) *
                           more(gPyramidTalent::CHEERS) * (1 + isOwn * studied);
  return {{"uid", player.uid()},
          {"nickName", player.nickName()},
          {"abbr", player.allianceAbbr()},
          {"fc", player.totalFc()},
          {"points", points},
          {"occupyCount", 1 + std::floor(points / kPointsOfBuilding * more(gPyramidTalent::MARCH))},
          {"killFc", std::floor(destroyed)},
          {"camp", camp},
          {"iconID", player.iconID()},
          {"avatar", player.avatar()}};
}

const Rule scores(
    allianceWarCtrl::getPersonalPointsList,
    [](KingdomId kingdom, bool withSouth, bool withNorth) -> Answer {
      std::vector<Table> rows;
      const auto battle = wars().battlefield(kingdom);
      for (auto [camp, isWanted] : {std::pair{gAllianceWarCampType::red, withSouth},
                                    {gAllianceWarCampType::blue, withNorth}})
        if (battle && battle->hasBegun() && isWanted)
          for (const Member& member : wars().fighters(kingdom, camp))
            rows.push_back(scoreOf(member, camp, battle->passed()));
      // Before anybody has points, the strongest come first.
      std::ranges::stable_sort(rows, std::ranges::greater(), [](const Table& row) {
        return std::pair(row["points"].num(), row["fc"].num());
      });
      return {"MESSAGE_SERVER_PYRAMIDBATTLE_FIELDINTEGRAL", {{"retdate", Table::listOf(rows)}}};
    });

const Rule talent(battleGroundAttrCtrl::reqSetBattleGroundAttribute, [](int place) -> Answer {
  const Table talents = pyramidWarltCtrl::getPyramidWarTalentData();
  Table active = module<battleGroundAttrCtrl>().getPyramidBattleAttr();
  const bool isAllowed = module<battleGroundAttrCtrl>().getChoicesLeft() > 0 && place >= 1 &&
                         place <= talents.size() &&
                         talents[place]["type"].integer() != kCheerTalent &&
                         !placeOfId(active, place);
  if (!isAllowed) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  active.push(place);
  fields().set("talents",
               Table{{"kingdom", module<lordInfoCtrl>().getCurrentKid()}, {"active", active}});
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_TALENT_INFO_UPDATE"};
});

}  // namespace

int openBattle(const Battle& battle) {
  const int kingdom = allianceWarCtrl::kingdomOf(battle.number, battle.match);
  if (const auto open = wars().battlefield(kingdom)) {
    if (open->endTime() > battle.begin) return kingdom;
    finishBattle(kingdom);  // an earlier round's battle
  }
  // Discards what earlier battles have left.
  if (fields()["talents"]["kingdom"] == kingdom) fields().set("talents", {});
  if (!battle.isPostSeason || battle.isPlayoff) fields().set("cheerWinAid", {});
  if (!fields().has("homeTime")) fields().set("result", {});
  fields()["wars"].table().setById(
      kingdom, Table{{"kingdomId", kingdom},
                     {"number", battle.number},
                     {"beginTime", battle.begin},
                     {"endTime", battle.begin + PYRAMIDWAR_ALLIANCE_BATTLE_TIME},
                     {"isPostSeason", battle.isPostSeason},
                     {"isPlayoff", battle.isPlayoff},
                     {"aids", Table::list({battle.red, battle.blue})}});
  tellChange();
  return kingdom;
}

void finishBattle(int kingdom) {
  const auto battle = wars().battlefield(kingdom);
  if (!battle) return;
  const auto result = outcome(kingdom);
  if (result && battle->hasBegun() && !battle->isPostSeason()) remember(*battle, *result);
  if (result && battle->isPostSeason())
    records("pyramidPostSeason")
        .set("ownResult", Table{{"begin", battle->beginTime()}, {"isWin", result->isWin()}});
  // A player with a `homeTime` already has their reward. After a long absence, further battles may
  // end here before the player is home.
  if (wars().isInside(kingdom) && !fields().has("homeTime")) {
    reward(*battle, result && result->isWin());
    fields().set("homeTime", serviceFunctions::systemTime() + kWayHome);
  }
  fields()["wars"].table().setById(kingdom, {});
  tellChange();
}

std::optional<bool> isOwnBattleWon(double begin) {
  const auto isThen = [begin](double time) { return std::abs(time - begin) < 1; };
  const long long own = module<realmWorld>().own().minfo().aid();
  for (const Table::Entry& war : fields()["wars"].table().copy())
    if (const Battlefield battle = war.value;
        battle.isPostSeason() && isThen(battle.beginTime()) && placeOfId(battle.aids(), own))
      finishBattle(battle.kingdomId());
  const Value told = records("pyramidPostSeason")["ownResult"];
  return isThen(told["begin"].num()) ? std::optional(told["isWin"].isTrue()) : std::nullopt;
}

std::vector<long long> winnersAsFought(std::vector<long long> winners,
                                       const std::vector<long long>& round, double begin) {
  const long long own = module<realmWorld>().own().minfo().aid();
  const auto place = std::size_t(std::ranges::find(round, own) - round.begin());
  if (!own || place == round.size()) return winners;
  if (const auto isWon = isOwnBattleWon(begin))
    winners[place / 2] = round[*isWon ? place : place ^ 1];
  return winners;
}

void enterBattle(int kingdom) {
  if (!wars().battlefield(kingdom) || worldMapDefine::isInPyramid()) return;
  const CityTile home = playerCity().getCurCityPos();
  fields().set("home", Table{{"x", home.x}, {"y", home.y}});
  fields().set("result", {});
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::PYRAMID, kingdom);
  const long long own = module<realmWorld>().own().minfo().uid();
  for (const MapObject& object : wars().objects(kingdom))
    if (object.uid() == own) playerCity().updateCityPos({object.x(), object.y()});
  tellChange();
}

void leaveBattle() {
  if (!worldMapDefine::isInPyramid()) return;
  playerCity().updateCityPos(placeAtHome());
  fields().set("homeTime", {});
  module<lordInfoCtrl>().setPlayerBattleGround(gPlayerBattleGround::CUR_KINGDOM);
  tellChange();
}
