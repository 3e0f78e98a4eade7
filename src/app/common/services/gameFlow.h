// The game flow: one tree of flows that everything lasting hangs on. Its root holds the stage, with
// the flows of the screens, and whatever the game adds while it runs (gamePlay, soundMgr, …).
#pragma once

#include <string_view>

#include "app/common/tabMachine/context.h"

class Node;

namespace g_gameFlow {

// The context at a path of names joined by points, or null when it doesn't run; the root without
// one.
Ref<Context> getObject(std::string_view path = {});
// What every run has: the stage and the sound manager. The game adds its own (app/scene/).
const Tab& rootTab();
// Begins the flow; a running one ends first, with all that hangs on it.
void start(const Tab& root = rootTab());
void stop();

}  // namespace g_gameFlow

// Runs a tab on the stage under that name. Several of one name may run side by side.
void callTabOnStage(const Tab& tab, Key name, const Args& args = {});

// The layers of the running scene; null while there is none.
Node* panelLayer();
Node* alertLayer();
