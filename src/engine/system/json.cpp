/*
 * Turns JSON text into Values with simdjson's on-demand parser, and Values back into text. For
 * reading, `parse` sets up the document and `readValue` descends through it; an error at any depth
 * is thrown as `BadText` and caught in `parse`, which makes a message with a line number of it.
 * The parser moves through the text only as values are asked for, so each must be read to its end
 * before the next is fetched. For writing, `writeValue` and `writeTable` call each other and
 * append to one string.
 */
#include "engine/system/json.h"

#include <simdjson.h>

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/log.h"
#include "engine/base/utf8.h"
#include "engine/system/files.h"

namespace json {
namespace {

namespace od = simdjson::ondemand;

// Bounds the recursion both ways, the outermost value being level 1. Reading beyond it fails, and
// writing puts null in place of a deeper table.
constexpr int kDeepest = 200;              // levels of nested tables
// Must stay within the range of `long long`, about 9.2e18, because numbers up to this limit are
// cast to it.
constexpr double kLargestWhole = 1e18;     // largest whole number written without an exponent
constexpr std::size_t kUsual = 16 * 1024;  // bytes; the parser of a longer text isn't kept

// ---- reading

struct BadText {
  simdjson::error_code code;
};

// Unwraps a parser result or throws its error, so that the reading code needs no checks of its
// own.
template <class T>
T need(simdjson::simdjson_result<T> result) {
  T value{};
  if (auto error = std::move(result).get(value)) throw BadText{error};
  return value;
}

Value readNumber(od::value& value) {
  std::string_view digits = value.raw_json_token();
  // The raw token may include the white space after the number, which would spoil the comparison
  // of digits below.
  digits = digits.substr(0, digits.find_last_not_of(" \t\r\n") + 1);
  double number = need(value.get_double());
  constexpr std::size_t alwaysExact = 15;
  // Up to 15 digits always fit a double. Beyond that the number is turned back into digits and
  // compared: 12345678901234567 comes back as 12345678901234568 and so stays a text, while
  // 1234567890123456 comes back unchanged and becomes a number. Fractions and exponents are never
  // kept as text.
  bool isLong = digits.size() > alwaysExact && digits.find_first_of(".eE") == digits.npos;
  // The range is tested first, since casting a larger number would be undefined.
  bool isExact = std::fabs(number) <= kLargestWhole && std::to_string((long long)number) == digits;
  return isLong && !isExact ? Value(digits) : Value(number);
}

Value readValue(od::value value, int depth) {
  if (depth > kDeepest) throw BadText{simdjson::DEPTH_ERROR};
  switch (need(value.type())) {
    case od::json_type::object: {
      Table table;
      for (auto entry : need(value.get_object())) {
        od::field field = need(std::move(entry));
        // The key's text is only valid until the next string is read.
        Key key(need(field.unescaped_key()));
        table.set(key, readValue(field.value(), depth + 1));
      }
      return table;
    }
    case od::json_type::array: {
      Table table;
      // List places begin at 1. A null uses up its place too, so in [null, 5] the 5 is at 2.
      int place = 0;
      for (auto entry : need(value.get_array())) {
        table.set(++place, readValue(need(std::move(entry)), depth + 1));
      }
      return table;
    }
    case od::json_type::number:
      return readNumber(value);
    case od::json_type::string:
      return need(value.get_string());
    case od::json_type::boolean:
      return need(value.get_bool());
    default:
      // A misspelt word can also end up here, so only a real null may pass as nothing.
      if (!need(value.is_null())) throw BadText{simdjson::N_ATOM_ERROR};
      return {};
  }
}

// Returns where a text's bad string begins: the first one that contains a line break or another
// control character, or the last one, which is unclosed. The parser gives no position for either.
std::size_t placeOfBadString(std::string_view text) {
  std::size_t begin = text.npos;
  for (std::size_t i = 0; i < text.size(); ++i) {
    // `begin` is the opening quote while inside a string, and `npos` outside. A backslash inside
    // skips the next character, so an escaped quote doesn't close the string.
    if (text[i] == '"') {
      begin = begin == text.npos ? i : text.npos;
    } else if (begin != text.npos && text[i] == '\\') {
      ++i;
    } else if (begin != text.npos && (unsigned char)text[i] < ' ') {
      return begin;
    }
  }
  return std::min(begin, text.size());
}

// Returns the beginning of the first line that isn't valid UTF-8.
std::size_t placeOfBadLine(std::string_view text) {
  std::size_t begin = 0;
  while (begin < text.size()) {
    std::size_t end = std::min(text.find('\n', begin), text.size());
    if (!simdjson::validate_utf8(text.data() + begin, end - begin)) return begin;
    // Cutting at line breaks can't split a character, because no byte of a longer UTF-8 sequence
    // equals a line break.
    begin = end + 1;
  }
  return begin;
}

std::string describe(simdjson::error_code code, std::string_view text, std::size_t place) {
  if (code == simdjson::UNCLOSED_STRING || code == simdjson::UNESCAPED_CHARS) {
    place = placeOfBadString(text);
  } else if (code == simdjson::UTF8_ERROR) {
    place = placeOfBadLine(text);
  }
  // The place can lie on the closing bracket that `parse` added, which is beyond the caller's
  // text.
  place = std::min(place, text.size());
  // Counts the line breaks before the place: in a text with one break ahead of the error, the line
  // is 2.
  auto line = 1 + std::count(text.begin(), text.begin() + std::ptrdiff_t(place), '\n');
  std::string_view rest = text.substr(place, 30);
  rest = rest.substr(0, rest.find('\n'));
  std::string message = "line " + std::to_string(line) + ": " + simdjson::error_message(code);
  if (!rest.empty()) message += " at `" + std::string(rest) + "`";
  return message;
}

// ---- writing

// Invalid UTF-8, such as half a character, becomes a replacement character: otherwise readers would
// reject the whole text.
void writeText(std::string_view text, std::string& out) {
  static constexpr char hex[] = "0123456789abcdef";
  out += '"';
  for (std::size_t at = 0; at < text.size(); ++at) {
    const char c = text[at];
    if ((unsigned char)c >= 0x80) {
      // A length of 0 means that no valid character begins here: this one byte is replaced, and
      // reading goes on with the next. Otherwise the loop's own step accounts for the last byte.
      const std::size_t length = utf8::sequence(text, at);
      out += length ? text.substr(at, length) : "\uFFFD";
      if (length) at += length - 1;
    } else if (c == '"' || c == '\\') {
      out += {'\\', c};
    } else if (c == '\n') {
      out += "\\n";
    } else if ((unsigned char)c < ' ') {
      out += {'\\', 'u', '0', '0', hex[c >> 4], hex[c & 15]};
    } else {
      out += c;
    }
  }
  out += '"';
}

void writeNumber(double number, std::string& out) {
  // JSON has no form for infinity or NaN.
  if (!std::isfinite(number)) {
    out += "null";
  } else if (number == std::floor(number) && std::fabs(number) <= kLargestWhole) {
    // Whole numbers go through an integer because `to_chars` picks the shortest form, which for
    // 100000 is 1e+05.
    out += std::to_string((long long)number);
  } else {
    char text[32];
    out.append(text, std::to_chars(text, text + sizeof text, number).ptr);
  }
}

bool hasForm(const Value& value) { return !value.isFunction() && !value.isObject(); }

void writeValue(const Value& value, Empty empty, int depth, std::string& out);

void writeTable(const Table& table, Empty empty, int depth, std::string& out) {
  // Only a table whose count covers all its values is a list; one further key makes it a record.
  // An empty table could be either, so the caller decides.
  bool isList = table.count() ? table.count() == int(table.values().size()) : empty == Empty::List;
  out += isList ? '[' : '{';
  bool isFirst = true;
  for (auto [key, value] : table) {
    // Skipped before the comma is written, so that no stray one remains. A list keeps such a value
    // as null, or the later ones would move up.
    if (!isList && !hasForm(value)) continue;
    if (!isFirst) out += ',';
    isFirst = false;
    if (!isList) {
      writeText(key.text(), out);
      out += ':';
    }
    writeValue(value, empty, depth + 1, out);
  }
  out += isList ? ']' : '}';
}

void writeValue(const Value& value, Empty empty, int depth, std::string& out) {
  // A table that is too deep falls through to null below, which also ends the writing of a table
  // that contains itself.
  if (value.isTable() && depth <= kDeepest) return writeTable(value.table(), empty, depth, out);
  if (value.isText()) return writeText(value.view(), out);
  if (value.isNumber()) return writeNumber(value.num(), out);
  out += value.isBool() ? value.isTrue() ? "true" : "false" : "null";
}

// `isNeeded` only silences the message about a missing file; one that exists but is invalid is
// logged either way.
Table readTable(std::string_view name, bool isNeeded) {
  std::optional<std::string> text = files::read(name);
  if (!text) {
    if (isNeeded) logError(std::string(name) + ": no such file");
    return {};
  }
  std::string error;
  Value value = parse(*text, &error);
  if (error.empty() && !value.isTable()) error = "line 1: neither a record nor a list";
  if (!error.empty()) logError(std::string(name) + ", " + error);
  return value.table();
}

}  // namespace

Value parse(std::string_view text, std::string* error) {
  // One parser is kept for all texts of a usual size; the memory used to read a large one is freed.
  static thread_local od::parser kept;
  // Like `padded`, the parser must outlive the document, which refers to both.
  od::parser own;
  od::parser& parser = text.size() <= kUsual ? kept : own;
  // Wrapped in a list, a lone number or string is read like any other value.
  std::string padded;
  // The parser may read a few bytes past the end, so that much memory must belong to the string.
  // The 2 is for the brackets.
  padded.reserve(text.size() + 2 + simdjson::SIMDJSON_PADDING);
  padded.append("[").append(text).append("]");
  od::document document;
  simdjson::error_code code = parser.iterate(padded).get(document);
  bool hasPlace = !code;
  if (!code) {
    try {
      Value value;
      int count = 0;
      for (auto entry : need(document.get_array())) {
        // Inside the added brackets, "1, 2" would otherwise pass as a valid list.
        if (++count > 1) throw BadText{simdjson::TRAILING_CONTENT};
        value = readValue(need(std::move(entry)), 1);
      }
      if (count == 0) throw BadText{simdjson::EMPTY};
      const char* rest = nullptr;
      // At the end of the document there is no location, so getting one means that something
      // follows: the text "1]" becomes "[1]]" and leaves a bracket over.
      if (!document.current_location().get(rest)) throw BadText{simdjson::TRAILING_CONTENT};
      return value;
    } catch (const BadText& bad) {
      code = bad.code;
    }
  }
  if (error) {
    const char* at = nullptr;
    // The end of the text stands in when the parser has no location. Otherwise 1 is taken off for
    // the bracket added in front.
    std::size_t place = text.size();
    if (hasPlace && !document.current_location().get(at))
      place = std::size_t(at - padded.data() - 1);
    *error = describe(code, text, place);
  }
  return {};
}

std::string write(const Value& value, Empty empty) {
  std::string out;
  writeValue(value, empty, 1, out);
  return out;
}

Table readFile(std::string_view name) { return readTable(name, true); }
Table readFileIfAny(std::string_view name) { return readTable(name, false); }

}  // namespace json
