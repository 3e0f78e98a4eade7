// The teams that members of an alliance put together and show each other.

#include <cmath>

#include "app/realm/alliance/members.h"
#include "app/realm/base/rule.h"
#include "app/state/alliance/allianceLimitTeamAttrCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/others/realmWorld.h"

namespace {

// Stores the player's own team pages and shows the teams of all or selected members of the
// alliance. The player's pages come from the records, while those of other lords are calculated by
// pageOf() whenever they are asked for. teamsOf() brings both into the same form and drops pages
// that aren't shown to members, and teamsOfMembers() gathers the results by uid. save() and
// rename() change the stored pages in place.
bool isPageNumber(int pageNum) { return pageNum >= 1 && pageNum <= kTeamPages; }
Table ownPages() { return records("teamPages")["pages"].table(); }

// A team of another lord. The stronger the lord, the higher its bonuses.
TeamPage pageOf(const Member& lord, int pageNum) {
  // Everything but the strength follows from this number, so a lord's page looks the same at each
  // request without being stored. Uid 123400 and page 2 give 1234 % 1000 + 6 = 240. The heroes
  // then have levels 10 and 17 and stars 1 and 2, and the page is shown because 240 isn't a
  // multiple of 7.
  const int seed = int(lord.minfo().uid() / 100 % 1000) + pageNum * 3;
  const Table ids = heroRead::ids();
  const double strength = std::sqrt(lord.uinfo().totalFc()) / 5;
  Table heroes, adds;
  for (int i = 0; i < 2; ++i)
    heroes.push(Table{{"id", ids[(seed + i * 5) % ids.size() + 1]},
                      {"lv", 10 + (seed + i * 7) % 40},
                      {"star", 1 + (seed + i) % 5}});
  // With a totalFc of 1000000, the strength is 1000 / 5 = 200. Seed 240 adds 60, 30 and 0 to it,
  // which gives 260.5, 230.5 and 200.5.
  for (int i = 0; i < 3; ++i) adds.push(std::floor(strength) + (seed * (7 + i) % 90) + 0.5);
  return Table{{"pageNum", pageNum}, {"showFlag", seed % 7 != 0},
               {"heros", heroes},    {"rune", Table{{"page", 1}}},
               {"pets", Table()},    {"armyType", seed % 8 + 1},
               {"armyAdds", adds}};
}

MemberTeams teamsOf(const Member& member) {
  const long long uid = member.minfo().uid();
  Table pages;
  if (uid == ownMember().minfo().uid()) {
    // A deep copy, so that whoever receives the answer can't change the stored pages through it.
    pages = ownPages().deepCopy();
  } else {
    // From 0 to 5 pages, fixed for each lord: uid 123400 gives 1234 % 6 = 4.
    const int count = int(uid / 100 % 6);
    for (int i = 1; i <= count; ++i) pages.set(std::to_string(i), pageOf(member, i));
  }
  Table shown;  // the other pages are private
  for (const Table::Entry& e : pages)
    if (TeamPage(e.value).isShownToMembers()) shown.set(e.key, e.value);
  const PlayerInfo player = member.uinfo();
  return Table{{"playerInfo", Table{{"nickName", player.nickName()},
                                    {"imageId", player.iconID()},
                                    {"avatar", player.avatar()}}},
               {"totPower", player.totalFc()},
               {"teamNum", shown.count()},
               {"pages", shown}};
}

// Without an alliance, the answer is still sent, with an empty table.
Answer teamsOfMembers(const Fn<bool(const Member&)>& isAsked) {
  Table teams;
  if (const auto alliance = ownAlliance())
    for (const Member& member : module<realmWorld>().members(*alliance))
      if (isAsked(member)) teams.set(std::to_string(member.minfo().uid()), teamsOf(member));
  return {"MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_INFO", {{"data", teams}}};
}

const Rule save(allianceLimitTeamAttrCtrl::save, [](const TeamPage& page) -> Answer {
  // The screen waits for this message, so it is sent even if the team is refused.
  const bool isGood = isPageNumber(page.pageNum()) && page.isComplete();
  if (isGood) ownPages().setById(page.pageNum(), page);
  return {"MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_UPDATE",
          {{"err", isGood ? gErrDef::Err_None : gErrDef::Err_ILLEGAL_PARAMS}}};
});

const Rule rename(allianceLimitTeamAttrCtrl::reqRename, [](const Table& name) -> Answer {
  const int pageNum = name["pageNum"].integer();
  if (!isPageNumber(pageNum)) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  // The name is also kept apart from the page, so a page that hasn't been saved yet can be named,
  // too. If the page exists, its own `pageName` is brought into line below.
  records("teamPages")["names"].table().setById(pageNum, name["pageName"].text());
  if (const Value page = ownPages().byId(pageNum); page.isTable())
    page.table().set("pageName", name["pageName"]);
  return {"MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_RENAME", {{"data", Table{{"pageNum", pageNum}}}}};
});

const Rule all(allianceLimitTeamAttrCtrl::reqAllMember,
               [] { return teamsOfMembers([](const Member&) { return true; }); });

const Rule some(allianceLimitTeamAttrCtrl::reqCustomMembers, [](const Table& uids) {
  return teamsOfMembers(
      [&](const Member& member) { return placeOfId(uids, member.minfo().uid()) > 0; });
});

}  // namespace
