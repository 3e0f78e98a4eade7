// A running tab (tab.h), or a single step of one that waits for time or messages. Contexts form a
// tree. A context ends by itself when nothing in it runs or waits, and its sub-contexts end with
// it.
#pragma once

#include <concepts>
#include <optional>

#include "app/common/tabMachine/flowBlock.h"
#include "app/common/tabMachine/tab.h"
#include "engine/base/scheduler.h"

class FlowScheduler;
class MessageName;
class engineTabMachine;
class tabDebugger;
struct TabSlot;

// The variables that receive the outputs of a called tab, in order. An empty name skips an output.
using OutputNames = std::vector<Key>;

// Values of `eventType` in the messages that contexts send about each other.
namespace tabMachine {
inline constexpr const char* event_context_enter = "context_enter";
inline constexpr const char* event_context_stop = "context_stop";
inline constexpr const char* event_context_suspend = "context_suspend";
inline constexpr const char* event_context_resume = "context_resume";
inline constexpr const char* event_proxy_attached = "proxy_attached";
}  // namespace tabMachine

// The values of a flow. Their table is created when the first value is set.
class FlowValues {
 public:
  template <class K>
  Value operator[](const K& name) const {
    return table_ ? (*table_)[name] : Value();
  }
  void set(Key name, Value value) {
    if (table_ || !value.isNothing()) table().set(name, std::move(value));
  }
  operator Table() { return table(); }

 private:
  Table& table() { return table_ ? *table_ : table_.emplace(); }
  std::optional<Table> table_;
};

// A callback that ends a flow from outside with the given outputs, for example when an action is
// over, an answer has arrived or a panel has closed. Does nothing once the flow has ended.
class FlowEnd {
 public:
  explicit FlowEnd(Context& flow);
  void operator()(Args outputs = {}) const;

 private:
  Weak<Context> flow_;
};

class Context : public Object, public FlowBlock {
 public:
  static constexpr int kAllLevels = -1;

  Context();
  ~Context() override;

  // The flow's own values, which include the outputs of called tabs.
  FlowValues v;

  // ---- running
  // Runs a step of this context's tab, then the steps that follow it.
  void start(Key step, Args args = {});
  // Runs a tab as the sub-context `name`. When the tab ends, its outputs are in `v` and the step
  // after `name` runs: a call named "s2" leads to "s3". A tab that ends immediately has ended
  // before `call` returns.
  void call(const Tab& tab, Key name, OutputNames outputs = {}, Args args = {});
  template <std::same_as<TabCall> T>
  void call(const T& tab, Key name, OutputNames outputs = {}) {
    call(tab.tab, name, std::move(outputs), tab.args);
  }
  // Like `start` and `call`, but run after the current step has returned, so that endless chains of
  // steps don't nest. Use them as a step's last act. `start` and `call` also wait for the step to
  // return when too many steps are nested; `start` does so at a smaller depth than `call`.
  void thenStart(Key step, Args args = {});
  void thenCall(const Tab& tab, Key name, OutputNames outputs = {}, Args args = {});
  template <std::same_as<TabCall> T>
  void thenCall(const T& tab, Key name, OutputNames outputs = {}) {
    thenCall(tab.tab, name, std::move(outputs), tab.args);
  }
  void thenStop();
  void thenStop(Key name);
  // Sets what the caller gets when this context ends. A later call replaces the values.
  void output(Args values);
  const Args& getOutputs() const { return outputs_; }
  // Stops this context and ends the loop whose body it is.
  void break_();

  // ---- ending
  void stop();
  // Stops every sub-context of that name, the oldest first. The step after each one runs.
  void stop(Key name);
  // Stops the newest sub-context of that name, or this context if no name is given, and skips the
  // step that would follow.
  void abort(Key name = {});
  void stopAllSubs(Key name = {});
  bool isStopped() const { return isStopped_; }
  // A callback that ends this flow: node.run(sequence({action, c.ending()})).
  FlowEnd ending() { return FlowEnd(*this); }
  // Whether the context's final hooks have run or are running.
  bool isFinalized() const { return isFinalized_; }

  // ---- the tree
  Key name() const { return name_; }
  // The parent; null while this context isn't attached to it.
  Context* parent() const { return isAttached_ ? creator_.get() : nullptr; }
  Context* creator() const { return creator_.get(); }
  engineTabMachine& machine() const { return *machine_; }
  // The newest sub-context of that name, or null.
  Ref<Context> getSub(Key name) const;
  template <class T>
  Ref<T> getSub(Key name) const {
    return Ref<T>(dynamic_cast<T*>(getSub(name).get()));
  }
  bool hasSub(Key name) const { return bool(getSub(name)); }
  bool hasAnySub() const { return newest_ != nullptr; }
  // Calls the visitor with each sub-context, the newest first, until it returns true.
  void forEachSub(const Fn<bool(Context&)>& visitor) const;
  std::string _getPath() const;
  // The context at a path of names joined by dots, or null. "^" is this context's parent.
  Ref<Context> getObject(std::string_view path = {}) const;
  // Describes this context and all that runs in it, one context per line. Also writes the lines to
  // the log.
  std::string getTreeMsg() const;
  // Appends the tree of what runs in `context` to `text`, and writes it to the log. Each line
  // begins with `prefix`.
  static std::string getMsg(const Context& context, const std::string& prefix, std::string text);
  // The context's name with its class and nickname: name(class)[nickname].
  std::string label() const;

  // ---- what the tab holds besides its steps
  // A constant or tab of this name. A value set on this context takes precedence.
  Value get(Key name) const;
  void set(Key name, Value value);
  // Runs an operation of the tab on this context. Returns nothing if the tab has none of that name.
  Value invoke(Key operation, const Args& args = {});

