#include <gtest/gtest.h>

#include <map>
#include <regex>
#include <set>

#include "engine/system/files.h"
#include "engine/system/json.h"

namespace {

// The placeholders of each text.
using Texts = std::map<std::string, std::multiset<std::string>>;

Texts textsOf(const std::string& language) {
  static const std::regex placeholder(R"(\{\w+\}|%[sd])");
  const std::string folder = "texts/" + language;
  std::map<std::string, std::string> places;
  Texts texts;
  for (const files::Entry& file : files::list(folder)) {
    for (const auto& [key, value] : json::readFile(folder + "/" + file.name)) {
      const auto [known, isNew] = places.emplace(key.text(), file.name);
      EXPECT_TRUE(isNew) << key.text() << " stands in " << known->second << " and " << file.name;
      const std::string text = value.text();
      texts[key.text()] = {std::sregex_token_iterator(text.begin(), text.end(), placeholder), {}};
    }
  }
  return texts;
}

}  // namespace

TEST(TextFilesTest, EachTextStandsOnceInEnglishAndArabicWithTheSamePlaceholders) {
  const Texts english = textsOf("en"), arabic = textsOf("ar");
  ASSERT_FALSE(english.empty());
  for (const auto& [key, placeholders] : english) {
    const auto other = arabic.find(key);
    if (other == arabic.end()) {
      ADD_FAILURE() << key << " has no Arabic text";
    } else {
      EXPECT_EQ(placeholders, other->second) << key;
    }
  }
  for (const auto& [key, placeholders] : arabic)
    EXPECT_TRUE(english.contains(key)) << key << " has no English text";
}

// Between Arabic letters the sign would else stand behind its number, "5+", and a place would read
// with y first.
TEST(TextFilesTest, SignsAndPlacesKeepTheirOrderInArabic) {
  static const std::regex letter("\u0627|\u0629|\u064a");
  for (const files::Entry& file : files::list("texts/ar"))
    for (const auto& [key, value] : json::readFile("texts/ar/" + file.name)) {
      const std::string text = value.text();
      if (!std::regex_search(text, letter)) continue;
      for (const char* sign : {"+{", "-{", "\u2212{", "({x}, "}) {
        const std::string before = text.substr(0, text.find(sign));
        const bool isRange = before.ends_with("}");
        EXPECT_TRUE(before == text || isRange || before.ends_with("\u2066"))
            << key.text() << " needs \\u2066 and \\u2069 around " << sign;
      }
    }
}
