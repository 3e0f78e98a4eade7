// The Hall of Fame: what is remembered of the post-seasons that are over.
#include <algorithm>
#include <map>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/contests/championship.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/others/formerAlliances.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace {

// Limits the list twice: when a season is stored, and again when the star players are shown.
constexpr std::size_t kStars = 10;
// Sixteen alliances need four rounds, with 8, 4, 2 and 1 matches. Round kRounds + 1 stands for the
// champion alone.
constexpr int kRounds = 4;

const pyramidNewPostSeasonWarCtrl& war() { return module<pyramidNewPostSeasonWarCtrl>(); }
Table current() { return records("pyramidPostSeason"); }
Table past() { return current()["past"].table(); }

// An unknown season gives an empty table. Loops over its lists then do nothing, and the checks for
// a place or a star fail, so requests need no test of their own.
Table pastSeason(int seasonNo) {
  for (const Value& season : past().values())
    if (season["seasonNo"].integer() == seasonNo) return season.table();
  return {};
}

// Gives an empty table if the team isn't found, so that callers can still add their fields and the
// entry keeps its position in the list.
Table teamRecord(AllianceId aid) {
  const auto team = module<pyramidTeams>().find(aid);
  return team ? team->postSeasonTeam().table : Table();
}

void sortByPower(std::vector<Member>& players) {
  std::ranges::stable_sort(players, std::ranges::greater(),
                           [](const Member& player) { return player.uinfo().totalFc(); });
}

// Returns an alliance's fighters in a season, the strongest first. For the player's alliance, these
// are the members who were sent; for the others, the strongest members.
std::vector<Member> fightersOf(const Table& season, long long aid) {
  constexpr int kMost = gPyramidWarCsMaxMemberCount;
  realmWorld& world = module<realmWorld>();
  std::vector<Member> fighters;
  // Only the player's alliance has its fighters stored with the season, as uids. Their power is
  // read at the time of the call, so the order can differ from the one during the season. Lords
  // who can't be found are left out.
  if (season["team"].num() == double(aid)) {
    for (const Value& uid : season["fighters"].table().values())
      if (const auto lord = world.lord(uid)) fighters.push_back(*lord);
  } else if (const auto alliance = allianceEver(aid)) {
    // The season plays no part for other alliances: these are the members that the world lists
    // when this is called.
    fighters = world.members(*alliance);
    std::erase_if(fighters, [](const Member& member) {
      return member.uinfo().cityLevel() < APPOINT_MEM_CITYLV_MIN;
    });
  } else if (const auto far = module<pyramidTeams>().find(aid)) {
    fighters = far->farFighters(kMost);
  }
  sortByPower(fighters);
  // Must follow the sort, so that the weakest fighters are the ones cut off.
  if (fighters.size() > std::size_t(kMost)) fighters.resize(std::size_t(kMost));
  return fighters;
}

Table playerRecord(const Member& member) {
  const PlayerInfo player = member.uinfo();
  return {{"uid", player.uid()},
          {"nickName", player.nickName()},
          {"imageId", player.iconID()},
          {"avatar", player.avatar()},
          {"combat", player.totalFc()}};
}

// ---- a season is over

// Converts an alliance's place to the result that the honours show.
int resultOf(int place) {
  // The champion gets 5, the runner-up 4, places 3 and 4 get 3, places 5 to 8 get 2, and the
  // others 1. Place 6, for example, gives 2.
  return place == 1 ? 5 : place == 2 ? 4 : place <= 4 ? 3 : place <= 8 ? 2 : 1;
}

// A team that isn't found counts as 0 points.
double pointsOf(long long aid) {
  const auto team = module<pyramidTeams>().find(aid);
  return team ? team->points(gPyramidWarCsMaxMemberCount, true) : 0;
}

// Returns the alliances by their place, the champion first. Alliances that lost in the same round
// are sorted by their points.
std::vector<long long> places() {
  std::vector<long long> places;
  // Goes from the champion back to the first round. With a full bracket, the steps add 1, 1, 2, 4
  // and 8 alliances, which makes 16.
  for (int round = kRounds + 1; round >= 1; --round) {
    std::vector<long long> out = war().bracket(round);
    // The bracket of a round also holds the alliances that went further. Removing those already
    // placed leaves just the ones that lost in this round.
    std::erase_if(out,
                  [&](long long aid) { return std::ranges::find(places, aid) != places.end(); });
    std::ranges::stable_sort(out, std::ranges::greater(), &pointsOf);
    places.insert(places.end(), out.begin(), out.end());
  }
  return places;
}

