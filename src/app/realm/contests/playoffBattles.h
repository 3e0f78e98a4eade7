// Matches of the older playoffs, each on a battlefield of its own.
#pragma once

// The battlefield on which the own alliance fights now; 0 without one.
int openOwnPlayoff();
