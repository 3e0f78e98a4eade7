// A thing on the stage: place, size, children, touch, drawing.
//
// A node lives as long as it has a parent or someone holds a Ref to it. Its timers, actions and
// views end with it. A removed node may still be used until the end of the frame.
#pragma once

#include <typeinfo>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/scheduler.h"
#include "engine/base/value.h"

class Action;
class ActionManager;
class Canvas;
class DragArea;
class View;
struct Arrangement;
struct Touch;

class Node : public Object {
 public:
  Node() = default;
  explicit Node(Key name) : name_(name) {}

  // The exact kind ("Node", "Sprite", "Button", …), not that of a base class.
  virtual const char* kind() const { return "Node"; }

  // ---- names
  std::string name() const { return name_.text(); }
  Key nameKey() const { return name_; }
  void setName(Key name) { name_ = name; }
  int tag() const { return tag_; }
  void setTag(int tag) { tag_ = tag; }
  // Named values that other code attaches to this node.
  Table fields();
  // The value of one of these fields, or nothing.
  Value field(Key name) const;
  bool hasFields() const;

  // ---- the tree
  Node* parent() const { return parent_; }
  // In drawing order: by z, then in the order added.
  const std::vector<Ref<Node>>& children() const { return children_; }
  // Adding a child that has another parent moves it here. Adding a child again puts it in front of
  // the others that have the same z.
  void addChild(const Ref<Node>& child, int z);
  void addChild(const Ref<Node>& child);  // at the child's own z
  // The node that receives the children added here and in which they are looked up; for a scroll
  // view, its inner container.
  virtual Node& holder() { return *this; }
  template <class T>
  T* add(const Ref<T>& child, int z = 0) {
    addChild(child, z);
    return child.get();
  }
  // With `cleanup`, the timers and actions of the node and of all nodes below it stop; otherwise
  // they go on. If the node's field `removeFromParentBefore` holds a function, that function is
  // called instead, and may then call `removeFromParent_`.
  void removeFromParent(bool cleanup = true);
  void removeFromParent_(bool cleanup = true);
  void removeAllChildren(bool cleanup = true);
  Node* child(Key name) const;  // direct children only
  Node* childByTag(int tag) const;
  // Searches the direct children first, then everything below the layout's root ("ccsView"), then
  // below the other children in order.
  Node* find(Key name) const;
  // Like `find`, for a node that must exist: throws an `Error` when it is missing or of another
  // kind.
  template <class T = Node>
  T& at(Key name) const {
    T* found = dynamic_cast<T*>(find(name));
    if (!found) throwMissing(name);
    return *found;
  }
  bool isInside(const Node* ancestor) const;

  // ---- place
  Point position() const { return position_; }
  double x() const { return position_.x; }
  double y() const { return position_.y; }
  void setPosition(Point position);
  void setPosition(double x, double y) { setPosition(Point{x, y}); }
  void setX(double x) { setPosition(Point{x, position_.y}); }
  void setY(double y) { setPosition(Point{position_.x, y}); }
  Size size() const { return size_; }
  double width() const { return size_.width; }
  double height() const { return size_.height; }
  virtual void setSize(Size size);
  void setSize(double width, double height) { setSize(Size{width, height}); }
  // The point of the node that lies at its position, as a share of its size: {0.5, 0.5} is the
  // middle.
  Point anchor() const { return anchor_; }
  void setAnchor(Point anchor) { anchor_ = anchor; }
  void setAnchor(double x, double y) { anchor_ = {x, y}; }
  // When the anchor is ignored, the position is that of the lower left corner, while scale and
  // rotation still use the anchor.
  void setAnchorIgnored(bool isIgnored) { isAnchorIgnored_ = isIgnored; }
  bool isAnchorIgnored() const { return isAnchorIgnored_; }
  double scaleX() const { return scale_.x; }
  double scaleY() const { return scale_.y; }
  double scale() const { return scale_.x; }
  void setScale(double both) { scale_ = {both, both}; }
  void setScale(double x, double y) { scale_ = {x, y}; }
  void setScaleX(double x) { scale_.x = x; }
  void setScaleY(double y) { scale_.y = y; }
  // Draws the node enlarged about its middle, as when pressed, without changing its scale.
  void setZoom(double zoom) { zoom_ = float(zoom); }
  double zoom() const { return zoom_; }
  double rotation() const { return rotation_; }  // degrees, clockwise
  void setRotation(double degrees) { rotation_ = degrees; }
  // Degrees about each axis. A tilt out of the screen's plane affects the conversions in
  // engine/scene/matrix4.h, but not `toParent` and `toWorld`.
  Vec3 rotation3D() const;
  void setRotation3D(Vec3 degrees);
  // The node's distance from its parent's plane.
  double depth() const;
  void setDepth(double depth);
  int z() const { return z_; }
  void setZ(int z);
  // Nodes with a value above 0 are drawn over all others, the greatest on top.
  double globalZ() const { return globalZ_; }
  void setGlobalZ(double z) { globalZ_ = z; }

