/*
 * Moves an inner container behind a window. Its position has y pointing up, while offset() counts
 * from the upper left, so many methods convert between the two. A drag runs through pressed(),
 * takesDrag(), dragged() and released(); letGo() then lets the content coast, glide to a resting
 * place or spring back. One timer drives both kinds of motion through move(). Most steps go
 * through place(), which reports them, and handlers may change the view during any report, so the
 * code checks motion_ again afterwards.
 */
#include "engine/widgets/scrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/layout/layoutKind.h"
#include "engine/scene/touchTime.h"
#include "engine/widgets/heardPull.h"

namespace {

// Past either end, the content moves by this fraction of the drag.
constexpr double kPullShare = 0.5;
// Takes the place of the inertia beyond an end, so that the content soon loses its speed there.
constexpr double kInertiaPastEnd = 0.05;  // seconds
constexpr double kSpringBackTime = 0.3;
constexpr double kSpeedWindow = 0.1;  // seconds at the end of a drag that give its speed
constexpr double kLeastTime = 0.016;  // a speed is measured over at least this many seconds
constexpr double kRestSpeed = 15;     // points a second; slower content comes to rest
constexpr double kNotch = 80;         // points per notch of the mouse wheel
constexpr double kWheelTime = 0.15;

// Where low is above high, high wins; std::clamp would be undefined there. That occurs when the
// content is smaller than the view.
double clampTo(double value, double low, double high) {
  return std::min(std::max(value, low), high);
}

}  // namespace

ScrollView::ScrollView(const Ref<Node>& inner) : inner_(inner) {
  addChild(inner_, 0);
  setClipping(true);
  setTouchEnabled(true);
}

void ScrollView::copyFrom(const Node& other) {
  Panel::copyFrom(other);
  const ScrollView& view = static_cast<const ScrollView&>(other);
  direction_ = view.direction_;
  bounces_ = view.bounces_;
  inertia_ = view.inertia_;
  inner_->setSize(view.innerSize());
  inner_->setPosition(view.innerPosition());
}

// A finger or drag left over from before would make pressed() and takesDrag() refuse the next
// touch.
void ScrollView::onExit() {
  stop();
  isDragged_ = false;
  finger_ = -1;
}

// ---- the content's size and place

void ScrollView::setSize(Size size) {
  if (size == this->size()) return;
  // Must be read before the sizes change, since it is computed from both heights.
  Point at = offset();
  Panel::setSize(size);
  inner_->setSize(std::max(inner_->width(), size.width), std::max(inner_->height(), size.height));
  keepOffset(at);
}

void ScrollView::setInnerSize(Size size) {
  size = {std::max(size.width, width()), std::max(size.height, height())};
  if (size == inner_->size()) return;
  Point at = offset();
  inner_->setSize(size);
  keepOffset(at);
}

// Keeps the visible part of the content in place. Where the content has become too short for that,
// the view scrolls, and reports it in the next frame: code that changes a list sets the new size
// first, while the list's old rows are no longer valid.
void ScrollView::keepOffset(Point offset) {
  // The reverse of offset(). In a view 100 high with content of 300, an offset of 50 means y =
  // -150. If the content grows to 400, y becomes -250 and the same rows stay visible.
  Point kept{-offset.x, offset.y + height() - inner_->height()};
  if (!(within(kept) == kept)) {
    stop();
    if (within(kept) == inner_->position()) return;
    inner_->setPosition(within(kept));
    after(0, [this] { emit(ScrollEvent::Scrolling); });
    return;
  }
  // A glide under way has its start and end moved along, so it goes on without a jump. Coasting
  // needs no such change, as it works from the current position.
  Point shift = kept - inner_->position();
  from_ = from_ + shift;
  to_ = to_ + shift;
  inner_->setPosition(kept);
}

Point ScrollView::within(Point p) const {
  return {clampTo(p.x, width() - inner_->width(), 0), clampTo(p.y, height() - inner_->height(), 0)};
}

// Reports nothing when the position stays the same. The handlers run before this returns.
void ScrollView::place(Point position) {
  if (position == inner_->position()) return;
  inner_->setPosition(position);
  emit(ScrollEvent::Scrolling);
}

