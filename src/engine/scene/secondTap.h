// Players tap twice where they expect an answer at once. The second tap isn't meant for what has
// come up there since the first; but who closes screens one after another means each.
#pragma once

#include <optional>

#include "engine/base/geometry.h"

class Node;

// Whether the tap that is heard now is the second of two quick ones at one place, or comes just
// after a late answer to the first. In a list whose rows move up, another row lies there by then.
bool isSecondTap();
// Where the player has tapped last, in world points; nothing if he has dragged since.
std::optional<Point> lastTap();
// What the player has tapped for is answered after so long, and shows.
void noteAnswer(double seconds);

// The player sees a screen that has just come up, or one again that was covered.
void noteNewScreen();
void noteOldScreen();
// Whether that was since the first tap, and the node doesn't hear the second.
bool isForLastScreen(const Node& node);

// What does nothing but close its screen: an X, or the dark beside a pop-up. Where one has closed
// by the first tap, another that was there before hears the second.
Node& asCloser(Node& node);
void noteHeard(const Node& node);

// What is tapped next is meant, unless a screen comes up until then.
void endTaps();
// What is tapped next is meant, whatever came before.
void forgetTaps();
