/*
 * Turns the dispatcher's raw touches into reports and clicks for a node. `addTouch` and
 * `addTouchByPriority` wrap a callback in `reporting` and keep the listener's id in the node's
 * fields, so that a second call or the node's destruction ends the old listener.
 * `bindNodeTouchEvent` takes a separate path: its listener holds a `NodeTouch`, which lists the
 * fingers that are down, decides whether a release is a click, and repeats clicks through actions
 * on the node. Both paths hold the node weakly and lock it while a touch is handled.
 */
#include "app/common/nodes/utilTouch.h"

#include <cmath>

#include "app/common/services/sound.h"
#include "app/common/strings/logger.h"
#include "engine/scene/action.h"

namespace {

constexpr const char* kListener = "listener";

// A listener that tells `func` about touches that began on the node.
Fn<bool(const Touch&)> reporting(Node* node, const util::TouchFunc& func,
                                 const Fn<bool(Point)>& begins) {
  // The listener must not keep the node alive, so it holds it weakly. The lock then keeps the node
  // through `func`, which may remove it.
  return [kept = Weak<Node>(node), func, begins](const Touch& touch) {
    Ref<Node> node = kept.lock();
    if (!node) return false;
    bool isHit = util::hitTest(node.get(), touch.at);
    TouchPhase phase = touch.phase;
    if (phase == TouchPhase::Began && (!node->isVisible() || !isHit || !begins(touch.at))) {
      return false;
    }
    if (phase == TouchPhase::Ended || phase == TouchPhase::Canceled) {
      // A node that was hidden or taken off the stage during the touch gets Canceled too, even if
      // the finger lifts over it.
      const bool isThere = isHit && node->isOnStage() && node->isShown();
      phase = isThere ? TouchPhase::Ended : TouchPhase::Canceled;
    }
    func(*node, phase, touch.at);
    return true;
  };
}

// Ends a touch listener when the node that keeps this object is destroyed.
struct KeptListener : Object {
  explicit KeptListener(int id) : id(id) {}
  ~KeptListener() override { TouchDispatcher::get().stopListening(id); }
  const int id;
};

void keepListener(Node* node, int id) { node->fields().set(kListener, make<KeptListener>(id)); }

}  // namespace

// A null node counts as not hit. `addTouch` relies on this: once its `clip` node is destroyed, new
// touches are refused.
bool util::hitTest(const Node* n, Point pos) {
  return n && Rect{0, 0, n->width(), n->height()}.contains(n->toNode(pos));
}

bool util::isPointInRect(const Rect& rect, Point p) { return rect.contains(p); }
bool util::isPointInRect(const Rect& rect, double x, double y) { return rect.contains({x, y}); }
bool util::rectContainsPoint(const Rect& rect, Point p) { return rect.contains(p); }

bool util::isPointInNode(const Node& node, Point p) {
  Rect box = node.box();
  return Rect{0, 0, box.width, box.height}.contains(node.toNode(p));
}

bool util::isPointInNode(const Node& node, double x, double y) {
  return isPointInNode(node, Point{x, y});
}

// Picks the edge for the quarter in which the point lies and tests that edge alone. `side` is a
// cross product whose sign tells the side of the edge; 0, on the edge itself, counts as inside.
// With left (-1, 0), top (0, -1), right (1, 0) and bottom (0, 1), the point (0.5, -0.25) gives
// -0.25 for the edge from right to top, so it is inside; (0.5, -0.75) gives 0.25, outside.
bool util::quadContainsPointGL(Point left, Point top, Point right, Point bottom, Point p) {
  auto side = [p](Point a, Point b) {
    return (a.x - p.x) * (b.y - p.y) - (a.y - p.y) * (b.x - p.x);
  };
  if (p.x >= top.x && p.y <= right.y) return side(right, top) <= 0;
  if (p.x < top.x && p.y < left.y) return side(top, left) <= 0;
  if (p.x <= bottom.x && p.y >= left.y) return side(left, bottom) <= 0;
  if (p.x > bottom.x && p.y > right.y) return side(bottom, right) <= 0;
  return false;
}

