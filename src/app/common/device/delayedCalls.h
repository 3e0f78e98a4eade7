// Delayed and repeated calls, and measuring how long a call takes.
#pragma once

#include <optional>
#include <string>

#include "engine/base/scheduler.h"
#include "engine/scene/node.h"

namespace util {

// Calls `fn` after `time` seconds. With 0 it is called immediately, and no timer is returned.
TimerId delayCall(const Fn<void()>& fn, double time = 0.5);
TimerId delayCallWithArgs(std::optional<double> time, const Function& fn, const Args& args = {});
// Calls `callback` every `interval` seconds for `time` seconds, as an action of the node. With an
// interval of 0, calls it once, after `time` seconds. `last` tells whether the call is the last
// one, and `index` counts the calls from 1. With `preCallback`, each wait comes after its call.
// Returns the action's handle, or 0 if the only call has already been made.
int scheduleInDuration(Node& node, const Fn<void(bool last, int index)>& callback, double time,
                       double interval = 0, bool preCallback = false);

double gettime();
// Blocks the whole client.
void sleep(double seconds);
// Runs the function and logs how long it took.
void calRuntime(const Fn<void()>& func, const std::string& title = {});

}  // namespace util
