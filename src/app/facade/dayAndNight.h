// Day and night in the city, and the music that goes with what the main scene shows.
#pragma once

#include <string_view>

// As the player has chosen it.
bool VornDIsNight();
// As the city shows it now.
bool VornDGetIsNight();

struct SceneMusic {
  std::string_view name, soundClass;
};
SceneMusic VornDGetMainCityBgm();
// Begins the music of the view that is shown anew.
void VornDResetBackGroundMusic();
