// A simple version of the tab machine, in which every operation calls the next one directly. It is
// slow and nests without limit, but its order is easy to follow. The real machine has to keep the
// same order.
#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

// Runs tabs as a tree of contexts. A context starts a step and then its successors, call() adds a
// sub with a tab of its own, and the end of a sub starts the next step in the context that started
// it. `enter` counts the operations under way in a context; when leave() brings it to zero and
// nothing else holds the context, it stops. Steps, final hooks and event hooks run through
// PlainMachine::pcall, whose stack of frames tells raise() which contexts an error concerns.
struct PlainContext;

struct PlainMessage {
  std::string name;   // the name of a plain message, or of the sub that an event is about
  std::string event;  // "context_stop", …
  PlainContext* from = nullptr;
  PlainContext* target = nullptr;
};
using PlainHook = std::function<bool(PlainContext&, const PlainMessage&)>;
using PlainTab = std::map<std::string, PlainHook>;  // an empty hook stands for `g_t::empty_event`

struct PlainMachine {
  // Keeps each context until the machine itself goes, so pointers to a stopped context, as in `pp`
  // or a running loop, stay valid.
  std::vector<std::unique_ptr<PlainContext>> all;
  std::vector<PlainContext*> frames;
  PlainContext* root = nullptr;
  // Has to be set before an error can go unhandled, since calling an empty std::function throws.
  std::function<void(const std::string&)> uncaught;

  PlainContext* make(const PlainTab* tab, PlainContext* parent, const std::string& name);
  void run(const PlainTab& tab);
  bool pcall(PlainContext& target, const PlainHook& hook, PlainContext& self,
             const PlainMessage& message = {});
  void raise(const std::string& error);
};

struct PlainContext {
  PlainMachine& m;
  const PlainTab* tab;
  PlainContext* p;   // the parent, while attached
  PlainContext* pp;  // the context that started this one
  std::string name;
  std::map<std::string, int> v;
  std::vector<int> outputs;
  std::vector<std::string> outputNames;
  PlainContext *head = nullptr, *tail = nullptr, *prev = nullptr, *next = nullptr;
  std::map<std::string, PlainHook> labels;  // the parent's hooks for this name
  PlainHook ownEvent;                       // the event hook of a join
  bool hasStepCatch = false;
  PlainHook stepCatch;
  PlainContext* at = nullptr;  // the sub to which this context last passed a message
  struct Held {
    std::function<void()> resume;
    std::string name;
    bool resumed = false;
  };
  enum { Normal, AtBreakPoint, AtEverySub } runMode = Normal;
  std::vector<std::string> breakPoints, resuming;
  std::vector<Held> suspends;
  int resumeWalks = 0;
  int enter = 0;
  bool stopped = false, subsStopped = false, cut = false, finalized = false, detached = false,
       disposed = false, noticed = false, proxiesStopped = false;
  struct Listener {
    PlainContext* context;
    bool detached = false;
  };
  std::map<std::string, std::vector<std::shared_ptr<Listener>>> listeners;  // newest first
  std::vector<std::pair<PlainContext*, std::string>> watches;               // newest first
  std::vector<std::shared_ptr<Listener>> proxies;

  // Null means that the tab has no such key. A key with an empty hook gives a pointer to it, so
  // callers test both before they call.
  const PlainHook* find(const std::string& key) const {
    if (!tab) return nullptr;
    auto found = tab->find(key);
    return found == tab->end() ? nullptr : &found->second;
  }
  // "s1" gives "s2", "s9" gives "s10", and "t", which has no number, gives "t1". The digits have
  // to fit an int.
  std::string successor(const std::string& of) const {
    std::size_t digits = of.size();
    while (digits > 0 && isdigit((unsigned char)of[digits - 1])) --digits;
    int number = digits == of.size() ? 0 : std::stoi(of.substr(digits));
    return of.substr(0, digits) + std::to_string(number + 1);
  }
  // Looks at the tab's own hooks and not at `labels`, so hooks that the parent has for this name
  // don't keep a context running.
  bool idle() const {
    return !head && suspends.empty() && !find("update") && !find("tick") && !find("event") &&
           !ownEvent;
  }
  void leave() {
    if (stopped) return;
    if (--enter <= 0 && idle()) stop();
  }