int signUpPlace(long long aid) { return war().joinRank(aid); }

// Looks at past seasons only, so it must be asked before the season that has just ended is added
// to them. Otherwise all of its alliances would count as experienced.
bool hasPlayedBefore(long long aid) {
  return std::ranges::any_of(past().values(), [aid](const Value& season) {
    return placeOfId(season["top16"].table(), aid) != 0;
  });
}

std::map<long long, int> cheers() {
  std::map<long long, int> cheers;
  for (int round = 1; round <= kRounds; ++round)
    for (int match = 1; match <= 1 << (kRounds - round); ++match) {
      // The result is dereferenced without a test, so all 15 matches must exist by the time this
      // runs.
      const Table sides = *war().getChampionMatchInfo(round, match);
      for (const Value& side : sides.values())
        cheers[as<long long>(side["nAid"])] += side["nCheer"].integer();
    }
  return cheers;
}

Table honour(long long aid, int type, double param1, double param2) {
  return {{"aid", aid}, {"type", type}, {"param1", param1}, {"param2", param2}};
}

// Returns the honours in the order of gAllianceHororType: the champion, the weakest alliance at the
// sign-up among the best eight, the best newcomer, and the alliance with the most cheers.
Table honours(const std::vector<long long>& places) {
  // Needs at least eight places, because the range for the dark horse below ends at the eighth.
  // The caller checks the size first.
  const long long champion = places[0];
  auto placeOf = [&](long long aid) {
    return int(std::ranges::find(places, aid) - places.begin()) + 1;
  };
  const auto best = places.begin(), eighth = places.begin() + 8;
  // A higher rank at the sign-up means a weaker alliance, hence the maximum. If two are equal, the
  // one with the better final place wins, because max_element returns the first.
  const long long darkHorse = *std::ranges::max_element(best, eighth, {}, &signUpPlace);
  const auto cheered = cheers();
  // The map is sorted by id, so the lowest id wins if several alliances have the same number of
  // cheers.
  const auto favourite =
      std::ranges::max_element(cheered, {}, [](const auto& team) { return team.second; });
  // The places are in order, so the first alliance without a past season is also the best
  // newcomer. In the very first season, this is the champion.
  const auto rising = std::ranges::find_if_not(places, &hasPlayedBefore);
  Table newcomers;
  if (rising != places.end()) newcomers.push(honour(*rising, 1, resultOf(placeOf(*rising)), 0));
  // The meaning of the two parameters depends on the category. If there is no newcomer, that
  // category stays as an empty list, so that the fourth one keeps its position.
  return Table::list(
      {Table::list({honour(champion, 1, kRounds, kRounds * pointsOf(champion))}),
       Table::list({honour(darkHorse, 1, signUpPlace(darkHorse), resultOf(placeOf(darkHorse)))}),
       newcomers, Table::list({honour(favourite->first, 1, favourite->second, 0)})});
}

// The strongest players of the four best alliances.
Table stars(const Table& season, const std::vector<long long>& places) {
  std::vector<Member> players;
  // A player can turn up twice, for example as a stored fighter of the player's alliance who is
  // now a member of another one. The check by uid keeps the first entry.
  for (std::size_t i = 0; i < 4; ++i)
    for (const Member& player : fightersOf(season, places[i]))
      if (std::ranges::none_of(players, [&](const Member& other) {
            return other.minfo().uid() == player.minfo().uid();
          }))
        players.push_back(player);
  // The players were collected alliance by alliance, so they need a common order before the best
  // are taken.
  sortByPower(players);
  Table stars;
  for (std::size_t i = 0; i < std::min(kStars, players.size()); ++i)
    stars.push(Table{{"uid", players[i].minfo().uid()}, {"cheerNum", 0}});
  return stars;
}

// ---- contents of the honour palace

