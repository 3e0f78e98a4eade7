/*
 * Runs the steps of contexts and maintains the tree they form. `start` and `call` act at once
 * through ContextFlow, while the `then…` methods, and calls nested too deeply, leave a NextAct
 * that `ContextFlow::act` turns into the same flows later. A called tab becomes a sub-context:
 * `newSub` creates it, `attach` links it to its parent, `enter` gives it debugger, scheduler and
 * timers, and `start` runs its first step and the successors. Flows that can suspend take their
 * parameters by value, since a reference might not outlive the suspension.
 */
#include "app/common/tabMachine/context.h"

#include "app/common/tabMachine/contextFlow.h"
#include "app/common/tabMachine/engineTabMachine.h"
#include "app/common/tabMachine/flowScheduler.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/tabMachine/tabDebugger.h"
#include "engine/base/error.h"

namespace {

const Key kSelf("self"), kFirstStep("s1"), kCtor("ctor"), kAbort("__abort");
const Key kPrepare("prepare"), kStart("start"), kCall("call"), kUpdate("update"), kTick("tick");

// The most arguments that a step receives, except in light mode (`setIsLightMode`).
constexpr std::size_t kMostArguments = 12;

constexpr double kTickSeconds = 1;

}  // namespace

Tab tabOfClass(Fn<Context*()> create) { return TabData::ofClass(std::move(create)); }

Context::Context() = default;

Context::~Context() { delete extra_; }

// Created on first use, as many contexts need none of it. Functions that only read check `extra_`
// instead of calling this, so that reading doesn't allocate.
Context::Extra& Context::extra() {
  if (!extra_) extra_ = new Extra;
  return *extra_;
}

// ---- operations of contexts

void Context::start(Key step, Args args) {
  // Beyond a certain nesting the start is queued rather than run here, which keeps the stack from
  // growing further. The step then hasn't run yet when this returns.
  if (Flow::isDeepForStarts()) return thenStart(step, std::move(args));
  ContextFlow::start(this, step, std::move(args)).run();
}

void Context::call(const Tab& tab, Key name, OutputNames outputs, Args args) {
  if (!name) throw Error("a call needs a name");
  if (Flow::isDeep()) return thenCall(tab, name, std::move(outputs), std::move(args));
  ContextFlow::call(this, tab, name, std::move(outputs), std::move(args)).run();
}

void Context::thenStart(Key step, Args args) {
  HookRun::then({NextAct::Start, this, step, {}, {}, std::move(args)});
}

void Context::thenCall(const Tab& tab, Key name, OutputNames outputs, Args args) {
  if (!name) throw Error("a call needs a name");
  HookRun::then({NextAct::Call, this, name, tab, std::move(outputs), std::move(args)});
}

void Context::thenStop() { HookRun::then({NextAct::Stop, this, {}}); }
void Context::thenStop(Key name) { HookRun::then({NextAct::StopSub, this, name}); }

// Replaces all earlier outputs, and passes the new ones on to the proxies that are still
// connected, which do the same with theirs.
void Context::output(Args values) {
  outputs_ = std::move(values);
  if (!extra_) return;
  for (Ref<ContextLink> proxy = extra_->proxies.newest; proxy; proxy = proxy->older)
    if (!proxy->isDetached) proxy->context->output(outputs_);
}

void Context::break_() {
  // The output is set before the stop, so that it is there when the context ends. The loops in g_t
  // recognise a break by this value.
  output({g_t::flowCodeBreak});
  stop();
}

// The context's own fields hide entries of the same name in its tab.
Value Context::get(Key name) const {
  if (extra_) {
    if (const Value* own = extra_->fields.find(name)) return *own;
  }
  return tab_[name];
}

void Context::set(Key name, Value value) { extra().fields.set(name, std::move(value)); }

Value Context::invoke(Key operation, const Args& args) {
  const TabSlot* slot = tab_ ? TabData::of(tab_)->find(operation) : nullptr;
  return slot ? slot->function(*this, args) : Value();
}