  // How children are placed automatically (engine/scene/arrangement.h); not at all by default.
  const Arrangement& arrangement() const;
  void setArrangement(const Arrangement& arrangement);

  Transform toParent() const;
  Transform toWorld() const;
  Point toWorld(Point inNode) const { return toWorld()(inNode); }
  Point toNode(Point inWorld) const { return toWorld().inverse()(inWorld); }
  // Like `toWorld`, with `inNode` counted from the anchor instead of the lower left corner.
  Point toWorldFromAnchor(Point inNode) const;
  // The box in the parent's space, with scale and rotation but without the zoom.
  Rect box() const { return unzoomed()(Rect{0, 0, size_.width, size_.height}); }
  Rect worldBox() const { return toWorld()(Rect{0, 0, size_.width, size_.height}); }

  // ---- look
  bool isVisible() const { return isVisible_; }
  void setVisible(bool isVisible) { isVisible_ = isVisible; }
  bool isShown() const;  // whether this node and all its ancestors are visible
  Color color() const { return color_; }
  virtual void setColor(Color color) { color_ = {color.r, color.g, color.b, 255}; }
  double opacity() const { return opacity_; }  // 0 to 255
  void setOpacity(double opacity) { opacity_ = opacity < 0 ? 0 : opacity > 255 ? 255 : opacity; }
  // Whether children are tinted and dimmed too; on by default.
  void setColorCascades(bool cascades) { colorCascades_ = cascades; }
  void setOpacityCascades(bool cascades) { opacityCascades_ = cascades; }
  bool colorCascades() const { return colorCascades_; }
  bool opacityCascades() const { return opacityCascades_; }
  // Shows the picture of that name. False for kinds of node without a picture.
  virtual bool showFrame(std::string_view name) { return false; }
  // Draws the node itself; its children are drawn by the renderer: those with a negative z before
  // it, the others after it.
  virtual void draw(Canvas& canvas) {}
  virtual void drawAfterChildren(Canvas& canvas) {}
  // Whether the node and all below it are clipped, by default to its own box.
  virtual bool clips() const { return false; }
  virtual void beginClip(Canvas& canvas);
  virtual void endClip(Canvas& canvas);
  // The members of a group are drawn in the place of its anchor, an empty node; 0 means no group.
  // Without an anchor on the stage, a group has no effect.
  void setGroupID(int group, bool isAnchor = false);
  int groupID() const { return groupID_; }
  bool isGroupAnchor() const { return isGroupAnchor_; }
  // Whether all nodes below join this node's group too, except those with a group of their own.
  void setGroupsChildren(bool groups) { groupsChildren_ = groups; }
  bool groupsChildren() const { return groupsChildren_; }

  // ---- life
  bool isOnStage() const { return isOnStage_; }
  // Called with true when the node enters the running scene, with false when it leaves.
  void onStageChange(Fn<void(bool isEntering)> handler);
  // Timers that end with this node. They run on its own scheduler, if it has one.
  TimerId every(double seconds, Fn<void(double)> callback);
  TimerId after(double seconds, Fn<void()> callback);
  void cancel(TimerId timer);
  Scheduler& scheduler() const;
  void setScheduler(const Ref<Scheduler>& scheduler);

