/*
 * Chooses a button's picture, grayness and zoom from a few independent flags, and shrinks its
 * title to fit. Setters change a flag or a picture and then call `showState`, the one place that
 * turns them into what is drawn. Touches only drive the highlight, through `touched` and
 * `setHighlighted`. The title is a child found by its name, created by `title` on demand, and
 * `fitTitle` remembers the scale it gave it to notice when other code has changed the label.
 */
#include "engine/widgets/button.h"

#include <algorithm>
#include <cmath>

#include "engine/layout/layoutKind.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"
#include "engine/text/textFit.h"

namespace {

constexpr double kPressZoom = 1.1;
constexpr double kZoomTime = 0.05;
constexpr double kTitleSize = 24;
// The space left on each side of a title: the greater of a number of points and a share of the
// button's width.
constexpr double kTitleMargin = 10, kTitleMarginShare = 0.075;
constexpr const char* kTitleFont = "fonts/NotoSerif-Bold.ttf";
// Makes titles readable on a button of any colour.
constexpr Color kTitleOutline{43, 24, 12};
constexpr double kTitleOutlineWidth = 1.5;
constexpr float kLeastTitleScale = 0.25f;
const Key kTitle("buttonTitle");

}  // namespace

// `other` must be a Button, as the cast isn't checked. The highlight and the running zoom aren't
// copied, so a copy starts unpressed.
void Button::copyFrom(const Node& other) {
  Image::copyFrom(other);
  const Button& button = static_cast<const Button&>(other);
  normal_ = button.normal_;
  pressed_ = button.pressed_;
  disabled_ = button.disabled_;
  isBright_ = button.isBright_;
  isGrayed_ = button.isGrayed_;
  graysItself_ = button.graysItself_;
  zooms_ = button.zooms_;
  hasOwnSize_ = button.hasOwnSize_;
  titleScale_ = button.titleScale_;
  caption_ = button.caption_;
  showState();
}

// ---- pictures

void Button::setImages(std::string_view normal, std::string_view pressed,
                       std::string_view disabled) {
  pressed_ = frameOrNone(pressed);
  disabled_ = frameOrNone(disabled);
  // `setNormalImage` shows the state itself, so the other two pictures must be set before it. It
  // does nothing for a name without a frame, and then the state is shown here.
  if (!setNormalImage(normal)) showState();
}

bool Button::setNormalImage(std::string_view name) {
  Ref<SpriteFrame> frame = frameOrNone(name);
  if (frame) setNormalImage(frame);
  return bool(frame);
}

// `frame` must not be null, since its size is read.
void Button::setNormalImage(const Ref<SpriteFrame>& frame) {
  normal_ = frame;
  if (!hasOwnSize_) {
    setSize(frame->size);
    // `setSize` has just set this flag. Clearing it lets the next normal picture change the size
    // again, until someone else calls `setSize`.
    hasOwnSize_ = false;
  }
  showState();
}

void Button::showState() {
  // Not being bright wins over being pressed.
  const Ref<SpriteFrame>& own = !isBright_ ? disabled_ : isHighlighted_ ? pressed_ : normal_;
  const Ref<SpriteFrame>& shown = own ? own : normal_;
  if (shown && shown != frame()) {
    setKeepsSize(true);
    setFrame(shown);
  }
  bool isDim = !isBright_ && !disabled_ && graysItself_;
  // The call names Image because the button's own `setGray` calls `showState` and would never
  // return.
  Image::setGray(isGrayed_ || isDim);
}

void Button::setSize(Size size) {
  hasOwnSize_ = true;
  // Taken before the size changes: only a title that stood exactly in the old middle follows to
  // the new one. From 100 by 40 to 200 by 60, a title at (50, 20) moves to (100, 30), and one at
  // (50, 25) stays.
  Point middle{width() / 2, height() / 2};
  Image::setSize(size);
  if (Node* title = child(kTitle); title && title->position() == middle)
    title->setPosition(width() / 2, height() / 2);
}

// ---- states

void Button::setEnabled(bool isEnabled) {
  setTouchEnabled(isEnabled);
  setBright(isEnabled);
}

void Button::setBright(bool isBright) {
  if (isBright == isBright_) return;
  isBright_ = isBright;
  showState();
}

void Button::setGraysItself(bool graysItself) {
  graysItself_ = graysItself;
  showState();
}

void Button::setGray(bool isGray) {
  // Kept apart from the gray of a button that isn't bright, so that `setBright(true)` doesn't undo
  // it.
  isGrayed_ = isGray;
  showState();
}

