/*
 * Reads the JSON text files of every language the game lists and compares them with the English
 * ones. `readTexts` gathers the files of a language into one map, and `Parts` splits a text into
 * what a translation must keep and its plain words. `formsOf` finds the plural forms a language
 * uses. The EachLanguage tests run once for each code from `gameLanguages()`, so a language added
 * there is checked without a change here. The last test looks at the marks that right-to-left
 * texts need.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <regex>
#include <set>

#include "app/common/language/countForms.h"
#include "app/common/language/language.h"
#include "engine/base/utf8.h"
#include "engine/system/files.h"
#include "engine/system/json.h"
#include "engine/text/font.h"

namespace {

using Texts = std::map<std::string, std::string>;

// A key may stand in just one file of a language, because all files end up in one map. A second
// one is reported, and the value read last stays.
Texts readTexts(const std::string& language) {
  const std::string folder = "texts/" + language;
  std::map<std::string, std::string> places;
  Texts texts;
  for (const files::Entry& file : files::list(folder)) {
    for (const auto& [key, value] : json::readFile(folder + "/" + file.name)) {
      // `emplace` leaves a known key untouched, so `known` still names the file that had it first
      // and the message can name both.
      const auto [known, isNew] = places.emplace(key.text(), file.name);
      EXPECT_TRUE(isNew) << key.text() << " stands in " << known->second << " and " << file.name;
      texts[key.text()] = value.text();
    }
  }
  return texts;
}

const Texts& english() {
  // Read once and kept, since each language is compared with it.
  static const Texts texts = readTexts("en");
  return texts;
}

// The parts of a text: what a translation has to keep, and the words.
struct Parts {
  // A set of bare names: a translation may use a placeholder twice, or with other plural forms,
  // but may not drop one or invent one.
  std::set<std::string> placeholders;
  // Keeps how often a tag occurs, closing ones such as "/b" included. Their order may differ, as
  // the order of words does between languages.
  std::multiset<std::string> tags;
  std::vector<std::string> forms;  // "num|one:…|other:…"
  std::string words;

  // Splits "Hi {num|one:a|other:b}<b>x</b>" into the words "Hi x", the placeholder "num", the tags
  // "b" and "/b" and the form text "num|one:a|other:b". The first closing sign ends a part, so a
  // placeholder cannot hold another one.
  explicit Parts(const std::string& text) {
    for (std::size_t at = 0; at < text.size(); ++at) {
      const char end = text[at] == '{' ? '}' : text[at] == '<' ? '>' : 0;
      const std::size_t close = end ? text.find(end, at) : text.npos;
      // True for ordinary characters, and also for a brace or "<" that is not closed, which then
      // counts as text.
      if (close == text.npos) {
        words += text[at];
        continue;
      }
      const std::string inside = text.substr(at + 1, close - at - 1);
      if (end == '>') tags.insert(inside);
      if (end == '}') placeholders.insert(inside.substr(0, inside.find('|')));
      if (end == '}' && inside.find('|') != inside.npos) forms.push_back(inside);
      // Stops on the closing sign, which the loop's own step then passes.
      at = close;
    }
  }
};

// Returns the plural forms of a language, found by trying numbers.
std::set<std::string_view> formsOf(const std::string& language) {
  std::set<std::string_view> forms;
  // Plural rules often look at the last two digits, and the numbers up to 200 include each of
  // those endings.
  for (int n = 0; n <= 200; ++n) forms.insert(countForm(language, std::to_string(n)));
  // Some languages have a form just for fractions or for round millions, which the small numbers
  // would miss.
  for (const char* n : {"1.5", "1000000"}) forms.insert(countForm(language, n));
  return forms;
}

// Whether a text of several words is the same as in English. A single word may be the same in both
// languages.
bool isLeftInEnglish(const std::string& text, const std::string& original) {
  // Asks for two neighbouring words in small letters, the first of at least three. The match may
  // begin inside a word: "Hall of" matches as "all of", which is why "Hall of Fame" needs its
  // place among the shared texts.
  static const std::regex twoWords("[a-z]{3,} [a-z]{2,}");
  static const std::set<std::string> shared{"Hall of Fame", "Open land"};  // Swedish, Dutch
  return text == original && !shared.contains(text) &&
         std::regex_search(Parts(text).words, twoWords);
}

class EachLanguage : public testing::TestWithParam<std::string> {
 protected:
  const std::string& code() const { return GetParam(); }
};

TEST_P(EachLanguage, SaysAllThatEnglishSays) {
  const Texts texts = readTexts(code());
  const std::set<std::string_view> known = formsOf(code());
  for (const auto& [key, original] : english()) {
    const auto found = texts.find(key);
    if (found == texts.end()) {
      ADD_FAILURE() << key << " is missing";
      // Goes on with the next key, so that one run lists every missing text and `found` is not
      // used at the end of the map.
      continue;
    }
    const std::string& text = found->second;
    const Parts own(text), wanted(original);
    EXPECT_EQ(own.placeholders, wanted.placeholders) << key;
    EXPECT_EQ(own.tags, wanted.tags) << key;
    EXPECT_EQ(text.empty(), original.empty()) << key;
    // English would equal itself in every text, so it is left out here.
    if (code() != "en") EXPECT_FALSE(isLeftInEnglish(text, original)) << key << ": " << text;
    for (const std::string& forms : own.forms) {
      // "other" is the form required in every such text, for the numbers that no other form fits.
      EXPECT_NE(forms.find("|other:"), forms.npos) << key << ": " << forms;
      // Goes from one "|" to the next. In "num|one:…|other:…" it takes the name between "|" and
      // ":", first "one" and then "other". A form that the language does not use would never be
      // shown, so it counts as an error.
      for (std::size_t at = forms.find('|'); at != forms.npos; at = forms.find('|', at + 1)) {
        const std::string name = forms.substr(at + 1, forms.find(':', at) - at - 1);
        EXPECT_TRUE(name == "other" || known.contains(name)) << key << ": \"" << name << "\"";
      }
    }
  }
  // The loop above starts from the English keys and cannot see a key that only the translation
  // has.
  for (const auto& [key, text] : texts)
    EXPECT_TRUE(english().contains(key)) << key << " has no English text";
}

// Buttons and titles also need the letters in bold.
TEST_P(EachLanguage, HasFontsForItsLetters) {
  // A set, so that a letter without a font is reported once for each weight and not for every text
  // that has it. The space and the control characters before it are skipped below, as they need no
  // picture.
  std::set<char32_t> letters;
  for (const auto& [key, text] : readTexts(code()))
    for (std::size_t at = 0; at < text.size();) letters.insert(utf8::next(text, at));
  for (char32_t letter : letters)
    for (Font* font : {&Font::standard(), &Font::standard().bolder()})
      if (letter > ' ' && !font->fileFor(letter).has(letter))
        ADD_FAILURE() << "no font has U+" << std::hex << std::uint32_t(letter);
}

std::vector<std::string> allLanguages() {
  std::vector<std::string> codes;
  for (const GameLanguage& language : gameLanguages()) codes.emplace_back(language.code);
  return codes;
}

INSTANTIATE_TEST_SUITE_P(TextFilesTest, EachLanguage, testing::ValuesIn(allLanguages()),
                         [](const auto& info) {
                           std::string name = info.param;
                           // GoogleTest allows no dash in the name of a test, so a code like
                           // "pt-BR" becomes "ptBR".
                           std::erase(name, '-');
                           return name;
                         });

// In text from right to left, signs and coordinates need invisible marks around them. Otherwise a
// sign would stand behind its number, as in "5+", and y would come before x.
TEST(TextFilesTest, SignsAndPlacesKeepTheirOrderFromRightToLeft) {
  // Written as alternatives and not as a bracket class, because `std::regex` compares single bytes
  // here and each of these letters has two.
  static const std::regex letter("\u0627|\u0629|\u064a|\u06cc");
  for (const char* language : {"ar", "fa"})
    for (const auto& [key, text] : readTexts(language)) {
      // A text with none of these letters, such as one of numbers alone, is not checked.
      if (!std::regex_search(text, letter)) continue;
      for (const char* sign : {"+{", "-{", "\u2212{", "({x}, "}) {
        // If the sign does not occur, `find` returns npos, `before` is the whole text and the
        // check passes. After a "}" the sign stands between two values, as in "{a}-{b}", and is no
        // sign of a number.
        const std::string before = text.substr(0, text.find(sign));
        const bool isRange = before.ends_with("}");
        EXPECT_TRUE(before == text || isRange || before.ends_with("\u2066"))
            << language << " " << key << " needs \\u2066 and \\u2069 around " << sign;
      }
    }
}

}  // namespace
