// Whether the player wants the battle's introduction to stay away when he enters a battlefield.
#pragma once

inline constexpr const char* kNoMoreIntroduction =
    "Game:PyramidBattleMapViewLearnButton:NoMoreTip~bool";
