/*
 * Plays a layout's timeline on a tree of nodes, as a motion that an action of the root node
 * advances. `play` sets the range and resolves each track's node; from then on `advance` moves the
 * frame, shows the tracks, tells the events passed since the last step and closes the round at the
 * last frame. Handlers may call `play`, `hold` or `stop` in the middle of this, so each of these
 * changes `round_`, and the code that called a handler compares it before it goes on. Without
 * timeline data the length is 0 and the round normally ends at the first step.
 */
#include "engine/layout/timeline.h"

#include <algorithm>
#include <cmath>

#include "engine/base/error.h"
#include "engine/layout/layout.h"
#include "engine/layout/timelineData.h"
#include "engine/scene/node.h"

namespace {

constexpr double kFramesPerSecond = 60;
// Allows for rounding errors: sixty steps of 1/60 s must reach frame 60.
constexpr double kTolerance = 1e-4;

using Property = TimelineTrack::Property;

}  // namespace

Timeline::Timeline(Node& node, std::string_view layout)
    : node_(&node), data_(layoutTimeline(layout)) {}

Timeline::~Timeline() = default;

int Timeline::length() const { return data_ ? data_->length : 0; }

double Timeline::duration() const {
  // Frames 30 to 90 at speed 2 take 60 / 60 / 2 = 0.5 seconds.
  return (lastFrame() - range_.from) / kFramesPerSecond / range_.speed;
}

int Timeline::lastFrame() const { return range_.to < 0 ? length() : std::min(range_.to, length()); }

// Hands out this object itself, so that the action drives the timeline whose handlers and state
// the caller holds.
Ref<Motion> Timeline::copy() const { return Ref<Motion>(const_cast<Timeline*>(this)); }

// ---- control by the code that plays the timeline

void Timeline::play(const TimelineRange& range) {
  range_ = range;
  frame_ = range.from;
  // One frame before the start, so that an event on the first frame counts as not yet told.
  told_ = range.from - 1;
  isPlaying_ = true;
  toldMissing_ = false;
  ++round_;
  start();
}

// Tells no events and leaves a running action in place, so `resume` can go on from here.
void Timeline::hold(int frame) {
  ++round_;
  isPlaying_ = false;
  frame_ = std::min(frame, length());
  findTargets();
  show(frame_);
}

void Timeline::stop() {
  ++round_;
  isPlaying_ = false;
  if (node_) node_->stopAction(handle_);
}

void Timeline::start() {
  findTargets();
  // A second action would advance the same object twice per frame, so one that still runs is kept.
  if (node_ && !node_->isRunning(handle_)) handle_ = node_->run(Action(Ref<Motion>(this)));
}

void Timeline::onEvent(std::string_view name, Fn<void()> handler) {
  for (Event& e : events_) {
    if (e.name != name) continue;
    e.handler = std::move(handler);
    return;
  }
  events_.push_back({std::string(name), std::move(handler)});
}

void Timeline::onEvents(Fn<void(const std::string&, Node&)> handler) {
  anyEventHandler_ = std::move(handler);
}

void Timeline::clearEvents() {
  events_.clear();
  anyEventHandler_ = nullptr;
}

// ---- moving through the frames

double Timeline::advance(ActionRun& run, double seconds) {
  // A stopped timeline that nobody else refers to can't be resumed, so it ends.
  if (!isPlaying_) return refs() == 1 ? 0 : -1;
  int round = round_;
  auto isOver = [&] { return round != round_ || run.isEnded; };

  int last = lastFrame();
  frame_ += seconds * kFramesPerSecond * range_.speed;
  bool isAtEnd = frame_ + kTolerance >= last;
  // Shows exactly the last frame, while `frame_` keeps the overshoot for `endRound`.
  double now = isAtEnd ? last : frame_;
  show(now);
  tellEvents(told_, now);
  // If a handler restarted the timeline, `told_` already belongs to the new round and mustn't be
  // overwritten.
  if (isOver()) return -1;
  told_ = now;
  if (!isAtEnd) return -1;

  tellMissingEvents();
  if (isOver()) return -1;
  // Comes before the handler, so that a `play` or `stop` in the handler has the last word.
  endRound(last);
  guarded([this] { lastFrameHandler_(); });
  return -1;
}

void Timeline::endRound(int last) {
  // Without timeline data there is nothing to repeat.
  isPlaying_ = range_.isLooped && data_;
  if (!isPlaying_) {
    frame_ = last;
    return;
  }
  int begin = range_.loopFrom < 0 ? range_.from : range_.loopFrom;
  // With `last` 60, `begin` 30 and `frame_` 62, the next round starts at 30 + 2 = 32, and `told_`
  // 29 lets the events from 30 on be told. `fmod` covers steps longer than a round; the check of
  // `last > begin` keeps it from dividing by 0.
  double rest = std::max(0.0, frame_ - last);
  frame_ = begin + (last > begin ? std::fmod(rest, last - begin) : 0);
  told_ = begin - 1;
}

