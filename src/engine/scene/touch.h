// Touches as widgets hear them, and who hears which. A touch that moved no more than
// TOUCH_MOVED_ERROR_VALUE points is a tap; one that went further stays a drag when it comes back.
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
  bool isTaken = false;    // a scroll view around the node moves with it: it will be canceled
  Node* node = nullptr;    // who hears this
  bool isTap() const { return !isDragged; }
};

// A part of a node that moves with the drags that begin on it or on anything inside it.
class DragArea {
 public:
  virtual ~DragArea() = default;
  // Whether the area wants the drag. The innermost that does gets it, and cancels touches inside.
  virtual bool takesDrag(const Touch& touch) = 0;
  virtual void pressed(const Touch& touch) {}
  virtual void dragged(const Touch& touch) {}
  virtual void released(const Touch& touch, bool wasDragged) {}
  // The wheel of a mouse that points at `at`, in world points; notches away from the player count
  // up. Whether that moved something.
  virtual bool turned(Point at, double notches) { return false; }
};

// Carries each touch from its begin to its end. A touch goes to the topmost node under it that
// takes touches, and to those below until one of them swallows; that may change while it lasts. One
// finger holds a node: it hears no other until that has been lifted.
// A widget smaller than a finger also gets the touches beside it that would reach no other.
class TouchDispatcher {
 public:
  static TouchDispatcher& get();

  // What the window and the tests tell, in world points.
  void began(int id, Point at);
  void moved(int id, Point at);
  void ended(int id, Point at);
  void canceled(int id);
  void cancelAll();
  // Goes to the innermost part under the mouse that it moves, and never through what swallows
  // touches.
  void turnWheel(Point at, double notches);
  bool isTouching() const { return !touches_.empty(); }
  // Whether somebody hears right now that a finger was lifted: what he does the player has wanted.
  bool isLifting() const { return isLifting_; }
  // The nodes that hear a touch which is under way, the topmost first.
  std::vector<Node*> hearers(int id) const;

  // A listener that hears every touch. Its answer to Began says whether it goes on to hear that
  // touch, and takes it from all that come after when it swallows. Below 0 it runs before all
  // nodes, the lowest first; the others run after them.
  int listen(int priority, Fn<bool(const Touch&)> listener, bool swallows = false);
  // The same in the place of a node in the drawing order, while the node is on stage.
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
  // Who hears a touch: a node, or a listener.
  struct Target {
    Weak<Node> node;
    int listener = 0;
  };
  struct Running : Object {
    Touch touch;
    Point shift;  // from the finger to the small widget that it meant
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
  // All that stands under a point of the stage, the topmost first.
  void collect(Point at, std::vector<Candidate>& found);
  static Point wayToSmallWidget(Point at, const std::vector<Candidate>& under);
  bool offer(Running& touch, const Candidate& candidate);
  bool isHeldByAnother(const Running& touch, const Node& node) const;
  void go(const Ref<Running>& touch, TouchPhase phase, Point at);
  void drag(Running& touch);
  void release(Running& touch);
  static bool isUnder(const Node& node, Point at);
  static bool isTakenFrom(const Running& touch, const Node& node);
  // Gives the touch to one target; false when that is gone.
  bool deliver(Running& touch, const Target& target, TouchPhase phase);

  std::vector<Ref<Running>> touches_;
  std::vector<Listener> listeners_;  // by priority
  int lastListener_ = 0;
  bool isLifting_ = false;
};

// Runs the handlers of a node as a touch does: its guide's first, then the latest.
void callTouchHandlers(Node& node, const Touch& touch);
