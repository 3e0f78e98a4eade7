#include "engine/scene/touch.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/base/error.h"
#include "engine/scene/hiddenMask.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kFinger = 44;  // the room that a finger needs, in points
constexpr double kInside = 1;   // a touch beside a small widget is moved this far inside its edge

struct SmallWidget {
  Node* node = nullptr;
  Point way;  // from the finger to the widget
};

bool takesTaps(const Node& node) { return node.isTouchEnabled() && node.touchHandler(); }

// Returns the way along one axis from the finger to just inside a widget, or nothing when the
// finger doesn't reach it.
std::optional<double> wayAlong(double at, double begin, double length) {
  const double room = std::max(length, kFinger) / 2, middle = begin + length / 2;
  if (length <= 2 * kInside || std::fabs(at - middle) > room) return {};
  return std::clamp(at, begin + kInside, begin + length - kInside) - at;
}

// Finds the nearest widget that is smaller than a finger and within the finger's reach.
void findSmallWidget(Node& node, Point at, SmallWidget& nearest) {
  if (isHidden(node) || (node.clips() && !node.hits(at))) return;
  if (takesTaps(node)) {
    const Rect box = node.worldBox();
    const bool isSmall = box.width < kFinger || box.height < kFinger;
    auto x = isSmall ? wayAlong(at.x, box.x, box.width) : std::nullopt;
    auto y = isSmall ? wayAlong(at.y, box.y, box.height) : std::nullopt;
    const double best = std::hypot(nearest.way.x, nearest.way.y);
    if (x && y && (!nearest.node || std::hypot(*x, *y) < best)) nearest = {&node, {*x, *y}};
  }
  for (const Ref<Node>& child : node.children()) findSmallWidget(*child, at, nearest);
}

}  // namespace

TouchDispatcher& TouchDispatcher::get() {
  static auto* dispatcher = new TouchDispatcher;
  return *dispatcher;
}

void callTouchHandlers(Node& node, const Touch& touch) {
  static const Key guide("mildGuideCallBack");
  if (node.hasFields()) {
    Value listener = node.fields()[guide];
    if (listener.isFunction()) listener.call({Value(&node), Value(int(touch.phase))});
  }
  node.touchHandler()(touch);
}

// ---- listeners

int TouchDispatcher::listen(int priority, Fn<bool(const Touch&)> call, bool swallows) {
  auto place = std::upper_bound(listeners_.begin(), listeners_.end(), priority,
                                [](int p, const Listener& l) { return p < l.priority; });
  listeners_.insert(place, {++lastListener_, priority, swallows, false, nullptr, std::move(call)});
  return lastListener_;
}

int TouchDispatcher::listen(Node& node, Fn<bool(const Touch&)> call, bool swallows) {
  std::erase_if(listeners_, [](const Listener& l) { return l.isOfNode && !l.node; });
  int id = listen(0, std::move(call), swallows);
  Listener* added = listener(id);
  added->isOfNode = true;
  added->node = &node;
  return id;
}

void TouchDispatcher::stopListening(int id) {
  std::erase_if(listeners_, [&](const Listener& l) { return l.id == id; });
}

TouchDispatcher::Listener* TouchDispatcher::listener(int id) {
  for (Listener& l : listeners_)
    if (l.id == id) return &l;
  return nullptr;
}

// ---- who lies under a touch

// Appends what lies under a point, the topmost first.
void TouchDispatcher::collect(Node& node, Point at, double globalZ, std::vector<Candidate>& found) {
  if (isHidden(node)) return;
  if (node.globalZ() != 0) globalZ = node.globalZ();
  const std::vector<Ref<Node>>& children = node.children();
  bool isClipped = !children.empty() && node.clips() && !node.hits(at);
  std::size_t i = isClipped ? 0 : children.size();
  for (; i > 0 && children[i - 1]->z() >= 0; --i) collect(*children[i - 1], at, globalZ, found);
  for (const Listener& l : listeners_)
    if (l.isOfNode && l.node == &node) found.push_back({Ref<Node>(&node), l.id, globalZ});
  if (node.isTouchEnabled() && node.hits(at)) found.push_back({Ref<Node>(&node), 0, globalZ});
  for (; i > 0; --i) collect(*children[i - 1], at, globalZ, found);
}

void TouchDispatcher::collect(Point at, std::vector<Candidate>& found) {
  const auto first = std::ptrdiff_t(found.size());
  if (Node* scene = Stage::get().scene()) collect(*scene, at, 0, found);
  std::stable_sort(found.begin() + first, found.end(),
                   [](const Candidate& a, const Candidate& b) { return a.globalZ > b.globalZ; });
}

