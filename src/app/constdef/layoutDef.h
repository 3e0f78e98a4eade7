// Options for the layout of a list's cells.
#pragma once

namespace gLayoutDir {
inline constexpr int vertical = 1, horizontal = 2;
}  // namespace gLayoutDir

namespace gStartCorner {
inline constexpr int top_left = 1, top_right = 2, bottom_left = 3, bottom_right = 4;
}  // namespace gStartCorner

namespace gAlignH {
inline constexpr int left = 1, center = 2, right = 3;
}  // namespace gAlignH

namespace gAlignV {
inline constexpr int top = 1, center = 2, bottom = 3;
}  // namespace gAlignV

// States of a list that loads page by page.
namespace gScrollingReqState {
inline constexpr int normal = 1, release = 2, loading = 3, no_more = 4, first_nothing = 5,
                     first_no_more = 6;
}  // namespace gScrollingReqState
