#include "app/state/alliance/permissionCtrl.h"

#include <algorithm>

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/languageDef.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/configTable.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(permissionCtrl);

namespace {

using namespace gAPermission;

const ConfigTable permissions("alliancePermission");

struct Entry {
  int id;
  int permission;  // the permission that the entry requires; 0 for none
};
constexpr Entry kManage[] = {
    {gAManage::VIEW_ALLIANCE, 0},
    {gAManage::OTHER_ALLIANCE, 0},
    {gAManage::RANK_INFO, VIEW_PERMISSION},
    {gAManage::OFFICER_EXPLAIN, 0},
    {gAManage::DONATE_RANKINGS, 0},
    {gAManage::ALLIANCE_RELATION, 0},
    {gAManage::ALLIANCE_WAREHOUSE, 0},
    {gAManage::COUNTERATTACK, 0},
    {gAManage::SETTINGS, 0},  // hidden if there is nothing that the player may set
    {gAManage::VIEW_BANNER, MODIFY_FLAG},
    {gAManage::BWLIST, BWLIST},
    {gAManage::UNLOCK_MESSAGES, MESSAGE_SHIELD},
    {gAManage::QUIT, QUIT},
    {gAManage::DISMISS, DISMISS},
};
constexpr Entry kSettings[] = {
    {gaSettings::SLOGAN, MODIFY_MANIFESTO},
    {gaSettings::RECRUITMENT, MODIFY_RECRUIT},
    {gaSettings::NAME, MODIFY_NAME},
    {gaSettings::NICKNAME, MODIFY_ABBR},
    {gaSettings::LANGUAGE, MODIFY_LANGUAGE},
    {gaSettings::RANK, MODIFY_RANK_NAME},
    {gaSettings::WELCOME_MSG, ALLIANCE_WELCOME},
};

}  // namespace

// The permissions that the leader has changed, by permission and rank.
static Table switched() {
  const realmWorld& world = module<realmWorld>();
  const auto alliance = world.alliance(world.own().minfo().aid());
  return alliance ? alliance->table["rights"].table() : Table();
}

int permissionCtrl::ownRank() const { return module<memberMgr>().getOwnMember().minfo().rank(); }

const char* permissionCtrl::refusal() const {
  return ownRank() < gAllianceRank::R4 ? "common_text_203" : "notice_0073";
}

PermissionRow permissionCtrl::getPermissionCfg(int permission) const {
  const PermissionRow row = permissions.row(permission).deepCopy();
  for (const Table::Entry& rank : switched().byId(permission).table())
    row.data().byId(rank.key).table().set("status", rank.value);
  return row;
}

bool permissionCtrl::hasPlayerPermission(int permission) const {
  if (!module<memberMgr>().getOwnMember().minfo().aid()) return false;
  const Value own = switched().byId(permission).table().byId(ownRank());
  if (!own.isNothing()) return own.isTrue();
  return permissions.row(permission)["data"].table().byId(ownRank())["status"].isTrue();
}

List<PermissionRow> permissionCtrl::getShowList() const {
  List<PermissionRow> shown;
  for (const Table::Entry& e : permissions.rows())
    if (e.value["isShown"].isTrue()) shown.push(getPermissionCfg(Value(e.key).integer()));
  return shown;
}

permissionCtrl::Menu permissionCtrl::getMemberMenu(int rank) const {
  Menu menu;
  menu.right = Table::list({MAIL_ALL, HELP_RESOURCE, HELP_SOLDIERS});
  if (hasPlayerPermission(INVITE_MOVE_CITY)) menu.right.push(INVITE_MOVE_CITY);
  if (rank == gAllianceRank::R6) {
    menu.left.push(REPLACE_LEADER);
    return menu;
  }
  int own = ownRank();
  if (rank >= own) return menu;
  // Nobody is promoted to R5: that rank only comes with an officer's post.
  if (rank + 1 < std::min(own, gAllianceRank::R5) && hasPlayerPermission(PROMOTE_MEMBER))
    menu.left.push(PROMOTE_MEMBER);
  if (rank > gAllianceRank::R1 && hasPlayerPermission(DEMOTE_MEMBER)) menu.left.push(DEMOTE_MEMBER);
  if (hasPlayerPermission(EXPEL_MEMBER)) menu.left.push(EXPEL_MEMBER);
  if (hasPlayerPermission(DEMISE)) menu.left.push(DEMISE);
  return menu;
}

permissionCtrl::Menu permissionCtrl::getNewMemberMenu() const {
  Menu menu;
  menu.right = Table::list({MAIL_ALL});
  if (hasPlayerPermission(RECRUIT)) menu.left = Table::list({RECRUIT, REJECT});
  return menu;
}

Table permissionCtrl::getManageMenu() const {
  Table menu;
  const bool hasSettings = !getSettingsMenu().isEmpty();
  for (const Entry& entry : kManage)
    if ((!entry.permission || hasPlayerPermission(entry.permission)) &&
        (entry.id != gAManage::SETTINGS || hasSettings))
      menu.push(entry.id);
  return menu;
}

Table permissionCtrl::getSettingsMenu() const {
  Table menu;
  for (const Entry& entry : kSettings)
    if (hasPlayerPermission(entry.permission)) menu.push(entry.id);
  return menu;
}

Table permissionCtrl::getLanguageMenu() const {
  Table menu;
  for (int id = gLanguage::ALL; id <= gLanguage::FA; ++id) menu.push(id);
  return menu;
}
