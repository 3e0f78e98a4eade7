// The setting that keeps the introduction from opening when the player enters a battlefield.
#pragma once

inline constexpr const char* kNoMoreIntroduction =
    "Game:PyramidBattleMapViewLearnButton:NoMoreTip~bool";
