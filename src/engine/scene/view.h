// A view is behaviour bound to a node: a screen, a list cell, a sub-view, a countdown label. The
// node owns its views.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/record.h"
#include "engine/scene/node.h"

class View;

// The options that VIEW_CLASS and VIEW_OVERLAY accept.
struct ViewOptions {
  const char* layout = nullptr;  // the layout's name, when it isn't that of the class
  double height = 0;    // the screen height that the layout is made for, if not that of its root
  bool isPart = false;  // a panel that is only used inside others
};

// What a view is built on: an existing node, a layout, or nothing, which means the layout of the
// class.
struct ViewTarget {
  ViewTarget() = default;
  ViewTarget(Ref<Node> node) : node(std::move(node)) {}
  ViewTarget(Node* node) : node(node) {}
  ViewTarget(std::string layout) : layout(std::move(layout)) {}
  ViewTarget(const char* layout) : layout(layout) {}
  bool isEmpty() const { return !node && layout.empty(); }
  Ref<Node> node;
  std::string layout;
};

// Holds a view together with its node. The handle is false when there was no class of the requested
// name; the view then belongs to a node outside the tree, so that its operations have no effect.
template <class T>
class Handle {
 public:
  Handle() = default;
  Handle(T* view, bool isReal = true)
      : node_(view ? &view->node() : nullptr), view_(view), isReal_(view && isReal) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Handle(const Handle<U>& other)
      : Handle(other.get(), bool(other)) {}
  T* get() const { return view_; }
  T* operator->() const { return view_; }
  T& operator*() const { return *view_; }
  Ref<Node> node() const { return node_; }
  explicit operator bool() const { return isReal_; }
  // The view as a U; an empty handle when it isn't one.
  template <class U>
  Handle<U> as() const {
    return Handle<U>(dynamic_cast<U*>(view_), isReal_);
  }

 private:
  Ref<Node> node_;
  T* view_ = nullptr;
  bool isReal_ = false;
};

// A function that runs only while its view lives.
template <class F>
struct Owned {
  Weak<View> owner;
  F function;
  template <class... A>
  requires std::is_invocable_v<F&, A...> std::invoke_result_t<F&, A...>
  operator()(A... args) {
    if (!owner) return std::invoke_result_t<F&, A...>();
    return function(std::forward<A>(args)...);
  }
};

class View : public Object {
 public:
  View() = default;
  Node& node() const { return *node_; }
  // The class name with which the view was created; an overlay has the name of its base.
  std::string className() const { return className_.text(); }
  Key classKey() const { return className_; }
  bool isOnStage() const { return node_->isOnStage(); }

  // Wraps a function that is handed to something else, such as a message box, a timer, a flow or a
  // request, so that it only runs while the view lives.
  template <class F>
  Owned<F> own(F function) {
    return {Weak<View>(this), std::move(function)};
  }
  // Runs an operation registered with VIEW_OPERATION; returns nothing when there is none of that
  // name.
  Value call(std::string_view operation, const Args& args = {});
  bool has(std::string_view operation) const;

  virtual void onEnter() {}
  virtual void onExit() {}

 protected:
  // The options of the class's registration; empty for a class without one.
  const ViewOptions& options() const { return *options_; }
  // Returns the node to work on: by default the target's node, or one loaded from a layout.
  virtual Ref<Node> makeNode(const ViewTarget& target);
  // The base classes' part of the construction, which runs before `ctor`. Overrides must call their
  // base.
  virtual void construct() {}
  // The class's own part of the construction. An overlay replaces it.
  virtual void ctor(const Args& params) {}
  // The base classes' part of the construction that runs after `ctor`.
  virtual void constructed() {}

 private:
  friend class Node;
  friend Handle<View> assembleView(std::string_view, View* (*)(), const ViewTarget&, const Args&);
  static const ViewOptions kNoOptions;
  const ViewOptions* options_ = &kNoOptions;
  Node* node_ = nullptr;
  Key className_;
};

template <class T>
T* Node::view() const {
  for (const Ref<View>& v : views())
    if (T* found = dynamic_cast<T*>(v.get())) return found;
  return nullptr;
}

template <class T>
T& Node::as() const {
  T* found = view<T>();
  if (!found) throwIsNo(typeid(T));
  return *found;
}

// Returns the view's node of that name if it passes `isFitting`. Otherwise returns null or, if
// `replacement` is given, logs an error and returns the node that it makes.
Ref<Node> findChild(const View& view, const char* name, bool (*isFitting)(Node*),
                    Ref<Node> (*replacement)());

// A node of the view's layout, looked up on first use. A missing one is logged once and replaced by
// an empty node; test with `if (child_)` where it may be missing.
template <class T>
class Child {
 public:
  Child(View* view, const char* name) : view_(view), name_(name) {}
  explicit operator bool() const { return find(false) != nullptr; }
  T* get() const { return static_cast<T*>(find(false)); }
  T* operator->() const { return static_cast<T*>(find(true)); }
  T& operator*() const { return *static_cast<T*>(find(true)); }

