// Buttons that go on acting while they are held. The flows last until their caller ends them; their
// operation `stopLongPress` ends a running press and answers whether there was one.
#pragma once

#include "app/common/tabMachine/tab.h"
#include "engine/scene/node.h"

// Called again and again while the button is held, and once more with `isEnd` when it is let go:
// then `isPressValid` tells that the finger had stayed on it.
using PressFunction = Fn<void(bool isPressValid, bool isEnd)>;

// Calls faster and faster, up to once each `interval` seconds.
Tab tabLongPress(Node& btn, const PressFunction& triggerFunc, double interval = 0.1);
// Once each `interval` seconds.
Tab tabLongPress_Interval(Node& btn, const PressFunction& triggerFunc, double interval = 0.1);
