/*
 * Writes tables as text, reads that text back, and lists values as indented lines. Writer goes
 * through the tables once and remembers the path of each, so that a repeated or cyclic one is
 * noted after the last brace instead of being written again. Reader is a recursive parser for the
 * same form that gives up at the first mismatch. Dumper collects its lines with the keys sorted.
 */
#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <unordered_map>
#include <unordered_set>

#include "app/common/strings/ascii.h"
#include "app/common/strings/quotedText.h"
#include "app/common/strings/utilText.h"
#include "app/common/tables/utilTables.h"
#include "engine/base/error.h"

namespace {

// Writer and Reader count alike, with the outermost table as the first level, so nesting that can
// be written can also be read.
constexpr int kDeepest = 200;  // levels of nested tables

// The shortest text that reads back as the same number. Uses an exponent only if there would be
// very many digits without it.
std::string exactText(double number) {
  // The reader knows only digits, so NaN is written as 0, and infinity as a number too large for a
  // double, which reads back as infinity.
  if (std::isnan(number)) return "0";
  if (std::isinf(number)) return number > 0 ? "1e999" : "-1e999";
  char text[32];
  // The limits also keep the plain form within the buffer; 1e300 would need 301 digits.
  bool isPlain = number == 0 || (std::fabs(number) >= 1e-5 && std::fabs(number) < 1e17);
  auto end = std::to_chars(text, text + sizeof text, number,
                           isPlain ? std::chars_format::fixed : std::chars_format::scientific);
  return std::string(text, end.ptr);
}

// Quotes keep the text key "1" apart from the number key 1.
std::string keyText(Key key) {
  return key.isNumber() ? "[" + key.text() + "]" : "[" + quoted(key.name()) + "]";
}

class Writer {
 public:
  // The operator gets again_ by reference and reads it after write has returned, so the paths
  // collected on the way are included.
  std::string run(const Table& t) { return write(t, "ret", kDeepest) + again_; }

 private:
  std::string write(const Table& t, const std::string& path, int deepest) {
    if (deepest == 0) throw Error("util.serialize() the tables are nested too deeply");
    // Entered before the content is written, so that a table inside itself is recognised and the
    // recursion ends. A table whose field a is the table itself gives {}ret.["a"]=ret.
    paths_.emplace(t.identity(), path);
    std::string text = "{";
    for (auto [key, value] : t) {
      std::string inner = path + (key.isText() ? "." : "") + keyText(key);
      if (value.isTable()) {
        if (auto met = paths_.find(value.table().identity()); met != paths_.end()) {
          again_ += (again_.empty() ? "" : " ") + inner + "=" + met->second;
          continue;
        }
      }
      // Judged by the text so far rather than by a count of entries, since repeated tables are
      // left out above.
      if (text.size() > 1) text += ",";
      text += keyText(key) + "=" +
              (value.isTable() ? write(value.table(), inner, deepest - 1) : plain(value));
    }
    return text + "}";
  }

  std::string plain(const Value& value) {
    if (value.isNumber()) return exactText(value.num());
    if (value.isText()) return quoted(value.view());
    if (value.isBool()) return tostring(value);
    throw Error("util.serialize() can't write " + tostring(value));
  }

  std::unordered_map<const void*, std::string> paths_;
  std::string again_;
};

class Reader {
 public:
  explicit Reader(std::string_view text) : rest_(text) {}

  std::optional<Table> run() {
    std::optional<Table> t = table(kDeepest);
    skipBlanks();
    // Anything after the last brace makes the text invalid, including the list of repeated tables.
    return t && rest_.empty() ? t : std::nullopt;
  }

 private:
  void skipBlanks() {
    while (!rest_.empty() && std::string_view(" \t\r\n").find(rest_[0]) != std::string_view::npos) {
      rest_.remove_prefix(1);
    }
  }

  bool take(std::string_view text) {
    skipBlanks();
    if (!rest_.starts_with(text)) return false;
    rest_.remove_prefix(text.size());
    return true;
  }

