/*
 * Types into a text field through the shared keyboard and checks its text, its events and the
 * place of its cursor. The fixture puts a field of 300 × 40 in the scene's corner and logs its
 * edit events as letters. Text goes to the field only after a tap or openKeyboard(), and a touch
 * elsewhere ends the editing. Cursor tests compare horizontal positions, because the order of
 * letters on the screen differs from that in the string for right-to-left text.
 */
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"
#include "stageFixture.h"

namespace {

class TextFieldTest : public StageFixture {
 protected:
  void SetUp() override {
    StageFixture::SetUp();
    field_ = scene_->add(make<TextField>());
    field_->setAnchor(0, 0);
    field_->setSize(300, 40);
    // The letters are indexed by EditEvent and must keep its order. Tests that call onEdit again
    // replace this callback, so their log stays free of these letters.
    field_->onEdit([this](EditEvent e) { log_ += "bcerg"[int(e)]; });
  }
  void TearDown() override {
    // The keyboard is shared by the tests, so it is closed while the field still exists.
    Keyboard::get().close();
    StageFixture::TearDown();
  }
  // Returns the left edge of the cursor within the field.
  double cursorX() const {
    // The cursor's parent may be shifted within the field, as for long lines, so both positions
    // are added.
    Node* cursor = field_->find("textFieldCursor");
    return cursor->x() + cursor->parent()->x();
  }
  TextField* field_ = nullptr;
  Keyboard& keyboard_ = Keyboard::get();
  std::string log_;
};

}  // namespace

TEST_F(TextFieldTest, ATapOpensItAndATouchElsewhereClosesIt) {
  // With the keyboard closed, typed text goes nowhere.
  keyboard_.type("lost");
  tap({100, 20});
  keyboard_.type("a");
  tap({100, 300});
  keyboard_.type("lost");
  EXPECT_EQ(field_->text(), "a");
  EXPECT_EQ(log_, "bce");
  field_->setText("by code");
  // Setting the text by code raises no event.
  EXPECT_EQ(log_, "bce");
  field_->openKeyboard();
  keyboard_.press(Keyboard::EditingKey::Enter);
  // Enter ends the editing first and reports the return after it.
  EXPECT_EQ(log_, "bceber");
  field_->openKeyboard();
  field_->removeFromParent();
  EXPECT_FALSE(keyboard_.isOpen());
}

TEST_F(TextFieldTest, ANumberIsErasedFromItsEndWhereverItWasTapped) {
  field_->setInputMode(InputMode::Phone);
  field_->setText("1820");
  tap({12, 10});
  // The tap is near the first digit, yet four erasures remove all four digits, so the cursor must
  // have been put at the end.
  for (int i = 0; i < 4; ++i) keyboard_.press(Keyboard::EditingKey::Erase);
  keyboard_.type("50");
  EXPECT_EQ(field_->text(), "50");
}

TEST_F(TextFieldTest, LeavingItForAButtonThatItEnablesTapsTheButton) {
  Ref<Button> button = make<Button>();
  scene_->addChild(button);
  button->setPosition(100, 300);
  button->setSize(80, 40);
  button->setEnabled(false);
  button->onClick([this] { log_ += '!'; });
  // The button is enabled only by the end of the editing. The touch that ends it must do so before
  // a target is sought, or the same tap would miss the button.
  field_->onEdit([button](EditEvent e) { button->setEnabled(e == EditEvent::Ended); });
  tap({100, 20});
  keyboard_.type("a");
  tap({100, 300});
  EXPECT_EQ(log_, "!");
}

TEST_F(TextFieldTest, TakesWhatItsModeAndLengthAllow) {
  struct Case {
    InputMode mode;
    // A most of 0 means no limit.
    int most;
    const char *typed, *taken;
  };
  // Limits count characters, not bytes: three of the umlauts take six bytes. In a single line,
  // tabs and line breaks turn into one space between words and vanish at the ends, while a wide
  // space stays as a plain one. Digits of other scripts become 0 to 9. The emoji of three code
  // points does not fit in the two places left after "ab" and is dropped whole.
  for (Case c : {Case{InputMode::SingleLine, 3, "äöüß", "äöü"},
                 {InputMode::SingleLine, 0, "\ta\r\n\nb \tc\n", "a b c"},
                 {InputMode::SingleLine, 0, "\u3000春\u3000", " 春 "},
                 {InputMode::Any, 0, "a\nb", "a\nb"},
                 {InputMode::Phone, 0, "1x2é3", "123"},
                 {InputMode::Decimal, 0, "-1.5e", "-1.5"},
                 {InputMode::Numeric, 0, "\u0662\u0665 \u06F7\uFF13", "25 73"},
                 {InputMode::Any, 0, "a\r\nb", "a\nb"},
                 {InputMode::SingleLine, 4, "ab\U0001F468\u200D\U0001F33E", "ab"},
                 {InputMode::SingleLine, 2, "مرحبا", "مر"}}) {
    field_->setText("");
    field_->setInputMode(c.mode);
    field_->setMaxLength(c.most);
    field_->openKeyboard();
    keyboard_.type(c.typed);
    EXPECT_EQ(field_->text(), c.taken);
  }
}

