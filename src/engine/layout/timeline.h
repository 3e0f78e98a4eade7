// Timelines of layouts: how the nodes of a tree move, turn, fade and change over the frames, sixty
// a second. A layout file holds its own under "timeline" (res/layouts/README.md).
//
//   Ref<Timeline> opening = playTimeline(node(), "treasureBox", {.isLooped = false});
//   opening->onEvent("reward", [this] { showReward(); });
//   opening->onLastFrame([this] { closePanel(); });
//
// A timeline runs as an action of its node and ends with it; a node may have several. Handlers are
// always called: in the next frame when the layout has no timeline, and at the last frame when the
// timeline lacks the expected event.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/action.h"

struct TimelineData;
struct TimelineKey;
struct TimelineTrack;
enum class LayoutSide;

struct TimelineRange {
  int from = 0;
  int to = -1;  // below 0: the last frame
  bool isLooped = true;
  int loopFrom = -1;  // where later rounds begin; below 0: at `from`
  double speed = 1;
};

class Timeline : public Motion {
 public:
  Timeline(Node& node, std::string_view layout);

  // Starts from the beginning, even after a stop.
  void play(const TimelineRange& range = {});
  // Shows that frame, or the last one when `frame` is beyond it, and stops there.
  void hold(int frame);
  void pause() { isPlaying_ = false; }
  void resume() { isPlaying_ = true; }
  // Ends the timeline; the nodes stay as they are.
  void stop();
  bool isPlaying() const { return isPlaying_; }
  double frame() const { return frame_; }
  int length() const;  // in frames
  void setSpeed(double speed) { range_.speed = speed; }

  // `handler` runs at the end of each round. It replaces the previous one.
  void onLastFrame(Fn<void()> handler) { lastFrameHandler_ = std::move(handler); }
  void onEvent(std::string_view name, Fn<void()> handler);
  // `handler` is called for every event, with the node of the event's track.
  void onEvents(Fn<void(const std::string& name, Node& node)> handler);
  void clearEvents();

  Ref<Motion> copy() const override;
  double duration() const override;  // in seconds, of one round
  double advance(ActionRun& run, double seconds) override;

 protected:
  ~Timeline() override;

 private:
  struct Event {
    std::string name;
    Fn<void()> handler;
  };
  struct Target {
    Weak<Node> node;
    LayoutSide side{};
    double width = 0;  // the parent's width, to mirror places in it
    const TimelineKey* step = nullptr;
  };
  int lastFrame() const;
  void findTargets();
  void show(double frame);
  void showTrack(const TimelineTrack& track, Target& target, Node& node, double frame);
  void showStep(const TimelineTrack& track, Target& target, Node& node, double frame);
  void endRound(int last);
  void tellEvents(double after, double upTo);
  void tellEvent(const std::string& name, Node& node);
  void tellMissingEvents();
  void start();

  Weak<Node> node_;
  Ref<TimelineData> data_;  // null when the layout has none
  std::vector<Target> targets_;
  std::vector<Event> events_;
  Fn<void(const std::string&, Node&)> anyEventHandler_;
  Fn<void()> lastFrameHandler_;
  TimelineRange range_;
  double frame_ = 0;
  double told_ = 0;  // events up to this frame have been reported
  int handle_ = 0;   // the handle of the running action
  // Grows with each `play`, `hold` and `stop`, so that `advance` notices when a handler has called
  // one of them.
  int round_ = 0;
  bool isPlaying_ = false;
  bool toldMissing_ = false;
};

// Plays a layout's timeline. `node` contains the nodes that the timeline names.
Ref<Timeline> playTimeline(Node& node, std::string_view layout, const TimelineRange& range = {});
bool hasTimeline(std::string_view layout);
