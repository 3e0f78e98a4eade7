/*
 * Reads the player's team pages, their names and the rank needed to see them. Saving a page puts a
 * copy into saving_ before the order goes out, and getOwnAttrInfo prefers that copy to the
 * recorded page. The answer removes the copy, after which the records count again.
 */
#include "app/state/alliance/allianceLimitTeamAttrCtrl.h"

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/records.h"

PLAYER_MODULE(allianceLimitTeamAttrCtrl);

static Table saved(Key kind) { return records("teamPages")[kind].table(); }

TeamPage allianceLimitTeamAttrCtrl::getOwnAttrInfo(int pageNum) const {
  const Value saving = saving_.byId(pageNum);
  // A deep copy lets a screen edit the team without changing the record or the pending save.
  return (saving.isTable() ? saving : saved("pages").byId(pageNum)).table().deepCopy();
}

allianceLimitTeamAttrCtrl::TeamName allianceLimitTeamAttrCtrl::getTeamName(
    int pageNum, bool wantsDefault) const {
  const std::string given = saved("names").byId(pageNum).text();
  if (!wantsDefault && !given.empty()) return {given, false};
  return {i18n("alliance_team_default_name", {{"num", pageNum}}), true};
}

std::string allianceLimitTeamAttrCtrl::getMinRankDes() const {
  const Table ranks =
      module<permissionCtrl>().getPermissionCfg(gAPermission::VIEW_LIMTEAMINFO).data();
  // Tries the ranks upwards from R1 and stops at the first whose status is true. If that is rank
  // 3, the title comes from "r3Name".
  int rank = gAllianceRank::R1;
  while (rank < gAllianceRank::R6 && !ranks.byId(rank)["status"].isTrue()) ++rank;
  if (rank == gAllianceRank::R6) return i18n("common_text_526");  // only the leader sees the teams
  const std::string title =
      module<allianceMgr>().getAllianceProperty("r" + std::to_string(rank) + "Name").text();
  return title.empty() ? i18n("common_text_205", {{"rank", rank}}) : title;
}

Request allianceLimitTeamAttrCtrl::reqUpdateAttrInfo(const TeamPage& page) {
  const Table sent = page.table.deepCopy();
  saving_.setById(page.pageNum(), sent);
  return save(page).then([this, sent](const Answer& answer) {
    const Value number = sent["pageNum"];
    // If the player has saved a different team under this number meanwhile, saving_ holds the
    // newer one, which this answer must not remove.
    if (saving_.byId(number) == Value(sent)) saving_.setById(number, {});
    if (!answer.isDone()) VornDSendMessage("MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_UPDATE");
  });
}
