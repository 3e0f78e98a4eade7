// Touches on plain nodes: hit tests, listeners, and clicks that repeat while the finger is held.
// Points are in world space.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/node.h"
#include "engine/scene/touch.h"

namespace util {

// ---- hit tests

bool hitTest(const Node* n, Point pos);
bool isPointInRect(const Rect& rect, Point p);
bool isPointInRect(const Rect& rect, double x, double y);
bool rectContainsPoint(const Rect& rect, Point p);
// Whether a world point, converted to the node's space, lies within the node's scaled size.
bool isPointInNode(const Node& node, Point p);
bool isPointInNode(const Node& node, double x, double y);
bool quadContainsPointGL(Point left, Point top, Point right, Point bottom, Point point);

// ---- listeners: a node can have only one

using TouchFunc = Fn<void(Node& node, TouchPhase phase, Point location)>;
// Listens before all nodes (`priority` below 0) or after them. A touch that ends outside the node
// is reported as cancelled.
void addTouchByPriority(Node* node, const TouchFunc& func, bool swallow = false, int priority = 0);
// Listens at the node's place in the drawing order. A touch must also begin inside `clip`, if one
// is given.
void addTouch(Node* node, const TouchFunc& func, bool swallow = false, const Node* clip = nullptr);
void delTouch(Node* node);

// ---- a node as a button

struct NodeTouchEvent {
  std::string_view name;  // "began", "moved", "ended", "cancelled"
  double x = 0, y = 0, prevX = 0, prevY = 0;
  std::vector<Touch> points = {};  // all fingers on the node; empty without `isMultiTouches`
};

struct NodeTouchParams {
  std::string sound = {};  // played before each click
  bool swallows = true;
  bool isMultiTouches = false;
  Fn<void(const NodeTouchEvent&)> onTouch = {};       // receives every event first
  Fn<bool(const NodeTouchEvent&)> onTouchBegan = {};  // whether the node takes the touch
  Fn<void(const NodeTouchEvent&)> onTouchMoved = {};
  Fn<void(const NodeTouchEvent&)> onTouchEnded = {};
  Fn<void(const NodeTouchEvent&)> onTouchCancelled = {};
  Fn<void(Node& node, double x, double y)> clickListener = {};
  double moveDistance = 10;         // a touch that moves further isn't a click
  const Node* container = nullptr;  // a touch must begin in this node's box
  bool clickInner = false;          // any release inside the node is a click
  double interval = 0;  // seconds between repeated clicks while the finger is held; 0 for none
  double intervalDelay = 0.5;  // seconds until the repeated clicks start
};

// The state of the current touch on a node with `bindNodeTouchEvent`.
class NodeTouchStatus : public Object {
 public:
  double getBeganX() const { return began_.x; }
  void setBeganX(double x) { began_.x = x; }
  double getBeganY() const { return began_.y; }
  void setBeganY(double y) { began_.y = y; }
  bool isMoved() const { return isMoved_; }
  void setIsMoved(bool ismoved) { isMoved_ = ismoved; }
  void resetTouchStatus();

 private:
  Point began_;
  bool isMoved_ = false;
};

// Makes the node handle touches, for as long as it exists.
Ref<NodeTouchStatus> bindNodeTouchEvent(Node* node, const NodeTouchParams& params);

}  // namespace util

bool VornDIsTouchPointIsInPanel(const Touch& touch, const Node& panel);
