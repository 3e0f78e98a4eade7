#include "app/common/strings/textPattern.h"

#include <algorithm>
#include <cstring>

#include "app/common/strings/ascii.h"
#include "engine/base/error.h"

namespace {

using Bytes = std::bitset<256>;

constexpr std::string_view kSpecial = "^$()%.[]*+-?";
constexpr std::size_t kMostCaptures = 32;

[[noreturn]] void fail(const char* why) { throw Error(std::string("malformed pattern: ") + why); }

char next(std::string_view& rest) {
  char c = rest[0];
  rest.remove_prefix(1);
  return c;
}

// The bytes that a letter after % matches. Any other character matches itself.
Bytes classBytes(char letter) {
  bool (*test)(char) = nullptr;
  switch (ascii::toLower(letter)) {
    case 'a':
      test = ascii::isLetter;
      break;
    case 'd':
      test = ascii::isDigit;
      break;
    case 'l':
      test = ascii::isLower;
      break;
    case 'u':
      test = ascii::isUpper;
      break;
    case 's':
      test = ascii::isSpace;
      break;
    case 'w':
      test = ascii::isLetterOrDigit;
      break;
    case 'p':
      test = ascii::isPunctuation;
      break;
    case 'c':
      test = ascii::isControl;
      break;
    case 'x':
      test = ascii::isHexDigit;
      break;
  }
  Bytes bytes;
  if (!test) return bytes.set((unsigned char)letter);
  for (int i = 0; i < 256; ++i) bytes[i] = test(char(i));
  return ascii::isUpper(letter) ? ~bytes : bytes;
}

// Reads the rest of a set such as [a-z_], from the character after [ to the ].
Bytes setBytes(std::string_view& rest) {
  bool isComplement = !rest.empty() && rest[0] == '^';
  if (isComplement) rest.remove_prefix(1);
  Bytes bytes;
  for (bool isFirst = true;; isFirst = false) {
    if (rest.empty()) fail("a set without its ]");
    char c = next(rest);
    if (c == ']' && !isFirst) return isComplement ? ~bytes : bytes;
    if (c == '%') {
      if (rest.empty()) fail("a set without its ]");
      bytes |= classBytes(next(rest));
    } else if (rest.size() > 1 && rest[0] == '-' && rest[1] != ']') {
      rest.remove_prefix(1);
      unsigned char last = (unsigned char)next(rest);
      for (int b = (unsigned char)c; b <= last; ++b) bytes.set(b);
    } else {
      bytes.set((unsigned char)c);
    }
  }
}

}  // namespace

TextPattern::TextPattern(std::string_view pattern) {
  isLiteral_ = pattern.find_first_of(kSpecial) == pattern.npos;
  if (isLiteral_) {
    literal_ = pattern;
    return;
  }
  std::vector<std::size_t> open;
  std::string_view rest = pattern;
  if (rest[0] == '^') {
    isHeld_ = true;
    rest.remove_prefix(1);
  }
  while (!rest.empty()) {
    char c = next(rest);
    if (c == '(') {
      if (captures_ == kMostCaptures) fail("too many captures");
      open.push_back(captures_);
      items_.push_back({Kind::Open, {}, captures_++});
    } else if (c == ')') {
      if (open.empty()) fail("a ) without its (");
      items_.push_back({Kind::Close, {}, open.back()});
      open.pop_back();
    } else if (c == '$' && rest.empty()) {
      items_.push_back({Kind::End, {}});
    } else if (c == '%') {
      if (rest.empty()) fail("it ends in %");
      add(classBytes(next(rest)), rest);
    } else if (c == '[') {
      add(setBytes(rest), rest);
    } else if (c == '.') {
      add(Bytes().set(), rest);
    } else {
      add(Bytes().set((unsigned char)c), rest);
    }
  }
  if (!open.empty()) fail("a ( without its )");
}

void TextPattern::add(const Bytes& bytes, std::string_view& rest) {
  char suffix = rest.empty() ? 0 : rest[0];
  Kind kind = suffix == '*' || suffix == '+' ? Kind::Longest
              : suffix == '-'                ? Kind::Shortest
              : suffix == '?'                ? Kind::Optional
                                             : Kind::One;
  if (kind != Kind::One) rest.remove_prefix(1);
  if (suffix == '+') items_.push_back({Kind::One, bytes});
  items_.push_back({kind, bytes});
}

