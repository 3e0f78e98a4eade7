// What the screens of the pyramid war show, told from the states of the season. Nothing is kept:
// each answer is that of the moment.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/base/request.h"
#include "engine/base/fn.h"
#include "engine/base/value.h"

namespace pyramidClientModule {

struct ShowState {
  PyramidPhase phase = PyramidPhase::Unknown;
  std::optional<double> left;  // seconds
  Table queue;                 // {number, qType} of the battle that is prepared or fought
};
ShowState getShowState();

struct Description {
  std::string key;             // text key
  std::optional<double> left;  // seconds to count down
};
Description getDesFromState();

struct PlayoffsState {
  int phase = gPlayoffsPhase::UNKNOWN;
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
// Who asks to enter a battle hears when no answer came, unless he has got there all the same.
void tellIfLeftOut(const Request& entry);

// The key of the text that tells why the player can't see the teams now; null when he can.
const char* whyNoTeams();

bool isCanApply();
Table getSignUpInfo();     // the numbers of the own alliance's slots, in the order of its teams
Table getmatchAidsInfo();  // what was drawn, by slot
bool isMeOfficer();
bool isBuildEffectShow();  // whether the pyramid glows
bool isPostSeasonInBattle();
bool isSelfAppointToPostSeason();
bool isMyAllianceBattleCurPostSeason();

}  // namespace pyramidClientModule
