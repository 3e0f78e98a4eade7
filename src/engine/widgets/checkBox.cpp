/*
 * Draws a box and its tick from two flags, selected and bright, and flips the first when a touch
 * ends. `setImages` loads the frames and creates the tick as a named child, and `showState`
 * applies the flags to both pictures. `touched` is the single way in for taps, whether they come
 * from the box itself or from words passed to `hearWords`.
 */
#include "engine/widgets/checkBox.h"

#include "engine/layout/layoutKind.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/scene/touch.h"

namespace {

const Key kTick("checkBoxTick");

}  // namespace

void CheckBox::setImages(const Images& images) {
  background_ = frameOrNone(images.background);
  pressed_ = frameOrNone(images.pressed);
  disabled_ = frameOrNone(images.disabled);
  tick_ = frameOrNone(images.tick);
  disabledTick_ = frameOrNone(images.disabledTick);
  if (background_) setFrame(background_);
  setTouchEnabled(true);
  // The tick is created once; a second call only changes the pictures.
  if (!tick()) {
    Ref<Image> tick = make<Image>();
    tick->setName(kTick);
    add(tick);
  }
  showState();
}

// Null until `setImages` has run, so callers check it.
Image* CheckBox::tick() const { return static_cast<Image*>(child(kTick)); }

// `other` must be a CheckBox. The handler isn't copied.
void CheckBox::copyFrom(const Node& other) {
  Image::copyFrom(other);
  const CheckBox& box = static_cast<const CheckBox&>(other);
  background_ = box.background_;
  pressed_ = box.pressed_;
  disabled_ = box.disabled_;
  tick_ = box.tick_;
  disabledTick_ = box.disabledTick_;
  isSelected_ = box.isSelected_;
  isBright_ = box.isBright_;
}

void CheckBox::showState(bool isPressed) {
  const Ref<SpriteFrame>& own = !isBright_ ? disabled_ : isPressed ? pressed_ : background_;
  setKeepsSize(true);
  if (own || background_) setFrame(own ? own : background_);
  // Gray stands in for a missing disabled picture. The tick below decides this for itself, so one
  // of the two can be gray while the other has its own picture.
  setGray(!isBright_ && !disabled_);
  Image* mark = tick();
  if (!mark) return;
  mark->setVisible(isSelected_);
  const Ref<SpriteFrame>& frame = !isBright_ && disabledTick_ ? disabledTick_ : tick_;
  if (frame) mark->setFrame(frame);
  mark->setGray(!isBright_ && !disabledTick_);
  mark->setPosition(width() / 2, height() / 2);
}

void CheckBox::setSize(Size size) {
  Image::setSize(size);
  if (Image* mark = tick()) mark->setPosition(width() / 2, height() / 2);
}

void CheckBox::setSelected(bool isSelected) {
  if (isSelected == isSelected_) return;
  isSelected_ = isSelected;
  showState();
}

void CheckBox::onSelect(Fn<void(bool)> handler) {
  handler_ = std::move(handler);
  setTouchEnabled(true);
}

void CheckBox::hearWords(Node& words) {
  // The words may outlive the box, hence the weak reference. They hear touches by themselves, so
  // whether the box takes touches is checked here.
  words.onTouch([box = Weak<CheckBox>(this)](const Touch& touch) {
    if (box && box->isTouchEnabled()) box->touched(touch);
  });
}

void CheckBox::setEnabled(bool isEnabled) {
  setTouchEnabled(isEnabled);
  setBright(isEnabled);
}

void CheckBox::setBright(bool isBright) {
  if (isBright == isBright_) return;
  isBright_ = isBright;
  showState();
}

void CheckBox::touched(const Touch& touch) {
  bool isDown = touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Moved;
  bool isTapped = touch.phase == TouchPhase::Ended;
  // Flipped before the state is shown, so that the tick is already right when the handler runs,
  // which comes last.
  if (isTapped) isSelected_ = !isSelected_;
  showState(isDown && !touch.isTaken && hits(touch.at));
  if (isTapped) handler_(isSelected_);
}

LAYOUT_KIND(CheckBox, "checkbox check", [](LayoutLine& line) {
  Ref<CheckBox> box = make<CheckBox>();
  std::string frame = line.picture("frame"), pressed = line.picture("pressed");
  std::string disabled = line.picture("disabled"), tick = line.picture("tick");
  std::string disabledTick = line.picture("disabledTick");
  // `Images` only refers to the names, so the strings are kept in variables. The tick must exist
  // before `setSelected` can show it.
  box->setImages({frame, pressed, disabled, tick, disabledTick});
  box->setSelected(line.isOn("selected"));
  return box;
});
