// Numbers as players read them.
#pragma once

#include <string>

#include "engine/base/value.h"

// With a comma after each third digit: "-1,234.5". What is no number ("?????") stays as it is.
std::string thousandsText(const Value& number);
