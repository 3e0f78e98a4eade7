#include "app/common/widgets/filmTab.h"

#include <algorithm>
#include <cmath>

#include "app/common/tabMachine/g_t.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kFramesASecond = 30;
constexpr int kAfterLastEvent = 30;  // frames that a stand-in lasts after its last event
constexpr double kScreenWidth = 640;

}  // namespace

Tab film::steps() {
  static const Tab tab{{"s1", &film::s1}, {"update", &film::update}, {"event", g_t::empty_event}};
  return tab;
}

void film::tell(const char* name, const Value& about) {
  Table message{{"name", name}};
  if (!about.isNothing()) message.push(about);
  upwardNotify(message);
}

void film::s1() {
  if (g_filmStandIn.empty()) {
    tell("completeCallback");
    return thenStop();
  }
  sprite_ = make<Sprite>(g_filmStandIn);
  for (const Value& event : data_["frameEventInfo"].table().values())
    length_ = std::max(length_, event["frame"].integer() + kAfterLastEvent);
  // A given `playFrame` replaces the length derived from the events. Without one, a last event at
  // frame 45 gives 45 + 30 = 75 frames.
  length_ = data_["playFrame"].integer(length_);
  if (Ref<Node> parent = data_["parent"].object<Node>()) parent->addChild(sprite_);
  const Value at = data_["pos"].isNothing() ? data_["position"] : data_["pos"];
  if (at.isTable()) sprite_->setPosition(at["x"].num(), at["y"].num());
  if (const Value size = data_["size"]; size["width"].num() > 0 && size["height"].num() > 0)
    sprite_->setScale(std::max(kScreenWidth / size["width"].num(),
                               Stage::get().display().height / size["height"].num()));
  data_["prepare"].call();
  tell("startCallBack");
}

void film::update(double seconds) {
  if (isPaused_ || !sprite_) return;
  const double before = frame_;
  frame_ += seconds * kFramesASecond * speed_;
  for (const Value& event : data_["frameEventInfo"].table().values()) {
    const double at = event["frame"].num();
    // Only events in the range after `before` up to `frame_` are due, so consecutive updates don't
    // report one twice.
    if (at <= before || at > frame_) continue;
    tell("frameEventCallback", event);
    // The listener may end or pause the film.
    if (isStopped()) return;
    if (isPaused_) {
      // Steps back to the event, so that time beyond it is not lost to the pause.
      frame_ = at;
      return;
    }
  }
  if (frame_ < length_) return;
  if (data_["isLoop"].isTrue()) {
    frame_ = 0;
    return;
  }
  if (data_["isAutoRemove"].isTrue()) sprite_->removeFromParent();
  tell("completeCallback");
  // The listener may already have stopped the film on hearing that it is complete.
  if (!isStopped()) stop();
}

void film::setSpeed(double speed) {
  // For example, 1.57 becomes 15 tenths, so 1.5. Below one tenth the film pauses and keeps its
  // former speed for `play`.
  const double tenths = std::floor(speed * 10);
  isPaused_ = tenths <= 0;
  if (tenths > 0) speed_ = tenths / 10;
}

Tab tabPlayVideo(const Table& data) { return tabOfWith<film>(data); }
