/*
 * Checks how texts are chosen, filled and escaped, and how numbers, plurals, particles and text
 * direction follow the language. The fixture writes small JSON files per language into a scratch
 * folder; a test then chooses a language, which loads its table, and compares what i18n and the
 * number helpers return. The language code, the tables and the settings are global, so a file must
 * be written before its language is chosen, and the fixture puts the shared state back afterwards.
 * The last tests need no files and work on a table or string of their own.
 */
#include <gtest/gtest.h>

#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/language/countForms.h"
#include "app/common/language/i18n.h"
#include "app/common/language/language.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/numberSigns.h"
#include "app/common/strings/numberText.h"
#include "engine/base/log.h"
#include "engine/pictures/png.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/system/files.h"
#include "fakeNative.h"
#include "scratchFolder.h"

namespace {

class LanguageTest : public testing::Test {
 protected:
  void SetUp() override {
    before_ = files::resourceFolder();
    files::setResourceFolder(folder_.path("res"));
    write("en/a.json", R"({"yes": "Yes", "only_en": "English", "n": "{count} of {all}"})");
    write("en/b.json", R"({"no": "No"})");
    write("ar/a.json", R"({"yes": "نعم", "boss": "القائد: {name}"})");
    write("de/a.json", R"({"yes": "Ja"})");
    sdkHooks().setLanguage = [this](int number) { sdk_ = number; };
  }
  // The hook holds this fixture's address, so it is cleared before the fixture goes. The old
  // folder must be back before the loop, or the scratch texts would be cached again; English comes
  // last and stays chosen.
  void TearDown() override {
    sdkHooks().setLanguage = nullptr;
    files::setResourceFolder(before_);
    // Texts are cached, so every language that these tests read has to be read again.
    for (const char* code : {"ar", "de", "fa", "ru", "ko", "en"}) {
      GameLanguageCopy = language = code;
      VornDSetDefaultLanguage();
    }
  }
  void write(const std::string& name, const std::string& json) {
    files::write(folder_.path("res/texts/" + name), json);
  }
  // Takes the whole route of a player's choice: the setting is stored first, then the code is
  // worked out from it, then the texts of that code are loaded.
  void choose(const std::string& code) {
    VornDConfigSet("System:GameLanguageView:language~string", code);
    VornDGetDefaultLanguage();
    VornDSetDefaultLanguage();
  }

