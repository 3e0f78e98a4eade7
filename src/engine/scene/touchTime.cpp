/*
 * Remembers the touch time last set, otherwise reading the main scheduler's time.
 */
#include "engine/scene/touchTime.h"

#include "engine/base/scheduler.h"

namespace {
std::optional<double> told;
}

double touchTime() { return told ? *told : Scheduler::main().time(); }

void setTouchTime(std::optional<double> seconds) { told = seconds; }