  void append(PlainContext* sub) {
    if (stopped) return;
    sub->p = this;
    sub->prev = tail;
    (tail ? tail->next : head) = sub;
    tail = sub;
  }
  // The sub keeps its own `next` and `prev`, so a loop that stands on it can still move on.
  void unlink(PlainContext* sub) {
    if (!sub->p) return;
    (sub->prev ? sub->prev->next : head) = sub->next;
    (sub->next ? sub->next->prev : tail) = sub->prev;
    sub->p = nullptr;
  }
  // Copied when the sub is made, so a sub that abort() renames still runs the hooks of its old
  // name.
  void attachLabels(PlainContext* sub) {
    for (const char* word : {"update", "tick", "event", "final", "catch"})
      if (const PlainHook* hook = find(sub->name + "_" + word)) sub->labels[word] = *hook;
  }
  void entered() {
    if (pp) pp->tell("context_enter", name, this);
  }

  bool holds(const std::string& step, std::function<void()> resume) {
    auto has = [&](auto& names) { return std::count(names.begin(), names.end(), step) > 0; };
    // A step that is being resumed has to pass, or its resume function would only put it on hold
    // again.
    if (runMode == Normal || has(resuming)) return false;
    if (runMode == AtBreakPoint && !has(breakPoints)) return false;
    suspends.push_back({resume, step});
    tell("context_suspend", step, this);
    return true;
  }
  void resumeSuspends(bool all, const std::string& of) {
    if (suspends.empty()) return;
    ++enter;
    ++resumeWalks;
    for (std::size_t i = 0; i < suspends.size(); ++i) {
      if (suspends[i].resumed || (!of.empty() && suspends[i].name != of)) continue;
      // Marked before it runs, so that a walk started from inside it doesn't resume it twice.
      suspends[i].resumed = true;
      // A copy, because the resumed step may hold another one, and the push_back can move the
      // vector's elements.
      Held held = suspends[i];
      resuming.push_back(held.name);
      held.resume();
      resuming.erase(std::find(resuming.begin(), resuming.end(), held.name));
      tell("context_resume", held.name, this);
      if (!all) break;
    }
    // Only the outermost walk erases; otherwise the indices of the walks around it would shift.
    if (--resumeWalks == 0) std::erase_if(suspends, [](const Held& h) { return h.resumed; });
    leave();
  }

  void start(const std::string& step) {
    if (stopped || !tab || holds(step, [=, this] { start(step); })) return;
    at = nullptr;
    ++enter;
    const PlainHook* body = find(step);
    if (!body || !*body) return leave();
    const PlainHook* catches = find(step + "_catch");
    const PlainHook* final = find(step + "_final");
    const bool waits = find(step + "_event") || find(step + "_tick") || find(step + "_update");
    if (!waits && !catches) {
      m.pcall(*this, *body, *this);
      // A plain step's successor runs before its final hook. A step with a sub has the reverse
      // order, since there the sub's stop() runs the hook and then starts the successor.
      if (!stopped) start(successor(step), true);
      if (final) m.pcall(*this, *final, *this);
      return leave();
    }
    PlainContext* sub = m.make(nullptr, this, step);
    attachLabels(sub);
    // No leave() matches this count, so a waiting step ends only when it is stopped.
    if (waits) sub->enter = 1;
    append(sub);
    sub->entered();
    if (!stopped) {
      // Steps can nest, so the outer step's catch hook is kept and put back after the body.
      bool had = std::exchange(hasStepCatch, catches != nullptr);
      PlainHook outer = std::exchange(stepCatch, catches ? *catches : PlainHook());
      m.pcall(*this, *body, *this);
      hasStepCatch = had;
      stepCatch = outer;
    }
    if (!waits) sub->stop();
    leave();
  }

  void call(const PlainTab* what, const std::string& as, std::vector<std::string> outs) {
    if (stopped || holds(as, [=, this] { call(what, as, outs); })) return;
    at = nullptr;
    ++enter;
    if (!what) {
      start(successor(as));
      return leave();
    }
    PlainContext* sub = m.make(what, this, as);
    if (tab) attachLabels(sub);
    sub->outputNames = std::move(outs);
    append(sub);
    sub->entered();
    sub->start("s1");
    leave();
  }

  void output(std::vector<int> values) {
    outputs = values;
    for (auto& proxy : std::vector(proxies))
      if (!proxy->detached) proxy->context->output(values);
  }

