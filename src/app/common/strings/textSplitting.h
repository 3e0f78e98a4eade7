// Texts cut into pieces, and bytes written as text.
#pragma once

#include <string>
#include <string_view>
#include <vector>

// The pieces between the separators, empty ones too. The separator is a TextPattern for one
// character: "," or "%.".
std::vector<std::string> VornDStringSplit(std::string_view str, std::string_view split_char);
// The same between whole words. Nothing without a delimiter.
std::vector<std::string> VornDStringsSplit(std::string_view s, std::string_view delim);
// The runs between any of these characters, the members of a pattern's set; by default white space
// and "-".
std::vector<std::string> VornDSplitString(std::string_view inputstr, std::string_view sep = "%s-");

// "4F 4B " are the bytes "OK": two digits for each and a blank after it. Anything else stays.
std::string hex2bin(std::string_view hexstr);
