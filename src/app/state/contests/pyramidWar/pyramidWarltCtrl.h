// The match times of the pyramid war, and what else its configuration tells.
#pragma once

#include <optional>
#include <string>

#include "app/state/contests/pyramidWar/pyramidWarRecords.h"

namespace pyramidWarltCtrl {

// The slots in the order of their numbers. Screens never list those of type 2.
List<PyramidMatchTime> getMatchtimeList();
bool hasSlot(int number);
// Whether that kind of slot belongs to the post-season while it runs.
bool isPostSeasonFieldType(int type);
int getPyramidPostSeasonBattleField();  // the number of its slot
// The slot of a match that begins then; that of the post-season for any other time.
int slotAt(double begin);

std::string getDayName(int week);  // 1 is Monday

// Whose clock all match times follow: "UTC+3".
std::string clockZone();

// ---- texts of a slot; empty for one that doesn't exist
// "Saturday, 12:00-13:00 (UTC+3)"; in a sign-up row only when it begins.
std::string getMatchtimeDescForSignUp(int slot, bool isSignUpRow = false);
std::string getMatchtimeDay(int slot);
std::string getMatchtimeRangeHM(int slot);   // "12:00-13:00"
std::string getMatchtimeRangeHMS(int slot);  // "12:00:00-13:00:00"
// Tells on which days the post-season is fought.
std::string getPostSeasonBattleDayInManagerUi();

// Seconds between the starts of two battles.
double calculateNextBattleTime(int fromSlot, int toSlot);

// ---- server times
double weekFrom(double time);             // when a week begins, then or later
double lastStart(int slot, double time);  // when the slot's battle began, then or before

// What a battle adds to the fighters' points of the post-season, by a row of the table: group A to
// D, then the championship. Nothing when it doesn't tell.
std::optional<int> getSeasonPoint(int row, bool isWin);
int seasonPointRow(int teamGroup);  // the row of a gPyramidWarGroupTeamClassify

// Text key of a gPyramidWarGroupTeamClassify.
std::string getGroupNameByGroupID(int id);
// [{type, name, des, num, picture}]: a talent is known by its place.
Table getPyramidWarTalentData();

}  // namespace pyramidWarltCtrl