  std::optional<Table> table(int deepest) {
    if (deepest == 0 || !take("{")) return std::nullopt;
    Table t;
    if (take("}")) return t;
    // After a comma another entry must follow, so "{[1]=1,}" is refused.
    do {
      if (!take("[")) return std::nullopt;
      Key key = Key::of(numberOrText());
      if (!key || !take("]") || !take("=")) return std::nullopt;
      Value value = this->value(deepest);
      // Nothing marks a failure in the value, possibly deep inside a nested table, and is passed
      // up until the whole text is refused. Writer never writes such a value.
      if (value.isNothing()) return std::nullopt;
      t.set(key, value);
    } while (take(","));
    return take("}") ? std::optional(t) : std::nullopt;
  }

  Value value(int deepest) {
    skipBlanks();
    if (rest_.starts_with('{')) return table(deepest - 1);
    if (take("true")) return true;
    if (take("false")) return false;
    return numberOrText();
  }

  Value numberOrText() {
    skipBlanks();
    if (rest_.starts_with('"')) return readQuoted(rest_);
    return number();
  }

  std::size_t digitsFrom(std::size_t at) const {
    while (at < rest_.size() && ascii::isDigit(rest_[at])) ++at;
    return at;
  }

  Value number() {
    // The start is 1 after a minus sign and otherwise 0. At least one digit must follow, so ".5"
    // and "-" are no numbers.
    std::size_t start = rest_.starts_with('-'), end = digitsFrom(start);
    if (end == start) return {};
    if (end < rest_.size() && rest_[end] == '.') end = digitsFrom(end + 1);
    if (end < rest_.size() && (rest_[end] | 32) == 'e') {
      std::size_t exponent = end + 1;
      if (exponent < rest_.size() && (rest_[exponent] == '-' || rest_[exponent] == '+')) ++exponent;
      end = digitsFrom(exponent);
      // An exponent without digits, as in "1e" or "1e+", is refused.
      if (end == exponent) return {};
    }
    // Numbers out of range become infinity or 0.
    double number = std::strtod(std::string(rest_.substr(0, end)).c_str(), nullptr);
    rest_.remove_prefix(end);
    return number;
  }

  std::string_view rest_;
};

class Dumper {
 public:
  void add(const Value& value, const Value& label, const std::string& indent) {
    // Only the outermost value has no indent, and it gets no comma.
    const char* end = indent.empty() ? "" : ",";
    // Number keys are not shown, so the elements of a list appear without their index.
    std::string start = indent + (label.isText() ? label.text() + " = " : "");
    if (!value.isTable()) {
      lines.push_back(start + (value.isText() ? "\"" + value.text() + "\"" : tostring(value)) +
                      end);
      return;
    }
    Table t = value.table();
    // A table met before adds no line, not even its label, which also ends cycles.
    if (!met_.insert(t.identity()).second) return;
    lines.push_back(start + "{");
    for (Key key : sortedKeys(t)) add(t[key], key, indent + "    ");
    lines.push_back(indent + "}" + end);
  }

  std::vector<std::string> lines;

 private:
  static std::vector<Key> sortedKeys(const Table& t) {
    std::vector<Key> keys;
    for (auto [key, value] : t) keys.push_back(key);
    // Numbers come before names, each group in ascending order, so the lines don't depend on the
    // order in which the table yields its keys.
    std::sort(keys.begin(), keys.end(), [](Key a, Key b) {
      if (a.isNumber() != b.isNumber()) return a.isNumber();
      return a.isNumber() ? a.number() < b.number() : a.name() < b.name();
    });
    return keys;
  }

  std::unordered_set<const void*> met_;
};

}  // namespace

std::string util::serialize(const Table& t) { return Writer().run(t); }

std::optional<Table> util::unserialize(std::string_view str) { return Reader(str).run(); }

std::vector<std::string> vardump(const Value& object, const Value& label) {
  Dumper dumper;
  dumper.add(object, label, "");
  return std::move(dumper.lines);
}
