// The refusal when the player would now get something other than what they were shown, above all at
// another price.
#pragma once

#include <string_view>

constexpr std::string_view kHasChanged = "notice_0026";
