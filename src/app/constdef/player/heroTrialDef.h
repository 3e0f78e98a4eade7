// The hero trial.
#pragma once

namespace gTrialArea {
// The seven areas are numbered from 1 without a gap, so an array indexed from 0 needs area - 1.
inline constexpr int ONE = 1;
inline constexpr int TWO = 2;
inline constexpr int THREE = 3;
inline constexpr int FOUR = 4;
inline constexpr int FIVE = 5;
inline constexpr int SIX = 6;
inline constexpr int SEVEN = 7;
}  // namespace gTrialArea

namespace gTrialLogType {
// A stage and the whole trial have separate results: 3 and 4 for a stage, 5 and 6 for the trial.
inline constexpr int OPEN_AUTO_TRIAL = 1;
inline constexpr int STOP_AUTO_TRIAL = 2;
inline constexpr int ATTACK_STAGE_SUCCESS = 3;
inline constexpr int ATTACK_STAGE_FAILED = 4;
inline constexpr int TRIAL_SUCCESS = 5;
inline constexpr int TRIAL_FAILED = 6;
inline constexpr int QUIT_TRIAL = 7;
}  // namespace gTrialLogType
