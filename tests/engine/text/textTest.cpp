/*
 * Checks how text is measured, broken into lines, ordered, styled and drawn. Many cases compare
 * what `shownLines` reads back from a layout with the lines expected, others compare widths from
 * `measureText` with those of a label or of HarfBuzz itself. Drawing goes to a canvas that only
 * records corners, so colours and places can be checked without a screen. The text language is
 * shared by the process and has to be put back after a change. Many of the numbers hold for the
 * fonts in the resource folder.
 */
#include <gtest/gtest.h>
#include <hb.h>

#include "engine/base/log.h"
#include "engine/gpu/canvas.h"
#include "engine/system/files.h"
#include "engine/text/text.h"
#include "engine/text/textFit.h"
#include "engine/text/textLayout.h"
#include "scratchFolder.h"

namespace {

constexpr double kLine = 1.362;  // line height of the default font, as a share of its size

// Returns the texts of the lines as they are read on the label, from left to right. A box that the
// markup reserves is shown as "[]".
std::vector<std::string> shownLines(std::string_view text, TextFormat format) {
  if (!format.font) format.font = &Font::standard();
  TextLayout* layout = TextLayout::of(text, format);
  std::vector<std::string> lines;
  for (int i = 0; i < layout->lineCount(); ++i) {
    const TextLine& line = layout->lines()[i];
    std::string shown;
    for (std::uint32_t r = line.firstRun; r < line.firstRun + line.runCount; ++r) {
      const TextRun& run = layout->runs()[r];
      if (run.word && !run.glyphCount) continue;  // an invisible mark has no glyphs
      // Spaces are not read from the text but put between runs. Several spaces in a row therefore
      // show as one, and a sign that forms a run of its own stands apart.
      if (!shown.empty() && run.word) shown += ' ';
      if (run.box != TextLayout::kNoBox) shown += "[]";
      if (!run.word) continue;
      // The part of the word that this run shows.
      std::uint32_t from = ~0u, to = 0;
      // Glyphs tell by `source` where in the word their characters begin. In a word from right to
      // left these offsets fall, so the smallest is searched and not the first taken.
      const Glyph* glyphs = run.word->begin();
      for (std::uint32_t g = run.firstGlyph; g < run.firstGlyph + run.glyphCount; ++g)
        from = std::min(from, glyphs[g].source);
      // The part ends at the nearest later offset that belongs to a glyph outside the run. For
      // "ampfsc" in "Donaudampfschiff" `from` is 6 and `to` becomes 12. Zero can stand for "none",
      // because an offset greater than `from` is never 0.
      for (int g = 0; g < run.word->count(); ++g)
        if (glyphs[g].source > from && (std::uint32_t(g) < run.firstGlyph ||
                                        std::uint32_t(g) >= run.firstGlyph + run.glyphCount))
          to = to ? std::min(to, glyphs[g].source) : glyphs[g].source;
      shown += run.word->text().substr(from, to ? to - from : std::string_view::npos);
    }
    lines.push_back(shown);
  }
  return lines;
}

using Lines = std::vector<std::string>;

// Keeps the corners of all quads in the order of drawing, four for each quad, and ignores
// textures, triangles and clipping.
class SpyCanvas : public Canvas {
 public:
  std::vector<Vertex> vertices;
  Transform place;

  Color tint() const override { return {}; }
  const Transform& transform() const override { return place; }
  void quads(Texture*, const Vertex* first, int count) override {
    vertices.insert(vertices.end(), first, first + count);
  }
  void triangles(Texture*, const Vertex*, int) override {}
  void clip(const Rect&) override {}
  void unclip() override {}
};

}  // namespace

TEST(Text, ItsSizeIsThatOfTheTextAtOnce) {
  Ref<Text> text = make<Text>("Level 12", 20);
  EXPECT_NEAR(text->width(), 79.2, 0.01);
  EXPECT_NEAR(text->height(), 20 * kLine, 0.01);
  text->setFontSize(40);
  // Twice the size gives twice the width, 2 × 79.2, without a draw or an update in between.
  EXPECT_NEAR(text->width(), 158.4, 0.01);
  text->setText("");
  EXPECT_EQ(text->width(), 0);
}

