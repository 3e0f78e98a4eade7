// A bench for the tab machine: small flows, each for one of its features, that log what they do.
#pragma once

#include <string_view>

#include "app/common/tabMachine/engineTabMachine.h"

namespace tabMachineTest {

// The cases by name, and the tabs that they share (`tickPrint`, `countDown`).
Tab test(std::string_view name);

// Runs a case on a fresh machine, in place of the one that ran before. Its debugger logs each step.
void testTab(std::string_view name);

}  // namespace tabMachineTest

extern Ref<engineTabMachine> g_tabMachine;
// The innermost context of the case "extTrigger", for outside code to act on.
extern Weak<Context> g_head;
