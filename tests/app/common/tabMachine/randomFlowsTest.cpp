// Random flows, run by the real machine and by the plain one. Their logs must be the same.
#include <random>

#include "app/common/device/sdkHooks.h"
#include "app/common/tabMachine/tabException.h"
#include "fakeNative.h"
#include "flowTest.h"
#include "plainMachine.h"

namespace {

// One step of a random flow, as plain data, so that both machines can perform the same one through
// their own `perform`.
struct Act {
  enum Kind {
    Start,
    Call,
    Stop,
    StopSub,
    Abort,
    StopAll,
    Output,
    Fail,
    Notify,
    Upward,
    Join,
    Proxy,
    StopParent,
    StopSibling,
    Throw,
    Suspend,
    Resume,
    kKinds
  };
  Kind kind;
  int script;
  // `name` is the sub that an act is aimed at. `other` is the second name of a join, and the name
  // under which a proxy is called.
  std::string name, other;
  // Between 0 and 4. Its meaning depends on the kind: the digit in an error or message name, a
  // value to output, or a switch that tests for 0, for 3 or for odd numbers.
  int number;
  bool isLast;  // whether the act uses `thenStart`, `thenCall` or `thenStop`
};
struct Hook {
  std::vector<Act> acts;
  // Returned after the acts in both machines, unless one of the acts throws.
  bool answer = false;
  // Such a hook is installed as an empty event, so its `acts` and `answer` are drawn but not used.
  bool isEmptyEvent = false;
};
using Script = std::map<std::string, Hook>;

// Both machines run the same scripts and log the same way. `fuel` is the number of acts that are
// left, so that no run goes on for ever.
struct Run {
  std::string log;
  int fuel = 100;
  // Adds one entry, for example "2.s1@t1(3,7) " for step s1 of script 2 in the context t1 with o1
  // = 3 and o2 = 7. As the outputs are part of the entry, a value that arrives late or in the
  // wrong context shows up as a difference.
  void write(int script, const std::string& key, const std::string& name, int a, int b) {
    log += std::to_string(script) + "." + key + "@" + name + "(" + std::to_string(a) + "," +
           std::to_string(b) + ") ";
  }
};

class Chance {
 public:
  explicit Chance(int seed) : engine_(seed) {}
  // `n` must be above 0. The standard fixes what mt19937 yields for a seed, while its
  // distributions may differ between libraries. With a plain remainder, the seed in a failure
  // message brings the same flow back everywhere.
  int below(int n) { return int(engine_() % unsigned(n)); }
  bool oneIn(int n) { return below(n) == 0; }
  std::string name() {
    static const char* names[] = {"s1", "s2", "s3", "s4", "t1", "t2", "x"};
    return names[below(7)];
  }
  Act act(int scripts, bool isLast) {
    auto kind = Act::Kind(below(Act::kKinds));
    // Turns half of the failures into calls: of 34 acts, about one fails and three call. More
    // failures would cut many flows short.
    if (kind == Act::Fail && below(2)) kind = Act::Call;
    bool canBeLast = kind == Act::Start || kind == Act::Call || kind == Act::Stop ||
                     kind == Act::StopSub || kind == Act::StopParent || kind == Act::StopSibling;
    // A braced list is evaluated from left to right, so the draws keep a fixed order. The last one
    // is skipped for acts that have no `then` form or don't end their hook.
    return {kind, below(scripts), name(), name(), below(5), isLast && canBeLast && below(2)};
  }
  Hook hook(int scripts) {
    Hook h;
    // Draws 0 to 3 acts. `left == 1` marks the last one, which alone may use a `then` form, as
    // nothing follows it in the hook.
    for (int left = below(4); left > 0; --left) {
      h.acts.push_back(act(scripts, left == 1));
      // An act behind a failure would not be reached, because the exception leaves the loop that
      // performs them.
      if (h.acts.back().kind == Act::Fail) break;
    }
    h.answer = oneIn(2);
    return h;
  }
  Script script(int scripts) {
    Script s;
    // The first step is there in each script, so a called tab has something to run. The others may
    // be absent, and "s4" and "x" have no step at all, so starts of missing steps are tried too.
    s["s1"] = hook(scripts);
    for (const char* step : {"s2", "s3", "t1", "t2"})
      if (oneIn(2)) s[step] = hook(scripts);
    // The empty base gives the hooks of the whole tab: "event", "catch" and "final". "x_" gives
    // hooks to a name that has no step.
    for (const char* base : {"s1_", "s2_", "s3_", "t1_", "x_", ""})
      for (const char* word : {"event", "catch", "final"})
        if (oneIn(5)) s[std::string(base) + word] = hook(scripts);
    // The count comes first because `s[event]` would add a hook that was not drawn.
    for (const char* event : {"s1_event", "s3_event", "event"})
      if (s.count(event)) s[event].isEmptyEvent = oneIn(3);
    return s;
  }

