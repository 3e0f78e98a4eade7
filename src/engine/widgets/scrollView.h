// A window onto a larger inner container, which is moved by drags, coasts after them, and springs
// back at its ends. Children that are added go into the inner container.
#pragma once

#include <vector>

#include "engine/scene/touch.h"
#include "engine/widgets/panel.h"

enum class ScrollEvent {
  Scrolling,  // the content moved: by a drag, by inertia, by code
  BounceTop,  // the content has come to rest past its top and now springs back
  BounceBottom,
  BounceLeft,
  BounceRight,
  Ended,    // a drag has ended; inertia may still move the content
  Stopped,  // the content rests again
};

class ScrollView : public Panel, public DragArea {
 public:
  enum class Direction { None, Vertical, Horizontal, Both };

  ScrollView() : ScrollView(make<Node>()) {}
  const char* kind() const override { return "ScrollView"; }
  Node& holder() override { return *inner_; }
  Node& inner() const { return *inner_; }

  virtual void setDirection(Direction direction) { direction_ = direction; }
  Direction direction() const { return direction_; }
  // Whether the content can be pulled past its ends.
  void setBounces(bool bounces) { bounces_ = bounces; }
  bool bounces() const { return bounces_; }
  // The content coasts as far as its speed at the release would carry it in this time.
  void setInertia(double seconds) { inertia_ = seconds; }

  using Node::setSize;
  void setSize(Size size) override;
  // The inner container is at least as large as the view. What is visible at the upper left stays
  // in place.
  void setInnerSize(Size size);
  Size innerSize() const { return inner_->size(); }
  // The inner container's place. Its y is held between view height - inner height (the top) and 0.
  void setInnerPosition(Point position);
  Point innerPosition() const { return inner_->position(); }
  // How far the content is scrolled from its upper left.
  Point offset() const;
  void setOffset(Point offset);

  void jumpToTop();
  void jumpToBottom();
  void jumpToLeft();
  void jumpToRight();
  // 0 is the top or the left end.
  void jumpToPercent(double percent);
  double percent() const;
  void scrollToOffset(Point offset, double seconds, bool slowsDown = true);
  void scrollToPercent(double percent, double seconds, bool slowsDown = true);
  void scrollToTop(double seconds, bool slowsDown = true) {
    scrollToPercent(0, seconds, slowsDown);
  }
  void scrollToBottom(double seconds, bool slowsDown = true) {
    scrollToPercent(100, seconds, slowsDown);
  }
  // Stops coasting and any movement started by code.
  void stop();

  bool isDragged() const { return isDragged_; }
  // Whether the content moves without a finger.
  bool isScrolling() const { return motion_ != Motion::None; }
  bool showsNode(const Node& node) const;

  // The screen's handler of scroll events; replaces the former one.
  void onScroll(Fn<void(ScrollEvent)> handler) { handler_ = std::move(handler); }
  // Also reports each event to `watcher`, before the screen's handler, while `owner` lives.
  void watch(Object* owner, Fn<void(ScrollEvent)> watcher);
  void unwatch(const Object* owner);

  DragArea* dragArea() override { return this; }
  bool takesDrag(const Touch& touch) override;
  void pressed(const Touch& touch) override;
  void dragged(const Touch& touch) override;
  void released(const Touch& touch, bool wasDragged) override;
  bool turned(Point at, double notches) override;

 protected:
  explicit ScrollView(const Ref<Node>& inner);
  Ref<Node> blank() const override { return make<ScrollView>(); }
  void copyFrom(const Node& other) override;
  void onExit() override;
  bool isHorizontal() const { return direction_ == Direction::Horizontal; }
  // Returns where a movement that would end at `offset` comes to rest. Lists override this to snap
  // to their items.
  virtual Point restingPlace(Point offset, Point speed) { return offset; }
  // Returns where the mouse wheel moves content that is at `offset` or on its way there.
  virtual Point turnedFrom(Point offset, double notches);
  virtual void scrolled(ScrollEvent event) {}

 private:
  enum class Motion { None, Coasting, Gliding };
  struct Watcher {
    Weak<Object> owner;
    Fn<void(ScrollEvent)> call;
  };
  struct Step {
    double time;
    Point way;
  };

  bool canMove() const;
  Point within(Point position) const;  // the nearest place within the ends
  void place(Point position);
  void keepOffset(Point offset);
  void emit(ScrollEvent event);
  void begin(Motion motion);
  void glide(Point to, double seconds, bool slowsDown);
  bool springBack();
  void move(double seconds);
  void coast(double seconds);
  void letGo();
  Point releaseSpeed() const;

  Ref<Node> inner_;
  Direction direction_ = Direction::Vertical;
  Motion motion_ = Motion::None;
  bool bounces_ = true;
  bool isDragged_ = false;
  bool slowsDown_ = true;
  double inertia_ = 0.5;
  int finger_ = -1;
  TimerId timer_ = 0;
  Point speed_;
  Point from_, to_;
  double time_ = 0, duration_ = 0;
  std::vector<Step> steps_;  // the steps of the last drag
  std::vector<Watcher> watchers_;
  Fn<void(ScrollEvent)> handler_;
};

class LayoutLine;
// Reads what all scroll views have in common from a line of a layout.
void readScrollView(LayoutLine& line, ScrollView& view);
