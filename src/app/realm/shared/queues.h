// Works that take time: begun, hurried, ended and given up.
#pragma once

#include "app/state/city/queueCtrl.h"

namespace queues {

// In place of one of the same type. It ends by itself.
Queue start(int qtype, double seconds, const Table& data = {});
// Adds time to a queue, which begins when it didn't run.
void extend(int qtype, double seconds);
// Takes time off a queue.
void shorten(int qtype, double seconds);
void cancel(const Queue& queue);
// When the first of those under way ends; never without one.
double nextEnd();
// Those that have ended since `before` did so in their time.
void endFinished(double before);

}  // namespace queues
