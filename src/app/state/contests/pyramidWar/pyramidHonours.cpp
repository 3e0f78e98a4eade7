// The honour palace: what is remembered of the seasons that are over.
#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/putOff.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace {

// Upper limits for the lists sent to the palace. A far alliance gets exactly kTeamMembers players.
constexpr std::size_t kTeamMembers = 12, kStars = 10;

Table teamRecord(long long aid) {
  // An alliance that can't be found gives an empty table, so the callers still produce a row for
  // it and the positions in their lists hold.
  const auto team = module<pyramidTeams>().find(aid);
  return team ? team->postSeasonTeam().table : Table();
}

// Members of an alliance; of a far one, who has played for it then.
std::vector<Member> playersOf(long long aid) {
  realmWorld& world = module<realmWorld>();
  if (const auto alliance = world.alliance(aid)) {
    std::vector<Member> members = world.members(*alliance);
    // Strongest first, so that the cut below keeps the best twelve. The stable sort leaves members
    // of equal strength in the order in which they came.
    std::ranges::stable_sort(members, std::ranges::greater(),
                             [](const Member& member) { return member.uinfo().totalFc(); });
    if (members.size() > kTeamMembers) members.resize(kTeamMembers);
    return members;
  }
  std::vector<Member> players;
  const std::vector<Member> lords = world.lords();
  // Picks lords by a fixed formula, so the same alliance gets the same players as long as the list
  // of lords stays the same. With aid 3 and 100 lords, the indexes are 32, 43, 54 and so on,
  // wrapping from 98 to 9. The list must not be empty, since its size is the divisor.
  for (std::size_t i = 1; i <= kTeamMembers; ++i)
    players.push_back(lords[(std::size_t(aid) * 7 + i * 11) % lords.size()]);
  return players;
}

Table playerRecord(const Member& member) {
  const PlayerInfo player = member.uinfo();
  return {{"uid", player.uid()},
          {"nickName", player.nickName()},
          {"imageId", player.iconID()},
          {"avatar", player.avatar()},
          {"combat", player.totalFc()}};
}

// {spotInfo, spotCount}: the player's own cheers of today.
Table cheersOfToday(Table season) {
  Table spot = season["spot"].table();
  // What counts is the calendar day in the server's time zone, not 24 hours: cheers given at 23:50
  // are gone at 00:10. The old table is replaced, not emptied.
  if (spot.has("time") && !serviceFunctions::isSameDayByServerTimeZone(spot["time"].num()))
    spot = Table{{"spotInfo", Table()}, {"spotCount", 0}};
  spot.set("time", serviceFunctions::systemTime());
  // Needed because the table may have just been created. Once it is stored, what
  // reqCheerStarPlayer merges into the returned table reaches the season too.
  season.set("spot", spot);
  return spot;
}

}  // namespace

// Returns the stored season itself and not a copy; the requests that change profiles and cheers
// write through it. An unknown number gives an empty table, so the lists come out empty and the
// changes are refused.
Table pyramidNewPostSeasonWarCtrl::pastSeason(int seasonNo) const {
  for (const Value& season : season_["past"].table().values())
    if (season["seasonNo"].integer() == seasonNo) return season.table();
  return {};
}

Request pyramidNewPostSeasonWarCtrl::reqHCChampionHistory() {
  return putOff("pyramidNewPostSeasonWarCtrl.reqHCChampionHistory", [this] {
    Table seasons;
    // The position, counted from 1, of the last season that has a champion; 0 if none has. If the
    // first and second of three seasons have one, it ends at 2.
    int latest = 0;
    for (const Value& season : season_["past"].table().values()) {
      Table record{{"seasonNo", season["seasonNo"]}, {"isSkipped", season["isSkipped"].isTrue()}};
      // The list is in order of rank and counted from 1, so its first entry is the champion.
      const Value champion = season["top16"][1];
      if (!champion.isNothing()) {
        record.merge(teamRecord((long long)champion.num()));
        // The record is pushed only after this, hence the 1 added to the size.
        latest = seasons.size() + 1;
      }
      // Seasons without a champion are pushed as well; otherwise maxValidIdx would point at the
      // wrong entry.
      seasons.push(record);
    }
    // First the palace opens, then it is filled.
    announce("MESSAGE_WORLD_MAP_SHOW_PYRAMID_HOROR_VIEW");
    answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHAMPION_HISTORY_GOTTON",
           {{"data", seasons}, {"maxValidIdx", latest}});
  });
}

