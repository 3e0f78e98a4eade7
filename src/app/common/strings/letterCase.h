// Capital and small letters of all languages.
#pragma once

#include <string>
#include <string_view>

// Equal for texts that differ only in them.
std::string withoutCase(std::string_view text);
// Each letter without its accents, strokes and signs, which many keyboards lack: é is e. The Arabic
// ye, kaf and he are the Persian ones.
std::string withoutAccents(std::string_view text);