TEST(Text, ItsAreaOrAGivenSizeComesBeforeThatOfTheText) {
  Ref<Text> text = make<Text>("A text for several lines of a label", 20);
  // A height of 0 leaves the height to the number of lines. Only the width is fixed.
  text->setTextArea({120, 0});
  EXPECT_EQ(text->width(), 120);
  // The label takes the whole area, while the content size is that of the lines as they really
  // are.
  EXPECT_LT(text->contentSize().width, 120);
  EXPECT_NEAR(text->height(), text->lineCount() * 20 * kLine, 0.01);
  text->setSize(300, 200);
  text->setText("Short");
  EXPECT_EQ(text->size(), (Size{300, 200}));
  // From here on the size given above no longer counts, and the label follows its text again.
  text->setKeepsSize(false);
  EXPECT_NEAR(text->height(), 20 * kLine, 0.01);
}

TEST(Text, MeasuresWithoutALabelAsWithOne) {
  for (const char* words : {"Upgrade the Castle, now!", "الصندوق الوقت 90 (VIP 12)", "你好，世界。",
                            "สวัสดีชาวโลก", "A <font size=\"30\">big</font> <b>bold</b> word"}) {
    // No limit, a width only, and a width with a height: the three kinds of area that a label can
    // have.
    for (Size area : {Size{}, Size{70, 0}, Size{90, 60}}) {
      Ref<Text> text = make<Text>(words, 18, "fonts/NotoSerif-Bold.ttf");
      text->setMarkup(true);
      text->setTextArea(area);
      EXPECT_EQ(text->contentSize(), measureText(words, text->style())) << words;
      EXPECT_TRUE(area.width == 0 || text->contentSize().width <= area.width + 0.01) << words;
    }
  }
}

TEST(Text, WordsKeptForReuseGiveTheSameWidthAsTheWholeTextShaped) {
  // These have letter pairs that move closer, such as "AV" and "To", and letters that may merge,
  // such as "ffl". Spaces stand between them, where widths added up word by word could differ from
  // the whole.
  for (const char* words : {"AVATAR Type fiffle To. We", "1,234 / 5,678 (+12%)"}) {
    hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_add_utf8(buffer, words, -1, 0, -1);
    hb_buffer_guess_segment_properties(buffer);
    // Shapes the whole text in one go with the font file that has the 'A', as the measure to
    // compare with.
    hb_shape(Font::standard().fileFor('A').shaper, buffer, nullptr, 0);
    unsigned count;
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    double width = 0;
    for (unsigned i = 0; i < count; ++i) width += places[i].x_advance;
    hb_buffer_destroy(buffer);
    // Advances are in units of which `kEm` make up the font size, so at size 100 an advance of
    // `kEm` is 100 wide.
    EXPECT_NEAR(measureText(words, {.size = 100}).width, width * 100 / kEm, 0.01) << words;
  }
}

