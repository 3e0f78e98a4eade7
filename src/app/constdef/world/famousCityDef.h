// The war for the famous cities.
#pragma once

namespace gFamousCityActivityState {
inline constexpr int WAIT = 0, CLOSE = 1, APPLY = 2, SHOW = 3, WAR = 4, VOTE = 5, PRIZE = 6;
}  // namespace gFamousCityActivityState

namespace gFamousCityType {
inline constexpr int normal = 1, special = 2;
}  // namespace gFamousCityType

namespace gApplyStyle {
inline constexpr int DEF = 0, ATK = 1;
}  // namespace gApplyStyle

namespace gFamousCityRwdType {
inline constexpr int firstKill = 1, occupy = 2, special = 3;
}  // namespace gFamousCityRwdType
