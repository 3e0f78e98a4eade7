/*
 * Chooses the form of a noun that fits a number and puts it into the text. For each group with a
 * bar, numberIn reads the number as the player sees it, the rule of the language names a form, and
 * formNamed takes that form from the group. Each # becomes a {name} placeholder again, so the
 * parameters must be filled in afterwards. An unlisted language or an unreadable number leads to
 * "other".
 */
#include "app/common/language/countForms.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "app/common/strings/ascii.h"
#include "app/common/strings/numberSigns.h"

namespace {

using Rule = std::string_view (*)(double);

bool isWhole(double n) { return n == std::floor(n); }
// Whether the last digits of a whole number are between `from` and `to`. False for a fraction.
bool ends(double n, int places, int from, int to) {
  // For 112 and 100 places this is 12. Numbers are never negative here, since numberIn skips the
  // sign.
  const double end = std::fmod(n, places);
  return isWhole(n) && end >= from && end <= to;
}
// Without the first test 0 would count as whole millions.
bool isMillions(double n) { return n > 0 && std::fmod(n, 1e6) == 0; }

std::string_view germanic(double n) { return n == 1 ? "one" : "other"; }
std::string_view persian(double n) { return n <= 1 ? "one" : "other"; }
// Whole millions have a form of their own: "un million de lettres".
std::string_view romance(double n) { return isMillions(n) ? "many" : germanic(n); }
// 0 and 1.5 are "one" here too, unlike in the other Romance rules.
std::string_view french(double n) { return n < 2 ? "one" : romance(n); }
// 119 is "few" by its last two digits, 120 is "other".
std::string_view romanian(double n) {
  if (n == 1) return "one";
  return n == 0 || !isWhole(n) || ends(n, 100, 1, 19) ? "few" : "other";
}
// 22 is "few", but 12 and 5 are "many".
std::string_view slavic(double n) {
  if (!isWhole(n)) return "other";
  return ends(n, 10, 2, 4) && !ends(n, 100, 12, 14) ? "few" : "many";
}
// 21 is "one", while 11 falls through to "many".
std::string_view russian(double n) {
  return ends(n, 10, 1, 1) && !ends(n, 100, 11, 11) ? "one" : slavic(n);
}
// Only 1 itself is "one"; 21 is "many".
std::string_view polish(double n) { return n == 1 ? "one" : slavic(n); }
// 103 is "few" and 111 "many"; 100, 101 and 102 are "other", as are fractions.
std::string_view arabic(double n) {
  if (n == 0) return "zero";
  if (n == 1) return "one";
  if (n == 2) return "two";
  if (ends(n, 100, 3, 10)) return "few";
  return ends(n, 100, 11, 99) ? "many" : "other";
}

// Languages that aren't listed have one form for all numbers.
constexpr struct {
  std::string_view language;
  Rule rule;
} kRules[] = {
    {"en", germanic}, {"de", germanic}, {"nl", germanic}, {"sv", germanic}, {"tr", germanic},
    {"fa", persian},  {"fr", french},   {"pt", french},   {"es", romance},  {"it", romance},
    {"ro", romanian}, {"ru", russian},  {"pl", polish},   {"ar", arabic},
};

// The number that a reader sees in a text such as "1.5K", or nothing.
std::optional<double> numberIn(std::string_view written) {
  const std::string text = withoutSigns(std::string(written));
  // Digits on both sides of the dot go into `number`, and `place` makes up for those after it:
  // "1.5K" gives 15, then 15000, and divided by 10 it is 1500.
  double number = 0, place = 1;
  bool isInTag = false, isFraction = false, isNumber = false;
  for (char c : text) {
    if (c == '<') isInTag = true;
    if (!isInTag) {
      if (ascii::isDigit(c)) {
        isNumber = true;
        number = number * 10 + (c - '0');
        if (isFraction) place *= 10;
      } else if (c == '.' && isNumber && !isFraction) {
        isFraction = true;
      } else if (c == 'K' || c == 'M' || c == 'B') {
        number *= c == 'K' ? 1e3 : c == 'M' ? 1e6 : 1e9;
      } else if (c != '+' && c != '-') {
        // Any other character means that the text isn't just a number.
        return {};
      }
    }
    // Comes after the tests, so that the closing sign still counts as part of the tag.
    if (c == '>') isInTag = false;
  }
  return isNumber ? std::optional(number / place) : std::nullopt;
}

// The text after "name:" in a list of forms separated by "|"; otherwise the text after "other:".
std::string_view formNamed(std::string_view name, std::string_view forms) {
  std::string_view other;
  while (!forms.empty()) {
    std::string_view form = forms.substr(0, forms.find('|'));
    // Takes the bar along with the form; the last form has none.
    forms.remove_prefix(std::min(forms.size(), form.size() + 1));
    const std::size_t colon = std::min(form.find(':'), form.size());
    const std::string_view known = form.substr(0, colon);
    form.remove_prefix(std::min(form.size(), colon + 1));
    if (known == name) return form;
    // Only remembered, as the wanted form may still follow. With neither, the result is empty and
    // the group vanishes from the text.
    if (known == "other") other = form;
  }
  return other;
}

}  // namespace

std::string_view countForm(std::string_view language, std::string_view number) {
  auto known = std::ranges::find(kRules, language, [](const auto& r) { return r.language; });
  if (known == std::end(kRules)) return "other";
  const std::optional<double> n = numberIn(number);
  return n ? known->rule(*n) : "other";
}

std::string withCountForms(std::string_view text, const Table& params, std::string_view language) {
  std::string out;
  while (true) {
    const std::size_t begin = text.find('{');
    // Both limits replace "not found" with the end of the text, so a missing brace leaves `end`
    // there.
    const std::size_t end = std::min(text.find('}', std::min(begin, text.size())), text.size());
    const std::string_view inside =
        begin < end ? text.substr(begin + 1, end - begin - 1) : std::string_view();
    const std::size_t bar = inside.find('|');
    if (bar == inside.npos) {
      // A plain {name} is copied with its braces, to be filled later.
      out += text.substr(0, end + 1);
      if (end == text.size()) return out;
      text.remove_prefix(end + 1);
      continue;
    }
    out += text.substr(0, begin);
    const std::string_view name = inside.substr(0, bar);
    const std::string number = params[name].text();
    // For num 3 in English, "{num|one:# letter|other:# letters}" becomes "{num} letters".
    for (char c : formNamed(countForm(language, number), inside.substr(bar + 1))) {
      if (c == '#')
        out.append("{").append(name).append("}");
      else
        out += c;
    }
    // A group that is never closed ends with the text; the next round then finds nothing left and
    // returns.
    text.remove_prefix(std::min(text.size(), end + 1));
  }
}
