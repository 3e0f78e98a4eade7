// The words that players may not write, and what replaces them.
#pragma once

#include <string>

namespace shieldedWordsltCtrl {

bool hasShieldedWord(const std::string& text);
// The text with an asterisk for each byte of a shielded word.
std::string replaceShieldedWords(const std::string& text);
// The second filter that every text passes. It uses the same list.
std::string replaceShieldedWordsVi(const std::string& text);
// Whether a name (of a player, companion, troop or team) has a shielded word, or could pass for the
// game's staff.
bool isNameShieldWord(const std::string& name);

}  // namespace shieldedWordsltCtrl
