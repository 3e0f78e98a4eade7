#include "app/common/language/i18n.h"

#include <algorithm>

#include "app/common/language/countForms.h"
#include "app/common/language/directionMarks.h"
#include "app/common/language/koreanParticles.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/writing.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/numberSigns.h"

I18n& i18n = *new I18n;  // never freed: texts are asked for until the very end

namespace {

bool isTag(std::string_view text) {
  return text.starts_with('<') && text.find('>') == text.size() - 1;
}

// Whether the text without its tags is a number, possibly a shortened one such as "4.5K". Numbers
// aren't isolated, so that "3/20" keeps its order even if its parts have colours.
bool isNumber(std::string_view text) {
  bool isInTag = false;
  char before = 0;
  for (char c : text) {
    if (c == '<') isInTag = true;
    if (!isInTag) {
      const bool isUnit = (c == 'K' || c == 'M' || c == 'B') && ascii::isDigit(before);
      if (!isUnit && !ascii::isDigit(c) && c != ',' && c != '.') return false;
      before = c;
    }
    if (c == '>') isInTag = false;
  }
  return !isInTag;
}

// The only direction override that the client's own texts contain: it keeps figures in order from
// left to right.
constexpr std::string_view kLeftToRight = TextDirectionMarkStr::LRO;
bool isOverride(std::string_view mark) {
  return mark >= "\u202A" && mark <= "\u202E" && mark != kLeftToRight;
}
bool opensIsolate(std::string_view mark) { return mark >= "\u2066" && mark <= "\u2068"; }
constexpr std::string_view kEndOfIsolate = "\u2069";

// Removes direction overrides: in a player's name they could mirror the rest of the sentence or
// disguise the name. Keeps isolates, because the text may contain values that are isolated already,
// but adds missing ends and removes surplus ones.
std::string withoutOverrides(std::string text) {
  constexpr std::size_t kLength = kEndOfIsolate.size();
  int open = 0;
  for (std::size_t at = 0; (at = text.find("\xE2\x80", at)) != text.npos;)
    isOverride(std::string_view(text).substr(at, kLength)) ? void(text.erase(at, kLength))
                                                           : void(at += kLength);
  for (std::size_t at = 0; (at = text.find("\xE2\x81", at)) != text.npos;) {
    const std::string_view mark = std::string_view(text).substr(at, kLength);
    if (mark == kEndOfIsolate && open == 0) {
      text.erase(at, kLength);
      continue;
    }
    open += opensIsolate(mark) - (mark == kEndOfIsolate);
    at += kLength;
  }
  for (; open > 0; --open) text += kEndOfIsolate;
  return text;
}

// Isolates a name that runs against the text around it. Otherwise the dot of "Nadia Q." would
// appear before the name in an Arabic sentence.
std::string isolated(const Value& value) {
  std::string text = value.isText() ? withoutOverrides(value.text()) : withPoint(value.text());
  auto runsAgainst = [runsLeft = !VornDFIsRA()](char c) { return isLetter(c, runsLeft); };
  if (text.find(kLeftToRight) != text.npos) return "\u2068" + text + "\u2069";
  if (!value.isText() || isTag(text) || isNumber(text) ||
      std::none_of(text.begin(), text.end(), runsAgainst))
    return text;
  return "\u2068" + text + "\u2069";
}

// Whether the text has right-to-left letters, but only in isolates, which don't set its direction.
// An example is a coloured caption with its value.
bool lacksDirection(std::string_view text) {
  int open = 0;
  bool isInTag = false, runsLeft = false;
  for (std::size_t at = 0; at < text.size();) {
    const std::string_view mark = text.substr(at, kEndOfIsolate.size());
    if (opensIsolate(mark) || mark == kEndOfIsolate) {
      open += mark == kEndOfIsolate ? -1 : 1;
      at += mark.size();
      continue;
    }
    const char c = text[at++];
    if (c == '<') isInTag = true;
    if (!isInTag && !open && (isLetter(c, true) || isLetter(c, false))) return false;
    if (!isInTag && isLetter(c, true)) runsLeft = true;
    if (c == '>') isInTag = false;
  }
  return runsLeft;
}

std::string filled(std::string_view text, const Table& params) {
  std::string out;
  while (true) {
    std::size_t begin = text.find('{');
    std::size_t end = begin == text.npos ? begin : text.find_first_of("{}", begin + 1);
    if (end == text.npos) return out += text;
    out += text.substr(0, begin);
    Value value = params[text.substr(begin + 1, end - begin - 1)];
    bool isFilled = text[end] == '}' && !value.isNothing();
    // Text in braces stays if it isn't a placeholder or has no value. It may end where the next
    // placeholder begins.
    std::size_t next = text[end] == '}' ? end + 1 : end;
    out += isFilled ? isolated(value) : std::string(text.substr(begin, next - begin));
    text.remove_prefix(next);
  }
}

}  // namespace

std::string I18n::operator()(std::string_view key) const {
  Value text = find(key);
  return text.isNothing() ? std::string(key) : text.text();
}

std::string I18n::operator()(std::string_view key, const Table& params, Escape escape) const {
  std::string text = (*this)(key);
  // Chooses the count forms before escaping: an escaped character such as &#039; contains a #,
  // which would be replaced with the number.
  if (text.find('|') != text.npos) {
    const bool isEnglish = !texts_.find(Key::known(key));
    text = withCountForms(text, params, isEnglish ? "en" : std::string_view(GameLanguageCopy));
  }
  text = filled(escape ? escape(text) : text, params);
  if (VornDFIsRA() && lacksDirection(text)) text.insert(0, TextDirectionMarkStr::RLM);
  return GameLanguageCopy == "ko" ? withKoreanParticles(text) : text;
}

bool I18n::has(std::string_view key) const { return !find(key).isNothing(); }

Value I18n::find(std::string_view key) const {
  Key known = Key::known(key);
  const Value* found = texts_.find(known);
  return found ? *found : fallback_[known];
}

void I18n::reset() {
  texts_ = Table();
  fallback_ = Table();
}

void I18n::setOriginalData(const Table& texts) { texts_ = texts; }
void I18n::setFallbackData(const Table& texts) { fallback_ = texts; }