void TouchDispatcher::turnWheel(Point at, double notches) {
  std::vector<Candidate> candidates;
  collect(at, candidates);
  for (const Candidate& c : candidates) {
    if (c.listener) continue;
    for (Node* n = c.node.get(); n; n = n->parent()) {
      if (!n->dragArea() || !n->isTouchEnabled()) continue;
      bool hasMoved = false;
      guarded([&] { hasMoved = n->dragArea()->turned(at, notches); });
      if (hasMoved) return;
    }
    if (c.node->swallowsTouches()) return;
  }
}

// Returns the way from the finger to the nearest small widget; none when another node under the
// finger would take the touch.
Point TouchDispatcher::wayToSmallWidget(Point at, const std::vector<Candidate>& under) {
  SmallWidget found;
  if (Node* scene = Stage::get().scene()) findSmallWidget(*scene, at, found);
  if (!found.node) return {};
  for (const Candidate& c : under) {
    if (c.listener) continue;
    if (found.node->isInside(c.node.get())) break;
    if (takesTaps(*c.node) || c.node->swallowsTouches()) return {};
  }
  return found.way;
}

// Whether the node can be touched at that point, ignoring any nodes in front of it.
bool TouchDispatcher::isUnder(const Node& node, Point at) {
  if (!node.isTouchEnabled() || !node.hits(at)) return false;
  for (const Node* n = &node; n; n = n->parent())
    if (isHidden(*n) || (n->clips() && !n->hits(at))) return false;
  return true;
}

std::vector<Node*> TouchDispatcher::hearers(int id) const {
  std::vector<Node*> nodes;
  if (Running* touch = find(id))
    for (const Target& target : touch->targets)
      if (target.node) nodes.push_back(target.node.get());
  return nodes;
}

TouchDispatcher::Running* TouchDispatcher::find(int id) const {
  for (const Ref<Running>& t : touches_)
    if (t->touch.id == id) return t.get();
  return nullptr;
}

void TouchDispatcher::began(int id, Point at) {
  canceled(id);
  Ref<Running> running = make<Running>();
  running->touch.id = id;
  touches_.push_back(running);

  std::vector<Candidate> under;
  collect(at, under);
  running->shift = wayToSmallWidget(at, under);
  const Point place = at + running->shift;
  running->touch.begin = running->touch.previous = running->touch.at = place;

  // Returns true when a listener keeps the touch from everything after it.
  auto offerToListeners = [&](bool areFirst) {
    std::vector<Candidate> candidates;
    for (const Listener& l : listeners_)
      if (!l.isOfNode && (l.priority < 0) == areFirst) candidates.push_back({nullptr, l.id, 0});
    return std::ranges::any_of(candidates, [&](const Candidate& c) { return offer(*running, c); });
  };
  if (offerToListeners(true)) return;
  // The listeners may have changed what lies under the touch: leaving a text field can enable its
  // form's button.
  under.clear();
  collect(place, under);
  for (const Candidate& c : under)
    if (offer(*running, c)) return;
  offerToListeners(false);
}

bool TouchDispatcher::isHeldByAnother(const Running& running, const Node& node) const {
  return std::ranges::any_of(touches_, [&](const Ref<Running>& other) {
    return other != &running && std::ranges::any_of(other->targets, [&](const Target& target) {
             return !target.listener && target.node == &node;
           });
  });
}

// Lets the candidate hear a touch that has just begun. Returns true when the touch must not reach
// anything below the candidate.
bool TouchDispatcher::offer(Running& running, const Candidate& candidate) {
  if (candidate.listener) {
    Listener* l = listener(candidate.listener);
    if (!l) return false;
    Fn<bool(const Touch&)> call = l->call;
    bool swallows = l->swallows, isClaimed = false;
    Touch touch = running.touch;
    touch.node = candidate.node.get();
    guarded([&] { isClaimed = call(touch); });
    if (isClaimed) running.targets.push_back({candidate.node, candidate.listener});
    return isClaimed && swallows;
  }
  // An earlier handler may have removed or hidden the node.
  Node* node = candidate.node.get();
  if (!node->isOnStage() || !node->isTouchEnabled() || !node->isShown()) return false;
  const bool isHeld = isHeldByAnother(running, *node);
  if (!isHeld) running.targets.push_back({node, 0});
  for (Node* n = node; n; n = n->parent()) {
    if (!n->dragArea() || !n->isTouchEnabled()) continue;
    if (std::find(running.areas.begin(), running.areas.end(), n) != running.areas.end()) continue;
    running.areas.push_back(n);
    guarded([&] { n->dragArea()->pressed(running.touch); });
  }
  if (!isHeld) deliver(running, running.targets.back(), TouchPhase::Began);
  return node->swallowsTouches();
}

// ---- a touch on its way

void TouchDispatcher::moved(int id, Point at) {
  if (Running* t = find(id)) go(t, TouchPhase::Moved, at + t->shift);
}

