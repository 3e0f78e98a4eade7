// The value by which an order that begins a work differs from the same order after that work.
#pragma once

// How many works of a kind have ended (see queueCtrl::countEnded). Always 0 for a work that is
// finished immediately: repeating such an order could do the work again, and charge the player
// twice.
int endedWorks(int kind, int operateMode);
