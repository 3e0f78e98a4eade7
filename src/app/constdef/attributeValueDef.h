// Whether the value of an attribute is a plain number or in thousandths.
#pragma once

namespace gConfigDataType {
inline constexpr int NUMBER = 1, THOUSAND_RATE = 2;
}  // namespace gConfigDataType