  // Ends in four phases: the subs, newest first, then the listening, the final hooks, and the
  // handover of outputs. Each flag is set before its phase runs. If a hook fails, throwInto()
  // enters here again and carries on with the next phase; when the tab's own final hook fails,
  // that detaches the sub, so the parent's final hook is skipped.
  void leaveTree() {
    if (!std::exchange(subsStopped, true))
      for (PlainContext* sub = tail; sub; sub = sub->prev) sub->stop();
    if (!std::exchange(cut, true)) {
      while (!watches.empty()) watches[0].first->unlisten(watches[0].second, this);
      for (auto& [of, list] : std::map(listeners))
        for (auto& l : list) unlisten(of, l->context);
    }
    if (!std::exchange(finalized, true)) {
      head = tail = nullptr;
      if (const PlainHook* final = find("final")) m.pcall(*this, *final, *this);
      if (p && labels.count("final")) m.pcall(*this, labels["final"], *p);
    }
    // Names beyond the values get 0: with three names and the outputs 4 and 5, the third is 0. A
    // stopped parent gets nothing.
    if (!std::exchange(detached, true) && p && !p->stopped) {
      for (std::size_t i = 0; i < outputNames.size(); ++i)
        p->v[outputNames[i]] = i < outputs.size() ? outputs[i] : 0;
      p->unlink(this);
    }
  }

  void stop() {
    if (stopped) return;
    stopped = true;
    at = nullptr;
    leaveTree();
    // From here on throwInto() treats errors for this context as handled.
    noticed = true;
    if (pp) {
      bool hears = !pp->listeners.empty();
      if (hears) {
        // Holds the parent while listeners hear of the end, so that it can't end itself before the
        // successor has had its chance to start.
        ++pp->enter;
        pp->tell("context_stop", name, this);
      }
      if (!pp->stopped) {
        pp->start(pp->successor(name), true);
        if (!pp->stopped && pp->idle() && pp->enter <= 0) pp->stop();
      }
      if (hears) pp->leave();
    } else {
      m.root = nullptr;
    }
    for (auto& proxy : std::vector(proxies))
      if (!proxy->detached) proxy->context->stop();
  }
  // Starts a successor. If the tab has no such step, this does nothing, while the other `start`
  // ends the context if it is idle.
  void start(const std::string& step, bool) {
    if (find(step)) start(step);
  }
  void stop(const std::string& of) {
    if (stopped) return;
    at = nullptr;
    m.pcall(
        *this,
        [&](PlainContext&, const PlainMessage&) {
          for (PlainContext* sub = head; sub; sub = sub->next)
            if (sub->name == of && sub->p == this) at = nullptr, sub->stop();
          return false;
        },
        *this);
  }
  void stopAllSubs() {
    if (stopped) return;
    for (PlainContext* sub = tail; sub; sub = sub->prev) sub->stop();
  }
  PlainContext* sub(const std::string& of) const {
    for (PlainContext* s = tail; s; s = s->prev)
      if (s->name == of) return s;
    return nullptr;
  }
  void abort(const std::string& of) {
    PlainContext* target = sub(of);
    if (!target) return;
    // An s2 becomes "__aborts2". Listeners for "s2" don't hear it end, and its successor would be
    // "__aborts3", so s3 doesn't start.
    target->name = "__abort" + target->name;
    target->stop();
  }

  // Asks the parent's hook for this name, then the context's own, then the subs, oldest first,
  // until one answers true. Level 1 stays in this context; a negative level never reaches 0 and so
  // has no limit.
  bool notify(const PlainMessage& message, int level) {
    if (stopped || level == 0) return false;
    at = nullptr;
    ++enter;
    bool taken = false;
    if (p && labels.count("event") && labels["event"]) {
      taken = m.pcall(*this, labels["event"], *p, message);
    }
    if (!taken && !stopped) {
      const PlainHook* event = ownEvent ? &ownEvent : find("event");
      if (event && *event) taken = m.pcall(*this, *event, *this, message);
    }
    if (!taken && !stopped && level != 1) {
      for (PlainContext* s = head; s && !taken && !stopped; s = s->next)
        if (s->p == this) at = s, taken = s->notify(message, level - 1);
    }
    leave();
    return taken;
  }
  std::string passing;
  bool upwardNotify(const PlainMessage& message, int level) {
    if (level == 0 || passing == message.name) return false;
    bool taken = notify(message, 1);
    if (!taken && p && !p->stopped) taken = p->upwardNotify(message, level - 1);
    if (proxies.empty()) return taken;
    std::string outer = std::exchange(passing, message.name);
    for (auto& proxy : std::vector(proxies))
      if (!proxy->detached) proxy->context->upwardNotify(message, level);
    passing = outer;
    return taken;
  }

