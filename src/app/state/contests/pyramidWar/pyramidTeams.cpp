/*
 * Builds the alliances of the pyramid war from the "pyramidTeams" records and works out their
 * ranking, fighters and points. An alliance's row number in the records is its `strength`, while
 * its `place` comes from its honor. Alliances in `realmWorld` are counted by their real members;
 * for the others, points follow from `strength`, and players are computed from the alliance id and
 * a place, so that the same uid gives the same player without being stored. `leftBefore` uses the
 * points to decide the rounds of a bracket that have no recorded winners.
 */
#include "app/state/contests/pyramidWar/pyramidTeams.h"

#include <algorithm>
#include <cmath>

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/base/records.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/others/foreignLords.h"
#include "app/state/others/formerAlliances.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/kingdomCtrl.h"

namespace {

constexpr int kPlaces = 60;  // how many members an alliance can have

// A fighter's points depend on their power, and the points of an alliance of another kingdom on its
// strength.
constexpr double kPowerOfPoint = 1500;
constexpr double kBestPoints = 17000, kOtherPoints = 14000, kPointsOfStrength = 60;

// The public profile of an alliance of another kingdom.
std::optional<Alliance> profile(AllianceId aid) {
  const auto team = module<pyramidTeams>().find(aid);
  if (!team || dissolvedAlliance(aid)) return {};
  // The list holds just the numbers 1 to `members`. It gives the right member count, but its
  // entries aren't uids.
  Table members;
  for (int i = 1; i <= team->members; ++i) members.push(i);
  return Alliance(Table{{"property", Table{{"aid", team->aid},
                                           {"name", team->name},
                                           {"abbr", team->abbr},
                                           {"leaderName", team->leaderName},
                                           {"totalBattle", team->power},
                                           {"limitCount", kPlaces},
                                           {"flag", team->flag},
                                           {"allianceColour", team->allianceColour},
                                           {"sourceKid", team->kid}}},
                        {"memberlist", members},
                        {"invitelist", Table()}});
}
const FeatureEntry<ForeignAlliances> alliances({&profile});

// ---- players of alliances that aren't in `realmWorld`

// The id of such a player contains their alliance and their place in it.
constexpr long long kFarPlayers = 100'000'000, kIdsOfAlliance = 100;

// Places run from 1 to this number. `farPlayer`, `findFarPlayer` and the split of points must
// agree on it.
int farPlayers(const WarTeam& team) { return std::min(team.members, gPyramidWarCsMaxMemberCount); }

// The points of all players add up to those of their alliance. The first player gets about twice as
// many as the last.
double pointsOfPlayer(const WarTeam& team, int place) {
  // Player `each` gets 2 * count - each shares, and `shares` is their sum. With 3 players these
  // are 5, 4 and 3, together (27 - 3) / 2 = 12. `place` must be from 1 to `count`, which also
  // keeps `shares` above zero.
  const int count = farPlayers(team), shares = (3 * count * count - count) / 2;
  const double points = team.points(count);
  auto part = [&](int each) { return std::floor(points * (2 * count - each) / shares); };
  if (place > 1) return part(place);
  // Rounding down loses a few points, so the first player gets what the others leave. Of 1000
  // points for 3 players, the others get 333 and 250, and the first gets 417 instead of 416.
  double others = 0;
  for (int each = 2; each <= count; ++each) others += part(each);
  return points - others;
}

Member farPlayer(const WarTeam& team, int place) {
  constexpr int kBestCastle = 30, kHeads = 12;
  const Table names = records("pyramidTeams")["players"].table();
  // Alliance 1234 and place 7 give 100'123'407, which `findFarPlayer` takes apart again. A place
  // must stay below 100, or it would run into the alliance id.
  const long long uid = kFarPlayers + team.aid * kIdsOfAlliance + place;
  // The leader's name must match the one in the alliance's data. The others get a name by a fixed
  // formula, so it stays the same on each call; `max` avoids a division by zero when there are no
  // names.
  const Value name = place == 1
                         ? Value(team.leaderName)
                         : names[int((team.aid * 7 + place * 23) % std::max(1, names.size())) + 1];
  return Table{{"minfo", Table{{"uid", uid},
                               {"aid", team.aid},
                               {"rank", place == 1 ? gAllianceRank::R6 : gAllianceRank::R1}}},
               {"uinfo", Table{{"uid", uid},
                               {"nickName", name},
                               {"iconID", int((team.aid + place) % kHeads) + 1},
                               {"totalFc", pointsOfPlayer(team, place) * kPowerOfPoint},
                               {"cityLevel", kBestCastle - place / 2},
                               {"sourceKid", team.kid},
                               {"allianceAbbr", team.abbr},
                               {"abbr", team.abbr}}}};
}

// Finds nothing if the alliance is in `realmWorld`, since its members are real players there. A
// uid with place 0 or a place beyond the last player belongs to nobody.
std::optional<Member> findFarPlayer(long long uid) {
  if (uid <= kFarPlayers) return {};
  const long long id = uid - kFarPlayers;
  const int place = int(id % kIdsOfAlliance);
  const auto team = module<pyramidTeams>().find(id / kIdsOfAlliance);
  const bool isThere =
      team && !module<realmWorld>().alliance(team->aid) && place >= 1 && place <= farPlayers(*team);
  return isThere ? std::optional(farPlayer(*team, place)) : std::nullopt;
}
const FeatureEntry<ForeignLords> players({&findFarPlayer});

Table teams() { return records("pyramidTeams")["teams"].table(); }

// The members that an alliance in `realmWorld` sends, the strongest first.
std::vector<Member> strongestOf(const Alliance& alliance, int most, bool isChampionship = false) {
  std::vector<Member> able = module<realmWorld>().members(alliance);
  // Members whose castle is too low can't fight. For the championship, those who weren't sent drop
  // out as well, before the list is cut to `most`, so that they don't take the place of someone
  // who was.
  std::erase_if(able, [isChampionship](const Member& member) {
    return member.uinfo().cityLevel() < APPOINT_MEM_CITYLV_MIN ||
           (isChampionship && !module<pyramidNewPostSeasonWarCtrl>().isSent(member));
  });
  std::ranges::stable_sort(able, std::ranges::greater(),
                           [](const Member& member) { return member.uinfo().totalFc(); });
  able.resize(std::min(able.size(), std::size_t(most)));
  return able;
}

// The alliance with that rank by strength. If `realmWorld` has the alliance, or had it until it was
// dissolved, its data comes from there.
WarTeam teamAt(int strength) {
  // `strength` counts from 1, like the rows. `place` isn't filled in here, because it depends on
  // the honor of the other alliances; `ranking` and `find` do that.
  const Value row = teams()[strength];
  WarTeam team{.strength = strength,
               .aid = as<long long>(row["aid"]),
               .kid = row["kid"].integer(),
               .abbr = row["abbr"].text(),
               .name = row["name"].text(),
               .leaderName = row["leaderName"].text(),
               .flag = row["flag"].integer(),
               .allianceColour = row["allianceColour"].integer(),
               .power = row["power"].num(),
               .members = row["members"].integer(),
               .honor = row["honor"].integer(),
               .winrate = row["fought"].num() ? row["won"].num() / row["fought"].num() : 0};
  // Only the profile is replaced. Honor and win rate still come from the records.
  if (const auto alliance = allianceEver(team.aid)) {
    const AllianceProperty property = alliance->property();
    team.kid = property.sourceKid();
    team.abbr = property.abbr();
    team.name = property.name();
    team.leaderName = property.leaderName();
    team.flag = property.flag();
    team.allianceColour = property.allianceColour();
    team.power = property.totalBattle();
    team.members = alliance->getMemberCount();
  }
  if (const auto kingdom = module<kingdomCtrl>().isFoundKingdomID(team.kid))
    team.kname = kingdom->kname();
  return team;
}

}  // namespace

