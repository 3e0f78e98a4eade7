// The value by which an order that begins a job differs from the same order after that job.
#pragma once

// How many jobs of a kind have ended (see queueCtrl::countEnded). Always 0 for a job that is
// finished immediately: repeating such an order could do the job again, and charge the player
// twice.
int endedWorks(int kind, int operateMode);
