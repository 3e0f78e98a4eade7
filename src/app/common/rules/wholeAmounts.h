// Whole units of what a share of an amount comes to. Fractions of two miss many a whole result by a
// hair: 10000 * 1.13 is 11299.999…, 100 * (1 - 0.45) is 55.000…01. The hair neither takes a unit
// nor costs one.
#pragma once

double wholeBelow(double amount);
double wholeAbove(double amount);