Request pyramidNewPostSeasonWarCtrl::reqHistoryChampionOfTop16(int seasonNo) {
  return putOff("pyramidNewPostSeasonWarCtrl.reqHistoryChampionOfTop16", std::tie(seasonNo),
                [this](int seasonNo) {
                  const Table season = pastSeason(seasonNo);
                  Table teams;
                  for (const Value& aid : season["top16"].table().values()) {
                    Table team = teamRecord((long long)aid.num());
                    // The rank is the place in the stored order: the first team is added to an
                    // empty list and gets 1.
                    team.set("realRank", teams.size() + 1);
                    team.set("profile", season["teamProfiles"][aid.text()]);
                    teams.push(team);
                  }
                  answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_HISTORY_TOP_16_GOTTON", {{"data", teams}},
                         seasonNo);
                });
}

Request pyramidNewPostSeasonWarCtrl::reqSeasonTeamInfo(int, const Value& aid) {
  return putOff("pyramidNewPostSeasonWarCtrl.reqSeasonTeamInfo", std::tie(aid),
                [this](const Value& aid) {
                  Table players;
                  // The members are looked up now, so the answer does not depend on the season
                  // asked for.
                  for (const Member& member : playersOf((long long)aid.num()))
                    players.push(playerRecord(member));
                  answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_HISTORY_TEAM_MEMBER_INFO",
                         {{"data", players}}, aid);
                });
}

// A leader writes it once.
Request pyramidNewPostSeasonWarCtrl::reqModifyTeamProfile(int seasonNo, const std::string& text) {
  return putOff("pyramidNewPostSeasonWarCtrl.reqModifyTeamProfile", std::tie(seasonNo, text),
                [this](int seasonNo, const std::string& text) {
                  Table season = pastSeason(seasonNo), profiles = season["teamProfiles"].table();
                  const Value aid = module<allianceMgr>().getOwnAid();
                  // Four conditions: the player leads the alliance, the text is not empty, the
                  // alliance was among that season's top 16, and it has no profile yet. The last
                  // one makes the first text final.
                  const bool isAllowed = module<allianceMgr>().isLeader() && !text.empty() &&
                                         placeOfId(season["top16"].table(), aid) &&
                                         !profiles.has(aid.text());
                  if (!isAllowed) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  profiles.set(aid.text(), text);
                  // Stores the table again because the season may not have had one before this
                  // first profile.
                  season.set("teamProfiles", profiles);
                  answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_MODIFY_TEAM_PROFILE", {{"profile", text}},
                         seasonNo);
                });
}

Request pyramidNewPostSeasonWarCtrl::reqAllinceHororTeamsList(int seasonNo) {
  return putOff("pyramidNewPostSeasonWarCtrl.reqAllinceHororTeamsList", std::tie(seasonNo),
                [this](int seasonNo) {
                  Table categories;
                  // Two levels are kept, categories and the honours in them. A category without
                  // honours is still pushed, so that the positions of the others do not shift.
                  for (const Value& category : pastSeason(seasonNo)["honours"].table().values()) {
                    Table honours;
                    for (const Value& honour : category.table().values()) {
                      Table team = teamRecord((long long)honour["aid"].num());
                      team.set("reason", Table{{"type", honour["type"]},
                                               {"param1", honour["param1"]},
                                               {"param2", honour["param2"]}});
                      honours.push(team);
                    }
                    categories.push(honours);
                  }
                  answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_HOROR_TEAM_GOTTON",
                         {{"data", categories}}, seasonNo);
                });
}

