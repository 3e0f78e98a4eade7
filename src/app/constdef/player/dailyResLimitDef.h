// Sources of resources that have a daily limit.
#pragma once

#include <string_view>

namespace gResSourceEnum {
inline constexpr int MIN = 1;
inline constexpr int MAX = 2;
inline constexpr std::string_view OTHER = "1";
inline constexpr std::string_view DISCOUNT = "2";
}  // namespace gResSourceEnum