// The ways to match the pattern up to one byte of the text, the preferred first. Each way is a
// thread, which is at an item that needs another byte, or past the last item. Two threads at the
// same item would continue alike, so only the first is kept.
struct TextPattern::Threads {
  std::vector<std::size_t> items;
  std::vector<std::size_t> marks;  // where each thread's match and captures begin and end

  void clear() {
    items.clear();
    marks.clear();
  }
  void push(std::size_t item, const std::vector<std::size_t>& from) {
    items.push_back(item);
    marks.insert(marks.end(), from.begin(), from.end());
  }
};

class TextPattern::Search {
 public:
  Search(const TextPattern& pattern, std::string_view text)
      : items_(pattern.items_),
        text_(text),
        width_(2 + 2 * pattern.captures_),
        seenAt_(items_.size() + 1, std::string_view::npos) {}

  std::optional<Match> run(std::size_t from, bool isHeld) {
    for (std::size_t at = from; at <= text_.size(); ++at) {
      if (!isFound_ && (at == from || !isHeld)) {
        marks_.assign(width_, at);
        enter(0, at);
      }
      if (now_.items.empty() && (isFound_ || isHeld)) break;
      step(at);
    }
    if (!isFound_) return std::nullopt;
    Match match{best_[0], best_[1], {}};
    for (std::size_t i = 2; i < width_; i += 2) {
      match.captures.push_back(text_.substr(best_[i], best_[i + 1] - best_[i]));
    }
    return match;
  }

 private:
  // Adds a thread with the current marks at `item` to `now_`, followed by all threads that it leads
  // to without another byte.
  void enter(std::size_t item, std::size_t at) {
    std::size_t firstLater = later_.items.size();
    for (; seenAt_[item] != at; ++item) {
      seenAt_[item] = at;
      if (item == items_.size()) {
        marks_[1] = at;
        now_.push(item, marks_);
        break;
      }
      const Item& i = items_[item];
      if (i.kind == Kind::Open) {
        marks_[2 + 2 * i.capture] = at;
      } else if (i.kind == Kind::Close) {
        marks_[3 + 2 * i.capture] = at;
      } else if (i.kind == Kind::End) {
        if (at != text_.size()) break;
      } else if (i.kind == Kind::Shortest) {
        later_.push(item, marks_);
      } else {
        now_.push(item, marks_);
        if (i.kind == Kind::One) break;
      }
    }
    // A run with - takes another byte only if nothing after it matches, so its thread comes last.
    while (later_.items.size() > firstLater) {
      marks_.assign(later_.marks.end() - width_, later_.marks.end());
      now_.push(later_.items.back(), marks_);
      later_.items.pop_back();
      later_.marks.resize(later_.marks.size() - width_);
    }
  }

  // Lets each thread take the byte at `at`.
  void step(std::size_t at) {
    std::swap(now_, before_);
    now_.clear();
    for (std::size_t t = 0; t < before_.items.size(); ++t) {
      std::size_t item = before_.items[t];
      auto marks = before_.marks.begin() + t * width_;
      if (item == items_.size()) {
        best_.assign(marks, marks + width_);
        isFound_ = true;
        return;  // the threads after it are less preferred
      }
      if (at == text_.size() || !items_[item].bytes[(unsigned char)text_[at]]) continue;
      marks_.assign(marks, marks + width_);
      Kind kind = items_[item].kind;
      enter(kind == Kind::Longest || kind == Kind::Shortest ? item : item + 1, at + 1);
    }
  }

  const std::vector<Item>& items_;
  std::string_view text_;
  std::size_t width_;
  std::vector<std::size_t> seenAt_;  // the byte at which an item was last entered
  Threads now_, before_, later_;
  std::vector<std::size_t> marks_, best_;
  bool isFound_ = false;
};

std::optional<TextPattern::Match> TextPattern::find(std::string_view text, std::size_t from) const {
  if (from > text.size()) return std::nullopt;
  if (!isLiteral_) return Search(*this, text).run(from, isHeld_);
  std::size_t at = text.find(literal_, from);
  if (at == text.npos) return std::nullopt;
  return Match{at, at + literal_.size(), {}};
}

bool VornDMatchAny(const std::vector<std::string>& filters, std::string_view name) {
  return std::any_of(filters.begin(), filters.end(), [&](const std::string& filter) {
    return TextPattern(filter).find(name).has_value();
  });
}

bool VornDMatchExPatterns(const std::vector<std::string>& includes,
                          const std::vector<std::string>& excludes, std::string_view name) {
  return VornDMatchAny(includes, name) && !VornDMatchAny(excludes, name);
}
