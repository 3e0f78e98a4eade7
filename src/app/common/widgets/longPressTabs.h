// Buttons that keep acting while they are held. The flows last until their caller ends them. Their
// operation `stopLongPress` ends a running press and returns whether there was one.
#pragma once

#include "app/common/tabMachine/tab.h"
#include "engine/scene/node.h"

// Called repeatedly while the button is held, and once more with `isEnd` when it is released.
// `isPressValid` is then false if the press had ended before, for example because the finger moved.
using PressFunction = Fn<void(bool isPressValid, bool isEnd)>;

// Calls `triggerFunc` faster and faster, up to once every `interval` seconds.
Tab tabLongPress(Node& btn, const PressFunction& triggerFunc, double interval = 0.1);
// Calls `triggerFunc` once every `interval` seconds.
Tab tabLongPress_Interval(Node& btn, const PressFunction& triggerFunc, double interval = 0.1);