TEST_F(TextFieldTest, AWordIsSeenWhileItIsComposedAndCountsOnceItIsChosen) {
  tap({100, 20});
  keyboard_.type("ab");
  keyboard_.press(Keyboard::EditingKey::Left);
  const double before = cursorX();
  keyboard_.compose("ni");
  EXPECT_GT(cursorX(), before);
  // written() includes the word being composed, text() does not until it is chosen.
  EXPECT_EQ(field_->written(), "anib");
  EXPECT_EQ(field_->text(), "ab");
  keyboard_.type("你");
  EXPECT_EQ(field_->written(), "a你b");
  keyboard_.compose("hao");
  keyboard_.compose("");
  EXPECT_EQ(field_->written(), "a你b");
  // Composing raises no event: the two changes come from "ab" and the chosen word. An empty
  // composition just takes "hao" away.
  EXPECT_EQ(log_, "bcc");

  // Leaving the field accepts the text that is being composed.
  keyboard_.compose("好");
  tap({100, 300});
  EXPECT_EQ(field_->text(), "a你好b");
  EXPECT_EQ(log_, "bccce");
}

TEST_F(TextFieldTest, TheTextMayBeReplacedInsideItsEvent) {
  field_->onEdit([this](EditEvent e) {
    // This does not call itself again, as setText raises no event. The erasure below shows that
    // the keyboard goes on with the new text and not with "1234".
    if (e == EditEvent::Changed && field_->text().size() > 3) field_->setText("999");
  });
  field_->openKeyboard();
  keyboard_.type("1234");
  EXPECT_EQ(field_->text(), "999");
  keyboard_.press(Keyboard::EditingKey::Erase);
  EXPECT_EQ(field_->text(), "99");
}

TEST_F(TextFieldTest, TheCursorStandsBetweenCharactersInBothDirections) {
  using Key = Keyboard::EditingKey;
  field_->openKeyboard();
  keyboard_.type("aéb");
  keyboard_.press(Key::Left);
  double beforeB = cursorX();
  keyboard_.press(Key::Left);
  EXPECT_LT(cursorX(), beforeB);
  // The cursor stands before the é, which is two bytes and must go as one character.
  keyboard_.press(Key::Delete);
  EXPECT_EQ(field_->text(), "ab");
  keyboard_.press(Key::End);
  keyboard_.press(Key::Erase);
  EXPECT_EQ(field_->text(), "a");

  // Neither a flag nor a letter with its accent is ever split.
  keyboard_.type("\U0001F1F9\U0001F1F7e\u0301");
  // Left passes the e together with its accent, so Erase meets the flag, which is two code points
  // and goes as one.
  keyboard_.press(Key::Left);
  keyboard_.press(Key::Erase);
  EXPECT_EQ(field_->text(), "ae\u0301");

  field_->setAlign(Align::Right);
  field_->setText("سلام");
  double end = cursorX();
  keyboard_.press(Key::Home);
  // Right-to-left text begins at the right, so Home moves the cursor to a larger x. Left then goes
  // forward past the first letter, which Erase removes.
  EXPECT_GT(cursorX(), end);
  keyboard_.press(Key::Left);
  keyboard_.press(Key::Erase);
  EXPECT_EQ(field_->text(), "لام");

  // A tap places the cursor.
  field_->setAlign(Align::Left);
  field_->setText("wwwwwwww");
  Keyboard::get().close();
  // x = 6 is left of the first letter, so the digit lands in front.
  tap({6, 20});
  keyboard_.type("1");
  EXPECT_EQ(field_->text(), "1wwwwwwww");
}