void TouchDispatcher::ended(int id, Point at) {
  if (Running* t = find(id); t && !(t->touch.at == at + t->shift)) moved(id, at);
  if (Running* t = find(id)) go(t, TouchPhase::Ended, at + t->shift);
}

void TouchDispatcher::canceled(int id) {
  if (Running* t = find(id)) go(t, TouchPhase::Canceled, t->touch.at);
}

void TouchDispatcher::cancelAll() {
  while (!touches_.empty()) canceled(touches_.back()->touch.id);
}

void TouchDispatcher::go(const Ref<Running>& running, TouchPhase phase, Point at) {
  Touch& touch = running->touch;
  touch.phase = phase;
  touch.previous = touch.at;
  touch.at = at;
  Point way = at - touch.begin;
  if (way.x * way.x + way.y * way.y > TOUCH_MOVED_ERROR_VALUE * TOUCH_MOVED_ERROR_VALUE)
    touch.isDragged = true;
  bool isOver = phase == TouchPhase::Ended || phase == TouchPhase::Canceled;
  if (isOver) std::erase(touches_, running);
  if (phase != TouchPhase::Canceled) drag(*running);

  const bool wasLifting = std::exchange(isLifting_, phase == TouchPhase::Ended);
  std::vector<Target>& targets = running->targets;
  for (std::size_t i = 0; i < targets.size(); ++i) {
    const Target t = targets[i];
    const bool isHeard = deliver(*running, t, phase) && !t.listener;
    if (!isHeard || !t.node || !t.node->swallowsTouches() || i + 1 >= targets.size()) continue;
    // The node has only now begun to swallow touches, so it takes this touch from the nodes below.
    const std::vector<Target> below(targets.begin() + std::ptrdiff_t(i) + 1, targets.end());
    targets.resize(i + 1);
    for (const Target& other : below) deliver(*running, other, TouchPhase::Canceled);
  }
  isLifting_ = wasLifting;
  if (isOver) release(*running);
}

// Offers a drag to the scroll views around the touched node, and moves the view that takes the
// drag.
void TouchDispatcher::drag(Running& running) {
  if (!running.touch.isDragged) return;
  if (!running.dragged) {
    for (const Weak<Node>& area : running.areas) {
      Ref<Node> node = area.lock();
      if (!node || !node->isOnStage() || !node->isTouchEnabled()) continue;
      bool isTaken = false;
      guarded([&] { isTaken = node->dragArea()->takesDrag(running.touch); });
      if (!isTaken) continue;
      running.dragged = node;
      break;
    }
  }
  Ref<Node> node = running.dragged.lock();
  if (!node || running.touch.phase != TouchPhase::Moved) return;
  // Another finger may be resting on the same area. It takes part in the drag, so its touch is no
  // tap either.
  for (const Ref<Running>& other : touches_)
    if (std::find(other->areas.begin(), other->areas.end(), node.get()) != other->areas.end())
      other->touch.isDragged = true;
  guarded([&] { node->dragArea()->dragged(running.touch); });
}

void TouchDispatcher::release(Running& running) {
  for (const Weak<Node>& area : running.areas)
    if (Ref<Node> node = area.lock())
      guarded([&] { node->dragArea()->released(running.touch, running.dragged == node.get()); });
}

// Whether the touch has ceased to be a press on the node. Inside a scroll view a drag is never a
// press, even one that doesn't move the view.
bool TouchDispatcher::isTakenFrom(const Running& running, const Node& node) {
  if (Node* dragged = running.dragged.get()) return node.isInside(dragged);
  if (!running.touch.isDragged) return false;
  for (const Weak<Node>& area : running.areas)
    if (area && node.isInside(area.get())) return true;
  return false;
}

bool TouchDispatcher::deliver(Running& running, const Target& target, TouchPhase phase) {
  Touch touch = running.touch;
  Ref<Node> node = target.node.lock();
  touch.phase = phase;
  touch.node = node.get();
  if (target.listener) {
    Listener* l = listener(target.listener);
    if (!l) return false;
    const bool isGone =
        l->isOfNode && (!(node && node->isOnStage() && node->isShown()) || isForLastScreen(*node));
    if (phase == TouchPhase::Ended && isGone) touch.phase = TouchPhase::Canceled;
    Fn<bool(const Touch&)> call = l->call;
    guarded([&] { call(touch); });
    return true;
  }
  if (!node || !node->isOnStage()) return false;
  touch.isTaken = isTakenFrom(running, *node);
  if (phase == TouchPhase::Ended &&
      (touch.isTaken || !isUnder(*node, touch.at) || isForLastScreen(*node)))
    touch.phase = TouchPhase::Canceled;
  guarded([&] { node->touched(touch); });
  guarded([&] { callTouchHandlers(*node, touch); });
  if (touch.phase == TouchPhase::Ended) noteHeard(*node);
  return true;
}
