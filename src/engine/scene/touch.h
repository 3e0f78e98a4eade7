// Touches, and which widgets hear them. A touch that has moved no more than TOUCH_MOVED_ERROR_VALUE
// points is a tap; one that went further remains a drag even if it returns.
#pragma once

#include <vector>

#include "engine/base/fn.h"
#include "engine/base/geometry.h"
#include "engine/base/object.h"

class Node;

enum class TouchPhase { Began, Moved, Ended, Canceled };

inline constexpr double TOUCH_MOVED_ERROR_VALUE = 8;

struct Touch {
  TouchPhase phase = TouchPhase::Began;
  int id = 0;
  Point begin;  // all in world points
  Point previous;
  Point at;
  bool isDragged = false;  // went too far for a tap, now or before
  // A scroll view around the node has taken the touch, which will end as Canceled.
  bool isTaken = false;
  Node* node = nullptr;  // the node that receives this touch
  bool isTap() const { return !isDragged; }
};

// Lets a node, such as a scroll view, move with drags that begin on it or on anything inside it.
class DragArea {
 public:
  virtual ~DragArea() = default;
  // Whether the area wants the drag. The innermost area that returns true gets the drag, and the
  // touches of the nodes inside it are cancelled.
  virtual bool takesDrag(const Touch& touch) = 0;
  virtual void pressed(const Touch& touch) {}
  virtual void dragged(const Touch& touch) {}
  virtual void released(const Touch& touch, bool wasDragged) {}
  // Called when the mouse wheel is turned while pointing at `at`, in world points; notches away
  // from the player are positive. Returns whether anything moved.
  virtual bool turned(Point at, double notches) { return false; }
};

// Delivers each touch from beginning to end. A touch goes to the topmost node under it that takes
// touches, and on to those below until one of them swallows it. A node may also begin to swallow
// while the touch lasts. A node that hears one finger hears no other until the first has been
// lifted. A widget smaller than a finger also gets the touches beside it that would reach no other
// widget.
class TouchDispatcher {
 public:
  static TouchDispatcher& get();

  // Called by the window and by tests, with world points.
  void began(int id, Point at);
  void moved(int id, Point at);
  void ended(int id, Point at);
  void canceled(int id);
  void cancelAll();
  // Moves the innermost drag area under the mouse that can still move, but none behind a node that
  // swallows touches.
  void turnWheel(Point at, double notches);
  bool isTouching() const { return !touches_.empty(); }
  // Whether handlers are being called right now because a finger was lifted: what they do is what
  // the player wanted.
  bool isLifting() const { return isLifting_; }
  // The nodes that hear a touch which is under way, the topmost first.
  std::vector<Node*> hearers(int id) const;

  // Adds a listener that hears every touch. If it returns true for `Began`, it hears the rest of
  // that touch and, when it swallows, keeps the touch from all listeners and nodes after it.
  // Listeners with a priority below 0 run before all nodes, the lowest first; the others run after
  // the nodes.
  int listen(int priority, Fn<bool(const Touch&)> listener, bool swallows = false);
  // Like the above, but called in the node's place in the drawing order, while the node is on
  // stage.
  int listen(Node& node, Fn<bool(const Touch&)> listener, bool swallows = false);
  void stopListening(int listener);

 private:
  struct Listener {
    int id = 0;
    int priority = 0;
    bool swallows = false;
    bool isOfNode = false;
    Weak<Node> node;
    Fn<bool(const Touch&)> call;
  };
  // A node or a listener that hears a touch.
  struct Target {
    Weak<Node> node;
    int listener = 0;
  };
  struct Running : Object {
    Touch touch;
    Point shift;  // from the finger to the small widget that the player aimed at
    std::vector<Target> targets;
    std::vector<Weak<Node>> areas;  // the innermost first
    Weak<Node> dragged;
  };
  struct Candidate {
    Ref<Node> node;
    int listener;
    double globalZ;
  };

  Running* find(int id) const;
  Listener* listener(int id);
  void collect(Node& node, Point at, double globalZ, std::vector<Candidate>& found);
  // Appends everything under a point of the stage, the topmost first.
  void collect(Point at, std::vector<Candidate>& found);
  static Point wayToSmallWidget(Point at, const std::vector<Candidate>& under);
  bool offer(Running& touch, const Candidate& candidate);
  bool isHeldByAnother(const Running& touch, const Node& node) const;
  void go(const Ref<Running>& touch, TouchPhase phase, Point at);
  void drag(Running& touch);
  void release(Running& touch);
  static bool isUnder(const Node& node, Point at);
  static bool isTakenFrom(const Running& touch, const Node& node);
  // Delivers the touch to one target; returns false when the target is gone.
  bool deliver(Running& touch, const Target& target, TouchPhase phase);

  std::vector<Ref<Running>> touches_;
  std::vector<Listener> listeners_;  // in the order of their priorities
  int lastListener_ = 0;
  bool isLifting_ = false;
};

// Calls the handlers of a node as a touch does: first the one set by a guide, then its own.
void callTouchHandlers(Node& node, const Touch& touch);
