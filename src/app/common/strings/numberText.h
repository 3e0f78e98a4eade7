// Numbers as players read them.
#pragma once

#include <string>

#include "engine/base/value.h"

// A number with the language's separators between thousands: "-1,234.5". Anything else ("?????") is
// returned unchanged.
std::string thousandsText(const Value& number);

// Shortens a number to "1.2K", "12M" or "1.5B", cut off after `decimal` digits or, with `isCeil`,
// rounded. Numbers below a thousand are returned unchanged.
Value VornDConvertNumberWithUnit(const Value& num, bool isCeil = false, int decimal = 1);
// Rounds to `pos` decimal places, halves away from zero.
Value VornDRounding(const Value& num, const Value& pos = 0);

// 1994 becomes "MCMXCIV"; numbers below 1 become "".
std::string VornDSwitchRomanMumerals(int number);
std::string VornDAddPercentSign(const Value& value);
