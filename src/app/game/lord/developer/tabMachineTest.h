// Cases for trying out the tab machine: small flows that each use one of its features and log what
// they do.
#pragma once

#include <string_view>

#include "app/common/tabMachine/engineTabMachine.h"

namespace tabMachineTest {

// Returns a case by its name, or one of the tabs that the cases share (`tickPrint`, `countDown`).
Tab test(std::string_view name);

// Runs a case on a new machine, which replaces the previous one. Its debugger logs each step.
void testTab(std::string_view name);

}  // namespace tabMachineTest

extern Ref<engineTabMachine> g_tabMachine;
// The innermost context of the case "extTrigger", for outside code to act on.
extern Weak<Context> g_head;