TEST_F(TextFieldTest, TheCursorStandsBehindTheTextWhereverItsLineStands) {
  field_->setInputMode(InputMode::Any);
  field_->openKeyboard();
  for (const char* text : {"hello", "سلام", "a line\nhello", "سطر\nسلام"}) {
    SCOPED_TRACE(text);
    field_->setText(text);
    field_->setAlign(Align::Left);
    const double left = cursorX();
    field_->setAlign(Align::Center);
    const double middle = cursorX();
    field_->setAlign(Align::Right);
    const double right = cursorX();
    // Centered text lies halfway between the two margins, so the cursor moves by equal amounts.
    EXPECT_NEAR(right - middle, middle - left, 2);
    const bool isLatin = std::string_view(text).ends_with("hello");
    // Latin text ends at the right margin when aligned right, Arabic text at the left margin when
    // aligned left. With two lines, the last one counts.
    EXPECT_NEAR(isLatin ? right : left, isLatin ? 288 : 10, 3);  // the cursor is at the margin
  }
}

TEST_F(TextFieldTest, WhereTheDirectionChangesTheCursorStaysBehindItsLetter) {
  auto widthOf = [](std::string_view text) { return measureText(text, {.size = 24}).width; };
  field_->openKeyboard();
  field_->setText("Nadia سلام");
  // The Arabic word is drawn right to left after "Nadia ", so its last letter, and the cursor
  // behind it, are next to the Latin part.
  EXPECT_NEAR(cursorX(), 10 + widthOf("Nadia "), 2);
  field_->setText("سلام Nadia");
  // A line that starts in Arabic runs from the right, which puts "Nadia" at the left margin with
  // the cursor behind its last letter.
  EXPECT_NEAR(cursorX(), 10 + widthOf("Nadia"), 2);
  tap({10 + widthOf("Nad"), 20});
  keyboard_.type("1");
  EXPECT_EQ(field_->text(), "سلام Nad1ia");
  tap({10 + widthOf("Nad1ia"), 20});
  keyboard_.type("2");
  EXPECT_EQ(field_->text(), "سلام Nad1ia2");

  // In a right-to-left language, a line may still begin with a left-to-right name.
  Text::setCommonDirectionMark(TextDirectionMark::ALM);
  field_->setText("Bob سلام");
  EXPECT_NEAR(cursorX(), 10, 2);
  // The mark is shared by all texts and would change the direction in later tests.
  Text::setCommonDirectionMark(TextDirectionMark::None);
}

TEST_F(TextFieldTest, ALongLineShowsWhereOneWrites) {
  field_->openKeyboard();
  keyboard_.type(std::string(100, 'w'));
  // A hundred letters are far wider than the field, so the line is shifted to keep the cursor
  // inside, near the right edge.
  EXPECT_LE(cursorX(), 300);
  EXPECT_GT(cursorX(), 250);
  keyboard_.press(Keyboard::EditingKey::Home);
  EXPECT_LE(cursorX(), 10);
}

TEST_F(TextFieldTest, GrowsWithItsLines) {
  field_->setGrowth(40, 150);
  EXPECT_EQ(field_->height(), 40);
  field_->openKeyboard();
  keyboard_.type("one\ntwo\nthree");
  EXPECT_GT(field_->height(), 60);
  // The growth is reported before the change that caused it.
  EXPECT_EQ(log_, "bgc");
  keyboard_.type(std::string(20, '\n'));
  // Twenty more lines reach the upper limit of 150, and clearing the text returns to the lower one
  // of 40.
  EXPECT_EQ(field_->height(), 150);
  field_->setText("");
  EXPECT_EQ(field_->height(), 40);
}

TEST_F(TextFieldTest, ACopyIsWrittenInApart) {
  field_->setPlaceholder("Name");
  field_->setText("one");
  Ref<Node> copy = field_->clone();
  copy->setPosition(0, 100);
  scene_->addChild(copy);
  // The copy covers 100 to 140 in height; a tap far right of its text puts the cursor at the end.
  tap({290, 120});
  keyboard_.type("!");
  EXPECT_EQ(static_cast<TextField*>(copy.get())->text(), "one!");
  EXPECT_EQ(field_->text(), "one");
  EXPECT_EQ(copy->children().size(), 1u);
}

TEST_F(TextFieldTest, AFieldThatWasNeverShownNoLongerHandlesTouches) {
  // The field is destroyed at the end of this statement, so the later step and tap must not reach
  // it through the keyboard or the touch handling.
  make<TextField>()->openKeyboard();
  step(0.1);
  tap({100, 300});
  EXPECT_FALSE(keyboard_.isOpen());
}
