/*
 * Holds a UTF-8 text with a cursor measured in bytes, and draws it as a label inside a clipping
 * window. Typed text arrives through `insert`, which filters it and cuts it to the length limit;
 * keys arrive through `press`. A change ends in `show`, which restyles the label, lets the field
 * grow, aligns the label and has `placeCursor` slide it until the cursor is in view. A tap goes
 * the other way: `placeAt` turns a point of the label into a place in the text. The cursor has to
 * stand between two characters, or an insertion would break the UTF-8.
 */
#include "engine/widgets/textField.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <cmath>

#include "engine/base/utf8.h"
#include "engine/layout/layoutKind.h"
#include "engine/scene/touch.h"
#include "engine/text/letters.h"
#include "engine/text/textLayout.h"
#include "engine/widgets/panel.h"

namespace {

constexpr double kMargin = 10;  // between the frame and the text
constexpr double kCursorWidth = 2;
constexpr double kBlinkTime = 0.5;
constexpr std::string_view kDot = "\u2022";  // shown for each character of a password

const Key kWindow("textFieldWindow");
const Key kLabel("textFieldLabel");
const Key kCursor("textFieldCursor");

// Counts the bytes that begin a character; the others have the form 10xxxxxx. "aé" has three bytes
// and gives 2.
std::size_t characterCount(std::string_view text) {
  return std::count_if(text.begin(), text.end(), [](char c) { return (c & 0xC0) != 0x80; });
}

// Steps back to the first byte of the character before `end`: from 3 in "aé" to 1. At 0 it stays
// there.
std::size_t characterBegin(std::string_view text, std::size_t end) {
  while (end > 0 && (text[--end] & 0xC0) == 0x80) continue;
  return end;
}

// Converts a digit from an Arabic, Persian or Japanese keyboard to the plain one. Returns other
// characters unchanged.
char32_t plainDigit(char32_t c) {
  const int digit = u_charDigitValue(UChar32(c));
  return digit >= 0 ? char32_t('0' + digit) : c;
}

// Whether the character is Hebrew or Arabic, including their presentation forms.
bool isWrittenLeftwards(char32_t c) {
  return (c >= 0x590 && c < 0x900) || (c >= 0xFB1D && c < 0xFE00) || (c >= 0xFE70 && c < 0xFEFD);
}

// Replaces tabs, and line breaks unless `keepsLines`, with spaces, so that the words of a pasted
// text stay apart.
std::string withBlanks(std::string_view text, bool keepsLines) {
  std::string out;
  // Becomes a space only when more text follows, so tabs and breaks at either end vanish and "a",
  // two tabs, "b" gives "a b".
  bool isApart = false;
  for (const char c : text) {
    if (c == '\r') continue;
    if (c == '\t' || (c == '\n' && !keepsLines)) {
      isApart = !out.empty();
      continue;
    }
    // `isApart` is set only once `out` has text, which `back` relies on.
    if (std::exchange(isApart, false) && c != ' ' && out.back() != ' ') out += ' ';
    out += c;
  }
  return out;
}

// Whether a line runs from right to left, which its first letter decides.
bool runsLeftwards(std::string_view text) {
  // Digits, spaces and signs below 0xC0 decide nothing, so "12" before a Hebrew letter still runs
  // leftwards. An empty text doesn't.
  for (std::size_t at = 0; at < text.size();) {
    char32_t c = utf8::next(text, at);
    if (isWrittenLeftwards(c)) return true;
    if ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c >= 0xC0) return false;
  }
  return false;
}

}  // namespace

TextField::TextField() { setTouchEnabled(true); }

// Assigns the members directly, as most setters would run `show`. The handler, a word being
// composed and the ids of the listener and the timer stay with the other field.
void TextField::copyFrom(const Node& other) {
  Image::copyFrom(other);
  const TextField& field = static_cast<const TextField&>(other);
  text_ = field.text_;
  placeholder_ = field.placeholder_;
  font_ = field.font_;
  cursor_ = text_.size();
  fontSize_ = field.fontSize_;
  placeholderSize_ = field.placeholderSize_;
  leastHeight_ = field.leastHeight_;
  mostHeight_ = field.mostHeight_;
  textColor_ = field.textColor_;
  placeholderColor_ = field.placeholderColor_;
  maxLength_ = field.maxLength_;
  align_ = field.align_;
  verticalAlign_ = field.verticalAlign_;
  mode_ = field.mode_;
  flag_ = field.flag_;
}