void ScrollView::setInnerPosition(Point position) {
  stop();
  place(within(position));
}

Point ScrollView::offset() const {
  return {-inner_->x(), inner_->y() + inner_->height() - height()};
}

void ScrollView::setOffset(Point offset) {
  setInnerPosition({-offset.x, offset.y + height() - inner_->height()});
}

bool ScrollView::showsNode(const Node& node) const {
  return isShown() && node.isShown() && worldBox().intersects(node.worldBox());
}

// ---- movement by code

void ScrollView::jumpToTop() { setOffset({offset().x, 0}); }
void ScrollView::jumpToBottom() { setInnerPosition({inner_->x(), 0}); }
void ScrollView::jumpToLeft() { setOffset({0, offset().y}); }
// This lies beyond the right end; within() brings it back to the last valid place.
void ScrollView::jumpToRight() { setOffset({inner_->width(), offset().y}); }

double ScrollView::percent() const {
  bool isAcross = isHorizontal();
  // A view that scrolls both ways reports its vertical share.
  double range = isAcross ? inner_->width() - width() : inner_->height() - height();
  if (range <= 0) return 0;
  return clampTo((isAcross ? offset().x : offset().y) / range * 100, 0, 100);
}

void ScrollView::jumpToPercent(double percent) { scrollToPercent(percent, 0, false); }

void ScrollView::scrollToPercent(double percent, double seconds, bool slowsDown) {
  Point to = offset();
  double share = clampTo(percent, 0, 100) / 100;
  // An axis in which the view doesn't scroll keeps its offset. Content 500 wide in a view of 100
  // has a range of 400, so 25 percent gives 100.
  if (direction_ != Direction::Vertical) to.x = share * (inner_->width() - width());
  if (direction_ != Direction::Horizontal) to.y = share * (inner_->height() - height());
  scrollToOffset(to, seconds, slowsDown);
}

void ScrollView::scrollToOffset(Point offset, double seconds, bool slowsDown) {
  // Also keeps a duration of 0 away from move(), which divides by it.
  if (seconds <= 0 || !isOnStage()) return setOffset(offset);
  glide(within({-offset.x, offset.y + height() - inner_->height()}), seconds, slowsDown);
}

void ScrollView::begin(Motion motion) {
  motion_ = motion;
  // A running timer is kept when one motion replaces another.
  if (!timer_) timer_ = every(0, [this](double seconds) { move(seconds); });
}

void ScrollView::stop() {
  motion_ = Motion::None;
  cancel(std::exchange(timer_, 0));
}

void ScrollView::glide(Point to, double seconds, bool slowsDown) {
  from_ = inner_->position();
  to_ = to;
  time_ = 0;
  duration_ = seconds;
  slowsDown_ = slowsDown;
  begin(Motion::Gliding);
}

void ScrollView::move(double seconds) {
  if (motion_ == Motion::Coasting) return coast(seconds);
  time_ += seconds;
  double share = std::min(time_ / duration_, 1.0);
  // A third of the way through the time, the content has covered 1 - (2/3)^3, about 70 percent of
  // the way.
  if (slowsDown_) share = 1 - std::pow(1 - share, 3);
  bool isOver = time_ >= duration_;
  Point to = isOver ? to_ : from_ + (to_ - from_) * share;
  // Stops before the last step is reported, so that handlers see a view at rest, which
  // PageView::scrolled() needs, and a movement they start isn't cancelled here.
  if (isOver) stop();
  place(to);
  // After a spring back, Stopped follows when that glide ends.
  if (isOver && motion_ == Motion::None && !springBack()) emit(ScrollEvent::Stopped);
}

