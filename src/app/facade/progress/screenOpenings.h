// Screens that open under conditions, or with data that is fetched first.
#pragma once

#include <string_view>

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"

// These two have nothing to do.
inline void VornDTestMail(const Value& mail) {}
inline void gInsertToTaskCompleteTip(const Value& id, const Value& status = {},
                                     const Value& eventNoShow = {}) {}
// A tip instead while the castle is too low.
void openArena();
// The screen of a building; while that is locked, the building itself, which tells what opens it.
void openOfBuilding(BuildingId bid, std::string_view screen);
// Shows a building in the city, with what can be done there, and closes every screen.
void goToBuilding(BuildingId bid, PlotId iid, OwnBuildingId dynamicId);
// Under the level of the hospital that was tapped, or of the first.
void openHospital(const Value& level = {});
// The attackers to strike back at; during a war a tip instead.
void openCounterAttack();
// The market's auction; during a war, and while there is none, a tip instead.
void openAuction();
// Fetches a mail's report.
void VornDRequestMailReport(MailId mid, const Value& needView = {});
// Opens the drawing of heroes; 2 is the page of legends. Nothing, and a tip, while it is locked.
Handle<basePanel> VornDShowHeroDrawCardView(int defaultPage = 1);
// Fetches the league's data and opens the details of a branch.
Tab VornDTabACBranchView(const Value& branchIndex = {});
