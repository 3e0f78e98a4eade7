// Buttons that the guide hides while the player watches their first battles.
#pragma once

inline bool g_guide_hide_battle_btn = false;  // the buttons for the speed and for leaving
inline bool g_guide_hide_return_btn = false;
