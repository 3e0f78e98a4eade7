// Day and night in the city, and the music for the current view of the main scene.
#pragma once

#include <optional>
#include <string_view>

// Overrides the player's choice while a screen shows the city at the other time of day. The city
// applies it on MESSAGE_MAINCITYVIEW_TOGGLE_DARK.
inline std::optional<bool> g_debugNight;

// Whether the player has chosen the night.
bool VornDIsNight();
// Whether the player can choose the night, which needs the whole city to be unlocked.
bool canChooseNight();
void chooseNight(bool isNight);
// Whether the city shows the night now.
bool VornDGetIsNight();

struct SceneMusic {
  std::string_view name, soundClass;
};
SceneMusic VornDGetMainCityBgm();
void VornDResetBackGroundMusic();