void Context::setNickName(std::string_view name) { extra().nickName = name; }

std::string_view Context::nickName() const {
  return extra_ ? std::string_view(extra_->nickName) : std::string_view();
}

// Reaches the whole subtree, since each sub passes it on. `newer_` links the subs of one parent.
void Context::setDebugger(const Ref<tabDebugger>& debugger) {
  debugger_ = debugger;
  for (Context* sub = oldest_; sub; sub = sub->newer_) sub->setDebugger(debugger);
}

void Context::setIsLightMode(bool isLight) {
  isLight_ = isLight;
  for (Context* sub = oldest_; sub; sub = sub->newer_) sub->setIsLightMode(isLight);
}

void Context::setScheduler(const Ref<FlowScheduler>& scheduler) {
  if (scheduler == scheduler_) return;
  // The timers have to be destroyed by the scheduler that created them, so this comes before the
  // change, and they are created again after it.
  ContextFlow::stopTimers(*this);
  scheduler_ = scheduler;
  ContextFlow::startTimers(*this);
  // The Ref keeps a sub alive while its own subtree is being changed.
  for (Ref<Context> sub(oldest_); sub; sub = sub->newer_) sub->setScheduler(scheduler);
}

// ---- running steps

void ContextFlow::note(Context& c, Context* at, Key name, Key action) {
  // Light contexts don't record where they are.
  if (c.isLight_) return;
  if (c.at_ != at) c.at_ = at;
  c.atName_ = name;
  c.atAction_ = action;
}

void ContextFlow::startTimers(Context& c) {
  if (c.isStopped_) return;
  const TabData* tab = TabData::of(c.tab_);
  // Both the context's own tab and the parent's slot for it can ask for updates or ticks. One
  // timer of each kind serves both, and `fire` calls the two hooks.
  unsigned labels = (tab ? tab->own.labels : 0) | (c.slot_ ? c.slot_->labels : 0);
  if (labels & TabSlot::Update) {
    double interval = tab ? tab->own.updateInterval : c.slot_->updateInterval;
    // The timer holds a bare reference to the context, so `stopTimers` must run before the context
    // is destroyed.
    c.updateTimer_ = c.scheduler_->createTimer(
        [&c](double elapsed) { fire(&c, elapsed, false).run(); }, interval);
  }
  if (labels & TabSlot::Tick) {
    c.tickTimer_ = c.scheduler_->createTimer(
        [&c](double elapsed) { fire(&c, elapsed, true).run(); }, kTickSeconds);
  }
}

void ContextFlow::stopTimers(Context& c) {
  // The id is set to 0, which means no timer, before the timer is destroyed, so a repeated call
  // does nothing.
  if (TimerId timer = std::exchange(c.updateTimer_, 0)) c.scheduler_->destroyTimer(timer);
  if (TimerId timer = std::exchange(c.tickTimer_, 0)) c.scheduler_->destroyTimer(timer);
}

ContextFlow::C ContextFlow::newSub(Context& parent, const Tab& tab, Key name, const Args& args) {
  C sub = parent.machine_->_createContext(tab, args);
  sub->creator_ = &parent;
  sub->name_ = name;
  // The parent's slot of the same name holds the parent's hooks for this sub, such as update and
  // tick.
  if (parent.tab_) sub->slot_ = TabData::of(parent.tab_)->find(name);
  return sub;
}

void ContextFlow::attach(const C& sub) {
  Context& parent = *sub->creator_;
  // A stopped parent takes no more subs; the new context is then left unlinked.
  if (parent.isStopped_) return;
  // This reference belongs to the parent's list, in which the subs are ordered from `oldest_` to
  // `newest_`.
  sub->retain();
  sub->isAttached_ = true;
  sub->older_ = parent.newest_;
  (parent.newest_ ? parent.newest_->newer_ : parent.oldest_) = sub.get();
  parent.newest_ = sub.get();
}

