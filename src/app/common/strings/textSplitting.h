// Splits texts, and converts hexadecimal text to bytes.
#pragma once

#include <string>
#include <string_view>
#include <vector>

// The pieces between the separators, empty ones too. The separator is a TextPattern for one
// character: "," or "%.".
std::vector<std::string> VornDStringSplit(std::string_view str, std::string_view split_char);
// Splits at a delimiter of any length, which is plain text. An empty delimiter gives no pieces.
std::vector<std::string> VornDStringsSplit(std::string_view s, std::string_view delim);
// Splits at all characters in `sep`, which are written like a set in a pattern, and leaves out
// empty pieces. By default splits at white space and "-".
std::vector<std::string> VornDSplitString(std::string_view inputstr, std::string_view sep = "%s-");

// Converts "4F 4B " to "OK": a byte is written as two digits and a white-space character. Anything
// else is kept as it is.
std::string hex2bin(std::string_view hexstr);
