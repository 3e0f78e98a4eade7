// Players tap twice when they get no immediate answer. The second tap isn't meant for what has
// appeared under the finger since the first one. A player who closes several screens in a row,
// however, means every tap.
#pragma once

#include <optional>

#include "engine/base/geometry.h"

class Node;

// Whether the tap now being handled is the second of two quick ones in the same place, or comes
// just after a late answer to the first. In a list whose rows move up, it would hit a different
// row.
bool isSecondTap();
// Where the player last tapped, in world points; nothing if they have dragged since.
std::optional<Point> lastTap();
// Notes that a request made by a tap has been answered, `seconds` after it began.
void noteAnswer(double seconds);

// To be called when a new screen has appeared, and when a covered one is visible again.
void noteNewScreen();
void noteOldScreen();
// Whether the tap now being handled was meant for what was on screen before, so that `node` must
// not hear it.
bool isForLastScreen(const Node& node);

// Marks a node that does nothing but close its screen: an X, or the dark area beside a pop-up.
// After a first tap has closed a screen that way, a second one may close an older screen that was
// below it.
Node& asCloser(Node& node);
void noteHeard(const Node& node);

// The next tap counts as intended, unless a new screen appears before it.
void endTaps();
// The next tap counts as intended, whatever came before.
void forgetTaps();