// The speed decays exponentially, and the way is its exact integral, so the distance doesn't
// depend on the frame rate. With a speed of 1000 and an inertia of 0.5, the first 0.1 seconds
// leave a speed of about 819 and move the content by about 91 points, out of 500 in all.
void ScrollView::coast(double seconds) {
  Point at = inner_->position();
  Point inside = within(at);
  auto carry = [&](double& speed, bool isPastEnd) {
    double time = isPastEnd ? kInertiaPastEnd : inertia_;
    double before = speed;
    speed = time > 0 ? speed * std::exp(-seconds / time) : 0;
    return (before - speed) * time;
  };
  at.x += carry(speed_.x, at.x != inside.x);
  at.y += carry(speed_.y, at.y != inside.y);
  if (!bounces_) at = within(at);
  // Content that an end holds in place would otherwise coast on unseen until its speed had died
  // down.
  bool isHeld = at == inner_->position();
  bool isSlow = std::hypot(speed_.x, speed_.y) < kRestSpeed;
  place(at);
  // A handler may have stopped the content or started a glide, which stop() must not end.
  if (motion_ != Motion::Coasting || (!isSlow && !isHeld)) return;
  stop();
  if (!springBack()) emit(ScrollEvent::Stopped);
}

// Returns false, without any event, when the content lies within its ends. After true, the callers
// leave out Stopped.
bool ScrollView::springBack() {
  Point at = inner_->position();
  Point inside = within(at);
  if (at == inside) return false;
  {
    const HeardPull pull;
    // A y below the lowest valid one means that the content was pulled down, away from the view's
    // top. Past a corner, two events are sent.
    if (at.y < inside.y) emit(ScrollEvent::BounceTop);
    if (at.y > inside.y) emit(ScrollEvent::BounceBottom);
    if (at.x > inside.x) emit(ScrollEvent::BounceLeft);
    if (at.x < inside.x) emit(ScrollEvent::BounceRight);
  }
  // A handler may have added more content, or moved it.
  inside = within(inner_->position());
  // A movement started by a handler takes precedence over the spring back.
  if (motion_ == Motion::None && !(inner_->position() == inside))
    glide(inside, kSpringBackTime, true);
  return true;
}

// ---- drags

bool ScrollView::canMove() const {
  if (direction_ == Direction::None) return false;
  bool overflows = (direction_ != Direction::Horizontal && inner_->height() > height()) ||
                   (direction_ != Direction::Vertical && inner_->width() > width());
  if (overflows) return true;
  if (!bounces_) return false;
  // A view with nothing to scroll leaves the drag to a scroll view around it.
  for (Node* n = parent(); n; n = n->parent())
    if (n->dragArea() && n->isTouchEnabled()) return false;
  return true;
}

bool ScrollView::takesDrag(const Touch& touch) {
  if (isDragged_ || !canMove()) return false;
  double across = std::abs(touch.at.x - touch.begin.x), up = std::abs(touch.at.y - touch.begin.y);
  // A vertical view refuses a drag of 30 across and 10 up. An exact diagonal is accepted in either
  // direction.
  if (direction_ == Direction::Vertical && across > up) return false;
  if (direction_ == Direction::Horizontal && up > across) return false;
  stop();
  finger_ = touch.id;  // not an earlier finger, which may only be holding the phone
  isDragged_ = true;
  steps_.clear();
  return true;
}

void ScrollView::pressed(const Touch& touch) {
  if (finger_ != -1) return;
  finger_ = touch.id;
  // A touch catches coasting content, but a glide goes on until a drag is taken.
  if (motion_ == Motion::Coasting) stop();
}

void ScrollView::dragged(const Touch& touch) {
  Point way = toNode(touch.at) - toNode(touch.previous);
  if (direction_ == Direction::Vertical) way.x = 0;
  if (direction_ == Direction::Horizontal) way.y = 0;
  // Recorded before the pull is reduced, so the release speed is that of the finger, not of the
  // content.
  steps_.push_back({touchTime(), way});
  Point at = inner_->position();
  Point inside = within(at);
  // Each axis is checked by itself. Past an end, a drag of 20 points moves the content by 10.
  if (at.x != inside.x) way.x *= kPullShare;
  if (at.y != inside.y) way.y *= kPullShare;
  at = at + way;
  place(bounces_ ? at : within(at));
}

bool ScrollView::turned(Point, double notches) {
  if (!canMove() || isDragged_) return false;
  // Counts from the target of a running glide, so quick notches add up: two of them lead 160
  // points on, not 80 from wherever the content happens to be.
  const Point before = motion_ == Motion::Gliding ? to_ : inner_->position();
  const double topToBottom = height() - inner_->height();
  const Point to = turnedFrom({-before.x, before.y - topToBottom}, notches);
  const Point end = within({-to.x, to.y + topToBottom});
  // Already at the end, or on the way there: the turn isn't used.
  if (end == before) return false;
  glide(end, kWheelTime, true);
  return true;
}