// ---- star players

Request pyramidNewPostSeasonWarCtrl::reqPersonHororLordList(int seasonNo) {
  return putOff("pyramidNewPostSeasonWarCtrl.reqPersonHororLordList", std::tie(seasonNo),
                [this](int seasonNo) {
                  const Table season = pastSeason(seasonNo);
                  Table stars;
                  for (const Value& star : season["stars"].table().values()) {
                    const auto lord = module<realmWorld>().lord(star["uid"]);
                    // Lords who can't be found do not count towards the limit. With 13 stars, 2 of
                    // them not found, the first 10 of the remaining 11 are listed.
                    if (!lord || stars.size() == kStars) continue;
                    Table record = playerRecord(*lord);
                    record.set("cheerNum", star["cheerNum"]);
                    record.set("profile", star["profile"]);
                    stars.push(record);
                  }
                  // Asking for the list also resets yesterday's cheers. The deep copy keeps the
                  // receiver's table apart from the stored one, which later cheers change.
                  answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_PERSON_HOROR_LIST_GOTTON",
                         {{"data", stars}, {"spot", cheersOfToday(season_).deepCopy()}}, seasonNo);
                });
}

// Once a day for each of a season's stars.
Request pyramidNewPostSeasonWarCtrl::reqCheerStarPlayer(int seasonNo, const Value& uid) {
  return putOff("pyramidNewPostSeasonWarCtrl.reqCheerStarPlayer", std::tie(seasonNo, uid),
                [this](int seasonNo, const Value& uid) {
                  // Either inner table may be missing at first and is then a new one, so both have
                  // to be put back into their parents after the change.
                  Table spot = cheersOfToday(season_), info = spot["spotInfo"].table(),
                        ofSeason = info[std::to_string(seasonNo)].table();
                  for (const Value& star : pastSeason(seasonNo)["stars"].table().values()) {
                    // A star already cheered today is skipped just like one with another uid, so
                    // both cases reach the refusal after the loop.
                    if (star["uid"].num() != uid.num() || ofSeason.has(uid.text())) continue;
                    // Changes the star in the stored season, so that the count lasts. With 41
                    // cheers and 2 given today, the answer carries 42 and 3.
                    star.table().set("cheerNum", star["cheerNum"].num() + 1);
                    ofSeason.set(uid.text(), true);
                    info.set(std::to_string(seasonNo), ofSeason);
                    spot.merge({{"spotInfo", info}, {"spotCount", spot["spotCount"].num() + 1}});
                    return answer(
                        "MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER_STAR_PLAYER",
                        {{"data", Table{{"uid", uid},
                                        {"retdata", Table{{"praiseNum", star["cheerNum"]},
                                                          {"spotInfo", info.deepCopy()},
                                                          {"spotCount", spot["spotCount"]}}}}}},
                        seasonNo);
                  }
                  refuse(gErrDef::Err_LIMIT_USE_TIMES);
                });
}

Request pyramidNewPostSeasonWarCtrl::reqModifyPersonProfile(int seasonNo, const std::string& text) {
  return putOff(
      "pyramidNewPostSeasonWarCtrl.reqModifyPersonProfile", std::tie(seasonNo, text),
      [this](int seasonNo, const std::string& text) {
        for (const Value& star : pastSeason(seasonNo)["stars"].table().values()) {
          // Looks for the player's own entry, still without a profile. An empty text matches no
          // entry, so it is refused, as is a player who was no star or has already written one.
          if (star["uid"].num() != double(ownUid()) || !star["profile"].isNothing() || text.empty())
            continue;
          star.table().set("profile", text);
          return answer("MESSAGE_SERVER_PYRAMIDBATTLE_HC_MODIFY_PERSON_PROFILE",
                        {{"profile", text}}, seasonNo);
        }
        refuse(gErrDef::Err_CONDITION_NOT_REACH);
      });
}
