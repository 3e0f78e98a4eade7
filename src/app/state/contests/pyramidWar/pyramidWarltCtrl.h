// The match times and the other configuration of the pyramid war.
#pragma once

#include <optional>
#include <string>

#include "app/state/contests/pyramidWar/pyramidWarRecords.h"

namespace pyramidWarltCtrl {

// The slots in the order of their numbers. Slots of type 2 are only for the post-season, so the
// sign-up for the regular season doesn't list them.
List<PyramidMatchTime> getMatchtimeList();
bool hasSlot(int number);
// Whether slots of that type are kept for the post-season while the post-season runs.
bool isPostSeasonFieldType(int type);
int getPyramidPostSeasonBattleField();  // slot number of the post-season
// The slot of a match that begins at that server time. For any other time, the slot of the
// post-season.
int slotAt(double begin);

std::string getDayName(int week);  // 1 is Monday

// The time zone of all match times, such as "UTC+3".
std::string clockZone();

// ---- texts of a slot; empty for one that doesn't exist
// "Saturday, 12:00-13:00 (UTC+3)"; for a sign-up row, without the end.
std::string getMatchtimeDescForSignUp(int slot, bool isSignUpRow = false);
std::string getMatchtimeDay(int slot);
std::string getMatchtimeRangeHM(int slot);   // "12:00-13:00"
std::string getMatchtimeRangeHMS(int slot);  // "12:00:00-13:00:00"
// The text that gives the days and times of the matches that the player's alliance plays in the
// post-season, depending on its group.
std::string getPostSeasonBattleDayInManagerUi();

// Seconds between the starts of two battles.
double calculateNextBattleTime(int fromSlot, int toSlot);

// ---- server times
double weekFrom(double time);             // start of the first week that begins at or after `time`
double lastStart(int slot, double time);  // when the slot's last battle up to `time` began

// The post-season points that a battle brings its fighters. Rows 1 to 4 are for the groups A to D,
// row 5 for the championship. Nothing if the table has no such row.
std::optional<int> getSeasonPoint(int row, bool isWin);
int seasonPointRow(int teamGroup);  // the row of a gPyramidWarGroupTeamClassify

// Text key of a gPyramidWarGroupTeamClassify.
std::string getGroupNameByGroupID(int id);
// [{type, name, des, num, picture}]. A gPyramidTalent is a place in this list.
Table getPyramidWarTalentData();

}  // namespace pyramidWarltCtrl
