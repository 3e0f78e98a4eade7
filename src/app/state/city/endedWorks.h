// A value that makes the order for the next job differ from the order for the job before it, since
// equal orders under way count as one.
#pragma once

// How many jobs of a kind have ended (see queueCtrl::countEnded). Always 0 for a job that is
// finished immediately: repeating such an order could do the job again, and charge the player
// twice.
int endedWorks(int kind, int operateMode);