// Needs a `place`, so the team must come from `ranking`, `all` or `find`.
PyramidRankRow WarTeam::rankRow() const {
  return Table{
      {"rank", place},  {"aid", aid},        {"kid", kid},   {"abbr", abbr},
      {"name", name},   {"kname", kname},    {"flag", flag}, {"allianceColour", allianceColour},
      {"honor", honor}, {"winrate", winrate}};
}

PyramidTeam WarTeam::postSeasonTeam() const {
  return Table{{"nAid", aid},
               {"nKid", kid},
               {"abbr", abbr},
               {"aName", name},
               {"flag", flag},
               {"allianceColour", allianceColour},
               {"nJoinRank", module<pyramidNewPostSeasonWarCtrl>().joinRank(aid)},
               {"nJoinPower", power}};
}

// Power and number of the fighters each appear under two keys with the same value. `totalmem` is
// the limit `most`, not the size of the alliance.
PyramidOpponent WarTeam::opponent(int most) const {
  const Fighters sent = fighters(most);
  return Table{{"abbr", abbr},
               {"name", name},
               {"kname", kname},
               {"flag", flag},
               {"allianceColour", allianceColour},
               {"outMemberPower", sent.power},
               {"outMemberCount", sent.count},
               {"totalmem", most},
               {"leadername", leaderName},
               {"apower", sent.power},
               {"curmem", sent.count},
               {"rank", place},
               {"honor", honor},
               {"winrate", winrate}};
}

Fighters WarTeam::fighters(int most) const {
  const auto alliance = module<realmWorld>().alliance(aid);
  Fighters sent;
  for (const Member& member : alliance ? strongestOf(*alliance, most) : farFighters(most)) {
    ++sent.count;
    sent.power += member.uinfo().totalFc();
  }
  return sent;
}

std::vector<Member> WarTeam::farFighters(int most) const {
  std::vector<Member> sent;
  // No sorting is needed, as `pointsOfPlayer` gives the earlier places the larger shares.
  for (int player = 1; player <= std::min(most, farPlayers(*this)); ++player)
    sent.push_back(farPlayer(*this, player));
  return sent;
}

// Reverses the multiplication in `farPlayer`, so a computed player gets back the points they were
// given.
double WarTeam::pointsOf(const Member& fighter) {
  return fighter.uinfo().totalFc() / kPowerOfPoint;
}

