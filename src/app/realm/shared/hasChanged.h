// Refuses who would get something else by now than he was shown, above all at another price.
#pragma once

#include <string_view>

constexpr std::string_view kHasChanged = "notice_0026";
