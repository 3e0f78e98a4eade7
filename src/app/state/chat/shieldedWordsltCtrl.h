// The words that players may not write, and what replaces them.
#pragma once

#include <string>

namespace shieldedWordsltCtrl {

bool hasShieldedWord(const std::string& text);
// Replaces each byte of a shielded word with an asterisk.
std::string replaceShieldedWords(const std::string& text);
// A second filter through which every sent text passes. At present it does the same as the first.
std::string replaceShieldedWordsVi(const std::string& text);
// Whether a name (of a player, companion, troop or team) contains a shielded word, or could pass
// for that of the game's staff.
bool isNameShieldWord(const std::string& name);

}  // namespace shieldedWordsltCtrl