// Removes the listener of a field that opened the keyboard without ever being on stage: `onExit`,
// which otherwise does this, doesn't run for such a field.
TextField::~TextField() { TouchDispatcher::get().stopListening(outside_); }

void TextField::onExit() {
  if (isEditing()) closeKeyboard();
}

// ---- the text

void TextField::setText(std::string_view text) {
  // The same text again leaves the cursor where it is. Neither the length limit nor the input mode
  // is applied here; `insert` does that for typed text.
  if (text == text_) return;
  text_ = text;
  cursor_ = text_.size();
  show();
}

std::string TextField::taken(std::string_view letter) const {
  // Stays empty in the modes that aren't for numbers, which accept all but control characters.
  std::string_view extra;
  if (mode_ == InputMode::Numeric) extra = " -,.";
  if (mode_ == InputMode::Phone) extra = "+*#";
  if (mode_ == InputMode::Decimal) extra = "-.";
  std::string out;
  for (std::size_t at = 0; at < letter.size();) {
    const std::size_t begin = at;
    char32_t c = utf8::next(letter, at);
    // Line breaks get this far in the mode `Any` alone, because `withBlanks` has replaced them in
    // the others.
    if ((c < ' ' && c != '\n') || c == 0x7F) continue;
    if (extra.empty()) {
      // Chinese and Japanese keyboards write a wide space, which becomes a plain one.
      out += u_isblank(UChar32(c)) ? " " : letter.substr(begin, at - begin);
    } else if (c = plainDigit(c);
               c < 0x80 && ((c >= '0' && c <= '9') || extra.find(char(c)) != extra.npos)) {
      out += char(c);
    }
  }
  return out;
}

void TextField::insert(std::string_view text) {
  const std::string typed = withBlanks(text, mode_ == InputMode::Any);
  std::string added;
  // Without a limit, the room is the greatest `size_t`. The `min` below keeps the difference from
  // wrapping round when code has set a longer text: a limit of 10 and 12 characters leave 0.
  std::size_t room = maxLength_ > 0 ? std::size_t(maxLength_) : std::size_t(-1);
  room -= std::min(room, characterCount(text_));
  for (std::size_t at = 0, end; at < typed.size(); at = end) {
    end = letterEnd(typed, at);
    const std::string letter = taken(std::string_view(typed).substr(at, end - at));
    // A letter of several characters is added whole or not at all.
    if (characterCount(letter) > room) break;
    room -= characterCount(letter);
    added += letter;
  }
  if (added.empty()) return;
  text_.insert(cursor_, added);
  cursor_ += added.size();
  changed();
}

// Leaves `text_` alone, so no `Changed` is raised, and the limit isn't applied until the word is
// inserted.
void TextField::compose(std::string_view word) {
  if (word == composed_) return;
  composed_ = word;
  show();
}

std::string TextField::written() const {
  return text_.substr(0, cursor_) + composed_ + text_.substr(cursor_);
}

// Removes the bytes from `from` up to, but not including, `to`. With nothing to remove, no event
// is raised.
void TextField::erase(std::size_t from, std::size_t to) {
  if (from == to) return;
  text_.erase(from, to - from);
  cursor_ = from;
  changed();
}

// The handler comes last, so that it finds the new text laid out.
void TextField::changed() {
  show();
  handler_(EditEvent::Changed);
}