Flow ContextFlow::enter(C c) {
  note(*c, nullptr, kSelf, kPrepare);
  Context* parent = c->creator_.get();
  c->debugger_ = parent ? parent->debugger_ : c->machine_->debugger_;
  c->scheduler_ = parent ? parent->scheduler_ : c->machine_->scheduler_;
  if (parent) c->isLight_ = parent->isLight_;
  // Needs the scheduler set above.
  startTimers(*c);
  if (!parent || !hasListeners(*parent, c->name_)) return {};
  return tellListeners(parent, tabMachine::event_context_enter, c->name_, c);
}

// Runs a step and then its successors in a loop, so a long chain of steps doesn't nest. The chain
// ends at a step without a function, at one that isn't plain, at a breakpoint, or when the context
// is stopped. `settle` comes last, after the hold has been released.
Flow ContextFlow::start(C c, Key step, Args args) {
  if (c->isStopped_ || !c->tab_) co_return false;
  const TabData& tab = *TabData::of(c->tab_);
  const TabSlot* slot = tab.find(step);
  if (args.size() > kMostArguments && !c->isLight_) args.resize(kMostArguments);
  Hold hold(*c);
  // Only the first step receives the arguments; its successors start with none.
  for (;; args.clear()) {
    if (mustBreak(*c, step)) {
      // The step isn't run now. `holdBack` gets a function that starts it again with the same
      // arguments, joined with those it is given then.
      co_await holdBack(c, step, [c, step, args](const Args& more) {
        return start(c, step, joined(args, more));
      });
      break;
    }
    note(*c, nullptr, kSelf, step);
    if (!slot || !slot->function) break;
    if (c->debugger_) c->debugger_->onContextStart(*c, step);
    if (!slot->isPlain()) {
      // With an inner hold the next flow is returned as this one's result instead of being
      // awaited, and the release and `settle` below are left out. The same pattern returns in the
      // flows that follow.
      if (hold.isInner()) co_return waitInStep(c, slot, std::move(args));
      co_await waitInStep(c, slot, std::move(args));
      break;
    }
    const TabSlot* next = tab.successor(*slot);
    const bool hasFinal = slot->has(TabSlot::Final);
    {
      HookRun run(*c, slot->function, *c, args, !c->isLight_);
      if (run.isOpen()) {
        if (!next && !hasFinal && hold.isInner() && run.isLastAct()) co_return run.takeLastAct();
        co_await run.finish();
      }
    }
    // A step's final hook runs after the steps that follow it, so these are started as a nested
    // flow first. If "s1" has such a hook and "s2" and "s3" follow, the order is s1, s2, s3, final
    // of s1. The hook gets the arguments of its step, and runs even if the context has been
    // stopped meanwhile.
    if (hasFinal) {
      if (next && !c->isStopped_) co_await start(c, next->name, {});
      HookRun run(*c, slot->final, *c, args, !c->isLight_);
      if (run.isOpen()) co_await run.finish();
      break;
    }
    if (!next || c->isStopped_) break;
    slot = next;
    step = next->name;
  }
  hold.end();
  co_return settle(*c);
}

// Represents a step that isn't plain by a sub-context without a tab, under the step's name. It is
// entered before the step's function runs. A waiting step's sub stays after the function has
// returned, any other is stopped right away.
Flow ContextFlow::waitInStep(C c, const TabSlot* slot, Args args) {
  Hold hold(*c);
  C sub = newSub(*c, {}, slot->name, {});
  sub->isWaitingStep_ = slot->isWaiting();
  if (sub->isWaitingStep_) ++sub->enterCount_;  // keeps the waiting step from ending by itself
  attach(sub);
  co_await enter(sub);
  note(*sub, nullptr, kSelf, kStart);
  // Listeners told by `enter` may have stopped the context.
  if (!c->isStopped_) {
    // Puts the outer catch step back when the block is left, by an exception too, so nested steps
    // restore one another in the right order.
    struct StepCatch {
      Context& c;
      const TabSlot* outer;
      ~StepCatch() { c.stepCatch_ = outer; }
    } restore{*c, std::exchange(c->stepCatch_, slot->has(TabSlot::Catch) ? slot : nullptr)};
    HookRun run(*c, slot->function, *c, args, !c->isLight_);
    if (run.isOpen()) co_await run.finish();
  }
  if (!slot->isWaiting()) {
    if (hold.isInner()) co_return stop(sub);
    co_await stop(sub);
  }
  hold.end();
  co_return settle(*c);
}

