// What each rank of the player's alliance may do, and the menus that follow from it.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

// One permission. For each rank, `data` tells whether the rank has it (`status`) and whether the
// leader may change that (`set`).
struct PermissionRow : Record {
  RECORD(PermissionRow)
  FIELD(int, key)  // gAPermission
  FIELD(Table, data)
};

class permissionCtrl : public PlayerModule {
 public:
  bool hasPlayerPermission(int permission) const;
  bool checkPermission(int permission) const { return hasPlayerPermission(permission); }
  // The key of the text for a player who lacks a permission. High ranks get a different one, since
  // they have most permissions.
  const char* refusal() const;
  PermissionRow getPermissionCfg(int permission) const;
  List<PermissionRow> getShowList() const;  // the permissions that the table of ranks shows

  // The entries of a member's menu, in two columns of gAPermission.
  struct Menu {
    Table left, right;
  };
  Menu getMemberMenu(int rank) const;
  Menu getNewMemberMenu() const;
  Table getManageMenu() const;    // gAManage
  Table getSettingsMenu() const;  // gaSettings
  Table getLanguageMenu() const;  // gLanguage

  // `changes` maps each permission to ranks, and each rank to whether it shall have the permission.
  static constexpr Order<void(const Table& changes)> reqModifyPermission{
      "permissionCtrl.reqModifyPermission"};

 private:
  int ownRank() const;
};