  ScratchFolder folder_;
  FakeNative phone_;
  std::string before_;
  // Starts at -1 because 0 is a real number here, the one for Arabic.
  int sdk_ = -1;
};

TEST_F(LanguageTest, FollowsTheDeviceUntilThePlayerChooses) {
  struct Case {
    const char* device;
    // A device set to fa gets English, although a player may choose fa below; spaces round a code
    // are ignored.
    const char* code;
  } cases[] = {{"zh", "zh-CN"}, {"zh-MO", "zh-TW"}, {"fa", "en"}, {" en ", "en"},
               {"", "en"},      {"tr", "tr"},       {"xx", "en"}, {"zh-TW", "zh-TW"}};
  for (auto& c : cases) {
    phone_.setLanguage(c.device);
    EXPECT_EQ(VornDGetDefaultLanguage(), c.code) << c.device;
    EXPECT_EQ(VornDGetCrrunLanguage(), GameLanguageCopy);
  }
  // Following the device is not stored as a choice, so a later change of the device still counts.
  EXPECT_EQ(VornDConfigGet("System:GameLanguageView:language~string"), "default");
  choose("fa");
  EXPECT_EQ(GameLanguageCopy, "fa");
  EXPECT_EQ(sdk_, 8);
  VornDConfigSet("System:GameDevelopLangCN~bool", true);
  // The development switch outranks the player's choice of fa.
  EXPECT_EQ(VornDGetDefaultLanguage(), "zh-CN");
}

TEST_F(LanguageTest, NamesKeepTheirDirectionWithinATextThatRunsTheOtherWay) {
  choose("ar");
  // U+2068 and U+2069 isolate a name that runs against the text; a name in the text's own
  // direction, digits and bare tags get no marks.
  EXPECT_EQ(i18n("boss", {{"name", "Nadia Q."}}), "القائد: \u2068Nadia Q.\u2069");
  EXPECT_EQ(i18n("boss", {{"name", "نادية"}}), "القائد: نادية");
  EXPECT_EQ(i18n("boss", {{"name", "12/50"}}), "القائد: 12/50");
  EXPECT_EQ(i18n("boss", {{"name", "<font color='#ffffff'>"}}), "القائد: <font color='#ffffff'>");
  for (const char* number : {"<b>12</b>", "4.5K", "<b>120M</b>"})
    EXPECT_EQ(i18n("boss", {{"name", number}}), "القائد: " + std::string(number))
        << "so 12/50 and 4.5K/120M stay as they are";
  choose("en");
  // The full stop stays inside the isolate, so it is placed with the Arabic name and not with the
  // English text.
  EXPECT_EQ(i18n("n", {{"count", "Anna"}, {"all", "نادية."}}), "Anna of \u2068نادية.\u2069");
}

TEST_F(LanguageTest, ACaptionStandsBeforeItsValueWhateverTheirColours) {
  write("fa/a.json", R"({"pair": "{name}: {value}", "boss": "رهبر: {name}"})");
  choose("fa");
  const std::string name = "<b>زمان</b>", isolated = "\u2068" + name + "\u2069";
  // The text now opens with an isolate, whose letters do not set the direction of the line, and ":
  // 5" has none to give, so U+200F in front supplies it. The "boss" text opens with its own
  // Persian letters and needs no such mark.
  EXPECT_EQ(i18n("pair", {{"name", name}, {"value", 5}}), "\u200F" + isolated + ": 5");
  EXPECT_EQ(i18n("pair", {{"name", "زمان"}, {"value", 5}}), "زمان: 5");
  EXPECT_EQ(i18n("pair", {{"name", "<b>Ann</b>"}, {"value", 5}}), "\u2068<b>Ann</b>\u2069: 5");
  EXPECT_EQ(i18n("boss", {{"name", name}}), "رهبر: " + isolated);
}

TEST_F(LanguageTest, MarksInANameReachNothingBesideIt) {
  choose("en");
  const struct {
    const char *name, *shown;
  } cases[] = {{"Ann\u202Eeman", "Anneman"},
               {"Ann\u2069\u2069", "Ann"},
               {"\u2067Ann", "\u2067Ann\u2069"},
               {"Ann \u2068نادية\u2069", "\u2068Ann \u2068نادية\u2069\u2069"},
               {"\u202D35%", "\u2068\u202D35%\u2069"}};
  for (const auto& c : cases)
    EXPECT_EQ(i18n("n", {{"count", c.name}, {"all", 3}}), std::string(c.shown) + " of 3");
}

TEST_F(LanguageTest, KoreanParticlesFollowTheSoundBeforeThem) {
  // The longer raw string delimiter is needed because the text itself holds a bracket followed by
  // a quote, which would end a plain one.
  write("ko/a.json", R"-({"a": "{n}을(를) {n}이(가) {n}(으)로 {n}와(과)"})-");
  choose("ko");
  struct Case {
    // 농장 ends in a consonant and 학교, behind its tag, in a vowel. 별 ends in ㄹ, as does 8 read
    // aloud, which takes 로 but otherwise the consonant forms. Latin letters leave the sound open,
    // so both forms stay.
    const char *name, *shown;
  } cases[] = {{"농장", "농장을 농장이 농장으로 농장과"},
               {"<b>학교</b>", "<b>학교</b>를 <b>학교</b>가 <b>학교</b>로 <b>학교</b>와"},
               {"별 (12.8)", "별 (12.8)을 별 (12.8)이 별 (12.8)로 별 (12.8)과"},
               {"20%", "20%를 20%가 20%로 20%와"},
               {"Ann", "Ann을(를) Ann이(가) Ann(으)로 Ann와(과)"}};
  for (const auto& c : cases) EXPECT_EQ(i18n("a", {{"n", c.name}}), c.shown);
}

TEST_F(LanguageTest, NounsAgreeWithTheirNumber) {
  struct Case {
    const char* language;
    const char* forms;  // the forms for 0, 1, 2, 5, 11, 21, 102, 111, 1,000,000 and 1.5
  } cases[] = {
      {"en", "other one other other other other other other other other"},
      {"tr", "other one other other other other other other other other"},
      {"fa", "one one other other other other other other other other"},
      {"fr", "one one other other other other other other many one"},
      {"pt", "one one other other other other other other many one"},
      {"es", "other one other other other other other other many other"},
      {"ro", "few one few few few other few few other few"},
      {"ru", "many one few many many one few many many other"},
      {"pl", "many one few many many many few many many other"},
      {"ar", "zero one two few many many other many other other"},
      {"ja", "other other other other other other other other other other"},
  };
  for (auto& c : cases) {
    std::string forms;
    for (const char* number : {"0", "1", "2", "5", "11", "21", "102", "111", "1,000,000", "1.5"})
      forms += (forms.empty() ? "" : " ") + std::string(countForm(c.language, number));
    EXPECT_EQ(forms, c.forms) << c.language;
  }
  // 2 alone would be "few"; with its unit it counts as 2,000, which is "many".
  EXPECT_EQ(countForm("ru", "2K"), "many");
  EXPECT_EQ(countForm("en", "?"), "other");

  write("ru/a.json", R"({"left": "{num|one:# письмо|few:# письма|other:# писем} из {all}"})");
  write(
      "en/c.json",
      R"({"l": "{n|one:an hour's <#>|other:# hours}, {n}", "both": "{a|one:#|other:#s}{b|one:1|other:#!}"})");
  choose("ru");
  EXPECT_EQ(i18n("left", {{"num", 21}, {"all", 30}}), "21 письмо из 30");
  // Tags and the no-break space are skipped in counting, so 1002 gives "few", but # puts the
  // number back as it was written.
  EXPECT_EQ(i18n("left", {{"num", "<b>1\u00A0002</b>"}, {"all", 1}}),
            "<b>1\u00A0002</b> письма из 1");
  EXPECT_EQ(i18n("left", {{"num", 5}}), "5 писем из {all}") << "without a form the other";
  // The text exists only in English. There 21 is "other" and gives "21!" after the "1" of a; the
  // Russian rule would call 21 "one" and give "11".
  EXPECT_EQ(i18n("both", {{"a", 1}, {"b", 21}}), "121!") << "English texts keep English rules";
  EXPECT_EQ(i18n("l", {{"n", 1}}, VornDHtmlEscape), "an hour&#039;s &lt;1&gt;, 1");
  // Without a value the "other" form is taken and # turns back into the placeholder.
  EXPECT_EQ(i18n("l", {{"m", 1}}), "{n} hours, {n}");
}

TEST_F(LanguageTest, WritesNumbersAsItsReadersDo) {
  struct {
    // Spanish leaves four digits ungrouped, French sets a narrow space between groups and a space
    // before the percent sign, and Turkish puts that sign between the plus and the digits.
    const char *language, *number, *small, *brief, *share;
  } cases[] = {{"en", "-1,234,567.5", "2,026", "1.2K", "+12.5%"},
               {"de", "-1.234.567,5", "2.026", "1,2K", "+12,5%"},
               {"fr", "-1\u202F234\u202F567,5", "2\u202F026", "1,2K", "+12,5\u00A0%"},
               {"es", "-1.234.567,5", "2026", "1,2K", "+12,5%"},
               {"tr", "-1.234.567,5", "2.026", "1,2K", "+%12,5"},
               {"ar", "-1,234,567.5", "2,026", "1.2K", "+12.5%"}};
  for (const auto& c : cases) {
    choose(c.language);
    EXPECT_EQ(thousandsText(-1234567.5), c.number);
    // Reading back depends on the chosen language too: the point groups thousands in German but
    // marks the fraction in English.
    EXPECT_EQ(Value(withoutSigns(c.number)).num(), -1234567.5);
    EXPECT_EQ(withoutSigns("1 500"), "1500") << "from a keyboard";
    EXPECT_EQ(thousandsText("2026"), c.small);
    EXPECT_EQ(VornDConvertNumberWithUnit(1234), c.brief);
    EXPECT_EQ(VornDAddPercentSign("+12.5"), c.share);
  }
}

TEST_F(LanguageTest, TextsComeFromAllFilesOfTheLanguageElseFromEnglish) {
  choose("ar");
  EXPECT_EQ(sdk_, 0);
  EXPECT_EQ(i18n("yes"), "نعم");
  // The key is missing from the Arabic file, so English fills in; a key missing from both comes
  // back as itself.
  EXPECT_EQ(i18n("only_en"), "English");
  EXPECT_EQ(i18n("none"), "none");
  EXPECT_FALSE(i18n.has("none"));
  choose("en");
  EXPECT_EQ(i18n("no"), "No");
  // The recorder must exist before the choice, since the message is logged while loading. With no
  // files for sv, English texts serve.
  LogRecorder log;
  choose("sv");
  EXPECT_TRUE(log.has("multiLanguage errorMessage = "));
  EXPECT_EQ(i18n("yes"), "Yes");
  choose("klingon");  // no such language: nothing is loaded, and nothing else changes
  EXPECT_EQ(GameLanguageCopy, "klingon");
  EXPECT_EQ(sdk_, 18);
}

TEST_F(LanguageTest, ArabicHasPicturesOfItsOwn) {
  files::write(folder_.path("res/plain.png"), png::write({4, 2, std::vector<std::uint8_t>(32)}));
  files::write(folder_.path("res/plain.json"), R"({"frames": {"a.png": {"area": [0, 0, 1, 2]}}})");
  files::write(folder_.path("res/ar.png"), png::write({4, 2, std::vector<std::uint8_t>(32)}));
  files::write(folder_.path("res/ar.json"),
               R"({"frames": {"__AR_a.png": {"area": [0, 0, 3, 2]}}})");
  SpriteFrames& frames = SpriteFrames::get();
  ASSERT_TRUE(frames.loadSheet("plain"));
  // Both sheets hold an a.png, told apart by the prefix and by widths 3 and 1; the language
  // decides which one the plain name finds.
  ASSERT_TRUE(frames.loadSheet("ar", "__AR_"));
  choose("ar");
  EXPECT_EQ(frames.find("a.png")->size.width, 3);
  choose("en");
  EXPECT_EQ(frames.find("a.png")->size.width, 1);
  // The frames are shared by the whole program, so both sheets are taken out again.
  frames.unloadSheet("plain");
  frames.unloadSheet("ar");
}

TEST_F(LanguageTest, ChangedFilesAreReadAgainUnlessTheTableMayServe) {
  choose("de");
  write("de/a.json", R"({"yes": "Jawohl"})");
  // The second argument lets the table already loaded serve, so the new file is not seen until the
  // plain call below.
  VornDSetDefaultLanguage(false, true);
  EXPECT_EQ(i18n("yes"), "Ja");
  VornDSetDefaultLanguage();
  EXPECT_EQ(i18n("yes"), "Jawohl");
}

TEST(I18n, FillsPlaceholdersOnce) {
  Table before{{"k", "{a}/{b} {s1}x{/s1} {none} {{a}}"}};
  I18n texts;
  texts.setOriginalData(before);
  Table params{{"a", "{b}"}, {"b", 2}, {"s1", "<b>"}, {"/s1", "</b>"}};
  EXPECT_EQ(texts("k"), "{a}/{b} {s1}x{/s1} {none} {{a}}");
  // The value of a is itself "{b}" and stays so, because filled values are not searched again; in
  // {{a}} only the inner pair is replaced.
  EXPECT_EQ(texts("k", params), "{b}/2 <b>x</b> {none} {{b}}");
  // Escaping touches the text but not the values: the slash between a and b changes, the one in
  // "</b>" does not.
  EXPECT_EQ(texts("k", params, VornDHtmlSpecialEscape), "{b}&#047;2 <b>x</b> {none} {{b}}");
}

TEST(HtmlEscape, UndoesOneLevel) {
  // One pass only: "&amp;lt;" becomes "&lt;" and not "<". Unknown names and a lone & stay.
  EXPECT_EQ(VornDNormalEscape("&amp;lt;&lt;&#039;&#047;&unknown;&"), "&lt;<'/&unknown;&");
  EXPECT_EQ(VornDHtmlEscape("a/b<c"), "a&#047;b&lt;c");
  // Escaping twice equals escaping once, as entities already there are left alone; the special
  // form below does escape them again, but spares the slash within {/s1}.
  EXPECT_EQ(VornDHtmlEscape(VornDHtmlEscape("a&b<\"c'")), VornDHtmlEscape("a&b<\"c'"));
  EXPECT_EQ(VornDHtmlSpecialEscape("/{s1}<&lt;/{/s1}"), "&#047;{s1}&lt;&amp;lt;&#047;{/s1}");
}

}  // namespace
