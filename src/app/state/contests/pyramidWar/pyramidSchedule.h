// When the states of the post-season begin and its matches are fought, counted from the start of
// the season.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace pyramidSchedule {

// The matches in order: those of the areas, then the four rounds of the championship. `3` stands
// for Wednesday, `7` for Sunday.
enum Match {
  subMatch3_1,
  subMatch7_1,
  subMatch3_2,
  subMatch7_2,
  subMatch3_3,
  subMatch7_3,
  subMatch3_4,
  champion7_1,
  champion7_2,
  champion7_3,
  champion7_4,
  kMatches
};

// Seconds from the start of the season.
double signUpEnd();
double offsetOf(Match match);

// ---- times of the running season, in server seconds
// When an ePyramidWarState begins and ends.
struct StateTimes {
  double start, end;
};
StateTimes timesOf(int state);
int stateAfter(int state);
double timeOf(Match match);
// The times of all matches of a gPyramidWarGroupTeamClassify.
std::vector<double> matchTimes(int teamGroup);
// When the group plays its first match after `time`; nothing if there is none.
std::optional<double> nextMatch(int teamGroup, double time);

// ---- as players read them
std::string dateText(double time);                 // "(UTC+3) 2024.3.7"
std::string periodText(double begin, double end);  // "(UTC+3) 2024.3.7 - 2024.3.14"
std::string dateTimeText(double time);             // "(UTC+3) 2024.03.07 22:00:00"
std::string dashedDateText(double time);           // "2024-03-07"
std::string dashedDateTimeText(double time);       // "2024-03-07 22:00:00"

}  // namespace pyramidSchedule
