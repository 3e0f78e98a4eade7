// Numbers as players read them.
#pragma once

#include <string>

#include "engine/base/value.h"

// A number with a comma for each thousand: "-1,234.5". What is no number ("?????") stays as it is.
std::string thousandsText(const Value& number);

// "1.2K", "12M", "1.5B", cut off after `decimal` digits or, with `isCeil`, rounded. Below a
// thousand the number itself.
Value VornDConvertNumberWithUnit(const Value& num, bool isCeil = false, int decimal = 1);
// Halves away from zero.
Value VornDRounding(const Value& num, const Value& pos = 0);

// 1994 is "MCMXCIV"; nothing below 1.
std::string VornDSwitchRomanMumerals(int number);
std::string VornDAddPercentSign(const Value& value);