// Calls a tab as a sub-context under the given name. The sub is attached and entered before its
// first step starts, so listeners hear of it first.
Flow ContextFlow::call(C c, Tab tab, Key name, OutputNames outputs, Args args) {
  if (c->debugger_) c->debugger_->onTabCall(*c, name, tab);
  if (c->isStopped_) co_return false;
  if (mustBreak(*c, name)) {
    co_return holdBack(c, name, [c, tab, name, outputs, args](const Args& more) {
      return call(c, tab, name, outputs, joined(args, more));
    });
  }
  note(*c, nullptr, name, kCall);
  Hold hold(*c);
  C target = c;
  Key step = kFirstStep;
  if (tab) {
    target = newSub(*c, tab, name, args);
    if (c->isStopped_) co_return false;  // the new context's `ctor` has stopped `c`
    target->outputNames_ = std::move(outputs);
    attach(target);
    co_await enter(target);
  } else {
    // A call without a tab counts as finished at once: the flow goes on in the calling context
    // with the step that succeeds the name, as "s3" does "s2". If there is none, only `settle`
    // remains to be done. The arguments were meant for the tab and are dropped.
    const TabSlot* next = c->tab_ ? TabData::of(c->tab_)->successor(name) : nullptr;
    if (next) step = next->name;
    if (!next) target = nullptr;
    args.clear();
  }
  if (target) {
    if (hold.isInner()) co_return start(target, step, std::move(args));
    co_await start(target, step, std::move(args));
  }
  hold.end();
  co_return settle(*c);
}

// Handles one timer event. The context's own hook comes first, then the hook that the parent has
// for this sub, which runs on the parent. Updates receive the elapsed time, ticks no arguments.
Flow ContextFlow::fire(C c, double elapsed, bool isTick) {
  if (c->isStopped_) co_return false;
  note(*c, nullptr, kSelf, isTick ? kTick : kUpdate);
  const Args none;
  const TabInput tick(none), update(elapsed);
  const TabInput& input = isTick ? tick : update;
  Hold hold(*c);
  if (c->tab_) {
    const TabSlot& own = TabData::of(c->tab_)->own;
    const TabFunction& function = isTick ? own.tick : own.update;
    if (function) {
      HookRun run(*c, function, *c, input);
      if (run.isOpen()) co_await run.finish();
    }
  }
  // Looked up only now, because the hook above may have changed the context's state.
  C parent = c->parent();
  if (parent && c->slot_) {
    const TabFunction& function = isTick ? c->slot_->tick : c->slot_->update;
    if (function) {
      HookRun run(*c, function, *parent, input);
      if (run.isOpen()) co_await run.finish();
    }
  }
  hold.end();
  co_return settle(*c);
}

// Turns a queued act into its flow. The act is taken by value, so its arguments and output names
// can be moved on.
Flow ContextFlow::act(NextAct act) {
  switch (act.kind) {
    case NextAct::Start:
      return start(act.context, act.name, std::move(act.args));
    case NextAct::Call:
      return call(act.context, act.tab, act.name, std::move(act.outputs), std::move(act.args));
    case NextAct::Stop:
      return stop(act.context);
    case NextAct::StopSub:
      return stopSubs(act.context, act.name);
  }
  return {};
}
