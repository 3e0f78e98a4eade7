// Calls that come later or several times, and how long things take.
#pragma once

#include <optional>
#include <string>

#include "engine/base/scheduler.h"
#include "engine/scene/node.h"

namespace util {

// Calls after that time; for 0 at once, which gives no timer.
TimerId delayCall(const Fn<void()>& fn, double time = 0.5);
TimerId delayCallWithArgs(std::optional<double> time, const Function& fn, const Args& args = {});
// Calls every `interval` for `time` seconds, as an action of the node: with whether it is the last,
// and its number. With `preCallback` each call comes before its wait. Gives the action's handle; 0
// when the only call has been made.
int scheduleInDuration(Node& node, const Fn<void(bool last, int index)>& callback, double time,
                       double interval = 0, bool preCallback = false);

double gettime();
// Holds up everything.
void sleep(double seconds);
// Runs the function and prints how long that takes.
void calRuntime(const Fn<void()>& func, const std::string& title = {});

}  // namespace util
