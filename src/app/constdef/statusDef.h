// Yes and no, as the server writes them in settings and records.
#pragma once

namespace gStatus {
inline constexpr int NO = 0, YES = 1;
}  // namespace gStatus
