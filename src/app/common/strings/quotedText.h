// Quoted texts, as used in saved tables and in expressions.
#pragma once

#include <optional>
#include <string>
#include <string_view>

// Puts the text into double quotes and escapes quotes, backslashes, line ends and zero bytes in it.
std::string quoted(std::string_view text);
// Reads the quoted text at the start of `rest` and removes it from there. Returns nothing if it is
// malformed.
std::optional<std::string> readQuoted(std::string_view& rest);
