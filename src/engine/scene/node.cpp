/*
 * Keeps the tree of nodes and what hangs on each node: its place, timers, views and handlers.
 * `addChild` and `detach` are the paths by which children come and go; they keep `children_`
 * sorted by z and call `enter` and `exit`, which pass down the tree. Handlers may change the tree
 * while this happens, so the code works on copies of lists, holds a Ref to the node concerned and
 * checks the parent again afterwards. Rarely used data lies in `Extras`, created on the first
 * write; readers fall back to defaults. `cleanUp` ends timers and actions, in the subtree too.
 */
#include "engine/scene/node.h"

#include <algorithm>
#include <cmath>

#include "engine/base/error.h"
#include "engine/gpu/canvas.h"
#include "engine/scene/action.h"
#include "engine/scene/arrangement.h"
#include "engine/scene/hiddenMask.h"
#include "engine/scene/touch.h"
#include "engine/scene/view.h"

// Data that only some nodes have. The others have no `Extras` and stay small.
struct Node::Extras {
  std::vector<Ref<View>> views;
  // Ids of timers on the present scheduler or on one of `formerSchedulers`; some may have run out
  // already.
  std::vector<TimerId> timers;
  Ref<Scheduler> scheduler;
  // Earlier schedulers, on which timers of this node still run.
  std::vector<Ref<Scheduler>> formerSchedulers;
  Ref<ActionManager> actionManager;
  Fn<void(bool)> stageHandler;
  Fn<void(const Touch&)> touchHandler;
  Value fields;
  Vec3 tilt;  // x and y: degrees about these axes; z: the depth
  Arrangement arrangement;
  std::string adaptConfig;
  bool isTouchEnabled = false;
  bool swallowsTouches = true;
};

// Allocates on first use. Code that only reads tests `extras_` instead, so that a query doesn't
// enlarge a plain node.
Node::Extras& Node::extras() {
  if (!extras_) extras_ = new Extras;
  return *extras_;
}

Node::~Node() {
  // Emptied first, so that a child that others still hold is left without a parent instead of
  // pointing to a destroyed one.
  const std::vector<Ref<Node>> children = std::move(children_);
  for (const Ref<Node>& c : children) c->parent_ = nullptr;
  cleanUp();  // ends timers and actions that were begun after the last reference was released
  if (!extras_) return;
  // Views may outlive the node through other Refs, so their way back to it is cut.
  for (const Ref<View>& v : extras_->views) v->node_ = nullptr;
  delete extras_;
}

// The children are still attached here, so their timers and actions end as well; the destructor
// has emptied the list before its own call.
void Node::retired() { cleanUp(); }

Table Node::fields() {
  Extras& e = extras();
  if (e.fields.isNothing()) e.fields = Table();
  return e.fields.table();
}

bool Node::hasFields() const { return extras_ && !extras_->fields.isNothing(); }

Value Node::field(Key name) const { return extras_ ? extras_->fields[name] : Value(); }

std::string Node::adaptConfig() const { return extras_ ? extras_->adaptConfig : std::string(); }
void Node::setAdaptConfig(const std::string& config) { extras().adaptConfig = config; }

// ---- the tree

void Node::insert(const Ref<Node>& child) {
  // Finds the place after all children with the same z: a new 0 among 0, 0, 5 goes to index 2.
  // This needs a sorted list, so a change of z must insert the child again.
  auto place = std::upper_bound(children_.begin(), children_.end(), child->z_,
                                [](int z, const Ref<Node>& c) { return z < c->z_; });
  children_.insert(place, child);
}

void Node::addChild(const Ref<Node>& child) { addChild(child, child ? child->z_ : 0); }

void Node::addChild(const Ref<Node>& child, int z) {
  // A node can't contain itself or one of its ancestors; `isInside` would then run in circles.
  if (!child || child.get() == this || isInside(child.get())) return;
  // Children go to the inner container, except the container itself, which must become a direct
  // child.
  if (Node& inner = holder(); &inner != this && child != &inner) return inner.addChild(child, z);
  Ref<Node> kept = child;  // keeps the child alive when `child` is the old parent's own reference
  // Without cleanup, so timers and actions survive the move.
  if (Node* old = kept->parent_) old->detach(kept.get(), false);
  // `insert` sorts by z, so it must be set first.
  kept->z_ = z;
  kept->parent_ = this;
  insert(kept);
  childrenChanged();
  // Comes last, so that handlers find the child in its final place.
  if (isOnStage_) kept->enter();
}