 private:
  std::mt19937 engine_;
};

// ---- on the plain machine

struct PlainRun : Run {
  // `tabs` gets its full size here, since `perform` hands out pointers to its elements. The hooks
  // capture `this`, so a PlainRun must stay where it was built.
  explicit PlainRun(const std::vector<Script>& scripts) : tabs(scripts.size()) {
    machine.uncaught = [this](const std::string& error) { log += "uncaught " + error + " "; };
    for (std::size_t i = 0; i < scripts.size(); ++i) {
      for (const auto& [key, hook] : scripts[i]) {
        if (hook.isEmptyEvent) {
          tabs[i][key] = {};
          continue;
        }
        tabs[i][key] = [this, i, key = key, hook = hook](PlainContext& c, const PlainMessage& m) {
          // A message's name and event are put behind the key, so "event" with the message "n3"
          // becomes "eventn3". RealRun has to build the same text from its own input.
          write(int(i), key + m.name + m.event, c.name, c.v["o1"], c.v["o2"]);
          // When the fuel is used up, the hook still logs and answers but skips its acts. The
          // count may go below zero; each poke sets it anew.
          for (const Act& act : hook.acts)
            if (fuel-- > 0) perform(c, act);
          return hook.answer;
        };
      }
    }
  }
  // Builds the plain counterpart of the real `tabProxy`: a tab that follows `of`, or its sub
  // `name`, and takes over its outputs. If that sub isn't running yet, the proxy waits in "t1"
  // until it enters. With `stopsHost`, the end of the proxy also stops the context it follows.
  const PlainTab* proxy(PlainContext* of, const std::string& name, bool stopsHost) {
    proxies.push_back(std::make_unique<PlainTab>());
    PlainTab& tab = *proxies.back();
    // Tells which context each running proxy follows. The hooks share it through the pointer, so
    // it outlives this call.
    auto host = std::make_shared<std::map<PlainContext*, PlainContext*>>();
    // The host is noted even if it has stopped, but then it gets no listener and its outputs
    // aren't taken. A new listener goes to the front, so the newest proxy comes first.
    auto attach = [host](PlainContext& c, PlainContext* to) {
      (*host)[&c] = to;
      if (to->stopped) return;
      c.outputs = to->outputs;
      to->proxies.insert(to->proxies.begin(),
                         std::make_shared<PlainContext::Listener>(PlainContext::Listener{&c}));
    };
    tab["s1"] = [=](PlainContext& c, const PlainMessage&) {
      if (of->stopped) return c.stop(), false;
      PlainContext* found = name.empty() ? of : of->sub(name);
      found ? attach(c, found) : c.start("t1");
      return false;
    };
    tab["t1"] = [=](PlainContext& c, const PlainMessage&) {
      return of->listen(name, c.sub("t1")), false;
    };
    // Lets other events pass. When the awaited sub enters, the proxy attaches to it and then ends
    // its own wait.
    tab["t1_event"] = [=](PlainContext& c, const PlainMessage& m) {
      if (m.event != "context_enter") return false;
      attach(c, m.target);
      c.stop("t1");
      return true;
    };
    tab["event"] = {};
    tab["final"] = [=](PlainContext& c, const PlainMessage&) {
      // The lookup yields null for a proxy that ended while it was still waiting, and there is
      // nothing to detach then.
      PlainContext* to = (*host)[&c];
      if (!to || to->stopped) return false;
      // The assignment inside the condition marks the listener as it is removed, so whoever still
      // shares it can tell that it is detached. This happens before the host is stopped, so the
      // host no longer lists this proxy while it ends.
      std::erase_if(to->proxies, [&](auto& l) { return l->context == &c && (l->detached = true); });
      if (stopsHost) to->stop();
      return false;
    };
    return &tab;
  }
  bool isProxy(const PlainContext& c) const {
    return std::any_of(proxies.begin(), proxies.end(),
                       [&](const auto& tab) { return tab.get() == c.tab; });
  }
  // Pays no heed to `isLast`: the plain machine has no `then` forms, and the real ones must leave
  // the same log as the ordinary calls here.
  void perform(PlainContext& c, const Act& a) {
    switch (a.kind) {
      case Act::Start:
        return c.start(a.name);
      case Act::Call:
        return c.call(&tabs[a.script], a.name, {"o1", "o2"});
      case Act::Stop:
        return c.stop();
      case Act::StopSub:
        return c.stop(a.name);
      case Act::Abort:
        return c.abort(a.name);
      case Act::StopAll:
        return c.stopAllSubs();
      case Act::Output:
        // Gives o1 a value from 1 to 5 and o2 the value 7, if the caller asked for these names.
        return c.output({a.number + 1, 7});
      case Act::Fail:
        throw std::runtime_error("e" + std::to_string(a.number));
      case Act::Notify:
        // The answer is logged too, so the machines must also agree on whether a message was
        // taken. The second argument runs from -1 to 3.
        log += c.notify({"n" + std::to_string(a.number)}, a.number - 1) ? "taken " : "left ";
        return;
      case Act::Upward:
        log += c.upwardNotify({"u" + std::to_string(a.number)}, a.number - 1) ? "taken " : "left ";
        return;
      case Act::StopParent:
        if (c.p) c.p->stop();
        return;
      case Act::StopSibling:
        if (c.p) c.p->stop(a.name);
        return;
      case Act::Throw:
        return c.throw_("t" + std::to_string(a.number));
      case Act::Suspend:
        c.breakPoints.push_back(a.name);
        // The counterpart of `suspend`, followed by `breakAtNextSub` when the number is 0.
        c.runMode = a.number == 0 ? PlainContext::AtEverySub : PlainContext::AtBreakPoint;
        return;
      case Act::Resume:
        if (a.number == 0) {
          c.runMode = PlainContext::Normal;
          return c.resumeSuspends(true, "");
        }
        // Removes each equal entry, so one resume is enough for a name that was suspended twice.
        std::erase(c.breakPoints, a.name);
        return c.resumeSuspends(true, a.name);
      case Act::Join:
        return c.join({a.name, a.other}, a.number % 2 ? "s2" : "j");
      case Act::Proxy:
        // Odd numbers follow the named sub, even ones the context itself. Only 3 stops the host as
        // well, so that host is always a named sub.
        return c.call(proxy(&c, a.number % 2 ? a.name : "", a.number == 3), a.other, {"o1"});
      case Act::kKinds:
        return;
    }
  }
  PlainMachine machine;
  std::vector<PlainTab> tabs;
  std::vector<std::unique_ptr<PlainTab>> proxies;
};

// ---- on the real machine

struct RealRun : Run {
  explicit RealRun(const std::vector<Script>& scripts) {
    for (std::size_t i = 0; i < scripts.size(); ++i) {
      // `with` returns a new tab, so the hooks are gathered in `tab` and stored when the script is
      // complete.
      Tab tab(std::initializer_list<Tab::Entry>{});
      for (const auto& [key, hook] : scripts[i]) {
        if (hook.isEmptyEvent) {
          tab = tab.with({{key, g_t::empty_event}});
          continue;
        }
        // The kind of input depends on the hook: a catch gets an exception, an event a message.
        // Other hooks log just their key, so the plain machine must hand them an empty message.
        const bool isCatch = key.ends_with("catch"), isEvent = key.ends_with("event");
        tab = tab.with({{key,
                         [this, i, key = key, hook = hook, isCatch, isEvent](
                             Context& c, const TabInput& input) -> Value {
                           std::string what;
                           if (isCatch) {
                             const TabException& e = input;
                             // `throw_` leaves a custom error such as "t3"; a C++ exception leaves
                             // its text, such as "e3".
                             what = e.isCustom ? e.e.text() : e.errorMsg;
                           }
                           if (isEvent) {
                             const Value& m = input;
                             // A message is either bare text, as sent by `notify`, or a table
                             // whose name and type are joined the way PlainRun joins them.
                             what =
                                 m.isText() ? m.text() : m["name"].text() + m["eventType"].text();
                           }
                           write(int(i), key + what, c.name().text(), c.v["o1"].integer(),
                                 c.v["o2"].integer());
                           for (const Act& act : hook.acts)
                             if (fuel-- > 0) perform(c, act);
                           return hook.answer;
                         }}});
      }
      tabs.push_back(tab);
    }
  }
  void perform(Context& c, const Act& a) {
    Key name(a.name);
    switch (a.kind) {
      case Act::Start:
        return a.isLast ? c.thenStart(name) : c.start(name);
      case Act::Call:
        return a.isLast ? c.thenCall(tabs[a.script], name, {"o1", "o2"})
                        : c.call(tabs[a.script], name, {"o1", "o2"});
      case Act::Stop:
        return a.isLast ? c.thenStop() : c.stop();
      case Act::StopSub:
        return a.isLast ? c.thenStop(name) : c.stop(name);
      case Act::Abort:
        return c.abort(name);
      case Act::StopAll:
        return c.stopAllSubs();
      case Act::Output:
        return c.output({a.number + 1, 7});
      case Act::Fail:
        throw std::runtime_error("e" + std::to_string(a.number));
      case Act::Notify:
        log += c.notify("n" + std::to_string(a.number), a.number - 1) ? "taken " : "left ";
        return;
      case Act::Upward:
        log += c.upwardNotify("u" + std::to_string(a.number), a.number - 1) ? "taken " : "left ";
        return;
      case Act::StopParent:
        if (Ref<Context> parent = c.parent()) a.isLast ? parent->thenStop() : parent->stop();
        return;
      case Act::StopSibling:
        if (Ref<Context> parent = c.parent())
          a.isLast ? parent->thenStop(name) : parent->stop(name);
        return;
      case Act::Throw:
        return c.throw_("t" + std::to_string(a.number));
      case Act::Suspend:
        c.suspend(name);
        if (a.number == 0) c.breakAtNextSub();
        return;
      case Act::Resume:
        return a.number == 0 ? c.runNormally() : c.resume(name);
      case Act::Join:
        return c.join({name, a.other}, a.number % 2 ? "s2" : "j");
      case Act::Proxy:
        return c.call(c.tabProxy(a.number % 2 ? name : Key(), a.number == 3), a.other, {"o1"});
      case Act::kKinds:
        return;
    }
  }
  std::vector<Tab> tabs;
};

// Collects the running contexts, each before its subs, the newest sub first.
void gather(PlainContext* c, std::vector<PlainContext*>& all) {
  if (!c) return;
  all.push_back(c);
  for (PlainContext* sub = c->tail; sub; sub = sub->prev) gather(sub, all);
}
void gather(const Ref<Context>& c, std::vector<Ref<Context>>& all) {
  if (!c) return;
  all.push_back(c);
  // The false answer lets the walk go on to the next sub.
  c->forEachSub([&](Context& sub) { return gather(&sub, all), false; });
}

// What a timer, a tap or an answer may do to a context from outside its flow. The context may have
// ended several frames ago.
struct Poke {
  // Between 0 and 999, reduced by the number of contexts when used: with 5 of them, 742 picks the
  // one at index 2.
  int context;
  Act act;
};
std::vector<Poke> pokes(Chance& chance, int scripts) {
  // `Fail` is left out, since outside a hook its exception would go straight into the test.
  constexpr Act::Kind kKinds[] = {Act::Notify, Act::Notify, Act::Upward, Act::Throw, Act::Output,
                                  Act::Stop,   Act::Start,  Act::Call,   Act::Resume};
  std::vector<Poke> all;
  for (int i = 0; i < 12; ++i) {
    // The drawn kind is replaced below; the act supplies the names and numbers. `isLast` is false
    // because a poke doesn't end a hook.
    Act act = chance.act(scripts, false);
    act.kind = kKinds[chance.below(int(std::size(kKinds)))];
    all.push_back({chance.below(1000), act});
  }
  return all;
}

}  // namespace

