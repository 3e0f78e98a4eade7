// Matches of the older playoffs, each on a battlefield of its own.
#pragma once

// Opens the battlefield for so many seconds and answers its kingdom. `match` is the place among
// those of the round, from 1.
int openPlayoffBattle(int match, long long first, long long second, double seconds);