void Node::detach(Node* child, bool cleanup) {
  auto at = std::find(children_.begin(), children_.end(), child);
  if (at == children_.end()) return;
  Ref<Node> kept = *at;
  // The child leaves the stage while still attached, so its handlers can still reach the parent.
  if (kept->isOnStage_) kept->exit();
  // A handler of the child's exit may have moved the child elsewhere, or changed this node's
  // children.
  if (kept->parent_ != this) return;
  kept->parent_ = nullptr;
  // Otherwise a later move of the child could stop the arrangement of its next parent.
  kept->isPlaced_ = false;
  // Searched again, because handlers may have changed the list and made the earlier iterator
  // invalid.
  at = std::find(children_.begin(), children_.end(), child);
  if (at != children_.end()) children_.erase(at);
  childrenChanged();
  if (cleanup) kept->cleanUp();
}

void Node::removeFromParent(bool cleanup) {
  static const Key own("removeFromParentBefore");
  if (Value removal = field(own); removal.isFunction()) {
    removal.call({cleanup});
  } else {
    removeFromParent_(cleanup);
  }
}

void Node::removeFromParent_(bool cleanup) {
  if (parent_) parent_->detach(this, cleanup);
}

void Node::removeAllChildren(bool cleanup) {
  if (Node& inner = holder(); &inner != this) return inner.removeAllChildren(cleanup);
  // A copy, since `detach` erases from `children_`. A child that a handler has moved away
  // meanwhile is no longer found there and is left alone.
  std::vector<Ref<Node>> all = children_;
  for (const Ref<Node>& c : all) detach(c.get(), cleanup);
}

void Node::setZ(int z) {
  z_ = z;
  if (!parent_) return;
  auto at = std::find(parent_->children_.begin(), parent_->children_.end(), this);
  // Keeps the node alive while the parent's reference is erased. The node stays on stage
  // throughout, and even an unchanged z puts it in front of its equals.
  Ref<Node> kept = *at;
  parent_->children_.erase(at);
  parent_->insert(kept);
}

Node* Node::child(Key name) const {
  // `holder` isn't const, hence the cast; the lookup itself changes nothing.
  if (Node& inner = const_cast<Node*>(this)->holder(); &inner != this) return inner.child(name);
  for (const Ref<Node>& c : children_)
    if (c->name_ == name) return c.get();
  return nullptr;
}

Node* Node::childByTag(int tag) const {
  if (Node& inner = const_cast<Node*>(this)->holder(); &inner != this) return inner.childByTag(tag);
  for (const Ref<Node>& c : children_)
    if (c->tag_ == tag) return c.get();
  return nullptr;
}

Node* Node::find(Key name) const {
  static const Key layoutRootName("ccsView");
  if (!name) return nullptr;
  if (Node* direct = child(name)) return direct;
  Node* layoutRoot = child(layoutRootName);
  if (layoutRoot)
    if (Node* found = layoutRoot->find(name)) return found;
  // Goes depth first: a match deep below the first child wins over a nearer one below the second.
  // The layout's root was searched above and is skipped.
  for (const Ref<Node>& c : children_) {
    if (c.get() == layoutRoot || c->children_.empty()) continue;
    if (Node* found = c->find(name)) return found;
  }
  return nullptr;
}

void Node::throwMissing(Key name) const {
  // `at` also fails when the node exists but has another class, so a second search tells the two
  // cases apart.
  const Node* other = find(name);
  throw Error("\"" + this->name() + "\" has no \"" + name.text() + "\"" +
              (other ? std::string(" of that kind, but a ") + other->kind() : std::string()));
}

void Node::throwIsNo(const std::type_info& view) const {
  // The compiler's name, which begins with the length of the class's name.
  std::string_view name = view.name();
  // "9memberRow" becomes "memberRow". The minimum covers a name of digits only, where the search
  // returns npos.
  name.remove_prefix(std::min(name.find_first_not_of("0123456789"), name.size()));
  throw Error("\"" + this->name() + "\" is no " + std::string(name));
}

bool Node::isInside(const Node* ancestor) const {
  for (const Node* n = parent_; n; n = n->parent_)
    if (n == ancestor) return true;
  return false;
}

// ---- place

void Node::setPosition(Point position) {
  // Moving one placed child ends the automatic placing of all its siblings too. Setting the
  // position it already has doesn't count as a move.
  if (isPlaced_ && parent_ && !(position == position_)) parent_->stopArranging();
  position_ = position;
}

