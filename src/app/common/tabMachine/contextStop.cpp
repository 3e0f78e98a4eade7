/*
 * Ends contexts and takes them out of the tree. ContextFlow::stop does the work: it marks the
 * context as stopped, has leaveTree stop the subs, run the final hooks and detach it, tells the
 * listeners and starts the step that follows in the parent. Where no step follows, settle stops
 * the parent too if it has nothing left to wait for, so one end can climb up to the root. Proxies
 * of the ended context come last. The stages of the teardown are guarded by flags on the context,
 * and the flows hold counted references because a context may lose its place in the tree while
 * they run.
 */
#include "app/common/tabMachine/contextFlow.h"
#include "app/common/tabMachine/engineTabMachine.h"
#include "app/common/tabMachine/tabDebugger.h"

namespace {

const Key kSelf("self"), kStopSelf("stop_self"), kStopTimers("stop_update_and_tick"),
    kStopSubs("stop subs"), kFinalize("finalize"), kDetach("detach"), kDispose("dispose"),
    kNotifyStop("notify_stop"), kStopSub("stop_sub");

constexpr std::size_t kCacheLine = 64;

// Loads a parent into the processor's cache, because the parent runs next when its sub-context has
// stopped. Among thousands of contexts it is no longer cached.
void prefetch(const Context* c) {
  if (!c) return;
  const char* memory = reinterpret_cast<const char*>(c);
  // One address in each cache line is enough to load it; a prefetch is only a hint and changes no
  // state.
  for (std::size_t i = 0; i < sizeof(Context); i += kCacheLine) __builtin_prefetch(memory + i);
}

}  // namespace

void Context::stop() {
  // When flows are already nested deep, thenStop takes over instead of one more flow running
  // inside them.
  if (Flow::isDeep()) return thenStop();
  ContextFlow::stop(this).run();
}

void Context::stop(Key name) {
  if (Flow::isDeep()) return thenStop(name);
  ContextFlow::stopSubs(this, name).run();
}

FlowEnd::FlowEnd(Context& flow) : flow_(&flow) {}

// May be called late or repeatedly: once the flow is gone or has stopped, nothing happens. Without
// outputs, those that the flow has already set are kept.
void FlowEnd::operator()(Args outputs) const {
  Ref<Context> flow = flow_.lock();
  if (!flow || flow->isStopped()) return;
  if (!outputs.empty()) flow->output(std::move(outputs));
  flow->stop();
}

void Context::stopAllSubs(Key name) { ContextFlow::stopAllSubs(this, name).run(); }

void Context::abort(Key name) {
  Ref<Context> target = name ? getSub(name) : Ref<Context>(this);
  if (!target) return;
  // No tab has an entry of this name, so no step follows.
  target->name_ = Key("__abort" + target->name_.text());
  target->stop();
}

// A context is idle when it has no sub-context, no flow held back by a suspend, and no update,
// tick or event handler of its own. An event handler doesn't count if the tab is marked
// isEventPure.
bool Context::isIdle() const {
  if (newest_) return false;
  if (extra_ && !extra_->suspends.empty()) return false;
  const TabData* tab = TabData::of(tab_);
  if (!tab) return true;
  unsigned waiting = TabSlot::Update | TabSlot::Tick | (tab->isEventPure ? 0 : TabSlot::Event);
  return !tab->own.has(waiting);
}

// A context that is still being entered is left alone, even if it looks idle.
Flow ContextFlow::settle(Context& c) {
  if (c.enterCount_ > 0 || c.isStopped_ || !c.isIdle()) return {};
  return stop(&c);
}

Flow ContextFlow::stop(C c) {
  if (c->isStopped_) co_return false;
  prefetch(c->creator_.get());
  if (c->debugger_) c->debugger_->onContextStop(*c);
  note(*c, nullptr, kSelf, kStopSelf);
  // Set before the first co_await, so that a stop requested by a final hook or a listener returns
  // at the check above.
  c->isStopped_ = true;
  // partFromCreator keeps the links while this count is above zero, so the share of the waiting
  // step is given back here.
  if (c->isWaitingStep_) --c->enterCount_;
  co_await leaveTree(c);

  note(*c, nullptr, kSelf, kNotifyStop);
  c->hasEnded_ = true;
  const bool hasProxies = c->extra_ && c->extra_->proxies.newest;
  C parent = c->creator_;
  if (parent) {
    Hold hold(*parent);
    if (hasListeners(*parent, c->name_)) {
      // Listeners hear of the end before the parent's next step starts.
      co_await tellListeners(parent, tabMachine::event_context_stop, c->name_, c);
    }
    const TabSlot* next = parent->isStopped_ ? nullptr : successor(*parent, *c);
    partFromCreator(*c);
    if (next) {
      // With no proxies left to stop, nothing remains to be done here, so the next flow is
      // returned instead of awaited.
      if (hold.isInner() && !hasProxies) co_return start(parent, next->name, {});
      co_await start(parent, next->name, {});
    }
    hold.end();
    if (!hasProxies) co_return settle(*parent);
    co_await settle(*parent);
  } else {
    partFromCreator(*c);
    c->machine_->rootStopped();
  }
  if (hasProxies) {
    // The reference keeps the link valid while the proxy's own final removes it from this list.
    for (Ref<ContextLink> proxy = c->extra_->proxies.newest; proxy; proxy = proxy->older)
      if (!proxy->isDetached) co_await stop(proxy->context);
  }
  co_return true;
}

