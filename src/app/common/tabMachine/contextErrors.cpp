// How errors reach the catch hooks of contexts.
#include "app/common/tabMachine/contextFlow.h"
#include "app/common/tabMachine/engineTabMachine.h"
#include "app/common/tabMachine/tabDebugger.h"
#include "app/common/tabMachine/tabException.h"
#include "engine/base/error.h"

namespace {

// One stack of pending acts serves every hook run. Each run owns the entries above its `mark_` and
// cuts the stack back to that size when it is done. The vector is never deleted, so it stays
// usable while static objects are destroyed.
std::vector<NextAct>& acts() {
  static auto* all = new std::vector<NextAct>;
  return *all;
}
// Counts the hook functions now executing, nested ones included. It covers the call of the
// function only, not the acts done afterwards.
int runningHooks = 0;

TabException describe(const std::exception_ptr& error) {
  TabException exception;
  try {
    std::rethrow_exception(error);
  } catch (const Error& e) {
    exception.errorMsg = e.what();
    exception.scriptStackTrace = e.trace();
  } catch (const std::exception& e) {
    exception.errorMsg = e.what();
  } catch (...) {
    exception.errorMsg = "an error of unknown kind";
  }
  return exception;
}

}  // namespace

// ---- hooks

Frame::Frame(Context& target, bool isProtected) {
  // A context that is already last in the list isn't added again, so only the frame that pushed it
  // pops it.
  std::vector<Context*>& frames = target.machine_->frames_;
  if (!isProtected || (!frames.empty() && frames.back() == &target)) return;
  frames.push_back(&target);
  ++target.frameCount_;
  frames_ = &frames;
}

Frame::~Frame() {
  if (!frames_) return;
  Context& target = *frames_->back();
  frames_->pop_back();
  --target.frameCount_;
  if (target.hasEnded_) ContextFlow::partFromCreator(target);
}

// The hook runs inside the constructor, and what it asks for is stacked above `mark_`: with 2 acts
// pending, a hook asking for two steps fills indexes 2 and 3. The function gets `self`, while
// errors go to `target`; `notify` uses this to run a parent's hook for a sub-context.
HookRun::HookRun(Context& target, const TabFunction& function, Context& self, const TabInput& input,
                 bool isProtected)
    : target_(target),
      isProtected_(isProtected),
      frame_(target, isProtected),
      mark_(acts().size()) {
  struct Running {
    Running() { ++runningHooks; }
    ~Running() { --runningHooks; }
  } running;
  try {
    answer = function(self, input) == true;
  } catch (...) {
    // An unprotected run drops the acts of the failed hook and leaves the error to its caller.
    if (!isProtected) {
      acts().resize(mark_);
      throw;
    }
    error_ = std::current_exception();
  }
}

bool HookRun::isOpen() const { return error_ || acts().size() > mark_; }

// A frame added by this run must stay in place while the act runs, so such a run has to use
// `finish`.
bool HookRun::isLastAct() const { return !error_ && !frame_.isNew() && acts().size() == mark_ + 1; }

Flow HookRun::takeLastAct() {
  NextAct act = std::move(acts().back());
  acts().pop_back();
  return ContextFlow::act(std::move(act));
}

Flow HookRun::finish() {
  // Fixed before anything runs: nested hook runs stack their acts above `end` and remove them
  // again.
  const std::size_t end = acts().size();
  if (error_) co_await ContextFlow::raise(&target_, std::exchange(error_, nullptr));
  for (std::size_t i = mark_; i < end; ++i) {
    std::exception_ptr error;
    try {
      co_await ContextFlow::act(std::move(acts()[i]));
    } catch (...) {
      if (!isProtected_) {
        acts().resize(mark_);
        throw;
      }
      // C++ forbids `co_await` in a handler, so the error is carried out of it. After `raise`, the
      // remaining acts still run.
      error = std::current_exception();
    }
    if (error) co_await ContextFlow::raise(&target_, error);
  }
  acts().resize(mark_);
  co_return answer;
}

void HookRun::then(NextAct act) {
  if (runningHooks > 0) {
    acts().push_back(std::move(act));
  } else {
    ContextFlow::act(std::move(act)).run();
  }
}

// ---- errors

