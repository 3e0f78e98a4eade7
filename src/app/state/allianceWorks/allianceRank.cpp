#include "app/state/allianceWorks/allianceRank.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceRank);

namespace {

const char* pointsOf(int rankType) {
  switch (rankType) {
    case gARankType::DAY:
      return "sciPointDay";
    case gARankType::WEEK:
      return "sciPointWeek";
    default:
      return "sciPointTotal";
  }
}

}  // namespace

List<Member> allianceRank::getDonateRank(int rankType) const {
  realmWorld& world = module<realmWorld>();
  auto alliance = world.alliance(world.own().minfo().aid());
  List<Member> ranking;
  if (!alliance) return ranking;
  std::vector<Member> members = world.members(*alliance);
  const char* points = pointsOf(rankType);
  std::ranges::stable_sort(members, [&](const Member& a, const Member& b) {
    return a.getProperty(points).num() > b.getProperty(points).num();
  });
  for (const Member& member : members)
    if (member.getProperty(points).num() > 0) ranking.push(member);
  return ranking;
}

double allianceRank::getDayRankLeftTime() const {
  return serviceFunctions::getTomorrowZeroHourUTC() - serviceFunctions::systemTime();
}

double allianceRank::getWeekRankLeftTime() const {
  constexpr int kMonday = 1;
  return *serviceFunctions::getNextWeekDayUTC(kMonday) - serviceFunctions::systemTime();
}
