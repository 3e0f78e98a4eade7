// The game's achievements on the platform's own board: Game Center, or Android's game services.
#pragma once

#include <string>

namespace achievementModule {

// Whether the player's account on that platform is connected.
inline bool isGoogleBinding = false, isAppleIDBinding = false;

void init();
void unlockAchi(const std::string& id);  // the platform's id
void showAchiBoard();
// Unlocks all platform achievements that the player's progress in the game implies.
void upLoadList();

}  // namespace achievementModule