 private:
  static bool isFitting(Node* node) { return dynamic_cast<T*>(node); }
  static Ref<Node> replacement() { return make<T>(); }
  Node* find(bool isNeeded) const {
    if (!node_) node_ = findChild(*view_, name_, &isFitting, isNeeded ? &replacement : nullptr);
    return node_.get();
  }
  View* view_;
  const char* name_;
  mutable Ref<Node> node_;
};

// ---- the classes by name

// What is known of a class before any instance exists.
struct ViewClass {
  using Create = View* (*)();
  ViewClass(const char* name, const char* file, bool isOverlay, Create create,
            ViewOptions options = {});
  // Returns the class of that name in the running edition, or null.
  static const ViewClass* find(std::string_view name);
  static std::vector<std::string> names();
  // Whether the class's source file is in a folder of that name, as the classes of a feature are.
  bool isIn(std::string_view folder) const;

  const char* name;
  const char* file;
  bool isOverlay;
  Create create;
  ViewOptions options;
  ViewClass* next;
};

// Sets the test for whether the second edition's overlays replace their bases; it is called for
// every view created.
void setViewOverlayTest(bool (*test)());

template <class T>
View* newView() {
  return new T;
}

// Creates and constructs an instance of the class. When there is no class of that name, returns a
// false handle over an unconstructed instance made by `fallback`.
Handle<View> assembleView(std::string_view name, ViewClass::Create fallback,
                          const ViewTarget& target, const Args& params);
// The name under which that class is registered; empty when it isn't.
std::string_view viewClassName(ViewClass::Create create);

// Creates a view by the name of its class. When there is no such class, returns a false handle over
// an empty T.
template <class T = View>
Handle<T> createView(std::string_view name, const ViewTarget& target = {},
                     const Args& params = {}) {
  return assembleView(name, &newView<T>, target, params).template as<T>();
}

// Creates a view of class T, or of its overlay in the second edition.
template <class T>
Handle<T> createView(const ViewTarget& target = {}, const Args& params = {}) {
  return createView<T>(viewClassName(&newView<T>), target, params);
}

struct ViewOperation {
  using Run = bool (*)(View& view, const Args* args, Value* result);
  ViewOperation(const char* name, Run run);
  const char* name;
  Run run;
  ViewOperation* next;
};

struct ViewSample {
  ViewSample(const char* className, Args (*args)(), const char* phase = "");
  // Finds a sample by "class" or "class/phase".
  static const ViewSample* find(std::string_view name);
  static std::vector<std::string> names();
  std::string name() const;

  const char* className;
  const char* phase;
  Args (*args)();
  ViewSample* next;
};

template <class C, class R, class... A, std::size_t... I>
Value callOperation(C& view, R (C::*f)(A...), const Args& args, std::index_sequence<I...>) {
  if constexpr (std::is_void_v<R>) {
    (view.*f)(as<std::decay_t<A>>(args[I])...);
    return {};
  } else {
    return Value((view.*f)(as<std::decay_t<A>>(args[I])...));
  }
}
template <class C, class R, class... A>
bool tryOperation(View& view, R (C::*f)(A...), const Args* args, Value* result) {
  C* target = dynamic_cast<C*>(&view);
  if (!target) return false;
  if (!args) return true;
  if constexpr (sizeof...(A) == 1 && (std::is_same_v<std::decay_t<A>, Args> && ...)) {
    if constexpr (std::is_void_v<R>) {
      (target->*f)(*args);
    } else {
      *result = (target->*f)(*args);
    }
  } else {
    *result = callOperation(*target, f, *args, std::index_sequence_for<A...>());
  }
  return true;
}

// Registers a class, in its .cpp: VIEW_CLASS(lordRenameView, .height = 960);
#define VIEW_CLASS(Class, ...)                                                       \
  static const ViewClass viewClass_##Class(#Class, __FILE__, false, &newView<Class>, \
                                           ViewOptions{__VA_ARGS__})
// Registers an overlay, in zym_<Class>.cpp: `zym_<Class>`, derived from <Class>, replaces it in the
// second edition.
#define VIEW_OVERLAY(Class, ...)                                                              \
  static const ViewClass viewClass_zym_##Class(#Class, __FILE__, true, &newView<zym_##Class>, \
                                               ViewOptions{__VA_ARGS__})
// Registers an operation that others call by name:
//   VIEW_OPERATION(badgeBourseView, changeNormalSelect);
#define VIEW_OPERATION(Class, operation)                            \
  static const ViewOperation viewOperation_##Class##_##operation(   \
      #operation, [](View& view, const Args* args, Value* result) { \
        return tryOperation(view, &Class::operation, args, result); \
      })
// Registers arguments that open the screen with something to show:
//   VIEW_SAMPLE(itemDetailView, [] { return Args{…}; });
#define VIEW_SAMPLE(Class, ...) static const ViewSample viewSample_##Class(#Class, __VA_ARGS__)
// Registers another sample of the same screen, such as a phase or an empty list. This one is opened
// as "wargemBagView/empty":
//   VIEW_PHASE(wargemBagView, empty, [] { return Args{…}; });
#define VIEW_PHASE(Class, phase, ...) \
  static const ViewSample viewSample_##Class##_##phase(#Class, __VA_ARGS__, #phase)