void Button::setHighlighted(bool isHighlighted) {
  // `touched` calls this for every move of the finger; without this line each move would start the
  // zoom anew.
  if (isHighlighted == isHighlighted_) return;
  isHighlighted_ = isHighlighted;
  showState();
  stopAction(zoomAction_);
  double to = isHighlighted && zooms_ ? kPressZoom : 1;
  if (!isOnStage()) return setZoom(to);
  // Starts from the present zoom, so a release in the middle of the growth turns back without a
  // jump.
  if (zoom() != to)
    zoomAction_ = run(tween(kZoomTime, zoom(), to, [this](double z) { setZoom(z); }));
}

bool Button::hits(Point world) const {
  if (Image::hits(world)) return true;
  const auto isWordHit = [&](const Ref<Node>& child) {
    const auto* word = dynamic_cast<const Text*>(child.get());
    return word && word->isVisible() && !word->text().empty() && word->hits(world);
  };
  if (std::ranges::any_of(children(), isWordHit)) return true;
  // The caption is looked up at each call, among the children of the button's parent.
  const Node* caption = caption_ && parent() ? parent()->child(caption_) : nullptr;
  return caption && caption->isVisible() && caption->hits(world);
}

void Button::touched(const Touch& touch) {
  bool isDown = touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Moved;
  // Tested anew at each move: a finger that slides off the button ends the highlight, and one that
  // returns brings it back.
  setHighlighted(isDown && isBright_ && !touch.isTaken && hits(touch.at));
}

// ---- the title

Text& Button::title() {
  if (auto* text = dynamic_cast<Text*>(child(kTitle))) return *text;
  Ref<Text> text = make<Text>("", kTitleSize, kTitleFont);
  text->setOutline(kTitleOutline, kTitleOutlineWidth);
  text->setName(kTitle);
  text->setAnchor(0.5, 0.5);
  text->setAlign(Align::Center);
  text->setVerticalAlign(VerticalAlign::Center);
  text->setPosition(width() / 2, height() / 2);
  return *add(text);
}

bool Button::hasTitle() const { return child(kTitle) != nullptr; }

void Button::setTitle(std::string_view text) {
  // Asking for `title` would create a label just to hold an empty text.
  if (text.empty() && !hasTitle()) return;
  title().setText(text);
  fitTitle();
}

void Button::fitTitle() {
  Text& text = title();
  // A button 200 wide leaves 15 on each side and so 170 for the title; one 100 wide would leave
  // 7.5, so it gets 10 and has 80.
  const double margin = std::max(kTitleMargin, width() * kTitleMarginShare);
  const Size room{width() - 2 * margin, height() - 2 * kTitleMargin / 3};
  // If an earlier call has set the text area, this is the width of the room at that time.
  const double wrapped = text.textArea().width * titleScale_;
  // Leaves the label alone if its size, area or scale differs from what this method would have
  // left. An area 340 wide at scale 0.5 covers 170 and so matches a room of 170; a difference of
  // up to 1 point is accepted.
  const bool isOthers = text.keepsSize() || (wrapped > 0 && std::abs(wrapped - room.width) > 1) ||
                        text.scaleX() != titleScale_;
  if (isOthers || room.width <= 0 || text.contentSize().width <= 0) return;
  titleScale_ = float(fitText(text, room));
  if (titleScale_ < kLeastTitleScale) titleScale_ = 1;  // a title this long isn't meant to fit
  text.setScale(titleScale_);
}

std::string Button::titleText() const {
  return hasTitle() ? const_cast<Button*>(this)->title().text() : std::string();
}

LAYOUT_KIND(Button, "button btn", [](LayoutLine& line) {
  Ref<Button> button = make<Button>();
  Size size = line.takeSize();
  // Set before the pictures, so that the normal picture doesn't replace a size given in the
  // layout.
  if (size.width > 0) button->setSize(size);
  button->setImages(line.picture("frame"), line.picture("pressed"), line.picture("disabled"));
  if (line.has("insets")) button->setCapInsets(line.rect("insets"));
  button->setTouchEnabled(true);
  button->setPressZoom(line.isOn("zoom", true));
  if (line.has("caption")) button->setCaption(Key(line.word("caption")));
  if (line.has("text") || line.has("style")) {
    Text& title = button->title();
    title.setFontSize(line.number("fontSize", kTitleSize));
    if (line.has("font")) title.setFont(line.word("font"));
    title.setTextColor(line.color("textColor"));
    if (line.has("outline"))
      title.setOutline(line.color("outline"), line.number("outlineWidth", kTitleOutlineWidth));
    // Comes after the font and its size, because `setTitle` measures the text to fit it.
    button->setTitle(line.text("text"));
  }
  return button;
});
