// Work that takes time: starting, speeding up, ending and cancelling it.
#pragma once

#include "app/state/city/queueCtrl.h"

namespace queues {

// Starts a queue in place of any of the same type. It ends by itself.
Queue start(int qtype, double seconds, const Table& data = {});
// Adds time to a queue, or starts it if it isn't running.
void extend(int qtype, double seconds);
void shorten(int qtype, double seconds);
void cancel(const Queue& queue);
// Returns when the next queue ends; infinity if none is running.
double nextEnd();
// Ends the queues that are due, each at its own time, but none earlier than `before`.
void endFinished(double before);

}  // namespace queues
