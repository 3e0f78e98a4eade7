// Joining another player's rally: the conditions, the questions to the player, and the army that is
// sent.
#pragma once

#include "app/state/world/marchQueue.h"

struct RallyJoining {
  MarchQueue main;             // the rally
  bool isIn = false;           // the player has already joined
  std::optional<double> room;  // for soldiers; if given, a full rally can't be joined
  int viewType = 0;            // gAWarViewMemberType of the player's alliance
  // Opens the dispatch screen for `target`. Runs once the player has agreed.
  Fn<void(Table target)> dispatch;
};
void joinRally(const RallyJoining& joining);

// Whether the rally is still gathering. If not, tells the player why.
bool checkGathers(const MarchQueue& rally);

double rallyCapacity(const MarchQueue& main);
// The soldiers of all marches except the first, which is the leader's or the target itself.
double joinedSoldiers(const List<MarchQueue>& marches);

// Sends help to the target of a march: to a player, or into an alliance building, which has room
// for `room` more soldiers.
void reinforceTarget(const MarchQueue& main, std::optional<double> room);
// Sends home everybody who helps the player at the target of a march. The player's own army, which
// may hold the target, stays.
void sendHelpHome(const MarchQueue& main);