TEST(RandomFlows, RunAsThePlainMachineDoes) {
  constexpr int kScripts = 4;
  FakeNative native;
  long long written = 0;
  for (int seed = 1; seed <= 800; ++seed) {
    Chance chance(seed);
    std::vector<Script> scripts;
    for (int i = 0; i < kScripts; ++i) scripts.push_back(chance.script(kScripts));

    std::vector<Poke> fromOutside = pokes(chance, kScripts);

    PlainRun plain(scripts);
    // The plain machine goes first because it may turn a poke at a proxy into a stop. The real run
    // then uses the changed acts.
    plain.machine.run(plain.tabs[0]);
    for (int i = 0; i < 4; ++i) {
      plain.fuel = 40;
      if (plain.machine.root) plain.machine.root->notify({"poke" + std::to_string(i)}, -1);
    }
    std::vector<PlainContext*> plainContexts;
    // Gathered once, before the pokes, so a later poke can hit a context that an earlier one has
    // ended.
    gather(plain.machine.root, plainContexts);
    for (Poke& poke : fromOutside) {
      if (plainContexts.empty()) break;
      PlainContext& c = *plainContexts[poke.context % plainContexts.size()];
      // Acts from outside can only stop a proxy.
      if (plain.isProxy(c)) poke.act.kind = Act::Stop;
      plain.fuel = 40;
      plain.perform(c, poke.act);
    }
    // Stops what is still running, so the final hooks are logged and compared as well.
    if (plain.machine.root) plain.machine.root->stop();

    RealRun real(scripts);
    sdkHooks().reportError = [&](const std::string& message, const std::string&) {
      real.log += "uncaught " + message + " ";
    };
    auto machine = make<engineTabMachine>();
    machine->installTab(real.tabs[0]);
    machine->start();
    for (int i = 0; i < 4; ++i) {
      real.fuel = 40;
      machine->notify("poke" + std::to_string(i));
    }
    std::vector<Ref<Context>> contexts;
    gather(machine->getObject(), contexts);
    for (const Poke& poke : fromOutside) {
      if (contexts.empty()) break;
      real.fuel = 40;
      real.perform(*contexts[poke.context % contexts.size()], poke.act);
      freeRetired();
    }
    // Lets go of the contexts before the last `freeRetired`, as these references would keep them.
    contexts.clear();
    machine->stop();
    freeRetired();
    written += long(real.log.size());
    if (real.log == plain.log) continue;
    // If the plain log is the shorter one, its closing null character differs from the real log's
    // text and ends the search.
    std::size_t at = 0;
    while (at < real.log.size() && real.log[at] == plain.log[at]) ++at;
    // Goes back up to 300 characters to show what led to the difference. The minimum keeps an
    // early position, such as 120, from wrapping below zero.
    at -= std::min<std::size_t>(at, 300);
    FAIL() << "seed " << seed << "\nreal:  " << real.log.substr(at, 500)
           << "\nplain: " << plain.log.substr(at, 500);
  }
  // An average of 250 characters per seed. Without this, flows that do nothing would pass as
  // equal.
  EXPECT_GT(written, 200000);
  // The hook refers to a `real` that ended with its turn of the loop.
  sdkHooks().reportError = nullptr;
}