void util::addTouchByPriority(Node* node, const TouchFunc& func, bool swallow, int priority) {
  if (!node) return;
  delTouch(node);
  keepListener(node, TouchDispatcher::get().listen(
                         priority, reporting(node, func, [=](Point) { return node->isOnStage(); }),
                         swallow));
}

void util::addTouch(Node* node, const TouchFunc& func, bool swallow, const Node* clip) {
  if (!node) return;
  delTouch(node);
  auto begins = [clip = Weak<Node>(const_cast<Node*>(clip ? clip : node))](Point at) {
    return hitTest(clip.get(), at);
  };
  keepListener(node, TouchDispatcher::get().listen(*node, reporting(node, func, begins), swallow));
}

void util::delTouch(Node* node) {
  if (!node) return;
  Ref<KeptListener> listener = node->fields()[kListener].object<KeptListener>();
  if (!listener) return;
  // The destructor of the kept object repeats this call with the same id when the last reference
  // goes, so `stopListening` must accept an id that has already ended.
  TouchDispatcher::get().stopListening(listener->id);
  node->fields().set(kListener, nullptr);
}

void util::NodeTouchStatus::resetTouchStatus() {
  began_ = {};
  isMoved_ = false;
}

namespace {

class NodeTouch : public util::NodeTouchStatus {
 public:
  NodeTouch(Node* node, const util::NodeTouchParams& params) : node_(node), params_(params) {
    // The box is copied once, so later changes to the container go unnoticed. The pointer is then
    // cleared, as the container may be destroyed before the node.
    if (params.container) allowed_ = params.container->box();
    params_.container = nullptr;
  }

  // Handles a touch. Returns whether the node takes it.
  bool hear(const Touch& touch) {
    bool isFirst = touch.phase == TouchPhase::Began;
    if (isFirst) forget(touch);  // still listed if a handler threw during its last touch
    if (!node_ || (isFirst && !params_.isMultiTouches && !touches_.empty())) return false;
    Ref<Node> alive = node_.lock();
    note(touch);
    util::NodeTouchEvent event = eventOf(touch);
    // Runs before the checks in `begin`, so it also hears of touches that the node then refuses.
    params_.onTouch(event);
    switch (touch.phase) {
      case TouchPhase::Began:
        if (begin(event)) return true;
        // Without `isMultiTouches`, a refused finger left in the list would block the next one.
        forget(touch);
        return false;
      case TouchPhase::Moved:
        move(event);
        return true;
      case TouchPhase::Ended:
        // The event was built earlier, so its `points` still include the lifted finger. Forgetting
        // the finger before the click and end handlers keeps the list right if one of them throws.
        forget(touch);
        end(event);
        return true;
      default:
        forget(touch);
        cancel(event);
        return true;
    }
  }

 private:
  util::NodeTouchEvent eventOf(const Touch& touch) const {
    constexpr std::string_view kNames[] = {"began", "moved", "ended", "cancelled"};
    return {kNames[int(touch.phase)],
            touch.at.x,
            touch.at.y,
            touch.previous.x,
            touch.previous.y,
            params_.isMultiTouches ? touches_ : std::vector<Touch>()};
  }

  void note(const Touch& touch) {
    for (Touch& known : touches_)
      if (known.id == touch.id) {
        known = touch;
        return;
      }
    touches_.push_back(touch);
  }
  void forget(const Touch& touch) {
    std::erase_if(touches_, [&](const Touch& known) { return known.id == touch.id; });
  }

  bool begin(const util::NodeTouchEvent& event) {
    if (allowed_ && !allowed_->contains({event.x, event.y})) return false;
    setBeganX(event.x);
    setBeganY(event.y);
    if (!util::isPointInNode(*node_.get(), event.x, event.y)) return false;
    if (params_.onTouchBegan && !params_.onTouchBegan(event)) return false;
    if (params_.clickListener && params_.interval > 0) startRepeating();
    return true;
  }