// Holds the contexts that an exception passes: a context, its creator, and so on upwards. If a
// catch hook ends one of them, that context stays linked to its creator until the exception has
// passed.
class ContextFlow::Lineage {
 public:
  // Follows `creator()` rather than `parent()`, so contexts that aren't attached are held too.
  explicit Lineage(Context& innermost) {
    for (Context* c = &innermost; c; c = c->creator()) {
      ++c->frameCount_;
      contexts_.emplace_back(c);
    }
  }
  ~Lineage() {
    for (const C& c : contexts_) {
      --c->frameCount_;
      if (c->hasEnded_) partFromCreator(*c);
    }
  }
  Lineage(const Lineage&) = delete;

 private:
  std::vector<C> contexts_;
};

Value Context::_pcall(const Fn<Value()>& function) {
  Value result;
  ContextFlow::pcall(this, [&](Context&, const TabInput&) { result = function(); }).run();
  return result;
}

void Context::throw_(const Value& e) {
  TabException exception;
  exception.isCustom = true;
  exception.e = e;
  // While a message is being passed to a sub-context, that sub-context gets the exception first.
  Context* target = at_ && at_->creator_ == this && !at_->hasEnded_ ? at_.get() : this;
  const ContextFlow::Lineage way(*target);
  ContextFlow::throwInto(target, exception).run();
}

Flow ContextFlow::pcall(C c, TabFunction function) {
  const Args none;
  HookRun run(*c, function, *c, none);
  if (run.isOpen()) co_await run.finish();
  co_return run.answer;
}

// Walks the marked contexts from the newest. With x, a, b marked and b created by a, b gets the
// error first and passes it up to a by itself, so a is skipped and x comes next. One chain
// catching the error doesn't spare the others, and a single uncaught chain makes the result false.
Flow ContextFlow::raise(C target, std::exception_ptr error) {
  gVSDebugXpCall();
  engineTabMachine& machine = *target->machine_;
  TabException exception = describe(error);
  const std::vector<Context*>& frames = machine.frames_;
  bool isCaught = true;
  for (std::size_t i = frames.size(); i > 0;) {
    C innermost(frames[--i]);
    // Skips the frames of contexts above `innermost`: `throwInto` passes the exception on to them.
    for (Context* last = innermost.get();
         i > 0 && (frames[i - 1] == last || frames[i - 1] == last->creator()); --i) {
      last = frames[i - 1];
    }
    const Lineage way(*innermost);
    if (co_await throwInto(innermost, exception)) continue;
    machine._addContextException(exception, *innermost);
    isCaught = false;
  }
  if (!isCaught) machine._onUnCaughtException(exception);
  co_return isCaught;
}

// Asks the current step's catch hook, then the tab's own, then the one that the parent's tab holds
// for this name, before climbing to the creator. Meeting a context that has ended counts as
// caught.
Flow ContextFlow::throwInto(C c, TabException& exception) {
  while (!c->hasEnded_) {
    if (c->isStopped_) co_await leaveTree(c);
    if (c->debugger_) c->debugger_->onContextException(*c, exception);
    const TabData* tab = TabData::of(c->tab_);
    bool isClaimed = false;
    if (c->stepCatch_) isClaimed = co_await offer(c, c->stepCatch_->catch_, exception);
    if (!isClaimed && tab) isClaimed = co_await offer(c, tab->own.catch_, exception);
    C parent = c->parent();
    if (!isClaimed && parent && !parent->isStopped_ && c->slot_) {
      isClaimed = co_await offer(parent, c->slot_->catch_, exception);
    }
    if (isClaimed) co_return true;
    C creator = c->creator_;
    if (!creator) co_return false;
    exception.pcName = creator->atName_.text();
    exception.pcAction = creator->atAction_.text();
    exception.scName = c->name_.text();
    c = creator;
  }
  co_return true;
}

Flow ContextFlow::offer(C self, TabFunction hook, const TabException& exception) {
  if (!hook) co_return false;
  try {
    // Runs unprotected: otherwise a failing catch hook would go through `raise` and could be
    // offered its own error.
    HookRun run(*self, hook, *self, exception, false);
    if (run.isOpen()) co_await run.finish();
    co_return run.answer;
  } catch (const std::exception& e) {  // a catch hook that fails doesn't accept the error
    logError(e.what());
  }
  co_return false;
}