Point ScrollView::turnedFrom(Point offset, double notches) {
  // Negative notches lead towards the bottom or the right: -1 adds 80 to the offset.
  const double way = -notches * kNotch;
  return isHorizontal() ? Point{offset.x + way, offset.y} : Point{offset.x, offset.y + way};
}

Point ScrollView::releaseSpeed() const {
  double now = touchTime();
  Point way;
  double first = now;
  for (const Step& s : steps_) {
    // Older steps don't count, so a finger that rests before it lifts gives no speed. Steps of 40
    // points in all, the first 0.08 seconds ago, give 500 points a second.
    if (now - s.time > kSpeedWindow) continue;
    way = way + s.way;
    first = std::min(first, s.time);
  }
  // Steps that all come at the same moment give no speed.
  return now > first ? way * (1 / std::max(now - first, kLeastTime)) : Point{};
}

void ScrollView::released(const Touch& touch, bool wasDragged) {
  // Other fingers don't end the drag.
  if (finger_ != touch.id) return;
  finger_ = -1;
  isDragged_ = false;
  if (wasDragged) {
    letGo();
  } else if (motion_ == Motion::None && !springBack()) {
    // The touch may have stopped coasting content between two items, so a list gets the chance to
    // snap.
    Point rest = restingPlace(offset(), {});
    if (!(rest == offset())) scrollToOffset(rest, kSpringBackTime);
  }
}

void ScrollView::letGo() {
  speed_ = releaseSpeed();
  // Speed times inertia is the whole way that coast() would cover: 600 points a second and 0.5
  // seconds give 300 points.
  Point ahead = speed_ * inertia_;
  Point end = offset() + Point{-ahead.x, ahead.y};
  Point rest = restingPlace(end, speed_);
  // An unchanged place means that nothing snaps, and the content may coast. Otherwise it glides
  // straight to the place chosen.
  if (!(rest == end)) {
    scrollToOffset(rest, kSpringBackTime);
  } else if (std::hypot(speed_.x, speed_.y) >= kRestSpeed && inertia_ > 0) {
    begin(Motion::Coasting);
  }
  emit(ScrollEvent::Ended);
  if (motion_ == Motion::None && !isDragged_ && !springBack()) emit(ScrollEvent::Stopped);
}

// ---- events

void ScrollView::watch(Object* owner, Fn<void(ScrollEvent)> watcher) {
  // An owner has one watcher at most; a new one replaces it. This also clears out watchers whose
  // owners are gone.
  unwatch(owner);
  watchers_.push_back({owner, std::move(watcher)});
}

void ScrollView::unwatch(const Object* owner) {
  std::erase_if(watchers_, [&](const Watcher& w) { return !w.owner || w.owner == owner; });
}

void ScrollView::emit(ScrollEvent event) {
  // A handler may drop the last reference to the view, which must live until the loop and the
  // handler are done.
  Ref<Node> alive(this);
  scrolled(event);
  // Watchers may be added or removed during the calls, which would invalidate a loop over the
  // member itself.
  std::vector<Watcher> watchers = watchers_;
  for (const Watcher& w : watchers)
    if (w.owner) w.call(event);
  handler_(event);
}

LAYOUT_KIND(ScrollView, "scrollview scroll", [](LayoutLine& line) {
  Ref<ScrollView> view = make<ScrollView>();
  readScrollView(line, *view);
  return view;
});

void readScrollView(LayoutLine& line, ScrollView& view) {
  Size size = line.takeSize();
  // Comes before the inner size, which is raised to at least the view's.
  view.setSize(size);
  int direction = line.choice("direction", {"vertical", "horizontal", "both"});
  // The choices leave out None, the enum's first value, so "vertical" at 0 becomes 1.
  view.setDirection(ScrollView::Direction(direction + 1));
  Point inner = line.point("inner");
  if (inner.x > 0 || inner.y > 0) view.setInnerSize({inner.x, inner.y});
  view.setBounces(line.isOn("bounce", true));
  view.setClipping(line.isOn("clip", true));
  readBackground(line, view);
}