  // The limit applies to each axis: with 10, a move by (8, 8) can still be a click, but (11, 0)
  // can't. The mark stays until the touch ends, even if the finger returns. With `clickInner` the
  // distance doesn't matter.
  void move(const util::NodeTouchEvent& event) {
    bool isFar = std::fabs(event.x - getBeganX()) > params_.moveDistance ||
                 std::fabs(event.y - getBeganY()) > params_.moveDistance;
    if (!params_.clickInner && isFar) setIsMoved(true);
    params_.onTouchMoved(event);
  }

  // The release clicks too, even after repeated clicks. The status is reset last, so that
  // `onTouchEnded` can still read it.
  void end(const util::NodeTouchEvent& event) {
    stopRepeating();
    bool isClick =
        params_.clickInner ? util::isPointInNode(*node_.get(), event.x, event.y) : !isMoved();
    if (isClick) click(event.x, event.y);
    params_.onTouchEnded(event);
    resetTouchStatus();
  }

  void cancel(const util::NodeTouchEvent& event) {
    stopRepeating();
    params_.onTouchCancelled(event);
    resetTouchStatus();
  }

  void click(double x, double y) {
    if (!params_.clickListener || !node_) return;
    if (!params_.sound.empty()) VornDPlaySound(params_.sound);
    params_.clickListener(*node_.get(), x, y);
  }

  // One action waits for `intervalDelay`, then a second one waits for `interval` before each
  // click. With 0.5 and 0.2, the repeated clicks come about 0.7, 0.9 and 1.1 seconds after the
  // touch began. Both hold this object weakly, so they don't prolong its life.
  void startRepeating() {
    stopRepeating();
    Weak<NodeTouch> self = this;
    waiting_ = node_->run(sequence({delay(params_.intervalDelay), [self] {
                                      if (self && !self->isMoved()) self->repeatClicks();
                                    }}));
  }

  void repeatClicks() {
    if (repeating_) return;
    Weak<NodeTouch> self = this;
    repeating_ = node_->run(repeatForever(sequence({delay(params_.interval), [self] {
                                                      if (self) self->clickAgain();
                                                    }})));
  }

  void clickAgain() {
    bool isHeld = params_.clickInner ? util::isPointInNode(*node_.get(), getBeganX(), getBeganY())
                                     : !isMoved();
    if (!isHeld) return stopRepeating();
    click(getBeganX(), getBeganY());
  }

  void stopRepeating() {
    if (!node_) return;
    if (waiting_) node_->stopAction(std::exchange(waiting_, 0));
    if (repeating_) node_->stopAction(std::exchange(repeating_, 0));
  }

  Weak<Node> node_;
  util::NodeTouchParams params_;
  std::optional<Rect> allowed_;
  std::vector<Touch> touches_;       // the fingers that are down
  int waiting_ = 0, repeating_ = 0;  // actions that repeat the click while the finger is held
};

}  // namespace

Ref<util::NodeTouchStatus> util::bindNodeTouchEvent(Node* node, const NodeTouchParams& params) {
  Log::a(node != nullptr, "[util_ex]", "bindNodeTouchEvent() invalid node");
  // The listener keeps this object alive, so the caller may drop the returned reference. Nothing
  // is stored under `kListener`, so `delTouch` doesn't end this listener, and binding twice adds a
  // second one.
  Ref<NodeTouch> touch = make<NodeTouch>(node, params);
  TouchDispatcher::get().listen(
      *node, [touch](const Touch& t) { return touch->hear(t); }, params.swallows);
  return touch;
}

// The panel's box is in its parent's space, so the point is converted to that space first. Without
// a parent it is used as it is.
bool VornDIsTouchPointIsInPanel(const Touch& touch, const Node& panel) {
  Point at = touch.phase == TouchPhase::Began ? touch.begin : touch.at;
  return panel.box().contains(panel.parent() ? panel.parent()->toNode(at) : at);
}
