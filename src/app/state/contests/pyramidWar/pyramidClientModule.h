// What the screens of the pyramid war show, worked out from the states of the season. Nothing is
// cached: every answer reflects the present moment.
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
  Table queue;                 // {number, qType} of the battle being prepared or fought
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
  // A gPostSeasonAllianceState; 0 if there is nothing to say about the alliance.
  int allianceCode = 0;
};
PlayoffsState getPostSeasonShowState();

struct PlayoffsDescription {
  std::string key, allianceKey;  // text keys; the second takes {time}
  std::optional<double> left;
};
PlayoffsDescription getDesFromPostSeasonState();

// Runs `enter` or, if `enter` is empty, opens the choice between the regular season and the
// post-season. A player who is already on a battlefield only sees a tip.
void popSelectMenu(const Fn<void()>& enter = {});

// The text key of the reason why the player can't see the teams now; null when they can.
const char* whyNoTeams();

bool isCanApply();
Table getSignUpInfo();     // slot numbers of the player's alliance, in the order of its teams
Table getmatchAidsInfo();  // the opponents drawn, by slot
bool isMeOfficer();
// Whether the pyramid glows, as a sign that the war concerns the player now.
bool isBuildEffectShow();
bool isPostSeasonInBattle();
bool isSelfAppointToPostSeason();
bool isMyAllianceBattleCurPostSeason();

}  // namespace pyramidClientModule
