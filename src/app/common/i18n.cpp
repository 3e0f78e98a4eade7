/*
 * Looks texts up by key, first in the current table and then in the fallback, and fills their
 * placeholders. A key without a text is returned itself.
 */
#include "app/common/i18n.h"

I18n& i18n = *new I18n;  // never freed: texts are asked for until the very end

namespace {

std::string filled(std::string_view text, const Table& params) {
  std::string out;
  while (true) {
    std::size_t begin = text.find('{');
    std::size_t end = begin == text.npos ? begin : text.find_first_of("{}", begin + 1);
    if (end == text.npos) return out += text;
    // In "{a {b}" the part before the second brace is copied and the search goes on there, so {b}
    // is still filled. Filled values go straight to `out`, so braces within them aren't searched.
    out += text.substr(0, begin);
    Value value = params[text.substr(begin + 1, end - begin - 1)];
    bool isFilled = text[end] == '}' && !value.isNothing();
    // What is no placeholder, or has no value, stays; it may end where another one begins.
    std::size_t next = text[end] == '}' ? end + 1 : end;
    out += isFilled ? value.text() : std::string(text.substr(begin, next - begin));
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
  // Escaping comes before filling, so it applies to the text and not to the values of the
  // parameters.
  return filled(escape ? escape(text) : text, params);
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