const Rule champions(pyramidNewPostSeasonWarCtrl::reqHCChampionHistory, []() -> Answer {
  Table seasons;
  int latest = 0;
  for (const Value& season : past().values()) {
    Table record{{"seasonNo", season["seasonNo"]}, {"isSkipped", season["isSkipped"].isTrue()}};
    const Value champion = season["top16"][1];
    // A season without a champion still gets a record, but it doesn't move the latest valid index.
    if (!champion.isNothing()) {
      record.merge(teamRecord(champion));
      // Indices start at 1 and the record is pushed below, so with two seasons in the list this
      // one gets 3. The value stays 0 if no season has a champion.
      latest = seasons.size() + 1;
    }
    seasons.push(record);
  }
  // The answer opens the palace's screen first; this message then fills it.
  push("MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHAMPION_HISTORY_GOTTON",
       {{"data", seasons}, {"maxValidIdx", latest}});
  return {"MESSAGE_WORLD_MAP_SHOW_PYRAMID_HOROR_VIEW"};
});

const Rule best16(
    pyramidNewPostSeasonWarCtrl::reqHistoryChampionOfTop16, [](int seasonNo) -> Answer {
      const Table season = pastSeason(seasonNo);
      Table teams;
      for (const Value& aid : season["top16"].table().values()) {
        Table team = teamRecord(aid);
        // The list is stored by place, so the number of teams so far plus one is the rank: the
        // champion gets 1.
        team.set("realRank", teams.size() + 1);
        team.set("profile", season["teamProfiles"][aid.text()]);
        teams.push(team);
      }
      return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_HISTORY_TOP_16_GOTTON", {{"data", teams}}, seasonNo};
    });

const Rule team(
    pyramidNewPostSeasonWarCtrl::reqSeasonTeamInfo, [](int seasonNo, AllianceId aid) -> Answer {
      Table players;
      for (const Member& member : fightersOf(pastSeason(seasonNo), as<long long>(aid)))
        players.push(playerRecord(member));
      return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_HISTORY_TEAM_MEMBER_INFO", {{"data", players}}, aid};
    });

// A leader can write their team's profile once.
const Rule teamProfile(
    pyramidNewPostSeasonWarCtrl::reqModifyTeamProfile,
    [](int seasonNo, const std::string& text) -> Answer {
      Table season = pastSeason(seasonNo), profiles = season["teamProfiles"].table();
      const Value aid = module<allianceMgr>().getOwnAid();
      // The alliance is the one the player leads now, and it must be among that season's best. An
      // existing profile is never replaced.
      const bool isAllowed = module<allianceMgr>().isLeader() && !text.empty() &&
                             placeOfId(season["top16"].table(), aid) && !profiles.has(aid.text());
      if (!isAllowed) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
      profiles.set(aid.text(), text);
      season.set("teamProfiles", profiles);
      return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_MODIFY_TEAM_PROFILE", {{"profile", text}}, seasonNo};
    });

const Rule allianceHonours(pyramidNewPostSeasonWarCtrl::reqAllinceHororTeamsList,
                           [](int seasonNo) -> Answer {
                             Table categories;
                             for (const Value& category :
                                  pastSeason(seasonNo)["honours"].table().values()) {
                               // A category without holders is still added as an empty list,
                               // because the position tells which honour it is.
                               Table holders;
                               for (const Value& honour : category.table().values()) {
                                 Table team = teamRecord(honour["aid"]);
                                 team.set("reason", Table{{"type", honour["type"]},
                                                          {"param1", honour["param1"]},
                                                          {"param2", honour["param2"]}});
                                 holders.push(team);
                               }
                               categories.push(holders);
                             }
                             return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_HOROR_TEAM_GOTTON",
                                     {{"data", categories}},
                                     seasonNo};
                           });

// ---- star players

// {spotInfo, spotCount}: the player's own cheers of today.
Table cheersOfToday() {
  // Nothing resets the count at midnight. A record from an earlier day is just ignored here, and
  // the next cheer overwrites it.
  const Table spot = current()["spot"].table();
  if (serviceFunctions::isSameDayByServerTimeZone(spot["time"].num())) return spot;
  return {{"spotInfo", Table()}, {"spotCount", 0}};
}

