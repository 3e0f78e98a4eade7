// Texts between quotes, as they stand in saved tables and in expressions.
#pragma once

#include <optional>
#include <string>
#include <string_view>

// Double quotes around the text; quotes, backslashes, line ends and zero bytes in it are escaped.
std::string quoted(std::string_view text);
// Reads the quoted text that `rest` begins with, and takes it off. Nothing when it isn't a good
// one.
std::optional<std::string> readQuoted(std::string_view& rest);
