/*
 * Moves a label back and forth, or repeatedly in one direction, when its text is wider than the
 * room for it. setUp derives the direction and the starting end from the label's alignment, and
 * beginScroll then replaces the running actions with those for the current type. New texts start
 * scrolling through the label's layout callback, since the distance depends on the width of the
 * laid out text. All positions are reckoned from `oriX`, which is kept on the label itself.
 */
#include "app/common/nodes/labels/scrollLabel.h"

#include "app/common/language/mirroring.h"
#include "engine/scene/action.h"

namespace {

constexpr double kRest = 1;  // seconds that the label rests at each end

}  // namespace

VIEW_CLASS(scrollLabel);
VIEW_OPERATION(scrollLabel, setString);
VIEW_OPERATION(scrollLabel, setScrollType);

Ref<Node> scrollLabel::makeNode(const ViewTarget& target) {
  return target.node ? target.node : Ref<Node>(make<Text>("", 20));
}

void scrollLabel::ctor(const Args& params) {
  static const Key home("oriX");
  // The x is stored on the label so that a scrollLabel made later for the same label finds the
  // original place, and not one in the middle of a scroll.
  Value known = label().field(home);
  oriX = known.num(label().x());
  if (known.isNothing()) label().fields().set(home, oriX);
  label().onLayout(own([this](bool isDone) {
    if (isDone) beginScroll();
  }));
  // Comes after the callback and `oriX` are in place, because setUp may start scrolling at once.
  // Missing values keep the defaults of the fields.
  setUp(params[0].num(maxContentWidth), params[1].num(scrollSpeed));
}

void scrollLabel::setUp(double width, double speed) {
  maxContentWidth = width;
  scrollSpeed = speed;
  scrollType = scrollTypeRepeatReverse;
  dir = getScrollDir();
  beginPosType = getScrollBeginPosType();
  beginScroll();
}

void scrollLabel::setString(const std::string& text) {
  // The same text is restarted directly; for a new one the start is left to the layout callback
  // set in ctor.
  if (text == label().text()) return beginScroll();
  label().setText(text);
}

void scrollLabel::setScrollType(int type) {
  if (type == scrollType) return;
  scrollType = type;
  beginScroll();
}

void scrollLabel::beginScroll() {
  // Stops the old actions before the width is tested, so that a text that now fits no longer moves
  // and two scrolls don't add up.
  label().stopActions();
  if (label().width() <= maxContentWidth) return;
  if (scrollType == scrollTypeRepeat) beginScrollRepeat();
  if (scrollType == scrollTypeRepeatReverse) beginScrollRepeatReverse();
  if (scrollType == scrollTypeRepeatReset) beginScrollRepeatReset();
}

int scrollLabel::getScrollDir() const {
  bool isCentred = label().align() == Align::Center;
  return label().align() == Align::Right || (isCentred && VornDFIsRA()) ? scrollDirRight
                                                                        : scrollDirLeft;
}

int scrollLabel::getScrollBeginPosType() const {
  return getScrollDir() == scrollDirRight ? scrollBeginPosRight : scrollBeginPosLeft;
}

// Example: with `oriX` 50, a room of 120, a width of 200 and an anchor of 0.5, the room reaches
// from -10 to 110 and 80 points are hidden. An x of 90 shows the left end at -10, and an x of 10
// shows the right end at 110.
scrollLabel::Travel scrollLabel::getPosAndLen() const {
  const double width = label().width(), beyond = width - maxContentWidth;
  if (beginPosType == scrollBeginPosCenter)
    return {oriX - dir * width / 2, width - maxContentWidth / 2};
  // The label's x while its left end is visible. The visible area is at `oriX` and has the label's
  // anchor.
  const double leftInView = oriX + beyond * label().anchor().x;
  return {beginPosType == scrollBeginPosLeft ? leftInView : leftInView - beyond, beyond};
}

void scrollLabel::beginScrollRepeatReverse() {
  auto [start, length] = getPosAndLen();
  // The speed is in points per second, so 80 points at a speed of 10 take 8 seconds each way.
  // `dir` gives the sign: -1 moves the label to the left.
  const double seconds = length / scrollSpeed, way = dir * length;
  label().setX(start);
  label().run(repeatForever(sequence(
      {delay(kRest), moveBy(seconds, {way, 0}), delay(kRest), moveBy(seconds, {-way, 0})})));
}

void scrollLabel::beginScrollRepeatReset() {
  auto [start, length] = getPosAndLen();
  // moveBy is relative, so each round has to begin by putting the label back; otherwise it would
  // move further away with each repetition.
  auto jump = [node = &label(), start = start] { node->setX(start); };
  label().run(repeatForever(sequence({jump, moveBy(length / scrollSpeed, {dir * length, 0})})));
}

Handle<scrollLabel> VornDCreateScrollLabel(Text& textLabel, double width, double speed) {
  scrollLabel* made = textLabel.view<scrollLabel>();
  if (!made) return createView<scrollLabel>(&textLabel, {width, speed});
  made->setUp(width, speed);
  return made;
}