TEST(Text, MeasuresWordsOfAnyLength) {
  const double letter = measureText("W", {.size = 20}).width;
  const std::string word(40'000, 'W');
  // 40,000 letters may differ by 1 altogether, so no rounding may add up from letter to letter.
  EXPECT_NEAR(measureText(word, {.size = 20}).width, word.size() * letter, 1);
  // The word has no place to break and must be parted between letters. Its full lines then miss
  // the width of 300 by less than one letter.
  EXPECT_NEAR(
      measureText("<b>a</b> " + word, {.size = 20, .area = {300, 0}, .isMarkup = true}).width, 300,
      letter);
}

// A width of 0 means no limit, so only the line breaks in the text count, with "\r\n" as one. A
// word too long for a line is parted between letters, and a no-break space holds its neighbours
// together. In the Chinese case four characters of 20 would fit into 81, but then the full stop
// would begin the second line, so the fourth character goes along with it.
TEST(Text, BreaksLinesAsTheScriptWantsIt) {
  struct Case {
    const char* text;
    float width;
    Lines lines;
  } cases[] = {
      {"one two  three", 80, {"one two", "three"}},
      {"well-known word", 70, {"well-", "known", "word"}},
      {"first\nsecond\r\n\nlast", 0, {"first", "second", "", "last"}},
      {"Donaudampfschiff", 80, {"Donaud", "ampfsc", "hiff"}},
      {"你好世界。你好", 81, {"你好世", "界。你好"}},  // no line begins with a full stop
      // The line breaks between words, although there is no space between them.
      {"สวัสดีชาวโลก", 70, {"สวัสดี", "ชาวโลก"}},
      {"مرحبا بالعالم الكبير", 80, {"مرحبا", "بالعالم", "الكبير"}},
      {"10\u00A0000 men", 75, {"10\u00A0000", "men"}},
  };
  for (const Case& c : cases)
    EXPECT_EQ(shownLines(c.text, {.font = nullptr, .size = 20, .width = c.width}), c.lines)
        << c.text;
}

// The second Japanese text has 11 characters of 20 each, 220 in all. Ten would fit into 205 and
// leave the full stop alone on the next line, so the break comes one character earlier.
TEST(Text, JapaneseAndKoreanPartBetweenPhrasesNotWithinWords) {
  struct Case {
    const char *language, *text;
    float width;
    Lines lines;
  } cases[] = {
      {"ja", "時間を15分短縮します。", 125, {"時間を15分", "短縮します。"}},
      // The text is longer than the line, but the full stop still mustn't begin the next one.
      {"ja", "ありがとうございます。", 205, {"ありがとうございま", "す。"}},
      {"ko", "모든 멤버에게 보너스를", 125, {"모든 멤버에게", "보너스를"}},
  };
  const std::string before = textLanguage();
  for (const Case& c : cases) {
    // Has to be set before the layout, which chooses its line breaks by the language.
    setTextLanguage(c.language);
    EXPECT_EQ(shownLines(c.text, {.size = 20, .width = c.width}), c.lines) << c.text;
  }
  setTextLanguage(before);
}

TEST(Text, ASoftHyphenIsSeenWhereItsWordIsParted) {
  const std::string word = "Etappen\u00ADbelohnung";
  EXPECT_EQ(shownLines(word, {.size = 20, .width = 120}), (Lines{"Etappen-", "belohnung"}));
  // Where the word isn't parted, the soft hyphen takes no room.
  EXPECT_NEAR(measureText(word, {}).width, measureText("Etappenbelohnung", {}).width, 1);
  // The hyphen needs room, too.
  const float narrow = 1 + measureText("Etappen", {.size = 20}).width;
  // "Etappen" fits into this width, but not with its hyphen, so the line ends at the soft hyphen
  // before.
  EXPECT_EQ(shownLines("Etap\u00ADpen\u00ADbelohnung", {.size = 20, .width = narrow}).front(),
            "Etap-");
}

// The Thai text has no spaces, but still wraps between words.
TEST(Text, FitsItsBoxOnOneLineWhileThatCanBeRead) {
  struct Case {
    const char* text;
    Size box;
    int lines;
  } cases[] = {{"Claim", {120, 50}, 1},
               {"Claim the prize", {140, 50}, 1},
               {"Claim all the prizes of today", {160, 50}, 2},
               {"Claim all the prizes of today", {160, 25}, 1},
               {"Donaudampfschifffahrt", {120, 50}, 1},
               {"รับรางวัลทั้งหมดของวันนี้เลยตอนนี้", {120, 50}, 2}};
  for (const Case& c : cases) {
    Ref<Text> label = make<Text>(c.text, 20);
    fitText(*label, c.box);
    EXPECT_EQ(label->lineCount(), c.lines) << c.text;
    EXPECT_LE(label->box().width, c.box.width + 0.1) << c.text;
    // Lines may stand out by up to 6: in a box of 50 that leaves 56, enough for two lines of 27.24
    // at full size.
    EXPECT_LE(label->box().height, std::max(c.box.height + 6, 20 * kLine) + 0.1) << c.text;
    label->setText("Ok");
    // The same label is fitted again, so a scale or an area left from the longer text would show
    // here. The result 1 means that nothing had to shrink.
    EXPECT_EQ(fitText(*label, c.box), 1) << "no trace of the text before";
    EXPECT_EQ(label->lineCount(), 1);
  }
}

TEST(Text, LeavesOutLinesBelowItsArea) {
  // Two lines of 27.24 need 54.48 and fit into 60, a third would need 81.72.
  TextFormat format{.font = nullptr, .size = 20, .width = 30, .height = 60};
  EXPECT_EQ(shownLines("a\nb\nc\nd", format), (Lines{"a", "b"}));
  // Less than one line, but the first one is shown all the same.
  format.height = 10;
  EXPECT_EQ(shownLines("a\nb\nc\nd", format), (Lines{"a"}));
}

TEST(Text, RunsFromRightToLeftWhereTheScriptDoes) {
  TextFormat format{.font = nullptr, .size = 20};
  // Expected lines give the order of the words on the screen from the left. The letters within a
  // word stay in reading order, since `shownLines` takes them from the text.
  EXPECT_EQ(shownLines("بطل VIP 12 قلعة", format), (Lines{"قلعة VIP 12 بطل"}));
  EXPECT_EQ(shownLines("VIP بطل 12", format), (Lines{"VIP 12 بطل"}));
  // A direction mark can make a text without Arabic letters run from right to left.
  EXPECT_EQ(shownLines("12 + Bob !", format), (Lines{"12 + Bob !"}));
  // The mark applies to all the checks that follow. It turns the sentence around, but not the name
  // in brackets or the percentage.
  format.mark = TextDirectionMark::ALM;
  EXPECT_EQ(shownLines("12 + Bob !", format), (Lines{"! Bob + 12"}));
  EXPECT_EQ(shownLines("[OWL] Nadia Q.", format), (Lines{"[OWL] Nadia Q."}));
  EXPECT_EQ(shownLines("+20 %", format), (Lines{"+20 %"}));
  EXPECT_EQ(shownLines("Nadia Q. بطل", format), (Lines{"بطل . Nadia Q"}));
  // Without isolation, as in the line above, the full stop after "Q" takes the direction of the
  // Arabic text and ends up on the other side of the name. The isolating marks keep it with the
  // name.
  EXPECT_EQ(shownLines("\u2068Nadia Q.\u2069 بطل", format), (Lines{"بطل Nadia Q."}));
  // An isolated part keeps its order, whatever the isolated parts around it contain.
  EXPECT_EQ(shownLines("بطل \u2068قلعة\u2069 \u2066(390, 410)\u2069", format),
            (Lines{"(390, 410) قلعة بطل"}));
  // One isolated part within another: the outer one runs from left to right and keeps the order of
  // its words, while the Arabic around it runs the other way.
  EXPECT_EQ(shownLines("بطل \u2068- \u2068Bob\u2069 Nadia\u2069 و \u2068قلعة\u2069", format),
            (Lines{"قلعة و - Bob Nadia بطل"}));
}

// A player's name may contain direction marks, and other names may follow it.
TEST(Text, NoMarkTurnsAroundWhatFollows) {
  const TextFormat format{.font = nullptr, .size = 20};
  for (const std::string name : {"Bob Cid", "قلعة بطل"})
    for (const std::string mark : {"\u202A", "\u202B", "\u202D", "\u202E", "\u2066", "\u2067"}) {
      std::string shown = shownLines("Ann " + mark + name, format)[0];
      // The mark may still be part of the word's text although it has no glyph, so it is taken out
      // before the comparison.
      if (const auto at = shown.find(mark); at != shown.npos) shown.erase(at, mark.size());
      // An invisible mark can't be read in a failure message. Its last byte differs among the six
      // and tells which one it was.
      EXPECT_EQ(shown, shownLines("Ann " + name, format)[0]) << int(mark.back());
    }
}

TEST(Text, JoinsArabicLetters) {
  double apart = 0;
  // Measured alone, each letter has its separate form. The joined forms must be at least a tenth
  // narrower in total.
  for (const char* letter : {"ق", "ل", "ع", "ة"}) apart += measureText(letter, {}).width;
  EXPECT_LT(measureText("قلعة", {}).width, apart * 0.9);
}

TEST(Text, FallsBackToAFontThatHasTheCharacters) {
  double serif = measureText("Power", {.size = 20}).width;
  // A font file that doesn't exist gives exactly the default font.
  EXPECT_EQ(measureText("Power", {.font = "fonts/nowhere.ttf", .size = 20}).width, serif);
  EXPECT_GT(measureText("Power", {.font = "Helvetica-Bold", .size = 20}).width, serif);
  // A bitmap font has a fixed size.
  EXPECT_EQ(measureText("Power", {.font = "fonts/pve_fnt_title.fnt", .size = 1}),
            measureText("Power", {.font = "fonts/pve_fnt_title.fnt", .size = 99}));
  // A character that no font has, and bytes that aren't valid text.
  EXPECT_GT(measureText("\U000E8888", {}).width, 0);
  // Invalid bytes must leave something to see and must not vanish.
  EXPECT_GT(measureText("a\xFF\xC0z", {}).width, measureText("az", {}).width);
}

TEST(Text, MarkupStylesItsRuns) {
  // Entities are decoded only once, so "&amp;amp;" ends as "&amp;", and "&#047;" is decimal in
  // spite of its leading zero. A "<" that begins no tag stays as text, as does a tag that never
  // ends. Unknown tags and closing tags without a beginning are dropped.
  struct Case {
    const char* markup;
    const char* text;
  } cases[] = {
      {"a &lt;b&gt; &amp;amp; &#047; &#x41; &unknown; &", "a <b> &amp; / A &unknown; &"},
      {"I <3 you, a < b", "I <3 you, a < b"},
      {"<font color=\"#ff0000\" >red<unknown> <br/>next</font></b>", "red \nnext"},
      {"open <font color=\"#ff0000", "open <font color=\"#ff0000"},
  };
  for (const Case& c : cases)
    EXPECT_EQ(Markup::parse(c.markup, Font::standard())->text, c.text) << c.markup;

  auto markup = Markup::parse(
      "<font color=\"#ff0000\" size=\"30\">a<font color=\"#00ff00\">b</font>c</font>d",
      Font::standard());
  std::vector<std::pair<Color, float>> looks;
  for (const Markup::Run& run : markup->runs)
    looks.push_back({markup->styles[run.style].color, markup->styles[run.style].size});
  // The inner tag changes only the colour and takes over the size 30, and its end brings back red.
  // The last run has size 0, as no tag sets one there.
  EXPECT_EQ(looks, (std::vector<std::pair<Color, float>>{
                       {{255, 0, 0}, 30}, {{0, 255, 0}, 30}, {{255, 0, 0}, 30}, {{}, 0}}));
}

TEST(Text, MarkupReservesBoxesAndTellsItsLinks) {
  Ref<Text> text = make<Text>("", 20);
  text->setMarkup(true);
  text->setText(
      "ab<replace param=\"#icon.png\" name=\"icon\" width=\"30\" height=\"24\" custom=\"Sprite\" "
      "offsety=\"4\" scale=\"0.5\" offsetcx = \"1\" offsetcy = \"2\"></replace>"
      "<click name=\"place\" custom=\"x:1,y:2\" >12:34 56</click>");
  Table info = text->metaInfo();
  // Records are grouped by kind and then by name, in a list that counts from 1, because one name
  // may occur several times.
  Table icon = info["replace"]["icon"][1].table();
  EXPECT_EQ(icon["param"], "#icon.png");
  EXPECT_EQ(icon["custom"], "Sprite");
  EXPECT_EQ(icon["scale"], 0.5);
  EXPECT_EQ(icon["offsetcx"], 1);
  EXPECT_NEAR(icon["rect"]["x"].num(), measureText("ab", {}).width, 0.01);
  // The box keeps the width from the markup. The scale of 0.5 is only handed on and doesn't make
  // it 15.
  EXPECT_EQ(icon["rect"]["width"], 30);
  EXPECT_EQ(icon["rect"]["height"], 24);
  Table link = info["link"]["place"][1].table();
  EXPECT_EQ(link["custom"], "x:1,y:2");
  EXPECT_NEAR(link["rect"]["width"].num(), measureText("12:34 56", {}).width, 0.01);
  EXPECT_NEAR(link["rect"]["x"].num() + link["rect"]["width"].num(), text->width(), 0.01);

  // Each line of a link has its own record, which moves with the alignment.
  text->setAlign(Align::Right);
  // Too narrow for all on one line, so the link goes on in a second one and gets a second record.
  text->setTextArea({110, 0});
  Table links = text->metaInfo()["link"]["place"].table();
  ASSERT_EQ(links.size(), 2);
  EXPECT_NEAR(links[2]["rect"]["x"].num() + links[2]["rect"]["width"].num(), 110, 0.01);
  // y grows upwards, so the lower line has the smaller value.
  EXPECT_LT(links[2]["rect"]["y"].num(), links[1]["rect"]["y"].num());
}

TEST(Text, TheCharacterThatStandsForABoxMayBeAnybodys) {
  const std::string box = "<replace width=\"9\"></replace>";
  // "&#65532;" is the decimal form of U+FFFC. Only the one that the markup itself has put in may
  // count as a box.
  EXPECT_EQ(shownLines("\uFFFC &#65532; " + box + "\uFFFC", {.isMarkup = true}),
            (Lines{"\uFFFC \uFFFC[] \uFFFC"}));
}

TEST(Text, TellsBeforeAndAfterEachNewLayout) {
  Ref<Text> text = make<Text>("one");
  std::string log;
  text->onLayout([&](bool isDone) { log += (isDone ? "+" : "-") + text->text(); });
  text->setText("two");
  text->setText("two");
  text->setFontSize(30);
  // The call before a layout still sees the old text. Setting the same text again causes no layout
  // and no call.
  EXPECT_EQ(log, "-one+two-two+two");
}

TEST(Text, ItsCopyLooksTheSame) {
  Ref<Text> text = make<Text>("<b>Bold</b> text", 24, "fonts/NotoSerif.ttf");
  text->setMarkup(true);
  text->setTextArea({50, 0});
  text->setTextColor({1, 2, 3});
  Ref<Node> copy = text->clone();
  // The cast of a reference throws if the copy is no `Text`, so the test can't go on with the
  // wrong type.
  Text& other = dynamic_cast<Text&>(*copy);
  EXPECT_EQ(other.text(), text->text());
  EXPECT_EQ(other.size(), text->size());
  EXPECT_EQ(other.textColor(), text->textColor());
  other.setText("x");
  EXPECT_EQ(text->text(), "<b>Bold</b> text");
}

TEST(Text, DrawsItsEffectsBelowTheLettersAndAllWithinItsSize) {
  Ref<Text> text = make<Text>("Hi you", 40);
  text->setTextColor({200, 0, 0});
  text->setOutline({0, 200, 0}, 2);
  text->setStrike({0, 0, 200}, 3);
  SpyCanvas canvas;
  text->draw(canvas);
  // "Hi you" has five visible letters: five quads of outline, five of letters and one for the
  // strike, with four corners each. The groups begin at corners 0, 20 and 40.
  ASSERT_EQ(canvas.vertices.size(), (5 + 5 + 1) * 4u);
  EXPECT_EQ(canvas.vertices[0].color, (Color{0, 200, 0}));
  EXPECT_EQ(canvas.vertices[20].color, (Color{200, 0, 0}));
  EXPECT_EQ(canvas.vertices[40].color, (Color{0, 0, 200}));
  // The first two corners of the strike lie at its two ends, so their distance is its length.
  EXPECT_NEAR(canvas.vertices[41].x - canvas.vertices[40].x, text->width(), 0.01);
  for (int i = 20; i < 40; ++i) {
    EXPECT_GE(canvas.vertices[std::size_t(i)].x, -1);
    EXPECT_LE(canvas.vertices[std::size_t(i)].x, text->width() + 1);
    EXPECT_GE(canvas.vertices[std::size_t(i)].y, 0);
    EXPECT_LE(canvas.vertices[std::size_t(i)].y, text->height());
  }
}

// An emoji is drawn as one picture, including the marks and joiners in it.
TEST(Text, DrawsEmojiInTheirOwnColours) {
  Ref<Text> text = make<Text>("a😀👩‍🚀❤️1", 40);
  text->setTextColor({200, 0, 0});
  text->setOutline({0, 200, 0}, 2);
  SpyCanvas canvas;
  text->draw(canvas);
  std::vector<Color> colors;
  // The corners of a quad share a colour, so one out of four is enough.
  for (std::size_t i = 0; i < canvas.vertices.size(); i += 4)
    colors.push_back(canvas.vertices[i].color);
  const Color red{200, 0, 0}, green{0, 200, 0}, own{};
  // Only "a" and "1" have an outline, which makes two greens. The three emoji are one quad each
  // and carry the default colour, not the red of the text.
  EXPECT_EQ(colors, (std::vector<Color>{green, green, red, own, own, own, red}));
}

// The default font is used instead, and the log reports it.
TEST(Text, AFontThatWasCutOffIsNotUsed) {
  ScratchFolder folder;
  const std::string path = folder.path("cut.ttf");
  const std::string whole = files::read("fonts/NotoSerif-Bold.ttf").value();
  // The first half still begins like a font, so the damage can't be told from the start of the
  // file.
  files::write(path, whole.substr(0, whole.size() / 2));
  LogRecorder log;
  EXPECT_EQ(measureText("Power", {.font = path, .size = 20}),
            measureText("Power", {.font = "fonts/NotoSerif.ttf", .size = 20}));
  EXPECT_TRUE(log.has("cut.ttf can't be read"));
}
