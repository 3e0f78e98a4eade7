// The queue of windows that open by themselves.
#pragma once

// Higher priorities go first.
inline constexpr int gFgPriority_win_star = 1;

// Kinds of entries. A panel block holds the others back while a panel is open.
inline constexpr int gFgType_popWin = 1, gFgType_panelBlock = 2;
