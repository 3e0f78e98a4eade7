// What contexts do, written as coroutines (flow.h). Only for use inside the tab machine.
#pragma once

#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/flow.h"
#include "app/common/tabMachine/tabData.h"

struct TabException;

// Something that a hook has asked for and that is done when the hook has returned.
struct NextAct {
  enum Kind { Start, Call, Stop, StopSub };
  Kind kind;
  Ref<Context> context;
  Key name;
  Tab tab = {};
  OutputNames outputs = {};
  Args args = {};
};

// An entry in a list of contexts. A removed entry keeps its link, so that a loop that has reached
// it can go on.
struct ContextLink : Object {
  explicit ContextLink(Context* context) : context(context) {}
  Context* context;
  bool isDetached = false;
  Ref<ContextLink> older;
  ContextLink* newer = nullptr;
};
struct ContextList {
  Ref<ContextLink> newest;
  void add(Context& context);
  void remove(ContextLink* link);
  ContextLink* find(const Context& context) const;
};

// A start, call or join that is held back until it is resumed.
struct Suspend {
  Fn<Flow(const Args& values)> resume;
  Key name;
  bool isResumed = false;
};

struct Context::Extra {
  struct Watch {
    Context* watched;
    Key name;
  };
  struct Listeners {
    Key name;
    ContextList list;
  };
  ContextList& listenersOf(Key name);
  enum RunMode { Normal, BreakAtPoint, BreakAtSub };

  std::string nickName;
  Table fields;
  std::vector<Watch> watches;  // the contexts whose sub-contexts this one listens for
  std::vector<Listeners> listeners;
  ContextList proxies;
  const Value* passing = nullptr;  // the message that this context's proxies are passing upwards
  RunMode runMode = Normal;
  std::vector<Key> breakPoints;
  std::vector<Key> resuming;  // names being resumed; their break points are ignored
  std::vector<Suspend> suspends;
  int resumeWalks = 0;
};

// Keeps a context from ending while it is inside one of its own operations.
class Hold {
 public:
  explicit Hold(Context& c) : c_(&c), isInner_(c.enterCount_++ > 0) {}
  ~Hold() { end(); }
  Hold(const Hold&) = delete;
  void end();
  // Whether there is an outer `Hold`, which then takes care of ending the context.
  bool isInner() const { return isInner_; }

 private:
  Context* c_;
  bool isInner_;
};

// Marks the context on whose behalf code runs: errors go to its catch hooks.
class Frame {
 public:
  explicit Frame(Context& target, bool isProtected = true);
  ~Frame();
  Frame(const Frame&) = delete;
  // False if the context wasn't marked: it was already the last one marked, or `isProtected` is
  // false.
  bool isNew() const { return frames_ != nullptr; }

 private:
  std::vector<Context*>* frames_ = nullptr;
};

// Runs a hook and collects the acts that it asks for.
class HookRun {
 public:
  HookRun(Context& target, const TabFunction& function, Context& self, const TabInput& input,
          bool isProtected = true);
  HookRun(const HookRun&) = delete;

  // Whether there are acts left to do. `co_await finish()` does them.
  bool isOpen() const;
  Flow finish();
  // Whether exactly one act is left. The calling flow may then `co_return takeLastAct()`.
  bool isLastAct() const;
  Flow takeLastAct();
  // Whether the hook returned true.
  bool answer = false;

  // Performs the act after the running hook has returned, or immediately if none is running.
  static void then(NextAct act);

 private:
  Context& target_;
  bool isProtected_;
  Frame frame_;
  std::size_t mark_;
  std::exception_ptr error_;
};

struct ContextFlow {
  using C = Ref<Context>;

  // ---- running (context.cpp)
  static Flow start(C c, Key step, Args args);
  static Flow waitInStep(C c, const TabSlot* slot, Args args);
  static Flow call(C c, Tab tab, Key name, OutputNames outputs, Args args);
  static Flow enter(C c);
  static Flow fire(C c, double elapsed, bool isTick);
  static Flow act(NextAct act);
  static C newSub(Context& parent, const Tab& tab, Key name, const Args& args);
  static void attach(const C& sub);
  static void startTimers(Context& c);
  static void stopTimers(Context& c);
  // Records the flow's position for reports.
  static void note(Context& c, Context* at, Key name, Key action);

  // ---- ending (contextStop.cpp)
  // Stops the context when nothing holds it any more.
  static Flow settle(Context& c);
  static Flow stop(C c);
  // Runs the phases of stopping up to the one in which the context leaves the tree, each only once.
  static Flow leaveTree(C c);
  static const TabSlot* successor(const Context& parent, const Context& ended);
  // Drops an ended context's reference to its creator. A flow may keep ended contexts in its
  // variables, and these must not keep the flow alive.
  static void partFromCreator(Context& c);
  static void detach(Context& c);
  static void releaseSubs(Context& c);
  static void dispose(Context& c);
  static Flow stopSubs(C c, Key name);
  static Flow stopAllSubs(C c, Key name);

  // ---- messages (contextNotify.cpp)
  static Flow notify(C c, Value message, int level);
  static Flow upwardNotify(C c, Value message, int level);
  static bool hasListeners(const Context& c, Key name);
  static Flow tellListeners(C c, const char* event, Key name, C target);
  static void cutRelations(Context& c);

  // ---- errors (contextErrors.cpp)
  class Lineage;
  // Offers an error to every chain of contexts on whose behalf code is running.
  static Flow raise(C target, std::exception_ptr error);
  static Flow throwInto(C c, TabException& exception);
  static Flow offer(C self, TabFunction hook, const TabException& exception);
  static Flow pcall(C c, TabFunction function);

  // ---- waiting for others (contextProxy.cpp)
  static Flow join(C c, std::vector<Key> names, Key name, Fn<void()> callback);
  static void attachProxy(Context& proxy, Context& host);
  static void detachProxy(Context& proxy, Context& host);

  // ---- holding back (contextSuspend.cpp)
  static bool mustBreak(const Context& c, Key name);
  static Flow holdBack(C c, Key name, Fn<Flow(const Args&)> resume);
  static Flow resumeSuspends(C c, bool resumeAll, Key name, Args values);
};

inline void Hold::end() {
  if (!c_) return;
  Context& c = *std::exchange(c_, nullptr);
  if (--c.enterCount_ == 0 && c.hasEnded_) ContextFlow::partFromCreator(c);
}

inline Args joined(Args args, const Args& more) {
  args.insert(args.end(), more.begin(), more.end());
  return args;
}
