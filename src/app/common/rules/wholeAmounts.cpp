#include "app/common/rules/wholeAmounts.h"

#include <cmath>

namespace {

double hairOf(double amount) { return 1e-9 + std::fabs(amount) * 1e-14; }

}  // namespace

double wholeBelow(double amount) { return std::floor(amount + hairOf(amount)); }

double wholeAbove(double amount) { return std::ceil(amount - hairOf(amount)); }
