// The battlefields of the pyramid war: their battles end by themselves, and tell who has done what.
#include <algorithm>
#include <cmath>
#include <vector>

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/realm/base/rule.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/battleGroundAttrCtrl.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {

constexpr double kPointsOfBuilding = 400, kKilledShare = 0.6;
constexpr int kMostTalents = 2;  // that a player chooses himself
constexpr int kCheerTalent = 1;  // the kind that nobody chooses

allianceWarCtrl& wars() { return module<allianceWarCtrl>(); }

const FeatureEntry<Clockwork> ends({[](double, double now) {
  const Table realm = records("allianceWar");
  if (const double home = realm["homeTime"].num(); home > 0 && now >= home) wars().leave();
  std::vector<int> ended;
  for (const Table::Entry& war : realm["wars"].table())
    if (now >= war.value["endTime"].num()) ended.push_back(war.value["kingdomId"].integer());
  for (int kingdom : ended) wars().finish(kingdom);
}});

Table scoreOf(const Member& member, int camp) {
  const PlayerInfo player = member.uinfo();
  const double points = WarTeam::pointsOf(member);
  return {{"uid", player.uid()},
          {"nickName", player.nickName()},
          {"abbr", player.allianceAbbr()},
          {"fc", player.totalFc()},
          {"points", points},
          {"occupyCount", 1 + std::floor(points / kPointsOfBuilding)},
          {"killFc", std::floor(player.totalFc() * kKilledShare)},
          {"camp", camp},
          {"iconID", player.iconID()},
          {"avatar", player.avatar()}};
}

const Rule scores(
    "allianceWarCtrl.getPersonalPointsList",
    [](const Value& kingdom, bool withSouth, bool withNorth) -> Answer {
      std::vector<Table> rows;
      const bool hasBegun = wars().getWarData(kingdom).warStatus() == gKingdomWarStatusType::inWar;
      for (auto [camp, isWanted] : {std::pair{gAllianceWarCampType::red, withSouth},
                                    {gAllianceWarCampType::blue, withNorth}})
        if (hasBegun && isWanted)
          for (const Member& member : wars().fighters(kingdom, camp))
            rows.push_back(scoreOf(member, camp));
      std::ranges::stable_sort(rows, [](const Table& a, const Table& b) {
        return a["points"].num() > b["points"].num();
      });
      return {"MESSAGE_SERVER_PYRAMIDBATTLE_FIELDINTEGRAL", {{"retdate", Table::listOf(rows)}}};
    });

const Rule talent("battleGroundAttrCtrl.reqSetBattleGroundAttribute", [](int place) -> Answer {
  const Table talents = pyramidWarltCtrl::getPyramidWarTalentData();
  Table active = module<battleGroundAttrCtrl>().getPyramidBattleAttr();
  const bool isAllowed = worldMapDefine::isInPyramid() && place >= 1 && place <= talents.size() &&
                         talents[place]["type"].integer() != kCheerTalent &&
                         active.size() < kMostTalents && !placeOfId(active, place);
  if (!isAllowed) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  active.push(place);
  records("allianceWar")
      .set("talents",
           Table{{"kingdom", module<lordInfoCtrl>().getCurrentKid()}, {"active", active}});
  return {"MESSAGE_SERVER_PYRAMIDBATTLE_TALENT_INFO_UPDATE"};
});

}  // namespace