void TextField::press(Keyboard::EditingKey key) {
  using Editing = Keyboard::EditingKey;
  switch (key) {
    case Editing::Erase:
      // Takes a whole letter, which may be several characters, such as a base and its accent;
      // `EraseCharacter` takes just the last of them.
      return erase(letterBegin(text_, cursor_), cursor_);
    case Editing::EraseCharacter:
      return erase(characterBegin(text_, cursor_), cursor_);
    case Editing::Delete:
      return erase(cursor_, letterEnd(text_, cursor_));
    case Editing::Enter:
      if (mode_ == InputMode::Any) return insert("\n");
      closeKeyboard();
      return handler_(EditEvent::Return);
    case Editing::Left:
    case Editing::Right: {
      // In a Hebrew text the left key moves on to the next letter: `true != true` is false, so
      // `letterEnd` is used.
      bool isBack = (key == Editing::Left) != runsLeftwards(text_);
      cursor_ = isBack ? letterBegin(text_, cursor_) : letterEnd(text_, cursor_);
      break;
    }
    case Editing::Home:
      cursor_ = 0;
      break;
    case Editing::End:
      cursor_ = text_.size();
      break;
  }
  // Only cursor movements get here; `erase` and `insert` redraw by themselves.
  show();
}

// ---- the keyboard

void TextField::openKeyboard() { Keyboard::get().open(*this); }

void TextField::closeKeyboard() {
  // Keeps this field from closing the keyboard while another one uses it.
  if (isEditing()) Keyboard::get().close();
}

void TextField::keyboardToggled(bool isOpen) {
  TouchDispatcher& touches = TouchDispatcher::get();
  if (isOpen) {
    // The listener captures a bare `this`, so it must not outlive the field.
    outside_ = touches.listen(-1, [this](const Touch& touch) {
      if (!hits(touch.at)) closeKeyboard();
      return false;
    });
    blinking_ = every(kBlinkTime, [this](double) {
      Node* cursor = parts().cursor;
      cursor->setVisible(!cursor->isVisible());
    });
  } else {
    touches.stopListening(std::exchange(outside_, 0));
    cancel(std::exchange(blinking_, 0));
    // An unfinished word joins the text, as far as mode and limit allow, and its `Changed`
    // precedes `Ended`. `composed_` is emptied before `insert` runs, or `show` would draw the word
    // twice.
    insert(std::exchange(composed_, {}));
  }
  show();
  handler_(isOpen ? EditEvent::Began : EditEvent::Ended);
}

void TextField::touched(const Touch& touch) {
  // A tap is ignored during composing, because the label then holds a word that `text_` lacks and
  // their byte positions differ.
  if (touch.phase != TouchPhase::Ended || !touch.isTap() || isComposing()) return;
  // A player who taps a number wants to replace it, so the cursor goes to its end, ready to erase.
  const bool isNumber =
      mode_ == InputMode::Numeric || mode_ == InputMode::Phone || mode_ == InputMode::Decimal;
  cursor_ = isNumber && !isEditing() ? text_.size() : placeAt(parts().label->toNode(touch.at));
  openKeyboard();
  show();
}

// ---- visible parts

TextField::Parts TextField::parts() {
  // Looked up by name instead of stored, since a copied field has to find its own nodes and not
  // those of the original.
  if (Node* window = child(kWindow))
    return {window, static_cast<Text*>(window->child(kLabel)), window->child(kCursor)};
  Ref<Panel> window = make<Panel>();
  window->setName(kWindow);
  window->setClipping(true);
  Ref<Text> label = make<Text>();
  label->setName(kLabel);
  label->setAnchor(0, 0);
  Ref<Panel> cursor = make<Panel>();
  cursor->setName(kCursor);
  cursor->setVisible(false);
  // The field now holds the window, so the plain pointers returned below stay valid without the
  // local references.
  add(window);
  return {window.get(), window->add(label), window->add(cursor)};
}

TextStyle TextField::style(bool isPlaceholder) const {
  TextStyle style;
  style.font = font_;
  style.size = isPlaceholder && placeholderSize_ > 0 ? placeholderSize_ : fontSize_;
  style.align = align_;
  // Gives several lines the width of the window: 180 in a field 200 wide. The lower bound covers a
  // field narrower than its margins.
  if (mode_ == InputMode::Any) style.area.width = std::max(width() - 2 * kMargin, 1.0);
  return style;
}

std::string TextField::shownText() const {
  const std::string text = written();
  if (flag_ != InputFlag::Password) return text;
  std::string dots;
  for (std::size_t i = characterCount(text); i > 0; --i) dots += kDot;
  return dots;
}

