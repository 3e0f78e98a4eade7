// The words that players may not write, and what stands in their place.
#pragma once

#include <string>

namespace shieldedWordsltCtrl {

bool hasShieldedWord(const std::string& text);
// With an asterisk for each byte of such a word.
std::string replaceShieldedWords(const std::string& text);
// The second filter, which every text passes.
std::string replaceShieldedWordsVi(const std::string& text);
// Of players, companions, troops and teams. A name also may not pass for the game's own staff.
bool isNameShieldWord(const std::string& name);

}  // namespace shieldedWordsltCtrl