  void tell(const std::string& event, const std::string& of, PlainContext* target) {
    // Walks a copy, as a hook may change the list; `detached` skips those that left meanwhile.
    for (auto& l : std::vector(listeners[of]))
      if (!l->detached) l->context->notify({of, event, this, target}, 1);
    // The lookup makes an entry even for a name without listeners. It is removed again because
    // stop() takes an empty map to mean that nobody listens.
    if (listeners[of].empty()) listeners.erase(of);
  }
  void listen(const std::string& of, PlainContext* who) {
    if (stopped || who->stopped) return;
    for (auto& [context, n] : who->watches)
      if (context == this && n == of) return;
    who->watches.insert(who->watches.begin(), {this, of});
    listeners[of].insert(listeners[of].begin(), std::make_shared<Listener>(Listener{who}));
  }
  void unlisten(const std::string& of, PlainContext* who) {
    std::erase(who->watches, std::pair(this, of));
    std::erase_if(listeners[of], [&](auto& l) {
      if (l->context != who) return false;
      l->detached = true;
      return true;
    });
    if (listeners[of].empty()) listeners.erase(of);
  }

  void join(std::vector<std::string> names, const std::string& as) {
    if (stopped || names.empty()) return;
    at = nullptr;
    if (holds(as, [=, this] { join(names, as); })) return;
    PlainContext* waiting = m.make(nullptr, this, as);
    for (const std::string& n : names) listen(n, waiting);
    // The hook owns its list of names and strikes out each one as a sub of that name ends.
    // notify() calls it through a pointer, not as a copy, so the changes last. When the list is
    // empty, stopping `waiting` starts the successor: k2 for a join named k1.
    waiting->ownEvent = [waiting, names](PlainContext&, const PlainMessage& e) mutable {
      if (!waiting->p || waiting->p->stopped) return false;
      if (e.event == "context_stop" && e.from == waiting->p) std::erase(names, e.name);
      if (names.empty()) waiting->stop();
      return false;
    };
    append(waiting);
    waiting->entered();
  }

  // If a message is on its way through a sub, that sub is asked first, and its throwInto() comes
  // back here through `pp`. The answer is dropped, so a value that nobody takes doesn't reach
  // `uncaught`.
  void throw_(const std::string& what) {
    (at && at->pp == this && !at->noticed ? at : this)->throwInto(what);
  }
  // Returns whether a hook has handled the error.
  bool throwInto(const std::string& error) {
    if (noticed) return true;
    // The error came up during the end itself, so the remaining phases are finished before any
    // hook is asked.
    if (stopped) leaveTree();
    // A catch hook that throws counts as one that declined, and the next is asked.
    auto offer = [&](PlainHook hook, PlainContext& self) {
      try {
        return hook && hook(self, {error});
      } catch (const std::exception&) {
        return false;
      }
    };
    if (hasStepCatch && offer(stepCatch, *this)) return true;
    if (const PlainHook* own = find("catch"); own && offer(*own, *this)) return true;
    if (p && !p->stopped && labels.count("catch") && offer(labels["catch"], *p)) return true;
    return pp && pp->throwInto(error);
  }
};

// The parent goes into `pp`; `p` stays null until append() links the sub.
inline PlainContext* PlainMachine::make(const PlainTab* tab, PlainContext* parent,
                                        const std::string& name) {
  all.push_back(std::make_unique<PlainContext>(PlainContext{*this, tab, nullptr, parent, name}));
  return all.back().get();
}

// Only a pointer to the tab is kept, so it has to outlive the flow.
inline void PlainMachine::run(const PlainTab& tab) {
  root = make(&tab, nullptr, "root");
  root->start("s1");
}

inline bool PlainMachine::pcall(PlainContext& target, const PlainHook& hook, PlainContext& self,
                                const PlainMessage& message) {
  frames.push_back(&target);
  bool answer = false;
  try {
    answer = hook(self, message);
  } catch (const std::exception& e) {
    raise(e.what());
  }
  frames.pop_back();
  return answer;
}

// throwInto() climbs the `pp` chain by itself, so neighbouring frames that belong to one chain are
// asked once, through the innermost. With the frames root, a, b, where a notified its sibling b, b
// is asked first, then a together with root. One chain that declines is enough for the error to
// count as uncaught.
inline void PlainMachine::raise(const std::string& error) {
  bool caught = true;
  for (std::size_t i = frames.size(); i > 0;) {
    PlainContext *first = frames[--i], *last = first;
    for (; i > 0 && (frames[i - 1] == last || frames[i - 1] == last->pp); --i) last = frames[i - 1];
    if (!first->throwInto(error)) caught = false;
  }
  if (!caught) uncaught(error);
}
