// The game flow: the tree of all long-running flows. Its root holds the stage, with the flows of
// the screens, and whatever the game adds while it runs (gamePlay, soundMgr, …).
#pragma once

#include <string_view>

#include "app/common/tabMachine/context.h"

class Node;

namespace g_gameFlow {

// The context at a path of names joined by dots, or null if it isn't running. Without a path, the
// root.
Ref<Context> getObject(std::string_view path = {});
// The tab of the root, with what every run has, such as the stage and the sound manager. The game
// starts with a larger one (app/scene/gameFlows.h).
const Tab& rootTab();
// Starts the flow. A running one is stopped first, with everything in it.
void start(const Tab& root = rootTab());
void stop();

}  // namespace g_gameFlow

// Runs a tab on the stage under that name. Several tabs of the same name may run at the same time.
void callTabOnStage(const Tab& tab, Key name, const Args& args = {});

// The layers of the running scene; null while there is none.
Node* panelLayer();
Node* alertLayer();
