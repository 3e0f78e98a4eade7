// The refusal of an order whose price or result is no longer the one that the player was shown.
#pragma once

#include <string_view>

constexpr std::string_view kHasChanged = "notice_0026";
