// The queue of windows that open by themselves.
#pragma once

// Higher priorities go first.
inline constexpr int gFgPriority_win_star = 1;

// What can keep the next window from opening: a window of the queue, or any other open panel.
inline constexpr int gFgType_popWin = 1, gFgType_panelBlock = 2;
