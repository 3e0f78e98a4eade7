// Switches that let the guide hide buttons of the battle screen. Nothing sets them yet.
#pragma once

inline bool g_guide_hide_battle_btn = false;  // the buttons for the speed and for leaving
inline bool g_guide_hide_return_btn = false;
