// The features that the alliance home leads to.
#pragma once

#include <string_view>
#include <vector>

#include "engine/base/value.h"

// Its texts belong to the menu, or to the record that it was read from.
struct AllianceMenuEntry {
  int menuType = 0;                              // ALLIANCE_MAIN_MENU_TYPE
  std::string_view titleName = {};               // text key
  std::string_view img = {};                     // picture
  std::string_view name = "allianceMenuSingle";  // layout

  Table record() const {
    return {{"menuType", menuType}, {"titleName", titleName}, {"img", img}, {"name", name}};
  }
};
// The entries that are open to the player now, in the order of the running edition's menu.
std::vector<AllianceMenuEntry> allianceMenu();
AllianceMenuEntry allianceMenuEntry(int menuType);

// What waits for the player there.
int allianceMenuCount(int menuType);
// New members of a further alliance wait before they may donate; 0 or less when that is over.
double secondsToDonations();
// Whether the alliance waits for him to begin a research, and he has nothing left to donate.
bool isResearchWaiting();
// How many alliances want to be allies; for officers only.
int allyInviteCount();

// Opens the feature, or tells why not. The log is the list's own.
void openAllianceMenu(int menuType);