void Node::setSize(Size size) {
  // Besides saving work, this ends the chain of notices between parent and child once sizes
  // settle.
  if (size == size_) return;
  size_ = size;
  // A fitted node gets its size from its content, so only an unfitted one places its children
  // again. `extras_` exists whenever `isArranged_` is set.
  if (isArranged_ && !extras_->arrangement.isFitted) arrangeChildren();
  if (parent_) parent_->childResized(*this);
}

void Node::childResized(Node& child) {
  if (isArranged_) arrangeChildren();
}

const Arrangement& Node::arrangement() const {
  static const Arrangement none;
  return extras_ ? extras_->arrangement : none;
}

void Node::setArrangement(const Arrangement& arrangement) {
  // Clears the marks of the previous arrangement first, so that with `None` the children are free
  // to move.
  stopArranging();
  extras().arrangement = arrangement;
  isArranged_ = arrangement.kind != Arrangement::Kind::None;
  if (isArranged_) arrangeChildren();
}

void Node::stopArranging() {
  if (!isArranged_) return;
  isArranged_ = false;
  for (const Ref<Node>& c : children_) c->isPlaced_ = false;
}

Vec3 Node::rotation3D() const {
  return extras_ ? Vec3{extras_->tilt.x, extras_->tilt.y, rotation_} : Vec3{0, 0, rotation_};
}

void Node::setRotation3D(Vec3 degrees) {
  // The turn about z is the ordinary flat rotation; only x and y need `Extras`.
  setRotation(degrees.z);
  if (!extras_ && degrees.x == 0 && degrees.y == 0) return;
  extras().tilt.x = degrees.x;
  extras().tilt.y = degrees.y;
}

double Node::depth() const { return extras_ ? extras_->tilt.z : 0; }

void Node::setDepth(double depth) {
  if (extras_ || depth != 0) extras().tilt.z = depth;
}

Transform Node::unzoomed() const {
  double ax = anchor_.x * size_.width, ay = anchor_.y * size_.height;
  double cos = 1, sin = 0;
  if (rotation_ != 0) {
    // Negative because rotation counts clockwise, while the formulas below turn anticlockwise with
    // y upwards.
    double angle = -rotation_ * M_PI / 180;
    cos = std::cos(angle);
    sin = std::sin(angle);
  }
  Transform t{cos * scale_.x, sin * scale_.x, -sin * scale_.y, cos * scale_.y, 0, 0};
  // Shifts the node so that its anchor lands on the position. With size 100 x 50, anchor {0.5,
  // 0.5}, position {200, 100} and scale 2, the corner lies at {100, 50}.
  t.tx = position_.x - (t.a * ax + t.c * ay);
  t.ty = position_.y - (t.b * ax + t.d * ay);
  if (isAnchorIgnored_) {
    // Undoes the anchor's unscaled offset: the corner in the example above moves to {150, 75}, and
    // at scale 1 it is exactly the position.
    t.tx += ax;
    t.ty += ay;
  }
  return t;
}

Transform Node::toParent() const {
  Transform t = unzoomed();
  if (zoom_ == 1) return t;
  // The middle stays fixed while the corner moves away from it. An unscaled 100 x 50 node with its
  // corner at {0, 0} and zoom 1.5 gets its corner at {-25, -12.5}.
  Point middle = t(Point{size_.width / 2, size_.height / 2});
  double zoom = zoom_, x = middle.x + (t.tx - middle.x) * zoom,
         y = middle.y + (t.ty - middle.y) * zoom;
  return {t.a * zoom, t.b * zoom, t.c * zoom, t.d * zoom, x, y};
}

Transform Node::toWorld() const {
  Transform t = toParent();
  for (const Node* n = parent_; n; n = n->parent_) t = n->toParent() * t;
  return t;
}

Point Node::toWorldFromAnchor(Point p) const {
  return toWorld(p + Point{anchor_.x * size_.width, anchor_.y * size_.height});
}

bool Node::isShown() const {
  for (const Node* n = this; n; n = n->parent_)
    if (isHidden(*n)) return false;
  return true;
}

void Node::beginClip(Canvas& canvas) { canvas.clip({0, 0, size_.width, size_.height}); }
void Node::endClip(Canvas& canvas) { canvas.unclip(); }

void Node::setGroupID(int group, bool isAnchor) {
  groupID_ = group;
  // Group 0 means no group, so such a node can't be an anchor, whatever is passed.
  isGroupAnchor_ = group != 0 && isAnchor;
}

