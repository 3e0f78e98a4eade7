// Opens screens that have conditions, or that need data first.
#pragma once

#include <string_view>

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"

// These two do nothing.
inline void VornDTestMail(const Value& mail) {}
inline void gInsertToTaskCompleteTip(const Value& id, const Value& status = {},
                                     const Value& eventNoShow = {}) {}
// Opens the arena, or shows a tip if the castle level is too low.
void openArena();
// Opens a building's screen. If the building is locked, shows the building itself, which tells the
// player how to unlock it.
void openOfBuilding(BuildingId bid, std::string_view screen);
// Shows a building in the city, with what can be done there, and closes every screen.
void goToBuilding(BuildingId bid, PlotId iid, OwnBuildingId dynamicId);
// `level` is the level of the hospital that was tapped, by default the first hospital's.
void openHospital(const Value& level = {});
// Shows the attackers to strike back at, or a tip during a war.
void openCounterAttack();
// Opens the market's auction. Shows a tip during a war, or if there is no auction.
void openAuction();
void VornDRequestMailReport(MailId mid, const Value& needView = {});
// Opens the screen where heroes are drawn; page 2 is for legends. While it is locked, shows a tip
// and returns an empty handle.
Handle<basePanel> VornDShowHeroDrawCardView(int defaultPage = 1);
// Fetches the league's data and opens the details of a branch.
Tab VornDTabACBranchView(const Value& branchIndex = {});
