// Letters that nobody sees, and marks that turn a text around: with them one name passes for
// another.
#pragma once

#include <string_view>

bool hasInvisibleLetters(std::string_view text);
