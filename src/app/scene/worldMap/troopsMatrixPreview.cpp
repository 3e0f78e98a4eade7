/*
 * Animates a preview of marching troops along a straight line. initData and setMoveTimeData supply
 * the way and the timetable, then beginMove starts a timer that advances `time_`. Both the drawing
 * and the light take their position from share(), so they stay together.
 */
#include "app/scene/worldMap/troopsMatrixPreview.h"

#include <algorithm>
#include <cmath>

#include "app/scene/worldMap/mapDress.h"

namespace {

constexpr double kEffectSize = 2.4;
constexpr double kFileStep = 44;  // from one group to the next behind it, in points

}  // namespace

void troopsMatrixPreview::initData(Point begin, Point end, const Table& marches) {
  begin_ = begin;
  end_ = end;
  groups_ = 0;
  // One group for each entry in the army lists: marches with 2 and 3 entries give 5.
  for (const Value& march : marches.values()) groups_ += march["armyList"].table().size();
}

void troopsMatrixPreview::setMoveTimeData(const Table& data) {
  spans_ = data["moveTimeSpan"].table();
  time_ = data["currentMoveTime"].num();
}

void troopsMatrixPreview::beginMove(double delay) {
  cancel(timer_);
  // `timer_` holds first the delay and then the repeating timer, so one cancel stops whichever is
  // running.
  timer_ = after(delay, [this] { timer_ = every(0, [this](double seconds) { move(seconds); }); });
}

void troopsMatrixPreview::move(double seconds) {
  time_ += seconds;
  if (effect_) effect_->setPosition(head());
  if (share() < 1) return;
  cancel(timer_);
  if (line_) line_->setVisible(false);
}

// How much of the way the troops have covered, from 0 to 1. Their speed is constant within each of
// `spans_`.
double troopsMatrixPreview::share() const {
  double time = 0, done = 0;
  for (const Value& span : spans_.values()) {
    const double end = span["time"].num(), percent = span["distancePrecent"].num();
    // With spans ending at 2 seconds and 50 percent, then 6 seconds and 100 percent, second 4
    // gives (50 + 50 * 2 / 4) / 100 = 0.75. The end times must rise from span to span.
    if (time_ < end) return (done + (percent - done) * (time_ - time) / (end - time)) / 100;
    time = end;
    done = percent;
  }
  // Past the last span its percentage holds; without spans the share stays 0 and move never stops
  // the timer.
  return done / 100;
}

void troopsMatrixPreview::marchEffect(int kind, bool isShown, double scale) {
  if (effect_) effect_->removeFromParent();
  effect_ = nullptr;
  const mapPictures::Picture* light = mapDress::march(kind);
  if (!light || !isShown) return;
  effect_ = add(make<Sprite>(), -1);
  effect_->setFrame(light->frame);
  effect_->setScale(scale * kEffectSize);
  effect_->setPosition(head());
}

void troopsMatrixPreview::draw(Canvas& canvas) {
  const Point way = end_ - begin_;
  const double length = std::hypot(way.x, way.y);
  // The step between groups is divided by the length below.
  if (length == 0) return;
  const Point first = head();
  vertices_.clear();
  // Groups farther up the screen are drawn first.
  for (int i = 0; i < groups_; ++i) {
    const int place = way.y > 0 ? i : groups_ - 1 - i;
    addTroop(first - way * (place * kFileStep / length), way, scheduler().time() + place * 0.1, 1,
             vertices_);
  }
  canvas.quads(mapPictures::texture(), vertices_.data(), int(vertices_.size()));
}