void TextField::show() {
  Parts p = parts();
  bool isEmpty = text_.empty() && composed_.empty();
  TextStyle look = style(isEmpty);
  p.label->setKeepsSize(false);
  p.label->setStyle(look);
  p.label->setText(isEmpty ? placeholder_ : shownText());
  p.label->setTextColor(isEmpty ? placeholderColor_ : textColor_);

  // Growth is off while `mostHeight_` is 0. Otherwise a label 60 high asks for 60 + 5 = 65, kept
  // between the two limits.
  if (mostHeight_ > 0) {
    double grown = std::clamp(p.label->height() + kMargin / 2, leastHeight_, mostHeight_);
    if (grown != height()) {
      // The field's own `setSize` would call `show` again, so the one of `Image` is used.
      Image::setSize({width(), grown});
      handler_(EditEvent::SizeChanged);
      p = parts();
    }
  }
  p.window->setPosition(kMargin, 0);
  p.window->setSize(std::max(width() - 2 * kMargin, 0.0), height());

  double free = p.window->width() - p.label->width(), up = height() - p.label->height();
  double x = align_ == Align::Left ? 0 : align_ == Align::Center ? free / 2 : free;
  // At the top, a label 30 high in a field 100 high leaves 70 and keeps a gap of 10, so y is 60. A
  // label that is too high gets no gap: its top meets the field's, and its last lines are cut off.
  double y = verticalAlign_ == VerticalAlign::Bottom   ? 0
             : verticalAlign_ == VerticalAlign::Center ? up / 2
                                                       : up - std::clamp(up / 2, 0.0, kMargin);
  // Set afresh each time, so that the shifts made by `placeCursor` don't add up.
  p.label->setPosition(std::round(x), std::round(y));
  placeCursor(p);
}

namespace {

// Returns the place of the cursor after the first `length` bytes of a label's text, as a rectangle
// without width, from the label's lower left.
Rect cursorBehind(std::size_t length, const Text& label) {
  const TextStyle style = label.style();
  const TextLayout* layout = TextLayout::of(label.text(), formatOf(style));
  const TextPlace place = layout->placeBehind(length);
  const TextLine& line = layout->lines()[place.line];
  // The alignment counts 0, 1, 2 from left to right and so takes none, half or all of the free
  // width: a centered line of 60 in a label of 100 begins at 20. Lines are measured from the top,
  // but y from the bottom.
  return {place.x + (label.width() - line.width) * int(style.align) / 2,
          label.height() - line.top - line.height, 0, line.height};
}

}  // namespace

void TextField::placeCursor(Parts& p) {
  // Typing thus brings the cursor back even when blinking has just hidden it.
  p.cursor->setVisible(isEditing());
  if (!isEditing()) return;
  const std::string before = text_.substr(0, cursor_) + composed_;
  // Each password character is shown as a dot of 3 bytes, so the place behind four of them is byte
  // 12 of the label, whatever their length in `text_`.
  const bool isPassword = flag_ == InputFlag::Password;
  Rect place =
      cursorBehind(isPassword ? characterCount(before) * kDot.size() : before.size(), *p.label);
  double room = p.window->width();
  // The label shows the placeholder now, so the cursor goes to its left end, or to its right end
  // if the field is aligned right.
  if (before.empty() && text_.empty()) place.x = align_ == Align::Right ? p.label->width() : 0;
  // Keeps the cursor in view.
  double x = p.label->x() + place.x;
  // In a window 180 wide the cursor may stand from 0 to 178. At x = 250 the shift is -72, which
  // moves label and cursor left together.
  double shift = std::clamp(x, 0.0, std::max(room - kCursorWidth, 0.0)) - x;
  double bottom = p.label->y() + place.y;
  // If the cursor's line is below the field, at -25 for example, a label higher than the field is
  // lifted by 25.
  double lift = bottom < 0 && p.label->height() > height() ? -bottom : 0;
  p.label->setPosition(p.label->x() + shift, p.label->y() + lift);
  auto* bar = static_cast<Panel*>(p.cursor);
  bar->setBackground(textColor_);
  bar->setSize(kCursorWidth, place.height);
  bar->setPosition(x + shift, bottom + lift);
}