void Timeline::findTargets() {
  targets_.clear();
  if (!data_ || !node_) return;
  for (const TimelineTrack& track : data_->tracks) {
    Node* node = track.node.empty() ? node_.get() : node_->find(track.node);
    Target target;
    target.node = node;
    if (node && node != node_.get()) {
      target.side = layoutSide(*node, *node_.get());
      target.width = node->parent()->width();
    }
    // Added even when the node wasn't found, because targets and tracks share their index.
    targets_.push_back(target);
  }
}

void Timeline::show(double frame) {
  for (std::size_t i = 0; i < targets_.size(); ++i) {
    Node* node = targets_[i].node.get();
    if (node) showTrack(data_->tracks[i], targets_[i], *node, frame);
  }
}

void Timeline::showTrack(const TimelineTrack& track, Target& target, Node& node, double frame) {
  // Relies on the order of `Property`: `Visible` and those after it change in steps.
  if (track.property >= Property::Visible) return showStep(track, target, node, frame);
  bool isMirrored = target.side != LayoutSide::AsWritten;
  TimelineKey key = track.at(frame);
  switch (track.property) {
    case Property::Place:
      // In a parent 640 wide, x = 100 becomes 540.
      return node.setPosition(isMirrored ? target.width - key.x : key.x, key.y);
    case Property::Scale:
      // Flipped content is mirrored by a negative x scale, which a plain key would undo.
      return node.setScale(target.side == LayoutSide::Flipped ? -key.x : key.x, key.y);
    case Property::Rotation:
      return node.setRotation(isMirrored ? -key.x : key.x);
    case Property::Opacity:
      return node.setOpacity(key.x);
    case Property::Color:
      return node.setColor({std::uint8_t(key.x), std::uint8_t(key.y), std::uint8_t(key.z)});
    default:
      return;
  }
}

// Properties that can't be interpolated, such as visibility, change only at their keys.
void Timeline::showStep(const TimelineTrack& track, Target& target, Node& node, double frame) {
  const TimelineKey* key = &track.keyAt(frame);
  // Acts only when another key is reached, so between keys other code may change the node without
  // being overruled at every frame.
  if (std::exchange(target.step, key) == key) return;
  if (track.property == Property::Visible) node.setVisible(key->x != 0);
  if (track.property == Property::Frame) node.showFrame(key->text);
}

void Timeline::tellEvents(double after, double upTo) {
  if (!data_) return;
  Ref<TimelineData> data = data_;
  int round = round_;
  for (std::size_t i = 0; i < data->tracks.size(); ++i) {
    const TimelineTrack& track = data->tracks[i];
    if (track.property != Property::Event) continue;
    for (const TimelineKey& key : track.keys) {
      // Takes frames after `after` up to and including `upTo`. The tolerance on both ends keeps an
      // event from being told twice: with `after` 30, a key at 30 is skipped. Events go track by
      // track, so within one step a later frame of the first track precedes an earlier one of the
      // second.
      if (key.frame <= after + kTolerance || key.frame > upTo + kTolerance) continue;
      Node* node = i < targets_.size() ? targets_[i].node.get() : nullptr;
      tellEvent(key.text, node ? *node : *node_.get());
      if (round != round_ || !node_) return;
    }
  }
}

void Timeline::tellEvent(const std::string& name, Node& node) {
  // A copy, since the handler may change `events_` while it runs.
  Fn<void()> handler;
  for (const Event& e : events_)
    if (e.name == name) handler = e.handler;
  guarded([&] { handler(); });
  guarded([&] { anyEventHandler_(name, node); });
}

void Timeline::tellMissingEvents() {
  // Once per `play`, not in every round of a loop.
  if (std::exchange(toldMissing_, true)) return;
  int round = round_;
  // Walks a copy, because handlers may add or clear events.
  std::vector<Event> events = events_;
  for (const Event& e : events) {
    if (data_ && data_->hasEvent(e.name)) continue;
    guarded([&] { e.handler(); });
    if (round != round_ || !node_) return;
  }
}

Ref<Timeline> playTimeline(Node& node, std::string_view layout, const TimelineRange& range) {
  Ref<Timeline> timeline = make<Timeline>(node, layout);
  timeline->play(range);
  return timeline;
}

bool hasTimeline(std::string_view layout) { return layoutTimeline(layout).get() != nullptr; }
