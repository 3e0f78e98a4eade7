// A tab: a flow written as a table of named steps.
//
// A name that ends in digits is a step. When it has run, or when a tab called under that name has
// ended, the step with the next number follows. `<name>_update`, `_tick`, `_event`, `_catch` and
// `_final` are hooks of the step or called tab of that name; `update`, `tick`, … are hooks of the
// tab itself. `updateInterval` is the number of seconds between two updates. All other entries are
// the tab's own operations, constants and tabs.
#pragma once

#include "engine/base/value.h"

class Context;
struct TabException;

// The argument of a step or hook, which converts to the type that the function takes: `const Args&`
// in a step, the seconds as `double` in an update, the message as `const Value&` or `const Table&`
// in an event hook, `const TabException&` in a catch hook.
class TabInput {
 public:
  TabInput() = default;
  TabInput(const Args& args) : args_(&args) {}
  TabInput(double seconds) : seconds_(seconds) {}
  TabInput(const Value& message) : message_(&message) {}
  TabInput(const TabException& exception) : exception_(&exception) {}
  TabInput(const TabInput&) = delete;

  operator const Args&() const { return args_ ? *args_ : asArgs(); }
  operator double() const { return args_ || message_ ? first().num() : seconds_; }
  operator const Value&() const { return first(); }
  operator Table() const { return first().table(); }
  operator const TabException&() const;

 private:
  const Args& asArgs() const;
  const Value& first() const;
  const Args* args_ = nullptr;
  const Value* message_ = nullptr;
  const TabException* exception_ = nullptr;
  double seconds_ = 0;
  mutable Args made_;
};

using TabFunction = Fn<Value(Context&, const TabInput&)>;

namespace g_t {
// An `event` hook that ignores all messages, but keeps its flow waiting until it is stopped.
struct EmptyEvent {};
inline constexpr EmptyEvent empty_event;
struct EmptyFun {
  void operator()(Context&) const {}
};
inline constexpr EmptyFun empty_fun;
}  // namespace g_t

class Tab {
 public:
  // The value of an entry: a function, a constant or another tab.
  class Part {
   public:
    Part(g_t::EmptyEvent) : isEmptyEvent(true) {}
    Part(const Tab& tab) : value(tab) {}
    template <class V>
    requires std::is_convertible_v<V, Value> Part(V constant) : value(std::move(constant)) {}
    template <class F>
    requires std::is_invocable_v<F&, Context&> Part(F f)
        : function([f = std::move(f)](Context& c, const TabInput&) mutable { return f(c); }) {}
    template <class F>
    requires(std::is_invocable_v<F&, Context&, const TabInput&> &&
             !std::is_invocable_v<F&, Context&>) Part(F f)
        : function(std::move(f)) {}
    // A member function of a subclass of Context.
    template <class C, class R>
    Part(R (C::*f)()) : Part([f](Context& c) { return (static_cast<C&>(c).*f)(); }) {}
    template <class C, class R, class A>
    Part(R (C::*f)(A)) : Part([f](Context& c, A a) { return (static_cast<C&>(c).*f)(a); }) {}

    TabFunction function;
    Value value;
    bool isEmptyEvent = false;
  };
  struct Entry {
    Key name;
    Part part;
  };

  Tab() = default;
  Tab(std::initializer_list<Entry> entries);
  // The tab that a value holds; an empty tab for any other value.
  explicit Tab(const Value& value);

  // This tab with further entries, which replace those of the same name.
  Tab with(std::initializer_list<Entry> entries) const;
  // The constant or tab under a name; nothing when there is none.
  Value operator[](Key name) const;
  bool has(Key name) const;
  operator Value() const;
  explicit operator bool() const { return bool(data_); }
  friend bool operator==(const Tab& a, const Tab& b) { return a.data_ == b.data_; }

 private:
  friend struct TabData;
  explicit Tab(Object* data) : data_(data) {}
  Ref<Object> data_;
};

// A tab together with its arguments: c.call(g_t::delay(1.5), "s2").
struct TabCall {
  Tab tab;
  Args args;
  // Binds the arguments like g_t::bind, for use where a tab is expected.
  operator Tab() const;
};
