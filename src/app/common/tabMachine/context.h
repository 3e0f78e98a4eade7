// A running tab, or a waiting step of one. Contexts form a tree; one ends by itself when nothing in
// it runs or waits, and what it started ends with it.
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

// The variables that take a called tab's outputs, in order; an empty name skips one.
using OutputNames = std::vector<Key>;

// What contexts tell each other of their subs, as `eventType` of a message.
namespace tabMachine {
inline constexpr const char* event_context_enter = "context_enter";
inline constexpr const char* event_context_stop = "context_stop";
inline constexpr const char* event_context_suspend = "context_suspend";
inline constexpr const char* event_context_resume = "context_resume";
inline constexpr const char* event_proxy_attached = "proxy_attached";
}  // namespace tabMachine

// A flow's values: a table that is made when something is first set.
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

// Ends a flow from outside, with these outputs: when an action is over, an answer has come, a panel
// has closed. Once the flow has ended it does nothing.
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

  // The flow's own values; the outputs of called tabs land here.
  FlowValues v;

  // ---- running
  // Runs a step of this context's tab, and those that follow.
  void start(Key step, Args args = {});
  // Runs a tab as a sub-context. When it has ended, its outputs are in `v` and the step after
  // `name` runs: a call named "s2" leads to "s3". What ends at once has ended when this returns.
  void call(const Tab& tab, Key name, OutputNames outputs = {}, Args args = {});
  template <std::same_as<TabCall> T>
  void call(const T& tab, Key name, OutputNames outputs = {}) {
    call(tab.tab, name, std::move(outputs), tab.args);
  }
  // The same for a step's last act: they run once it has returned, so that endless chains of steps
  // don't nest. What is called deep inside very many steps is done this way too, starts first.
  void thenStart(Key step, Args args = {});
  void thenCall(const Tab& tab, Key name, OutputNames outputs = {}, Args args = {});
  template <std::same_as<TabCall> T>
  void thenCall(const T& tab, Key name, OutputNames outputs = {}) {
    thenCall(tab.tab, name, std::move(outputs), tab.args);
  }
  void thenStop();
  void thenStop(Key name);
  // What the caller gets when this context ends; the last word counts.
  void output(Args values);
  const Args& getOutputs() const { return outputs_; }
  // Outputs "break", which ends the loop that runs this context as its body, and stops.
  void break_();

  // ---- ending
  void stop();
  // Stops every sub-context of that name, the oldest first; the step after each follows.
  void stop(Key name);
  // Stops the newest sub-context of that name, or this context; no step follows.
  void abort(Key name = {});
  void stopAllSubs(Key name = {});
  bool isStopped() const { return isStopped_; }
  // For what a flow waits for: node.run(sequence({action, c.ending()})).
  FlowEnd ending() { return FlowEnd(*this); }
  // Whether the context's final hooks have run, or run now.
  bool isFinalized() const { return isFinalized_; }

  // ---- the tree
  Key name() const { return name_; }
  // The parent, as long as this context hangs on it.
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
  // Shows the sub-contexts to the visitor, the newest first, until he answers true.
  void forEachSub(const Fn<bool(Context&)>& visitor) const;
  std::string _getPath() const;
  // The context at a path of names joined with points; "^" is this context's parent. Or null.
  Ref<Context> getObject(std::string_view path = {}) const;
  // The tree of what runs in this context, a line a context; also written to the log.
  std::string getTreeMsg() const;
  // The same for any context, appended to a text.
  static std::string getMsg(const Context& context, const std::string& prefix, std::string text);
  // The context's name, with those of its class and its nickname.
  std::string label() const;

  // ---- what the tab holds beside its steps
  // A constant or tab; one that was set on this context comes first.
  Value get(Key name) const;
  void set(Key name, Value value);
  // Runs an operation of the tab on this context; nothing when there is none of that name.
  Value invoke(Key operation, const Args& args = {});

  // ---- messages
  // Offers the message to this context's event hooks, then down the tree. Whether one took it.
  bool notify(const Value& message, int level = kAllLevels);
  // Hands the message to this context's own hooks, then to its parent's, and so on up.
  bool upwardNotify(const Value& message, int level = kAllLevels);
  // `listener` hears when subs of that name enter or end here.
  void registerLifeTimeListener(Key name, Context& listener);
  void unregisterLifeTimeListener(Key name, Context& listener);
  // Subscriptions on the message bus that end with this context.
  void registerMsg(MessageName name, Fn<void(Context&, const Table&)> callback);
  void registerMsgs(const std::vector<MessageName>& names,
                    const Fn<void(Context&, const Table&)>& callback);
  // Offers an exception to the catch hooks, from here up. Nothing is reported when none takes it.
  void throw_(const Value& e);
  // Runs a function as this context's own: errors go to its catch hooks.
  Value _pcall(const Fn<Value()>& function);

  // ---- waiting for others
  // Ends, as a sub-context `name`, when a sub of each of the names has ended.
  void join(const std::vector<Key>& names, Key name, Fn<void()> callback = {});
  Tab tabWait(const std::vector<Key>& names, Key name);
  // Ends when a sub of that name enters; at once when there is one, unless only a new one counts.
  Tab tabWaitStart(Key name, bool ignoreCurSub = false);
  // Stands for this context or its sub of that name, which need not run yet: the same outputs, the
  // same end. Its operation `getHost` gives the context it stands for.
  Tab tabProxy(Key name = {}, bool stopHostWhenStop = false, bool enableAttachEvent = false);
  Tab tabProxyByPath(std::string_view path, bool stopHostWhenStop = false);

  // ---- time
  // Moves this context and all below it to another clock.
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
  // Steps run without error protection of their own and without notes of where the flow stands.
  void setIsLightMode(bool isLight);
  // The class's name, for classes of tabs.
  virtual const char* className() const { return nullptr; }

 protected:
  // A class of tabs: its steps. Those that are the same for every instance stand in a static.
  virtual Tab steps() { return {}; }
  // Runs at its making, with the arguments of the call.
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
  const TabSlot* slot_ = nullptr;  // what the creator's tab says of this name
  // The subs, from the oldest to the newest. One that has ended keeps its links, for walks that
  // stand on it.
  Context* oldest_ = nullptr;
  Context* newest_ = nullptr;
  Context* older_ = nullptr;
  Context* newer_ = nullptr;
  int enterCount_ = 0;
  int frameCount_ = 0;  // hooks that run on its behalf
  bool isLight_ = false;
  bool isAttached_ = false;
  bool isWaitingStep_ = false;
  bool isStopped_ = false;  // and the phases of the stop that have run
  bool hasStoppedSubs_ = false;
  bool isFinalized_ = false;
  bool isDetached_ = false;
  bool isDisposed_ = false;
  bool hasEnded_ = false;
  bool hasMsg_ = false;
  // Where the flow stands: itself or a sub, and what it is doing.
  Ref<Context> at_;  // null for itself
  Key atName_;
  Key atAction_;
  const TabSlot* stepCatch_ = nullptr;  // the step that hears this context's errors first
  Ref<FlowScheduler> scheduler_;
  Ref<tabDebugger> debugger_;
  TimerId updateTimer_ = 0;
  TimerId tickTimer_ = 0;
  Args outputs_;
  OutputNames outputNames_;
  Extra* extra_ = nullptr;  // what few contexts need
};

using engineContext = Context;

// A tab whose context is made by a function.
Tab tabOfClass(Fn<Context*()> create);
// A class of tabs, to be called like any tab: c.call(tabOf<tabQueue>(), "queue").
template <class T>
Tab tabOf() {
  static const Tab tab = tabOfClass([] { return new T; });
  return tab;
}
// The same for one made with values of its own.
template <class T, class... A>
Tab tabOfWith(A... values) {
  return tabOfClass([=] { return new T(values...); });
}