const Rule starPlayers(pyramidNewPostSeasonWarCtrl::reqPersonHororLordList,
                       [](int seasonNo) -> Answer {
                         Table stars;
                         for (const Value& star : pastSeason(seasonNo)["stars"].table().values()) {
                           const auto lord = module<realmWorld>().lord(star["uid"]);
                           // Stars whose lord can't be found are skipped and don't use up a
                           // position.
                           if (!lord || stars.size() == int(kStars)) continue;
                           Table record = playerRecord(*lord);
                           record.set("cheerNum", star["cheerNum"]);
                           record.set("profile", star["profile"]);
                           stars.push(record);
                         }
                         return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_PERSON_HOROR_LIST_GOTTON",
                                 {{"data", stars}, {"spot", cheersOfToday().deepCopy()}},
                                 seasonNo};
                       });

// The player can cheer once a day for each star of a season, up to a daily limit.
const Rule cheerStar(pyramidNewPostSeasonWarCtrl::reqCheerStarPlayer,
                     [](int seasonNo, PlayerId uid) -> Answer {
                       // Cheers are kept by season and then by uid, so the same player can be
                       // cheered in two seasons on one day. The count covers all seasons together.
                       Table spot = cheersOfToday(), info = spot["spotInfo"].table(),
                             ofSeason = info[std::to_string(seasonNo)].table();
                       if (spot["spotCount"].integer() >= gPyramidHororStarPlayerSpotTimes)
                         return refusal(gErrDef::Err_LIMIT_USE_TIMES);
                       for (const Value& star : pastSeason(seasonNo)["stars"].table().values()) {
                         // A star who was already cheered today is passed over like a stranger, so
                         // both cases end in the refusal after the loop.
                         if (star["uid"].num() != uid.num() || ofSeason.has(uid.text())) continue;
                         // Changes the stored season itself, which is why the answer below can
                         // read the new number from the same star.
                         star.table().set("cheerNum", star["cheerNum"].num() + 1);
                         ofSeason.set(uid.text(), true);
                         info.set(std::to_string(seasonNo), ofSeason);
                         spot.merge({{"spotInfo", info},
                                     {"spotCount", spot["spotCount"].num() + 1},
                                     {"time", serviceFunctions::systemTime()}});
                         // Needed because on the first cheer of a day the table is a new one that
                         // isn't part of the records yet.
                         current().set("spot", spot);
                         return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER_STAR_PLAYER",
                                 {{"data",
                                   Table{{"uid", uid},
                                         {"retdata", Table{{"praiseNum", star["cheerNum"]},
                                                           {"spotInfo", info.deepCopy()},
                                                           {"spotCount", spot["spotCount"]}}}}}},
                                 seasonNo};
                       }
                       return refusal(gErrDef::Err_LIMIT_USE_TIMES);
                     });

const Rule starProfile(pyramidNewPostSeasonWarCtrl::reqModifyPersonProfile,
                       [](int seasonNo, const std::string& text) -> Answer {
                         for (const Value& star : pastSeason(seasonNo)["stars"].table().values()) {
                           // Just the player's own entry qualifies, and only while it has no
                           // profile. Players who aren't stars of that season are refused after
                           // the loop.
                           if (star["uid"] != ownUid() || star.table().has("profile") ||
                               text.empty())
                             continue;
                           star.table().set("profile", text);
                           return {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_MODIFY_PERSON_PROFILE",
                                   {{"profile", text}},
                                   seasonNo};
                         }
                         return refusal(gErrDef::Err_CONDITION_NOT_REACH);
                       });

}  // namespace

// Stores the season that is ending as one record, which the requests above then read. It needs the
// finished bracket, with its points and cheers, so it must run before these are cleared for a new
// season.
void rememberSeason() {
  const std::vector<long long> best = places();
  // An incomplete bracket or a missing champion leaves no record at all. This also protects the
  // fixed positions that honours and stars read.
  if (best.size() < std::size_t(gPyramidWarTopTeamNum) || best[0] == 0) return;
  Table season{{"seasonNo", war().getCurSeasonNo()},
               {"top16", Table::listOf(best)},
               {"teamProfiles", Table()},
               {"honours", honours(best)}};
  // Without fighters, no team is stored either, and fightersOf then treats the player's alliance
  // like the others.
  if (const Table fighters = current()["fighters"].table(); !fighters.isEmpty())
    season.merge({{"team", war().team()}, {"fighters", fighters}});
  // Must come after the merge, because fightersOf reads the team and its fighters from this
  // season.
  season.set("stars", stars(season, best));
  // Comes last, because the newcomer's honour depends on the past seasons not yet including this
  // one.
  past().push(season);
}
