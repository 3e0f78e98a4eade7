/*
 * Checks how texts are shortened to a width or to a number of characters, how values are looked up
 * in tables, and how two game versions are compared. The cutting tests measure the result again,
 * to prove that it fits and that nothing longer would have.
 */
#include <gtest/gtest.h>

#include "app/common/nodes/labels/textCut.h"
#include "app/common/rules/gameVersion.h"
#include "app/constdef/loginDef.h"

namespace {

TEST(TextCut, ToAWidth) {
  std::string text = "A name that is far too long for its row";
  double width = 120, size = 20;
  OmissionText cut = VornDConvertOmissionText(width, text, size);
  // A label comes back only when the text was cut. The next line uses it, so the test has to stop
  // here without one.
  ASSERT_TRUE(cut.label);
  EXPECT_EQ(cut.label->text(), cut.text);
  ASSERT_TRUE(cut.text.ends_with("..."));
  std::string kept = cut.text.substr(0, cut.text.size() - 3);
  EXPECT_TRUE(text.starts_with(kept) && !kept.empty());
  TextStyle style;
  style.size = size;
  EXPECT_LE(measureText(cut.text, style).width, width + 10);
  // A cut text may be up to 10 wider than asked for. One more character in front of the dots must
  // exceed that, or the cut came too early.
  EXPECT_GT(measureText(text.substr(0, kept.size() + 1) + "...", style).width, width + 10);

  EXPECT_EQ(VornDConvertOmissionText(1000, text, size).text, text);
  EXPECT_FALSE(VornDConvertOmissionText(1000, text, size).label);
  EXPECT_EQ(VornDConvertOmissionText({}, text, size).text, text);
  // Even when nothing fits, the dots remain; an empty text turns into dots as well.
  EXPECT_EQ(VornDConvertOmissionText(3, text, size).text, "...");
  EXPECT_EQ(VornDConvertOmissionText(width, "", size).text, "...");
  std::string flags = "🇹🇷🇹🇷🇹🇷🇹🇷🇹🇷🇹🇷🇹🇷🇹🇷";  // each flag is two characters
  // A flag takes 2 * 4 = 8 bytes in UTF-8. Without the 3 bytes of the dots, the length must be a
  // multiple of 8, or a flag was cut in half.
  for (width = 40; width < 160; width += 10)
    EXPECT_EQ((VornDConvertOmissionText(width, flags, size).text.size() - 3) % 8, 0u) << width;
  std::string entities = "&lt;&lt;&lt;&lt;&lt;&lt;&lt;&lt;&lt;&lt;&lt;&lt;&lt;&lt;&lt;&lt;";
  // The last argument turns the entities into characters before the cut, so none is cut in the
  // middle. The loop has left width at 160.
  EXPECT_TRUE(VornDConvertOmissionText(width, entities, size, {}, true).text.starts_with("<<<"));
}

TEST(TextCut, ToANumberOfCharacters) {
  EXPECT_EQ(VornDConvertOmissionTextAndFixedLength("aé中de", 5), "aé中de");
  // The limit counts characters, not bytes, and the dots come on top of it.
  EXPECT_EQ(VornDConvertOmissionTextAndFixedLength("aé中de", 3), "aé中...");
  Table characters = VornDConvertStringToArray("aé中");
  EXPECT_EQ(characters.size(), 3);
  // The table counts from 1, so the third character is at 3.
  EXPECT_EQ(characters[3], "中");
  EXPECT_EQ(VornDValToKey({{"a", 1}, {"b", "x"}}, "x"), "b");
  // The number 1 and the text "1" are different values; without a match the result is empty.
  EXPECT_EQ(VornDValToKey({{"a", 1}}, "1"), Value());
}

TEST(GameVersion, TheFirstPartThatDiffersDecides) {
  struct Case {
    const char* version;
    // The result tells how GAME_VERSION, here 1.2.3, stands to the given version, and parts is the
    // place of the deciding part. Only a higher first or second part asks for an update: 1.3.0
    // does, 1.2.4 doesn't. 2.x.0 is decided by its first part, so the x is never reached.
    int result;
    bool needUpdate;
    int parts;
  } cases[] = {
      {"1.3.0", VERSION_RESULT::SMALLER, true, 2}, {"1.2.4", VERSION_RESULT::SMALLER, false, 3},
      {"1.2.3", VERSION_RESULT::EQUAL, false, 3},  {"0.9.9", VERSION_RESULT::BIGGER, false, 1},
      {"2.0.0", VERSION_RESULT::SMALLER, true, 1}, {"2.x.0", VERSION_RESULT::SMALLER, true, 1}};
  std::string before = GAME_VERSION;
  GAME_VERSION = "1.2.3";
  for (auto& c : cases) {
    auto got = VornDCompareGameVersion(c.version);
    ASSERT_TRUE(got) << c.version;
    EXPECT_TRUE(got->result == c.result && got->needUpdate == c.needUpdate && got->parts == c.parts)
        << c.version;
  }
  // These are equal up to the place where a part is absent or no number, so there is no result.
  for (const char* wrong : {"1.2", "1.x.3", ""}) EXPECT_FALSE(VornDCompareGameVersion(wrong));
  GAME_VERSION = before;
}

}  // namespace
