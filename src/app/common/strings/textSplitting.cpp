/*
 * Cuts texts into pieces at a one-character pattern, at a plain delimiter or around runs of
 * separators, and decodes hexadecimal bytes. The functions share no state and return copies, so
 * the results don't depend on the lifetime of the text passed in.
 */
#include "app/common/strings/textSplitting.h"

#include "app/common/strings/ascii.h"
#include "app/common/strings/textPattern.h"

std::vector<std::string> VornDStringSplit(std::string_view str, std::string_view split_char) {
  TextPattern separator(split_char);
  std::vector<std::string> pieces;
  std::size_t from = 0;
  while (from < str.size()) {
    auto match = separator.find(str, from);
    if (!match || match->begin >= str.size()) break;
    pieces.emplace_back(str.substr(from, match->begin - from));
    // A separator counts as one byte. For "a," this reaches the text's end, which leaves the loop
    // and adds "" as the last piece.
    from = match->begin + 1;
  }
  pieces.emplace_back(str.substr(from));
  return pieces;
}

std::vector<std::string> VornDStringsSplit(std::string_view s, std::string_view delim) {
  if (delim.empty()) return {};
  std::vector<std::string> pieces;
  std::size_t from = 0;
  for (std::size_t at; (at = s.find(delim, from)) != s.npos; from = at + delim.size())
    pieces.emplace_back(s.substr(from, at - from));
  pieces.emplace_back(s.substr(from));
  return pieces;
}

std::vector<std::string> VornDSplitString(std::string_view inputstr, std::string_view sep) {
  TextPattern run(sep.empty() ? ".+" : "[^" + std::string(sep) + "]+");
  std::vector<std::string> pieces;
  // The + makes each match at least one byte long, so the search moves on in each round.
  for (auto match = run.find(inputstr); match; match = run.find(inputstr, match->end))
    pieces.emplace_back(inputstr.substr(match->begin, match->end - match->begin));
  return pieces;
}

std::string hex2bin(std::string_view hexstr) {
  // c | 32 is the lower-case letter: 'F' gives 15, so "4F" becomes 4 * 16 + 15 = 79, which is 'O'.
  auto valueOf = [](char c) { return ascii::isDigit(c) ? c - '0' : (c | 32) - 'a' + 10; };
  std::string bytes;
  for (std::size_t i = 0; i < hexstr.size();) {
    // The third byte must exist, so a final "4F" without white space after it is copied as text.
    bool isByte = i + 2 < hexstr.size() && ascii::isHexDigit(hexstr[i]) &&
                  ascii::isHexDigit(hexstr[i + 1]) && ascii::isSpace(hexstr[i + 2]);
    bytes += isByte ? char(valueOf(hexstr[i]) * 16 + valueOf(hexstr[i + 1])) : hexstr[i];
    i += isByte ? 3 : 1;
  }
  return bytes;
}