  // ---- actions (engine/scene/action.h)
  int run(const Action& action);  // returns a handle for `stopAction`
  void stopAction(int handle);
  void stopActionsByTag(int tag);
  void stopActions();
  bool hasActions() const;
  bool isRunning(int handle) const;
  // The manager that runs the node's actions, at a speed of its own. A new manager takes over the
  // actions that are already running.
  ActionManager& actionManager() const;
  void setActionManager(const Ref<ActionManager>& manager);

  // ---- touch (engine/scene/touch.h)
  bool isTouchEnabled() const;
  void setTouchEnabled(bool isEnabled);
  // Whether a touch that this node takes is kept from the nodes below it; on by default.
  void setSwallowsTouches(bool swallows);
  bool swallowsTouches() const;
  // Replaces the previous handler, including one set by `onClick`, and makes the node touchable.
  void onTouch(Fn<void(const Touch&)> handler);
  // Like `onTouch`, but the handler is only called after a press and release on the node. If the
  // node lets touches through, a drag doesn't count.
  void onClick(Fn<void()> handler);
  const Fn<void(const Touch&)>& touchHandler() const;
  // The widget's own behaviour; runs before the handler.
  virtual void touched(const Touch& touch) {}
  virtual bool hits(Point world) const;
  virtual DragArea* dragArea() { return nullptr; }

  // ---- views
  const std::vector<Ref<View>>& views() const;
  template <class T>
  T* view() const;  // the first view of that class, or null
  // Like `view`, for a node that must have one, as in `row.as<memberRow>()`: throws an `Error` when
  // it has none.
  template <class T>
  T& as() const;
  void addView(const Ref<View>& view);

  // How the node adapts to the height of the screen, as the layout's file says under "adapt".
  std::string adaptConfig() const;
  void setAdaptConfig(const std::string& config);

  // A copy of the whole tree with names, sizes, texts and images; without views, timers, actions
  // and handlers.
  Ref<Node> clone() const;

 protected:
  ~Node() override;
  // Overridden for `clone`: `blank` makes an empty node of the same kind, `copyFrom` copies its
  // properties.
  virtual Ref<Node> blank() const { return make<Node>(); }
  virtual void copyFrom(const Node& other);
  virtual void onEnter() {}
  virtual void onExit() {}
  virtual void childrenChanged() {}
  virtual void childResized(Node& child);
  void retired() override;

 private:
  friend class Stage;
  friend class TouchDispatcher;
  struct Extras;
  Extras& extras();
  [[noreturn]] void throwMissing(Key name) const;
  [[noreturn]] void throwIsNo(const std::type_info& view) const;
  Transform unzoomed() const;
  void insert(const Ref<Node>& child);
  void detach(Node* child, bool cleanup);
  void enter();
  void exit();
  void cleanUp();
  void arrangeChildren();
  void stopArranging();
  template <class F>
  void endActions(F isMeant);

  Node* parent_ = nullptr;
  std::vector<Ref<Node>> children_;
  Extras* extras_ = nullptr;
  Key name_;
  int tag_ = -1;
  int z_ = 0;
  int groupID_ = 0;
  Point position_;
  Size size_;
  Point anchor_;
  Point scale_{1, 1};
  double rotation_ = 0;
  double globalZ_ = 0;
  float zoom_ = 1;
  double opacity_ = 255;
  Color color_;
  bool isVisible_ : 1 = true;
  bool isOnStage_ : 1 = false;
  bool isAnchorIgnored_ : 1 = false;
  bool colorCascades_ : 1 = true;
  bool opacityCascades_ : 1 = true;
  bool hasRunActions_ : 1 = false;
  bool isArranged_ : 1 = false;  // places its children
  bool isPlaced_ : 1 = false;    // positioned by its parent
  bool isGroupAnchor_ : 1 = false;
  bool groupsChildren_ : 1 = false;
};