// ---- life

void Node::onStageChange(Fn<void(bool)> handler) { extras().stageHandler = std::move(handler); }

// When a handler or view throws, the error is logged, and the other nodes still enter or leave.
void Node::enter() {
  if (isOnStage_) return;
  // Set before any handler runs: a child added by a handler then enters through `addChild`, and
  // the loop below finds it already on stage.
  isOnStage_ = true;
  // A handler may release the last other reference to this node.
  Ref<Node> alive(this);
  onEnter();
  if (extras_) {
    guarded([&] { extras_->stageHandler(true); });
    // Copied, as a handler may add views during the loop. The test of `isOnStage_` stops the round
    // if one takes the node off the stage.
    std::vector<Ref<View>> views = extras_->views;
    for (const Ref<View>& v : views)
      if (isOnStage_) guarded([&] { v->onEnter(); });
  }
  std::vector<Ref<Node>> children = children_;
  for (const Ref<Node>& c : children)
    if (isOnStage_ && c->parent_ == this) c->enter();
}

void Node::exit() {
  if (!isOnStage_) return;
  // Cleared first, so that a nested call returns at once and children added by handlers don't
  // enter.
  isOnStage_ = false;
  Ref<Node> alive(this);
  onExit();
  if (extras_) {
    guarded([&] { extras_->stageHandler(false); });
    std::vector<Ref<View>> views = extras_->views;
    for (const Ref<View>& v : views) guarded([&] { v->onExit(); });
  }
  std::vector<Ref<Node>> children = children_;
  // A child that a handler has moved elsewhere belongs to its new parent and isn't touched here.
  for (const Ref<Node>& c : children)
    if (c->parent_ == this) c->exit();
}

void Node::cleanUp() {
  stopActions();
  if (extras_) {
    std::vector<TimerId> timers;
    // `cancel` erases from the node's list, so the loop must run over a separate one.
    timers.swap(extras_->timers);
    for (TimerId t : timers) cancel(t);
  }
  for (const Ref<Node>& c : children_) c->cleanUp();
}

Scheduler& Node::scheduler() const {
  // A node without its own scheduler uses the main one; its parent's isn't consulted.
  return extras_ && extras_->scheduler ? *extras_->scheduler : Scheduler::main();
}

void Node::setScheduler(const Ref<Scheduler>& scheduler) {
  Extras& e = extras();
  if (scheduler == e.scheduler) return;
  // Timers stay on the scheduler where they began, so it is remembered for `cancel`. It must be
  // read before the assignment below.
  if (!e.timers.empty()) e.formerSchedulers.push_back(&this->scheduler());
  e.scheduler = scheduler;
}

ActionManager& Node::actionManager() const {
  return extras_ && extras_->actionManager ? *extras_->actionManager : ActionManager::main();
}

void Node::setActionManager(const Ref<ActionManager>& manager) {
  // Held by a Ref, because the assignment may drop the node's own reference before the actions are
  // handed over.
  Ref<ActionManager> old(&actionManager());
  extras().actionManager = manager;
  if (hasRunActions_ && !(old == &actionManager())) old->handOver(this, actionManager());
}

TimerId Node::every(double seconds, Fn<void(double)> callback) {
  TimerId id = scheduler().every(seconds, std::move(callback));
  // Recorded so that `cleanUp` can cancel it.
  extras().timers.push_back(id);
  return id;
}

TimerId Node::after(double seconds, Fn<void()> callback) {
  Extras& e = extras();
  Scheduler& s = scheduler();
  // Timers that run once leave their ids behind, so from 8 entries on the finished ones are
  // dropped. With former schedulers this is skipped: `s` can't tell whether their timers still
  // run.
  if (e.timers.size() >= 8 && e.formerSchedulers.empty())
    std::erase_if(e.timers, [&](TimerId t) { return !s.isRunning(t); });
  TimerId id = s.after(seconds, std::move(callback));
  e.timers.push_back(id);
  return id;
}

void Node::cancel(TimerId timer) {
  scheduler().cancel(timer);
  if (!extras_) return;
  // The id doesn't say which scheduler it came from, so the former ones are asked as well.
  for (const Ref<Scheduler>& former : extras_->formerSchedulers) former->cancel(timer);
  std::erase(extras_->timers, timer);
}

// ---- touch

