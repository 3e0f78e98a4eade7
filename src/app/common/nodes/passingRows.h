// Buttons of lists whose tap takes their row away, or puts another button in its place. The second
// of two quick taps isn't for what comes there.
#pragma once

#include "engine/scene/node.h"

void bindPassingTap(Node& button, Fn<void()> act);
