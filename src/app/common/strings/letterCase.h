// Letters of all languages that players take for the same.
#pragma once

#include <string>
#include <string_view>

// Equal for texts that differ only in capital and small letters, or in how a keyboard writes them:
// wide or narrow, with an accent of its own, with joiners that nobody sees.
std::string withoutCase(std::string_view text);
// Each letter without its accents, strokes and signs, which many keyboards lack: é is e. The Arabic
// ye, kaf and he are the Persian ones, katakana are hiragana, and digits those of Latin keyboards.
std::string withoutAccents(std::string_view text);
