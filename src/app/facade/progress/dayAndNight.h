// Day and night in the city, and the music that goes with what the main scene shows.
#pragma once

#include <optional>
#include <string_view>

// In place of the player's choice, while a screen looks at the city by the other light. The city
// takes it over with MESSAGE_MAINCITYVIEW_TOGGLE_DARK.
inline std::optional<bool> g_debugNight;

// Whether the player has chosen the night.
bool VornDIsNight();
// It can be chosen once the whole city is open.
bool canChooseNight();
void chooseNight(bool isNight);
// Whether the city shows the night now.
bool VornDGetIsNight();

struct SceneMusic {
  std::string_view name, soundClass;
};
SceneMusic VornDGetMainCityBgm();
// Begins the music of the view that is shown anew.
void VornDResetBackGroundMusic();
