// On the way into another player's rally: what must hold, what the player is asked, and the army
// that he sends.
#pragma once

#include "app/state/world/marchQueue.h"

struct RallyJoining {
  MarchQueue main;             // of the rally
  bool isIn = false;           // the player takes part already
  std::optional<double> room;  // soldiers; a rally without room is told apart, where it is given
  int viewType = 0;            // gAWarViewMemberType of the player's alliance
  // Opens the dispatch for that target; runs once the player has agreed.
  Fn<void(Table target)> dispatch;
};
void joinRally(const RallyJoining& joining);

// Whether the rally still gathers, perhaps after the player was asked; if not, he is told why.
bool checkGathers(const MarchQueue& rally);

// As many soldiers as may join a rally.
double rallyCapacity(const MarchQueue& main);
// Those of all marches but the first, which is the leader's or the target itself.
double joinedSoldiers(const List<MarchQueue>& marches);

// Sends help to the target of a march: to a player, or into a building of the alliance, which takes
// `room` more soldiers.
void reinforceTarget(const MarchQueue& main, std::optional<double> room);
// Sends all home that help the player at the target of a march. His own army, which may hold it,
// stays.
void sendHelpHome(const MarchQueue& main);
