/*
 * Checks the functions that write text as markup and the ones that read or test such text. The
 * MarkupText tests call them directly with style tables and compare the result to the letter,
 * spaces inside the tags included. The I18nHtml fixture first loads three texts into the shared
 * `i18n` and resets it after each test, because the `i18n_html` functions look their text up there
 * by key. They then put values, styles and pictures in place of the ids in braces.
 */
#include <gtest/gtest.h>

#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/constdef/FontStyleDef.h"
#include "engine/base/log.h"
#include "fakeNative.h"

TEST(MarkupText, NestsTheTagsOfAStyle) {
  // Serves as the style of both a strike and a stroke. Its size is written as "2", since the
  // fraction is cut and not rounded.
  Table line{{"color", "#000000"}, {"size", 2.9}};
  // The cases fix several rules. A height alone writes no font tag. A colour given as a string
  // keeps its letters, while a number becomes lower-case hex of its low 24 bits, so 0x1FF8000
  // gives "#ff8000". A flag of 0 or "true" switches its tag on and only `false` leaves it off, as
  // with "underline" and "u". The order of the tags does not follow the table: click stands
  // outermost, then b, i, u and font.
  struct Case {
    Table style;
    const char* written;
  } cases[] = {
      {{}, "x"},
      {{{"height", 30}}, "x"},
      {{{"color", "#FF8000"}, {"height", 30}}, R"(<font color="#FF8000" height="30" >x</font>)"},
      {{{"color", 0x1FF8000}, {"size", 20.7}}, R"(<font color="#ff8000" size="20" >x</font>)"},
      {{{"color", Table{{"r", 255}, {"g", 128}, {"b", 0}}},
        {"size", "18px"},
        {"face", "NotoSerif"}},
       R"(<font color="#ff8000" size="18px" face="NotoSerif" >x</font>)"},
      {{{"strike", line}, {"stroke", line}},
       R"(<stroke color="#000000" size="2" ><strike color="#000000" size="2" >x</strike></stroke>)"},
      {{{"outline", Table{{"color", "#000000"}, {"size", 1}, {"inner", true}, {"outer", true}}}},
       R"(<outline color="#000000" size="1" inner="1">x</outline>)"},
      {{{"shadow", Table{{"color", "#000000"}, {"size", 1}, {"x", 1}, {"y", -1}}}},
       R"(<shadow color="#000000" size="1" x="1" y="-1" >x</shadow>)"},
      {{{"underline", 0}, {"i", "true"}, {"bold", true}, {"u", false}}, "<b><i><u>x</u></i></b>"},
      {{{"click", true}}, R"(<click name="" custom="" >x</click>)"},
      {{{"color", "#008AEB"}, {"u", true}, {"c", true}, {"name", "coordinate"}, {"custom", "x:1"}},
       R"(<click name="coordinate" custom="x:1" ><u><font color="#008AEB" >x</font></u></click>)"},
  };
  for (const Case& c : cases) EXPECT_EQ(VornDWrapHtmlTagByStyle("x", c.style), c.written);
  // The content may be a number, and an empty style adds no tags to it.
  EXPECT_EQ(VornDWrapHtmlTagByStyle(12, {}), "12");

  // The pair leaves out the strike, and also the height that the wrapping function would write
  // beside a colour. The number 255 is filled up to six hex digits, "#0000ff". The closing tags
  // come in the reverse order, so that text put between the two parts is nested properly.
  TagPair pair = VornDGetOpenAndCloseTag(Table{
      {"color", 255}, {"u", true}, {"i", true}, {"b", true}, {"height", 3}, {"strike", line}});
  EXPECT_EQ(pair.open, R"(<b><i><u><font color="#0000ff" >)");
  EXPECT_EQ(pair.close, "</font></u></i></b>");
  EXPECT_EQ(VornDGetOpenAndCloseTag({}).open, "");
}

// The whole tag is compared, with the odd spaces around the last equals signs. "Sprite" is written
// although no custom value is given, and the scale has six decimals even for a whole number.
TEST(MarkupText, WritesBoxes) {
  EXPECT_EQ(VornDWrapReplaceTag({{"param", "#hero_down.png"},
                                 {"name", "img2"},
                                 {"width", 17},
                                 {"height", 22},
                                 {"offsety", 5},
                                 {"scale", 1}}),
            R"(<replace param="#hero_down.png" name="img2" width="17" height="22" custom="Sprite" )"
            R"(offsety="5" scale="1.000000" offsetcx = "0" offsetcy = "0"></replace>)");
  // Without a name or a height the tag falls back to "img1" and 20.
  std::string alone = VornDWrapReplaceTag({{"width", 35}, {"scale", 0.65}});
  EXPECT_NE(alone.find(R"(name="img1" width="35" height="20")"), alone.npos) << alone;
  EXPECT_NE(alone.find(R"(scale="0.650000")"), alone.npos);
  // A number in a bitmap font is as large as its text, times the scale, which is 0 if it isn't
  // given.
  Table number{
      {"custom", "Fnt"},
      {"param", "%7B%22file%22%3A%22fonts%2Fpve_fnt_title.fnt%22%2C%22str%22%3A%2212%22%7D"}};
  EXPECT_NE(VornDWrapReplaceTag(number).find(R"(width="0" height="0")"), std::string::npos);
  number.set("scale", 0.5);
  // Measures the same text in the same font as the param names. At a scale of 0.5 the box has half
  // that width, cut to a whole number.
  Size size = measureText("12", {.font = "fonts/pve_fnt_title.fnt"});
  EXPECT_NE(VornDWrapReplaceTag(number).find("width=\"" + std::to_string(int(size.width / 2))),
            std::string::npos);
}

// The hash sign is optional, and of two colours in one text the last one counts. An empty text
// gives the default colour silently, but "#abc", which has too few digits, gives it with one
// logged error.
TEST(MarkupText, ReadsColours) {
  LogRecorder log;
  struct Case {
    const char* text;
    Color color;
    std::size_t errors;
  } cases[] = {{"00ff00", {0, 255, 0}, 0},
               {"#FF0000 then #0a0B0c.", {10, 11, 12}, 0},
               {"", {}, 0},
               {"#abc", {}, 1}};
  for (const Case& c : cases) {
    // The recorder lives through all cases, so it is emptied to count the errors of one case
    // alone.
    log.clear();
    EXPECT_EQ(VornDHtmlColor2RGB(c.text), c.color) << c.text;
    EXPECT_EQ(log.errors().size(), c.errors) << c.text;
  }
}

// The place counts from 1, so that 0 can mean that the whole text is good. In "ab\xED\xA0\x80" the
// third byte starts a surrogate, hence 3. The other bad texts are an overlong zero, a code point
// above U+10FFFF and a character cut off after two of its three bytes.
TEST(MarkupText, FindsTheFirstByteThatIsNoText) {
  struct Case {
    // Has to be a `std::string`: a C string would end at the zero byte, and the case that holds
    // just this byte would be empty.
    std::string text;
    int place;
  } cases[] = {{"", 0},         {"aé你😀", 0},          {std::string(1, '\0'), 0},
               {"\xC0\x80", 1}, {"ab\xED\xA0\x80", 3}, {"\xF4\x90\x80\x80", 1},
               {"a\xE4\xBD", 2}};
  for (const Case& c : cases) {
    EXPECT_EQ(VornDIsUtf8String(c.text).isGood, c.place == 0) << c.text;
    EXPECT_EQ(VornDIsUtf8String(c.text).place, c.place) << c.text;
  }
}

TEST(MarkupText, StrokesAndBlursCountInThePlatformsUnits) {
  for (auto [platform, stroke, blur] :
       {std::tuple{"ios", 8, 2.5}, {"mac", 8, 2.5}, {"android", 2, 2.51}}) {
    // Stands inside the loop and before the calls, because the same arguments give other sizes on
    // another platform: a stroke of 2 becomes 8 on ios and mac but stays 2 on android.
    FakeNative phone(platform);
    EXPECT_EQ(VornDGetStrokeCfg(2)["size"], stroke) << platform;
    EXPECT_DOUBLE_EQ(VornDGetShadowParam({}, 0.5).blur, blur) << platform;
  }
}

// Only text at the outermost level gets the brackets, so the "d" inside the nested elements of the
// second case stays bare. A lone ">" counts as text.
TEST(MarkupText, WrapsPlainRunsOutsideAllElements) {
  struct Case {
    const char* html;
    const char* wrapped;
  } cases[] = {{"a<b>c</b>d", "[a]<b>c</b>[d]"},
               {"a<b>c<i>d</i>e</b>f", "[a]<b>c<i>d</i>e</b>[f]"},
               {"<b>c</b><i>d</i>", "<b>c</b><i>d</i>"},
               {"a>b", "[a>b]"},
               {"", ""}};
  for (const Case& c : cases) EXPECT_EQ(VorndWrapPlainText(c.html, "[", "]"), c.wrapped);
  // With an empty opening part the result is empty too, and the text is not returned unwrapped.
  EXPECT_EQ(VorndWrapPlainText("a", "", "]"), "");
  // An element left open, one that closes itself, a closing tag without its opening one and two
  // unfinished tags. All give an empty result and a logged message that quotes the text.
  for (const char* bad : {"a<b>c", "x<br/>y", "a</b>c", "a<b", "a<b>c</b"}) {
    LogRecorder log;
    EXPECT_EQ(VorndWrapPlainText(bad, "[", "]"), "") << bad;
    EXPECT_TRUE(log.has(std::string("not proper html format ") + bad));
  }
}

// The label's colour goes into a font tag around the markup, with 144 written as hex 90. The
// label's own colour must stay as it was.
TEST(MarkupText, ShowsMarkupInTheLabelsOwnColour) {
  Ref<Text> label = make<Text>();
  label->setTextColor({255, 144, 0});
  VornDFormatLabelHtmlDisplay(*label, "a<b>c</b>");
  EXPECT_EQ(label->text(), "<font color=\"#ff9000\">a<b>c</b></font>");
  EXPECT_TRUE(label->isMarkup());
  EXPECT_EQ(label->textColor(), (Color{255, 144, 0}));
}

// `i18n` is shared by the whole program, so texts left behind would reach other tests. That is why
// TearDown resets it.
class I18nHtml : public testing::Test {
 protected:
  void SetUp() override {
    // "own" has two values and a sign to escape, "runs" has a run between {s1} and {/s1} besides a
    // value, and "plain" has no ids at all.
    i18n.setOriginalData(
        {{"own", "{num}/{total} & more"}, {"runs", "{s1}Bold{/s1} {n} a/b"}, {"plain", "1 & 2"}});
  }
  void TearDown() override { i18n.reset(); }
  const Table red{{"color", "#ff0000"}}, white{{"color", "#ffffff"}};
};

TEST_F(I18nHtml, StylesValuesAndEscapesTheTextAroundThem) {
  // Without values and styles the text comes back as it is, with its "&" unescaped.
  EXPECT_EQ(i18n_html("plain"), "1 & 2");
  // The slash and the "&" of the text are escaped, but the value "<b>2</b>" goes in as it is, so a
  // value may bring its own markup. A value without a style gets no font tag.
  EXPECT_EQ(i18n_html("own", {{"num", 1}, {"total", "<b>2</b>"}}, {{"num", red}}),
            R"(<font color="#ff0000" >1</font>&#047;<b>2</b> &amp; more)");
  // A "__default" style is enough to have the text escaped, and it wraps the text as a whole.
  EXPECT_EQ(i18n_html("plain", {}, {{"__default", white}}),
            R"(<font color="#ffffff" >1 &amp; 2</font>)");
}

TEST_F(I18nHtml, StylesRunsOfTheTextByIds) {
  // Wrapping an empty value gives a bare style, which is what a run needs: its words come from the
  // text itself.
  Table run = i18n_wrap({}, FontStyleDef::Color_red);
  EXPECT_EQ(i18n_html_new("runs", {{"s1", run}, {"n", i18n_wrap(5, FontStyleDef::None)}}),
            R"(<font color="#ff0000" >Bold</font> 5 a&#047;b)");
  // Changes `run` in place and takes its red away. "Bold" then shows the green of "__default",
  // which surrounds the whole text. The 1 wrapped with that default is not shown, and {n}, which
  // has no value now, stays in the text as written.
  i18n_wrap_mStyle(run, FontStyleDef::None);
  EXPECT_EQ(
      i18n_html_new("runs", {{"s1", run}, {"__default", i18n_wrap(1, FontStyleDef::Color_green)}}),
      R"(<font color="#00ff00" >Bold {n} a&#047;b</font>)");
}

TEST_F(I18nHtml, EmbedsRunsValuesAndPictures) {
  Table styles{{"s1", red}, {"__default", white}};
  // The value 7 has no style of its own and takes the default one. It gets a font tag for itself,
  // inside the one around the whole text.
  EXPECT_EQ(i18n_embed_html("runs", styles, Table{{"n", Table{{"value", 7}}}}),
            R"(<font color="#ffffff" ><font color="#ff0000" >Bold</font> )"
            R"(<font color="#ffffff" >7</font> a&#047;b</font>)");
  // The picture's markup replaces {n} without being escaped, unlike the slash after it.
  EXPECT_EQ(i18n_embed_html("runs", Table{{"s1", red}}, {}, Table{{"n", "<img>"}}),
            R"(<font color="#ff0000" >Bold</font> <img> a&#047;b)");
  // With no styles the text stays unescaped, and a value whose id does not occur in it is ignored.
  EXPECT_EQ(i18n_embed_html("plain", {}, Table{{"n", Table{{"value", 7}}}}), "1 & 2");
}
