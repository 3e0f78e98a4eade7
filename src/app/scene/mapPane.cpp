#include "app/scene/mapPane.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/touchTime.h"

namespace {

constexpr double kGlideTime = 0.32;  // seconds in which a released map slows down
constexpr double kRestSpeed = 12;    // points per second; a slower map stops
// The last part of a drag, in seconds, from which its speed is taken.
constexpr double kSpeedWindow = 0.1;
// Avoids huge speeds when two steps are reported at almost the same time.
constexpr double kLeastTime = 0.016;
constexpr double kWheelZoom = 1.15;  // per notch of the mouse wheel

double distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }

// The nearest position at which the area covers the whole window, or the centred one if the area is
// too small.
double covering(double at, double window, double low, double high) {
  if (high - low <= window) return (window - low - high) / 2;
  return std::clamp(at, window - high, -low);
}

}  // namespace

mapPane::mapPane() : map_(make<Node>("map")) {
  addChild(map_, 0);
  setTouchEnabled(true);
}

void mapPane::setZoomRange(double least, double most) {
  leastZoom_ = least;
  mostZoom_ = most;
}

Rect mapPane::seen() const {
  Point corner = toMap({0, 0});
  return {corner.x, corner.y, width() / mapZoom(), height() / mapZoom()};
}

void mapPane::place(Point position, double zoom, double below) {
  below_ = below;
  zoom = std::clamp(zoom, leastZoom_, mostZoom_);
  position.x = covering(position.x, width(), area_.x * zoom, area_.right() * zoom);
  position.y = covering(position.y, height(), area_.y * zoom - below, area_.top() * zoom);
  if (position == map_->position() && zoom == mapZoom()) return;
  map_->setPosition(position);
  map_->setScale(zoom);
  moved_();
}

void mapPane::zoomAbout(double zoom, Point at) {
  stop();
  show(toMap(at), at, zoom);
}

void mapPane::show(Point inMap, Point at, double zoom, double below) {
  stop();
  zoom = std::clamp(zoom > 0 ? zoom : mapZoom(), leastZoom_, mostZoom_);
  place(at - inMap * zoom, zoom, below);
}

void mapPane::flyTo(Point inMap, Point at, double zoom, double seconds, Fn<void()> arrived,
                    double below) {
  if (seconds <= 0 || !isOnStage()) {
    show(inMap, at, zoom, below);
    return arrived();
  }
  stop();
  flight_ = {.place = inMap,
             .from = fromMap(inMap),
             .to = at,
             .zoomFrom = mapZoom(),
             .zoomTo = zoom > 0 ? zoom : mapZoom(),
             .duration = seconds,
             .arrived = std::move(arrived),
             .belowFrom = below_,
             .belowTo = below};
  begin(Motion::Flying);
}

void mapPane::begin(Motion motion) {
  motion_ = motion;
  if (!timer_) timer_ = every(0, [this](double seconds) { move(seconds); });
}

void mapPane::stop() {
  motion_ = Motion::None;
  flight_.arrived = {};
  cancel(std::exchange(timer_, 0));
}

void mapPane::onExit() {
  stop();
  fingers_ = {};
}

void mapPane::move(double seconds) {
  if (motion_ == Motion::Flying) return fly(seconds);
  glide(seconds);
}

void mapPane::glide(double seconds) {
  Point before = map_->position();
  Point speed = speed_ * std::exp(-seconds / kGlideTime);
  place(before + (speed_ - speed) * kGlideTime, mapZoom());
  speed_ = speed;
  if (distance(speed_, {}) < kRestSpeed || before == map_->position()) stop();
}

void mapPane::fly(double seconds) {
  Flight& f = flight_;
  f.time += seconds;
  double share = std::min(f.time / f.duration, 1.0);
  double eased = share < 0.5 ? 4 * share * share * share : 1 - std::pow(2 - 2 * share, 3) / 2;
  double zoom = f.zoomFrom * std::pow(f.zoomTo / f.zoomFrom, eased);
  Point at = f.from + (f.to - f.from) * eased;
  place(at - f.place * std::clamp(zoom, leastZoom_, mostZoom_), zoom,
        f.belowFrom + (f.belowTo - f.belowFrom) * eased);
  if (share < 1) return;
  Fn<void()> arrived = std::move(f.arrived);
  stop();
  arrived();
}

// ---- fingers

mapPane::Finger* mapPane::finger(int id) {
  for (Finger& f : fingers_)
    if (f.id == id) return &f;
  return nullptr;
}

void mapPane::pressed(const Touch& touch) {
  if (motion_ == Motion::Gliding) stop();
  if (Finger* free = finger(-1)) *free = {touch.id, toNode(touch.at)};
  steps_ = {};
}

bool mapPane::takesDrag(const Touch& touch) {
  if (!finger(touch.id)) return false;
  stop();
  return true;
}

void mapPane::dragged(const Touch& touch) {
  Finger* moving = finger(touch.id);
  if (!moving) return;
  Point to = toNode(touch.at);
  if (fingers_[0].id >= 0 && fingers_[1].id >= 0) {
    pinch(*moving, to);
  } else {
    Point way = to - moving->at;
    place(map_->position() + way, mapZoom());
    steps_[nextStep_] = {touchTime(), way};
    nextStep_ = (nextStep_ + 1) % int(steps_.size());
  }
  moving->at = to;
}

// Moves and zooms the map so that the places under both fingers stay under them.
void mapPane::pinch(const Finger& moving, Point to) {
  Point still = (&moving == &fingers_[0] ? fingers_[1] : fingers_[0]).at;
  double before = distance(moving.at, still), now = distance(to, still);
  if (before < 1 || now < 1) return;
  Point under = toMap((moving.at + still) * 0.5);
  double zoom = std::clamp(mapZoom() * now / before, leastZoom_, mostZoom_);
  place((to + still) * 0.5 - under * zoom, zoom);
}

bool mapPane::turned(Point at, double notches) {
  zoomAbout(mapZoom() * std::pow(kWheelZoom, notches), toNode(at));
  return true;
}

Point mapPane::releaseSpeed() const {
  double now = touchTime(), first = now;
  Point way;
  for (const Step& s : steps_) {
    if (s.time < 0 || now - s.time > kSpeedWindow) continue;
    way = way + s.way;
    first = std::min(first, s.time);
  }
  return now > first ? way * (1 / std::max(now - first, kLeastTime)) : Point{};
}

void mapPane::released(const Touch& touch, bool wasDragged) {
  Finger* lifted = finger(touch.id);
  if (!lifted) return;
  *lifted = {};
  bool isLast = fingers_[0].id < 0 && fingers_[1].id < 0;
  if (!wasDragged || !isLast) return;
  speed_ = releaseSpeed();
  if (distance(speed_, {}) >= kRestSpeed) begin(Motion::Gliding);
}