double WarTeam::points(int most, bool isChampionship) const {
  const auto alliance = module<realmWorld>().alliance(aid);
  // The strongest alliance stands well apart: it has 17000 points, the second 14000 - 2 * 60 =
  // 13880, the third 13820. `most` and `isChampionship` make no difference here.
  if (!alliance) return strength == 1 ? kBestPoints : kOtherPoints - strength * kPointsOfStrength;
  double points = 0;
  // Each fighter is rounded up separately: a power of 3001 counts as 3 points, not 2.
  for (const Member& member : strongestOf(*alliance, most, isChampionship))
    points += std::ceil(pointsOf(member));
  return points;
}

std::vector<long long> aidsIn(const Value& list) {
  std::vector<long long> aids;
  for (const Value& aid : list.table().values()) aids.push_back(as<long long>(aid));
  return aids;
}

std::vector<WarTeam> pyramidTeams::ranking() const {
  std::vector<WarTeam> all;
  for (int strength = 1; strength <= teams().size(); ++strength) all.push_back(teamAt(strength));
  // The sort is stable, so with equal honor the stronger alliance stays ahead. Honors of 50, 80
  // and 50 in order of strength give the places 2, 1 and 3.
  std::ranges::stable_sort(all, std::ranges::greater(), &WarTeam::honor);
  for (std::size_t i = 0; i < all.size(); ++i) all[i].place = int(i) + 1;
  return all;
}

std::vector<WarTeam> pyramidTeams::all() const {
  std::vector<WarTeam> all = ranking();
  // Only the order changes back to strength; `place` keeps the rank by honor.
  std::ranges::sort(all, {}, &WarTeam::strength);
  return all;
}

// The ids come in order of strength. `points` and `find` rely on this to turn a position into a
// `strength`.
std::vector<long long> pyramidTeams::aids() const {
  std::vector<long long> aids;
  for (const Value& team : teams().values()) aids.push_back(as<long long>(team["aid"]));
  return aids;
}

std::map<long long, double> pyramidTeams::points(const std::vector<long long>& of,
                                                 bool isChampionship) const {
  std::map<long long, double> points;
  int strength = 0;
  for (long long aid : aids()) {
    // `WarTeam::points` reads only these two fields, so the rest of the team isn't loaded.
    // `strength` must also go up for alliances that weren't asked for, or later ones would get the
    // wrong points.
    const WarTeam team{.strength = ++strength, .aid = aid};
    if (std::ranges::find(of, aid) != of.end())
      points[aid] = team.points(gPyramidWarCsMaxMemberCount, isChampionship);
  }
  return points;
}

std::vector<long long> pyramidTeams::leftBefore(int round, std::vector<long long> bracket,
                                                std::vector<long long> (*winnersOf)(int round),
                                                bool isChampionship) const {
  // Filled at the first round without recorded winners and then kept, since the alliances of later
  // rounds are among those of that bracket.
  std::map<long long, double> points;
  for (int r = 1; r < round; ++r) {
    std::vector<long long> winners = winnersOf(r);
    if (winners.empty() && points.empty()) points = this->points(bracket, isChampionship);
    // Neighbours play each other, and a tie goes to the first of the two. With points of 900, 950,
    // 700 and 700, the second and third alliance go on.
    if (winners.empty())
      for (std::size_t i = 0; i + 1 < bracket.size(); i += 2)
        winners.push_back(points[bracket[i]] >= points[bracket[i + 1]] ? bracket[i]
                                                                       : bracket[i + 1]);
    // Winners stay in the order of their matches, because the next round pairs neighbours again.
    bracket = winners;
  }
  return bracket;
}

// Sorts by present power, whereas `strength` is the fixed order of the records. Alliances with
// equal power keep that order.
std::vector<long long> pyramidTeams::strongest() const {
  std::vector<std::pair<double, long long>> teams;
  for (const Value& row : ::teams().values()) {
    const auto aid = as<long long>(row["aid"]);
    const auto alliance = module<realmWorld>().alliance(aid);
    teams.emplace_back(alliance ? alliance->property().totalBattle() : row["power"].num(), aid);
  }
  std::ranges::stable_sort(teams, std::ranges::greater(),
                           [](const auto& team) { return team.first; });
  std::vector<long long> aids;
  for (const auto& [power, aid] : teams) aids.push_back(aid);
  return aids;
}

std::optional<WarTeam> pyramidTeams::find(AllianceId aid) const {
  const std::vector<long long> all = aids();
  const auto found = std::ranges::find(all, as<long long>(aid));
  if (found == all.end()) return {};
  WarTeam team = teamAt(int(found - all.begin()) + 1);
  // Counts the alliances ahead instead of building and sorting all teams. The rule for equal honor
  // must stay the same as in `ranking`, or the two would give different places.
  team.place = 1;
  for (int other = 1; other <= teams().size(); ++other) {
    const int honor = teams()[other]["honor"].integer();
    team.place += honor > team.honor || (honor == team.honor && other < team.strength);
  }
  return team;
}