// Does nothing while code of this context is still running, since that code may need the creator.
void ContextFlow::partFromCreator(Context& c) {
  if (c.enterCount_ > 0 || c.frameCount_ > 0) return;
  c.creator_ = nullptr;
  c.at_ = nullptr;
  // Held-back flows capture a counted reference to this context, which would otherwise keep itself
  // alive.
  if (c.extra_) c.extra_->suspends.clear();
}

const TabSlot* ContextFlow::successor(const Context& parent, const Context& ended) {
  if (!parent.tab_) return nullptr;
  const TabData& tab = *TabData::of(parent.tab_);
  const TabSlot* slot = ended.slot_;
  // The slot is a shortcut that holds only while the names agree. After abort() has renamed the
  // context, or for a join, which has no slot, the lookup goes by name.
  return slot && slot->name == ended.name_ ? tab.successor(*slot) : tab.successor(ended.name_);
}

// The order matters: subs end before this context's final hooks, and the hooks run while it is
// still attached. Each flag is set before its stage begins, so a stage isn't repeated if this flow
// runs again.
Flow ContextFlow::leaveTree(C c) {
  note(*c, nullptr, kSelf, kStopTimers);
  stopTimers(*c);

  if (!std::exchange(c->hasStoppedSubs_, true)) {
    note(*c, nullptr, kSelf, kStopSubs);
    for (C sub(c->newest_); sub; sub = sub->older_) co_await stop(sub);
  }
  cutRelations(*c);

  if (!std::exchange(c->isFinalized_, true)) {
    note(*c, nullptr, kSelf, kFinalize);
    releaseSubs(*c);
    const TabData* tab = TabData::of(c->tab_);
    const Args none;
    if (tab && tab->own.final) {
      HookRun run(*c, tab->own.final, *c, none);
      if (run.isOpen()) co_await run.finish();
    }
    // The tab's own final comes first, then the one that the parent's tab declares for this
    // sub-context, which runs on the parent.
    if (c->parent() && c->slot_ && c->slot_->final) {
      HookRun run(*c, c->slot_->final, *c->parent(), none);
      if (run.isOpen()) co_await run.finish();
    }
  }

  if (!std::exchange(c->isDetached_, true)) {
    note(*c, nullptr, kSelf, kDetach);
    detach(*c);
  }
  if (!std::exchange(c->isDisposed_, true)) {
    note(*c, nullptr, kSelf, kDispose);
    dispose(*c);
  }
  co_return true;
}

void ContextFlow::detach(Context& c) {
  Context* parent = c.parent();
  if (!c.creator_) c.machine_->outputs_ = c.outputs_;
  // A parent that is itself stopping gets no outputs, and its list stays linked for the loop in
  // leaveTree; releaseSubs empties it later.
  if (!parent || parent->isStopped_) return;
  for (std::size_t i = 0; i < c.outputNames_.size(); ++i)
    if (c.outputNames_[i]) parent->v.set(c.outputNames_[i], c.getOutputs()[i]);
  (c.older_ ? c.older_->newer_ : parent->oldest_) = c.newer_;
  (c.newer_ ? c.newer_->older_ : parent->newest_) = c.older_;
  c.isAttached_ = false;
  // Drops the reference that the tree held, so the caller needs one of its own.
  c.release();
}

void ContextFlow::releaseSubs(Context& c) {
  Context* sub = std::exchange(c.oldest_, nullptr);
  c.newest_ = nullptr;
  while (sub) std::exchange(sub, sub->newer_)->release();
}

// Stops the subs of this name, oldest first. An exception is stored and raised after the handler,
// because C++ doesn't allow co_await inside a catch block.
Flow ContextFlow::stopSubs(C c, Key name) {
  if (c->isStopped_) co_return false;
  note(*c, nullptr, name, kStopSub);
  Frame frame(*c);
  std::exception_ptr error;
  try {
    for (C sub(c->oldest_); sub; sub = sub->newer_) {
      if (sub->name_ != name || sub->parent() != c.get()) continue;
      note(*c, nullptr, name, kStopSub);
      co_await stop(sub);
    }
  } catch (...) {
    error = std::current_exception();
  }
  if (error) co_await raise(c, error);
  co_return true;
}

// Goes from the newest to the oldest; an empty name matches all subs.
Flow ContextFlow::stopAllSubs(C c, Key name) {
  if (c->isStopped_) co_return false;
  for (C sub(c->newest_); sub; sub = sub->older_)
    if (!name || sub->name_ == name) co_await stop(sub);
  co_return true;
}
