// What each rank of the player's alliance may do, and the menus that follow from it.
#pragma once

#include "app/state/base/playerModule.h"

// One permission: `data` tells for each rank whether it holds it (`status`) and whether the leader
// may switch that (`set`).
struct PermissionRow : Record {
  RECORD(PermissionRow)
  FIELD(int, key)  // gAPermission
  FIELD(Table, data)
};

class permissionCtrl : public PlayerModule {
 public:
  bool hasPlayerPermission(int permission) const;
  bool checkPermission(int permission) const { return hasPlayerPermission(permission); }
  // What whoever lacks one is told, a text's key: officers may do much, but not all.
  const char* refusal() const;
  PermissionRow getPermissionCfg(int permission) const;
  List<PermissionRow> getShowList() const;  // the permissions that the table of ranks shows

  // Operations on a member, lists of gAPermission.
  struct Menu {
    Table left, right;
  };
  Menu getMemberMenu(int rank) const;
  Menu getNewMemberMenu() const;
  Table getManageMenu() const;    // gAManage
  Table getSettingsMenu() const;  // gaSettings
  Table getLanguageMenu() const;  // gLanguage

  // Permission -> rank -> whether the rank shall hold it.
  Request reqModifyPermission(const Table& changes);

 private:
  int ownRank() const;
};
