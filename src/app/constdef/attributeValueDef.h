// How the value of an attribute counts.
#pragma once

namespace gConfigDataType {
inline constexpr int NUMBER = 1, THOUSAND_RATE = 2;
}  // namespace gConfigDataType
