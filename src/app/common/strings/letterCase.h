// Converts texts of any language so that letters that players regard as the same become equal.
#pragma once

#include <string>
#include <string_view>

// Returns the same for texts that differ only in case or in how a keyboard writes them: in wide or
// narrow letters, with separate accents, or with invisible joiners.
std::string withoutCase(std::string_view text);
// Removes accents, strokes and signs, which many keyboards lack: é becomes e. The Arabic ye and kaf
// become the Persian ones, ة becomes ه, katakana become hiragana, and all digits become 0 to 9.
std::string withoutAccents(std::string_view text);
