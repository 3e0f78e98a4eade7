/*
 * Parses a literal by recursive descent, with at_ as the one cursor that all methods of Reader
 * move forward. read() chooses by the first character, and record() calls it again for each field.
 * A malformed part returns an empty optional, which passes up through every level, whereas a
 * readable nil is an optional that holds an empty Value.
 */
#include "app/common/strings/literalRecord.h"

#include "app/common/strings/ascii.h"

namespace {

// Bounds the recursion between read() and record(), and with it the stack: 100 nested records are
// read, a 101st makes the text malformed.
constexpr int kDeepest = 100;

class Reader {
 public:
  explicit Reader(std::string_view text) : text_(text) {}

  std::optional<Value> whole() {
    std::optional<Value> value = read(0);
    skipBlanks();
    // Anything left after the value makes the whole text malformed, as in "5 x".
    return at_ == text_.size() ? value : std::nullopt;
  }

 private:
  char peek() const { return at_ < text_.size() ? text_[at_] : '\0'; }
  void skipBlanks() {
    while (ascii::isSpace(peek())) ++at_;
  }
  bool take(char c) {
    skipBlanks();
    // peek() also returns '\0' at the end, so the position tells the end from a real zero byte.
    if (peek() != c || at_ == text_.size()) return false;
    ++at_;
    return true;
  }

  std::optional<Value> read(int depth) {
    skipBlanks();
    char c = peek();
    if (c == '{') return depth < kDeepest ? record(depth) : std::nullopt;
    if (c == '"' || c == '\'') return quoted();
    if (ascii::isLetter(c) || c == '_') return word();
    return number();
  }

  std::optional<Value> record(int depth) {
    Table fields;
    int place = 0;
    take('{');
    while (!take('}')) {
      std::string_view name = fieldName();
      std::optional<Value> value = read(depth + 1);
      if (!value) return {};
      // Only values without a name advance the position: in {5, x = 1, 6} the 6 gets position 2.
      fields.set(name.empty() ? Key(++place) : Key(name), *value);
      // The last field needs no separator, but {1 2} is malformed.
      if (!take(',') && !take(';') && (skipBlanks(), peek() != '}')) return {};
    }
    return Value(fields);
  }

  // Reads "name =" and returns the name. Returns "" and reads nothing if a value comes first.
  std::string_view fieldName() {
    skipBlanks();
    std::size_t begin = at_;
    std::string_view name = letters();
    if (!name.empty() && take('=')) return name;
    // In {true}, letters() has already passed the word, so the cursor must return for read() to
    // see it.
    at_ = begin;
    return {};
  }

  std::string_view letters() {
    std::size_t begin = at_;
    if (ascii::isDigit(peek())) return {};
    while (ascii::isLetterOrDigit(peek()) || peek() == '_') ++at_;
    return text_.substr(begin, at_ - begin);
  }

  std::optional<Value> word() {
    std::string_view name = letters();
    if (name == "true" || name == "false") return Value(name == "true");
    return name == "nil" ? std::optional(Value()) : std::nullopt;
  }

  std::optional<Value> quoted() {
    char quote = text_[at_++];
    std::string content;
    for (; at_ < text_.size() && text_[at_] != quote; ++at_) {
      if (text_[at_] == '\\' && at_ + 1 < text_.size()) {
        char escaped = text_[++at_];
        // Apart from n and t, an escaped character stands for itself, so an escaped quote doesn't
        // end the text.
        content += escaped == 'n' ? '\n' : escaped == 't' ? '\t' : escaped;
      } else {
        content += text_[at_];
      }
    }
    // The loop stops at the closing quote, which is skipped here, or at the end of an unclosed
    // text.
    if (at_++ >= text_.size()) return {};
    return Value(content);
  }

  std::optional<Value> number() {
    std::size_t begin = at_;
    if (peek() == '-' || peek() == '+') ++at_;
    while (ascii::isDigit(peek()) || peek() == '.') ++at_;
    std::string_view digits = text_.substr(begin, at_ - begin);
    if (digits.starts_with('+')) digits.remove_prefix(1);
    std::optional<double> value = parseNumber(digits);
    return value ? std::optional(Value(*value)) : std::nullopt;
  }

  std::string_view text_;
  std::size_t at_ = 0;
};

}  // namespace

std::optional<Value> readLiteral(std::string_view text) { return Reader(text).whole(); }

Value VornDUnserialize(const Value& str) {
  if (str.isNothing() || str == "nil") return {};
  // The empty record replaces only malformed texts; a readable "5" comes back as a number.
  return str.isText() ? readLiteral(str.view()).value_or(Table()) : Value(Table());
}
