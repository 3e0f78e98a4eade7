#include "app/state/alliance/allianceLimitTeamAttrCtrl.h"

#include <cmath>

#include "app/common/language/i18n.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/putOff.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceLimitTeamAttrCtrl);

namespace {

bool isPageNumber(int pageNum) { return pageNum >= 1 && pageNum <= kTeamPages; }

// The teams of a lord of the realm: the stronger he is, the more they add.
TeamPage pageOf(const Member& lord, int pageNum) {
  const int seed = int(lord.minfo().uid() / 100 % 1000) + pageNum * 3;
  const Table ids = heroRead::ids();
  const double strength = std::sqrt(lord.uinfo().totalFc()) / 5;
  Table heroes, adds;
  for (int i = 0; i < 2; ++i)
    heroes.push(Table{{"id", ids[(seed + i * 5) % ids.size() + 1]},
                      {"lv", 10 + (seed + i * 7) % 40},
                      {"star", 1 + (seed + i) % 5}});
  for (int i = 0; i < 3; ++i) adds.push(std::floor(strength) + (seed * (7 + i) % 90) + 0.5);
  return Table{{"pageNum", pageNum}, {"showFlag", seed % 7 != 0},
               {"heros", heroes},    {"rune", Table{{"page", 1}}},
               {"pets", Table()},    {"armyType", seed % 8 + 1},
               {"armyAdds", adds}};
}

}  // namespace

allianceLimitTeamAttrCtrl::allianceLimitTeamAttrCtrl() {
  const Table own = realm("teamPages");
  pages_ = own["pages"].table();
  names_ = own["names"].table();
}

TeamPage allianceLimitTeamAttrCtrl::getOwnAttrInfo(int pageNum) const {
  return pages_.byId(pageNum).table().deepCopy();
}

allianceLimitTeamAttrCtrl::TeamName allianceLimitTeamAttrCtrl::getTeamName(
    int pageNum, bool wantsDefault) const {
  const std::string given = names_.byId(pageNum).text();
  if (!wantsDefault && !given.empty()) return {given, false};
  return {i18n("alliance_team_default_name", {{"num", pageNum}}), true};
}

std::string allianceLimitTeamAttrCtrl::getMinRankDes() const {
  const Table ranks =
      module<permissionCtrl>().getPermissionCfg(gAPermission::VIEW_LIMTEAMINFO).data();
  int rank = gAllianceRank::R1;
  while (rank < gAllianceRank::R6 && !ranks.byId(rank)["status"].isTrue()) ++rank;
  const std::string title =
      module<allianceMgr>().getAllianceProperty("r" + std::to_string(rank) + "Name").text();
  return title.empty() ? i18n("common_text_205", {{"rank", rank}}) : title;
}

Request allianceLimitTeamAttrCtrl::reqUpdateAttrInfo(const TeamPage& page) {
  return putOff("allianceLimitTeamAttrCtrl.reqUpdateAttrInfo", std::tie(page),
                [this](const TeamPage& page) {
                  // Whoever waits for the answer hears it, whatever becomes of the team.
                  const bool isGood = isPageNumber(page.pageNum()) && page.isComplete();
                  if (isGood) pages_.setById(page.pageNum(), page.table.deepCopy());
                  answer("MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_UPDATE",
                         {{"err", isGood ? gErrDef::Err_None : gErrDef::Err_ILLEGAL_PARAMS}});
                });
}

Request allianceLimitTeamAttrCtrl::reqRename(const Table& name) {
  return putOff("allianceLimitTeamAttrCtrl.reqRename", std::tie(name), [this](const Table& name) {
    const int pageNum = name["pageNum"].integer();
    if (!isPageNumber(pageNum)) return refuse(gErrDef::Err_ILLEGAL_PARAMS);
    names_.setById(pageNum, name["pageName"].text());
    if (Value page = pages_.byId(pageNum); page.isTable())
      page.table().set("pageName", name["pageName"]);
    answer("MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_RENAME", {{"data", Table{{"pageNum", pageNum}}}});
  });
}

MemberTeams allianceLimitTeamAttrCtrl::teamsOf(const Member& member) const {
  Table pages;
  if (member.minfo().uid() == module<realmWorld>().own().minfo().uid()) {
    pages = pages_.deepCopy();
  } else {
    const int count = int(member.minfo().uid() / 100 % 6);
    for (int i = 1; i <= count; ++i) pages.set(std::to_string(i), pageOf(member, i));
  }
  const PlayerInfo player = member.uinfo();
  return Table{{"playerInfo", Table{{"nickName", player.nickName()},
                                    {"imageId", player.iconID()},
                                    {"avatar", player.avatar()}}},
               {"totPower", player.totalFc()},
               {"teamNum", pages.count()},
               {"pages", pages}};
}

void allianceLimitTeamAttrCtrl::answerTeams(const Fn<bool(const Member&)>& isAsked) {
  Table teams;
  if (auto alliance = module<allianceMgr>().getAlliance())
    for (const Member& member : module<realmWorld>().members(*alliance))
      if (isAsked(member)) teams.set(std::to_string(member.minfo().uid()), teamsOf(member));
  answer("MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_INFO", {{"data", teams}});
}

Request allianceLimitTeamAttrCtrl::reqAllMember() {
  return putOff("allianceLimitTeamAttrCtrl.reqAllMember",
                [this] { answerTeams([](const Member&) { return true; }); });
}

Request allianceLimitTeamAttrCtrl::reqCustomMembers(const Table& uids) {
  return putOff(
      "allianceLimitTeamAttrCtrl.reqCustomMembers", std::tie(uids), [this](const Table& uids) {
        answerTeams(
            [&](const Member& member) { return placeOfId(uids, member.minfo().uid()) > 0; });
      });
}