  // ---- messages
  // Offers the message to this context's event hooks, then to its sub-contexts. Returns whether a
  // hook accepted it.
  bool notify(const Value& message, int level = kAllLevels);
  // Offers the message to this context's own event hooks, then to its parent's, and so on upwards.
  bool upwardNotify(const Value& message, int level = kAllLevels);
  // Notifies `listener` when sub-contexts of that name start or end in this context.
  void registerLifeTimeListener(Key name, Context& listener);
  void unregisterLifeTimeListener(Key name, Context& listener);
  // Subscribes to messages of the message bus until this context ends.
  void registerMsg(MessageName name, Fn<void(Context&, const Table&)> callback);
  void registerMsgs(const std::vector<MessageName>& names,
                    const Fn<void(Context&, const Table&)>& callback);
  // Offers an exception to the catch hooks, from this context upwards. An exception that none of
  // them accepts isn't reported.
  void throw_(const Value& e);
  // Runs a function on this context's behalf: errors go to the context's catch hooks.
  Value _pcall(const Fn<Value()>& function);

  // ---- waiting for others
  // Starts a sub-context `name` that ends when a sub-context of each of `names` has ended.
  void join(const std::vector<Key>& names, Key name, Fn<void()> callback = {});
  Tab tabWait(const std::vector<Key>& names, Key name);
  // A tab that ends when a sub-context of that name starts; immediately if one is already running,
  // unless `ignoreCurSub` is set.
  Tab tabWaitStart(Key name, bool ignoreCurSub = false);
  // A proxy for this context or its sub-context of that name, which need not be running yet. The
  // proxy has the same outputs and ends with that context. Its operation `getHost` returns the
  // context.
  Tab tabProxy(Key name = {}, bool stopHostWhenStop = false, bool enableAttachEvent = false);
  Tab tabProxyByPath(std::string_view path, bool stopHostWhenStop = false);

  // ---- time
  // Moves this context and all its sub-contexts to another clock.
  virtual void setScheduler(const Ref<FlowScheduler>& scheduler);
  FlowScheduler& getScheduler() const { return *scheduler_; }

  // ---- holding a flow at a step, call or join
  void setBreakPoint(Key name);
  void deleteBreakPoint(Key name);
  void deleteAllBreakPoints();
  void breakAtNextBreakPoint();
  void breakAtNextSub();
  void runNormally();
  void resumeSuspends(bool resumeAll, Key name = {}, const Args& values = {});
  void suspend(Key name);
  void resume(Key name, const Args& values = {});
  Tab tabSuspend(Key name);

  // ---- for developers
  void setNickName(std::string_view name);
  std::string_view nickName() const;
  void setDebugger(const Ref<tabDebugger>& debugger);
  // In light mode, steps run without error protection of their own, and the flow's position isn't
  // recorded.
  void setIsLightMode(bool isLight);
  // The name of the C++ class of this tab, for logs; null for a tab that has no class of its own.
  virtual const char* className() const { return nullptr; }

 protected:
  // A subclass returns its steps here: a static tab if they are the same for every instance.
  virtual Tab steps() { return {}; }
  // Runs when the context is created, with the arguments of the call.
  virtual void ctor(const Args& args) {}

 private:
  friend class Frame;
  friend class Hold;
  friend class HookRun;
  friend class engineTabMachine;
  friend struct ContextFlow;
  struct Extra;

  Extra& extra();
  bool isIdle() const;
  bool isSuspended(Key name) const;
  Tab proxyByPath(std::string_view path, bool stopHostWhenStop, bool isInner);

  engineTabMachine* machine_ = nullptr;
  Ref<Context> creator_;
  Key name_;
  Tab tab_;
  const TabSlot* slot_ = nullptr;  // the entry for this context's name in its creator's tab
  // The first and last sub-context, and this context's neighbours in its creator's list. An ended
  // sub-context keeps its links, so that a loop that has reached it can go on.
  Context* oldest_ = nullptr;
  Context* newest_ = nullptr;
  Context* older_ = nullptr;
  Context* newer_ = nullptr;
  int enterCount_ = 0;
  int frameCount_ = 0;  // running hooks of this context, and exceptions on their way through it
  bool isLight_ = false;
  bool isAttached_ = false;
  bool isWaitingStep_ = false;
  // Which phases of stopping are over: the flags from `isStopped_` to `hasEnded_`, in this order.
  bool isStopped_ = false;
  bool hasStoppedSubs_ = false;
  bool isFinalized_ = false;
  bool isDetached_ = false;
  bool isDisposed_ = false;
  bool hasEnded_ = false;
  bool hasMsg_ = false;
  // Where the flow is, for error reports: the context, the name of its step or call, and what it is
  // doing there.
  Ref<Context> at_;  // null for this context
  Key atName_;
  Key atAction_;
  const TabSlot* stepCatch_ = nullptr;  // the step whose catch hook gets errors first
  Ref<FlowScheduler> scheduler_;
  Ref<tabDebugger> debugger_;
  TimerId updateTimer_ = 0;
  TimerId tickTimer_ = 0;
  Args outputs_;
  OutputNames outputNames_;
  Extra* extra_ = nullptr;  // fields that only a few contexts need
};

using engineContext = Context;

// A tab whose context is made by a function.
Tab tabOfClass(Fn<Context*()> create);
// A subclass of Context as a tab, to be called like any other: c.call(tabOf<tabQueue>(), "queue").
template <class T>
Tab tabOf() {
  static const Tab tab = tabOfClass([] { return new T; });
  return tab;
}
// Like `tabOf`, for a subclass whose constructor takes these values.
template <class T, class... A>
Tab tabOfWith(A... values) {
  return tabOfClass([=] { return new T(values...); });
}
