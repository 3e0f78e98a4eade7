// Finds invisible letters and marks that reverse a text. With them, one name could pass for
// another.
#pragma once

#include <string_view>

bool hasInvisibleLetters(std::string_view text);
