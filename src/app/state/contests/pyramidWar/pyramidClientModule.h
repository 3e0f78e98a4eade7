// What the screens of the pyramid war show, told from the states of the season. Nothing is kept:
// each answer is that of the moment.
#pragma once

#include <optional>
#include <string>

#include "engine/base/fn.h"
#include "engine/base/value.h"

namespace pyramidClientModule {

// 0: nothing applies; 1: not open; 2: waits for the season; 3: signing up; 4: signed up; 5: not in
// the coming round; 6: no opponent; 7: the battle is prepared; 8: and fought; 9: and over; 10: the
// season is over; 11: the player is in the battle kingdom; 12: no alliance. 21 to 29 are those of
// the post-season: pyramidNewPostSeasonWarCtrl::getPyramidPSStyleCode.
struct ShowState {
  int state = 0;
  std::optional<double> left;  // seconds
  Table queue;                 // {number, qType} of the battle that is prepared or fought
};
ShowState getShowState();

struct Description {
  std::string key;             // text key
  std::optional<double> left;  // seconds to count down
};
Description getDesFromState();

// The older playoffs: 0: nothing applies; 1: not open; 2: waits; 3: knockout; 4: semi-finals;
// 5: final; 6: over.
struct PlayoffsState {
  int state = 0;
  double left = 0;
  int allianceCode = 0;  // gPostSeasonAllianceState, or 0
};
PlayoffsState getPostSeasonShowState();

struct PlayoffsDescription {
  std::string key, allianceKey;  // text keys; the second takes {time}
  std::optional<double> left;
};
PlayoffsDescription getDesFromPostSeasonState();

// The way into the war: runs `enter`, or opens the entry chooser. From a battlefield that forbids
// it there is only a tip.
void popSelectMenu(const Fn<void()>& enter = {});

bool isCanApply();
Table getSignUpInfo();     // the numbers of the own alliance's slots, in the order of its teams
Table getmatchAidsInfo();  // what was drawn, by slot
bool isMeOfficer();
bool isBuildEffectShow();  // whether the pyramid glows
bool isPostSeasonInBattle();
bool isSelfAppointToPostSeason();
bool isMyAllianceBattleCurPostSeason();

}  // namespace pyramidClientModule