std::size_t TextField::placeAt(Point inLabel) {
  Parts p = parts();
  // The bytes of the dots don't correspond to those of a password, so the cursor goes to the end.
  if (text_.empty() || flag_ == InputFlag::Password) return text_.size();
  std::size_t best = text_.size();
  double leastWay = INFINITY;
  // Tries the borders between letters up to and including the end, where the loop returns.
  for (std::size_t at = 0;; at = letterEnd(text_, at)) {
    const Rect place = cursorBehind(at, *p.label);
    // 0 at the height of the line. A place 5 points above or below the finger costs at least 5000,
    // so one 300 points away in the right line wins.
    double beside = std::max({place.y - inLabel.y, inLabel.y - place.top(), 0.0});
    // The line under the finger counts more than the place in it.
    double way = std::abs(place.x - inLabel.x) + 1000 * beside;
    // Where the writing direction changes, two places in the text coincide. The later one is
    // chosen, so that the player can write on there.
    if (way <= leastWay) leastWay = way, best = at;
    if (at == text_.size()) return best;
  }
}

void TextField::setSize(Size size) {
  // While growth is on, `show` replaces the given height with the one that the text needs.
  Image::setSize(size);
  show();
}

// ---- appearance

void TextField::setInputMode(InputMode mode) {
  mode_ = mode;
  // Overrides an earlier `setVerticalAlign`; leaving the mode doesn't undo it.
  if (mode == InputMode::Any) verticalAlign_ = VerticalAlign::Top;
  show();
}

void TextField::setInputFlag(InputFlag flag) {
  flag_ = flag;
  show();
}

void TextField::setGrowth(double least, double most) {
  // Both limits are stored first, because `setInputMode` calls `show`, which applies them.
  leastHeight_ = least;
  mostHeight_ = most;
  setInputMode(InputMode::Any);
}

void TextField::setPlaceholder(std::string_view text) {
  placeholder_ = text;
  show();
}

void TextField::setPlaceholderColor(Color color) {
  placeholderColor_ = color;
  show();
}

void TextField::setPlaceholderSize(double size) {
  placeholderSize_ = size;
  show();
}

void TextField::setTextColor(Color color) {
  textColor_ = color;
  show();
}

void TextField::setFontSize(double size) {
  fontSize_ = size;
  show();
}

void TextField::setFont(std::string_view file) {
  font_ = file;
  show();
}

void TextField::setAlign(Align align) {
  align_ = align;
  show();
}

void TextField::setVerticalAlign(VerticalAlign align) {
  verticalAlign_ = align;
  show();
}

namespace {

template <class Field>
Ref<Node> buildField(LayoutLine& line) {
  Ref<Field> field = make<Field>();
  Size size = line.takeSize();
  if (size.width > 0) field->setSize(size);
  if (line.has("frame")) field->setFrame(line.picture("frame"));
  if (line.has("insets")) field->setCapInsets(line.rect("insets"));
  field->setFontSize(line.number("fontSize", field->fontSize()));
  field->setTextColor(line.color("textColor"));
  Align align = Align(line.choice("textAlign", {"left", "center", "right"}));
  // Mirroring swaps left (0) and right (2) and keeps center (1).
  field->setAlign(line.isMirrored() ? Align(2 - int(align)) : align);
  field->setMaxLength(int(line.number("maxLength")));
  // The names have to stay in the order of `InputMode`, because the index is cast to it.
  int mode = line.choice("mode", {"any", "email", "numeric", "phone", "url", "decimal", "line"},
                         int(InputMode::SingleLine));
  if (mode != int(InputMode::SingleLine)) field->setInputMode(InputMode(mode));
  if (line.isOn("password")) field->setInputFlag(InputFlag::Password);
  field->setPlaceholder(line.text("placeholder"));
  if (line.has("placeholderColor")) field->setPlaceholderColor(line.color("placeholderColor"));
  field->setText(line.text("text"));
  return field;
}

}  // namespace

LAYOUT_KIND(TextField, "textfield tfd field",
            [](LayoutLine& l) { return buildField<TextField>(l); });
LAYOUT_KIND(EditBox, "editbox", [](LayoutLine& l) { return buildField<EditBox>(l); });
