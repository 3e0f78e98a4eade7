// Holding a flow back at a step, call or join, and resuming it.
#include <algorithm>

#include "app/common/tabMachine/contextFlow.h"
#include "app/common/tabMachine/tabDebugger.h"

void Context::setBreakPoint(Key name) {
  std::vector<Key>& all = extra().breakPoints;
  if (std::find(all.begin(), all.end(), name) == all.end()) all.push_back(name);
}

void Context::deleteBreakPoint(Key name) {
  if (extra_) std::erase(extra_->breakPoints, name);
}

void Context::deleteAllBreakPoints() {
  if (extra_) extra_->breakPoints.clear();
}

void Context::breakAtNextBreakPoint() { extra().runMode = Extra::BreakAtPoint; }
void Context::breakAtNextSub() { extra().runMode = Extra::BreakAtSub; }

// The mode changes first, so the resumed flows and those they start are no longer held at break
// points.
void Context::runNormally() {
  extra().runMode = Extra::Normal;
  resumeSuspends(true);
}

void Context::resumeSuspends(bool resumeAll, Key name, const Args& values) {
  ContextFlow::resumeSuspends(this, resumeAll, name, values).run();
}

// Takes effect when a flow of this name is next about to start; one that is already running goes
// on.
void Context::suspend(Key name) {
  setBreakPoint(name);
  breakAtNextBreakPoint();
}

void Context::resume(Key name, const Args& values) {
  // Removed before the resume, so that later flows of this name pass as well.
  deleteBreakPoint(name);
  resumeSuspends(true, name, values);
}

bool Context::isSuspended(Key name) const {
  if (!extra_) return false;
  for (const Suspend& s : extra_->suspends)
    if (s.name == name) return true;
  return false;
}

// Waits for the named flow to be resumed and then outputs true. If it isn't suspended when s1
// runs, or the context is gone, the tab ends at once with false.
Tab Context::tabSuspend(Key name) {
  Weak<Context> held(this);
  return {{"s1",
           [held, name](Context& c) {
             if (held && held->isSuspended(name)) {
               return held->registerLifeTimeListener(name, *c.getSub("s1"));
             }
             c.output({false});
             c.thenStop();
           }},
          {"s1_event", [](Context& c, const Value& event) {
             if (!(event["eventType"] == tabMachine::event_context_resume)) return false;
             c.output({true});
             c.thenStop();
             return true;
           }}};
}

// In BreakAtSub mode any name is held, in BreakAtPoint mode only those in the list. Names in
// `resuming` pass in both, or a resumed flow would be held again straight away.
bool ContextFlow::mustBreak(const Context& c, Key name) {
  if (!c.extra_ || c.extra_->runMode == Context::Extra::Normal) return false;
  auto has = [name](const std::vector<Key>& names) {
    return std::find(names.begin(), names.end(), name) != names.end();
  };
  return !has(c.extra_->resuming) &&
         (c.extra_->runMode == Context::Extra::BreakAtSub || has(c.extra_->breakPoints));
}

Flow ContextFlow::holdBack(C c, Key name, Fn<Flow(const Args&)> resume) {
  // Needs no check of extra_, since mustBreak answers true only if it exists. The entry is stored
  // before the listeners are told, so one that resumes at once finds it.
  c->extra_->suspends.push_back({std::move(resume), name});
  co_await tellListeners(c, tabMachine::event_context_suspend, name, c);
  if (c->debugger_) c->debugger_->onTabSuspend(*c, name);
  co_return true;
}

// An empty name matches all held flows. Entries are marked during the walk and removed later,
// because a resumed flow may start a walk of its own over the same list. With two nested walks,
// the inner one brings the counter from 2 to 1 and removes nothing; the outer one reaches 0 and
// clears the marked entries.
Flow ContextFlow::resumeSuspends(C c, bool resumeAll, Key name, Args values) {
  if (!c->extra_ || c->extra_->suspends.empty()) co_return false;
  Context::Extra& extra = *c->extra_;
  Hold hold(*c);
  ++extra.resumeWalks;
  // Suspends that are added during the loop are reached too.
  for (std::size_t i = 0; i < extra.suspends.size(); ++i) {
    Suspend& held = extra.suspends[i];
    if (held.isResumed || (name && held.name != name)) continue;
    held.isResumed = true;
    // Copied because the resumed flow may add suspends, and a growing vector would leave `held`
    // dangling.
    Key resumed = held.name;
    Fn<Flow(const Args&)> resume = held.resume;
    extra.resuming.push_back(resumed);
    co_await resume(values);
    // Removes one entry, so a nested resume of the same name keeps its own.
    extra.resuming.erase(std::find(extra.resuming.begin(), extra.resuming.end(), resumed));
    co_await tellListeners(c, tabMachine::event_context_resume, resumed, c);
    if (!resumeAll) break;
  }
  if (--extra.resumeWalks == 0) {
    std::vector<Suspend> left, done;
    for (Suspend& s : extra.suspends) (s.isResumed ? done : left).push_back(std::move(s));
    extra.suspends = std::move(left);
    for (const Suspend& s : done)
      if (c->debugger_) c->debugger_->onTabResume(*c, s.name);
  }
  hold.end();
  // With the suspends gone the context may have nothing left to wait for, in which case it ends
  // here.
  co_return settle(*c);
}