bool Node::isTouchEnabled() const { return extras_ && extras_->isTouchEnabled; }
void Node::setTouchEnabled(bool isEnabled) {
  // Writing only a real change spares nodes with the default setting their `Extras`.
  if (isEnabled != isTouchEnabled()) extras().isTouchEnabled = isEnabled;
}
void Node::setSwallowsTouches(bool swallows) {
  if (swallows != swallowsTouches()) extras().swallowsTouches = swallows;
}
bool Node::swallowsTouches() const { return !extras_ || extras_->swallowsTouches; }
void Node::onTouch(Fn<void(const Touch&)> handler) {
  extras().touchHandler = std::move(handler);
  setTouchEnabled(true);
}
void Node::onClick(Fn<void()> handler) {
  // An empty handler removes the old one, but `onTouch` still leaves the node touchable.
  if (!handler) return onTouch({});
  onTouch([this, handler = std::move(handler)](const Touch& touch) {
    // A node that swallows touches accepts the end of any touch, even after a drag; one that lets
    // them through also needs `isTap`.
    if (touch.phase == TouchPhase::Ended && (swallowsTouches() || touch.isTap())) handler();
  });
}
const Fn<void(const Touch&)>& Node::touchHandler() const {
  static const Fn<void(const Touch&)> none;
  return extras_ ? extras_->touchHandler : none;
}
bool Node::hits(Point world) const {
  Transform t = toWorld();
  if (t.a * t.d == t.b * t.c) return false;  // a node with a scale of 0 can't be hit
  // Compares in the node's own space, so rotated and scaled nodes need no special case. Points on
  // the edges count as hits.
  Point p = t.inverse()(world);
  return p.x >= 0 && p.y >= 0 && p.x <= size_.width && p.y <= size_.height;
}

// ---- views

const std::vector<Ref<View>>& Node::views() const {
  static const std::vector<Ref<View>> none;
  return extras_ ? extras_->views : none;
}

void Node::addView(const Ref<View>& view) {
  // A plain pointer back to the node, cleared by the destructor; the node owns the view, not the
  // reverse.
  view->node_ = this;
  extras().views.push_back(view);
}

// ---- copies

Ref<Node> Node::clone() const {
  Ref<Node> copy = blank();
  copy->copyFrom(*this);
  // Reads the children inside the container, not the container itself; the `holder` of the copy
  // receives them.
  const std::vector<Ref<Node>>& children = const_cast<Node*>(this)->holder().children_;
  copy->holder().children_.reserve(children.size());
  for (const Ref<Node>& c : children) {
    Ref<Node> child = c->clone();
    copy->addChild(child);
    // `addChild` doesn't set this mark. With it, moving a copied child ends the arrangement, just
    // as in the original.
    child->isPlaced_ = c->isPlaced_;
  }
  return copy;
}

void Node::copyFrom(const Node& other) {
  // Fields are assigned directly, not through setters, so that nothing is arranged or reported
  // while the copy is incomplete.
  name_ = other.name_;
  tag_ = other.tag_;
  z_ = other.z_;
  position_ = other.position_;
  size_ = other.size_;
  anchor_ = other.anchor_;
  scale_ = other.scale_;
  rotation_ = other.rotation_;
  globalZ_ = other.globalZ_;
  opacity_ = other.opacity_;
  color_ = other.color_;
  isVisible_ = other.isVisible_;
  isAnchorIgnored_ = other.isAnchorIgnored_;
  colorCascades_ = other.colorCascades_;
  opacityCascades_ = other.opacityCascades_;
  groupID_ = other.groupID_;
  isGroupAnchor_ = other.isGroupAnchor_;
  groupsChildren_ = other.groupsChildren_;
  if (!other.extras_) return;
  extras().tilt = other.extras_->tilt;
  // Of the attached fields only these are copied; without `hiddenBy`, a copy would escape
  // `hiddenMask`.
  static const Key kKept[] = {"hiddenBy", "allows"};
  for (const Key kept : kKept)
    if (const Value value = other.field(kept); !value.isNothing()) fields().set(kept, value);
  setTouchEnabled(other.isTouchEnabled());
  setSwallowsTouches(other.swallowsTouches());
  if (other.isArranged_) {
    // `setArrangement` would place children at once, before any have been copied; their positions
    // come with them anyway.
    extras().arrangement = other.extras_->arrangement;
    isArranged_ = true;
  }
  if (!other.extras_->adaptConfig.empty()) setAdaptConfig(other.extras_->adaptConfig);
}
