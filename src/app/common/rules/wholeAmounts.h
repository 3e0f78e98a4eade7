// Round an amount down or up to whole units, ignoring floating-point errors: 10000 * 1.13 is
// 11299.999… and 100 * (1 - 0.45) is 55.000…01, but both count as whole.
#pragma once

double wholeBelow(double amount);
double wholeAbove(double amount);
