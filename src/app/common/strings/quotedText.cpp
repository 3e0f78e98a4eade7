/*
 * Writes and reads quoted texts, such that readQuoted returns what quoted() was given. Reading
 * consumes the caller's view as it goes: after success it starts behind the closing quote, after a
 * failure it may have lost part of the text.
 */
#include "app/common/strings/quotedText.h"

#include "app/common/strings/ascii.h"

std::string quoted(std::string_view text) {
  std::string result = "\"";
  for (char c : text) {
    if (c == '"' || c == '\\' || c == '\n') {
      result += '\\';
      // A line end stays a real one behind the backslash, a form that readEscape accepts.
      result += c;
    } else if (c == '\r') {
      result += "\\r";
    } else if (c == '\0') {
      // All three digits are needed: a shorter escape would swallow digits that follow it in the
      // text.
      result += "\\000";
    } else {
      result += c;
    }
  }
  return result + '"';
}

namespace {

// Reads what follows a backslash. Returns nothing if that isn't a valid escape.
std::optional<char> readEscape(std::string_view& rest) {
  if (rest.empty()) return std::nullopt;
  char c = rest[0];
  if (ascii::isDigit(c)) {
    int byte = 0;
    // The code is decimal and at most three digits long: \0651 is the byte 65, 'A', followed by
    // "1".
    for (int i = 0; i < 3 && !rest.empty() && ascii::isDigit(rest[0]); ++i) {
      byte = byte * 10 + (rest[0] - '0');
      rest.remove_prefix(1);
    }
    return byte < 256 ? std::optional(char(byte)) : std::nullopt;
  }
  rest.remove_prefix(1);
  switch (c) {
    case 'n':
      return '\n';
    case 'r':
      return '\r';
    case 't':
      return '\t';
    case '"':
    case '\'':
    case '\\':
    case '\n':
      return c;
    default:
      return std::nullopt;
  }
}

}  // namespace

std::optional<std::string> readQuoted(std::string_view& rest) {
  if (rest.empty() || (rest[0] != '"' && rest[0] != '\'')) return std::nullopt;
  char quote = rest[0];
  std::string text;
  for (rest.remove_prefix(1); !rest.empty();) {
    char c = rest[0];
    rest.remove_prefix(1);
    // Tested before escapes are resolved, so an escaped quote never ends the text.
    if (c == quote) return text;
    if (c == '\n' || c == '\r') return std::nullopt;
    if (c == '\\') {
      std::optional<char> escaped = readEscape(rest);
      if (!escaped) return std::nullopt;
      c = *escaped;
    }
    text += c;
  }
  return std::nullopt;
}
