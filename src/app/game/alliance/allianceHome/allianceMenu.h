// The features that the alliance home leads to.
#pragma once

#include <string_view>
#include <vector>

#include "engine/base/value.h"

// The texts of an entry are owned by the menu, or by the record from which the entry was read.
struct AllianceMenuEntry {
  int menuType = 0;                              // ALLIANCE_MAIN_MENU_TYPE
  std::string_view titleName = {};               // text key
  std::string_view img = {};                     // the picture's file
  std::string_view name = "allianceMenuSingle";  // layout

  Table record() const {
    return {{"menuType", menuType}, {"titleName", titleName}, {"img", img}, {"name", name}};
  }
};
// The entries that are open to the player now, in the order of the running edition's menu.
std::vector<AllianceMenuEntry> allianceMenu();
AllianceMenuEntry allianceMenuEntry(int menuType);

// The number of things that wait for the player in that feature.
int allianceMenuCount(int menuType);
// Seconds until the player may donate; 0 or less if they already may. Only members who have been in
// another alliance before have to wait.
double secondsToDonations();
// The number of alliances that offer to become allies; 0 if the player isn't an officer.
int allyInviteCount();

// Opens the feature, or tells the player why that isn't possible. Does nothing for the log, which
// the alliance home shows itself.
void openAllianceMenu(int menuType);
