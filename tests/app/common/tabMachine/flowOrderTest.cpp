// Small flows whose order was worked out by hand, with the log that each must write.
#include "app/common/device/sdkHooks.h"
#include "app/common/tabMachine/tabException.h"
#include "fakeNative.h"
#include "flowTest.h"

namespace {

// Plays small tabs on a machine and compares what their hooks log, word by word, with the text
// that each case gives. Most tests hand a table of cases to expect(), which runs the flows one by
// one and writes "| " where the case's own `then` begins. The hooks made by told, fails, hears and
// catches share one log with the sink for reported errors, so its text shows the order across
// steps, contexts and reports.
const Tab kStays{{"event", g_t::empty_event}};

struct FlowCase {
  const char* name;
  Tab tab;
  Fn<void()> then;  // called once the flow is running
  const char* log;
  // False demands that the flow has ended by the time `then` is done; expect() looks before it
  // stops the machine.
  bool isLeftRunning = false;
};

std::string textOf(const Args& args) {
  std::string text;
  for (const Value& value : args) text += (text.empty() ? "" : ",") + value.text();
  return "(" + text + ")";
}

}  // namespace

class FlowOrder : public FlowTest {
 protected:
  FlowOrder() {
    sdkHooks().reportError = [this](const std::string& message, const std::string&) {
      log += "reported:" + message + " ";
    };
  }
  // The hook holds `this`, so it has to go before the fixture does. The base destructor, which
  // drops the machine, runs after this.
  ~FlowOrder() override { sdkHooks().reportError = nullptr; }

  // Each flow starts with the argument "in", hence "1(in)" from a first step made by told(). Both
  // checks come before stop(), which would hide a flow left running and add the words of its final
  // hooks.
  void expect(const std::vector<FlowCase>& cases) {
    for (const FlowCase& flow : cases) {
      SCOPED_TRACE(flow.name);
      run(flow.tab, {"in"});
      if (flow.then) {
        log += "| ";
        flow.then();
      }
      EXPECT_EQ(take(), flow.log);
      EXPECT_EQ(machine->isRunning(), flow.isLeftRunning);
      machine->stop();
      // Throws away what the hooks wrote during stop(), so that the next case starts with an empty
      // log.
      take();
      freeRetired();
    }
  }
  // A hook that logs its name and its arguments.
  auto told(std::string word) {
    return [this, word](Context&, const Args& args) { log += word + textOf(args) + " "; };
  }
  auto fails(std::string word) {
    // Logs before it throws, so the log shows first that the hook ran, then what became of its
    // error.
    return [this, word](Context&) {
      log += word + " ";
      throw Error("no " + word);
    };
  }
  // An event hook that logs the event it receives.
  auto hears(std::string word, bool takes = false) {
    return [this, word, takes](Context&, const Value& message) {
      const Value event = message["eventType"];
      // A plain message such as "m" has no eventType and is logged itself; an event logs its type
      // alone, as in "second:context_stop".
      log += word + ":" + (event.isNothing() ? message : event).text() + " ";
      return takes;
    };
  }
  auto catches(std::string word, bool takes) {
    // With `takes` false the error is offered to the next hook. A value given to throw_ is logged
    // as "thrown x", other errors by their message.
    return [this, word, takes](Context&, const TabException& e) {
      log += word + ":" + (e.isCustom ? "thrown " + e.e.text() : e.errorMsg) + " ";
      return takes;
    };
  }
  // A tab that waits until it is stopped, and then logs `word`.
  Tab stays(std::string word) { return {{"event", g_t::empty_event}, {"final", say(word)}}; }
  FakeNative native;
};

// A successor runs inside the call that ended the step before it. So a call whose tab ends at once
// returns only after the following step has run, and "1 " stands last in several logs.
TEST_F(FlowOrder, StepsAndCalls) {
  expect({
      {"steps in their order",
       {{"s3", say("3")}, {"s1", say("1")}, {"s2", say("2")}},
       {},
       "1 2 3 "},
      {"a step's end comes after the steps that follow",
       {{"s1", told("1")}, {"s1_final", told("1_final")}, {"s2", told("2")}},
       {},
       "1(in) 2() 1_final(in) "},
      {"a step waits for the call before it",
       {{"s1", [](Context& c) { c.call(kStays, "s2"); }},
        {"s3", [](Context& c) { c.call(kStays, "s4"); }},
        {"s5", say("5")},
        {"s3_final", say("3_final")}},
       [this] {
         // Ending s2 starts s3, which calls s4 and is done, hence its final hook between the bars.
         // The 5 waits until s4 ends.
         root()->stop("s2");
         log += "| ";
         root()->stop("s4");
       },
       "| 3_final | 5 "},
      {"no tab is a call that has ended",
       {{"s1",
         [this](Context& c) {
           c.call({}, "s2");
           // A name without a number counts as zero, so "t1" follows.
           c.call({}, "t");
           log += "1 ";
         }},
        {"s3", say("3")},
        {"t1", say("t1")}},
       {},
       "3 t1 1 "},
      {"a tab without a first step has ended too",
       {{"s1",
         [this](Context& c) {
           // A called tab begins at s1. This one has only an s2, so it ends without running it,
           // and the caller's s3 follows.
           c.call({{"s2", say("never")}}, "s2");
           log += "1 ";
         }},
        {"s3", say("3")}},
       {},
       "3 1 "},
      {"a waiting step",
       {{"s1", told("1")},
        {"s1_event", g_t::empty_event},
        {"s1_final", told("1_final")},
        {"s2", told("2")},
        {"final", told("final")}},
       [this] {
         // A step with an event hook lives on as a sub under its own name until it is stopped. Its
         // final hook then gets no arguments, while that of a plain step gets the step's, as
         // "1_final(in)" shows.
         log += root()->hasSub("s1") ? "waits " : "? ";
         root()->stop("s1");
       },
       "1(in) | waits 1_final() 2() final() "},
      {"outputs land before the step that follows, after the hooks of the end",
       {{"s1",
         [this](Context& c) {
           // Three names but two values: o1 and o2 become x and y, and o3 stays nothing, logged as
           // a dash. When s2_final runs, o1 is still empty and adds no text.
           c.call({{"s1",
                    [](Context& c) {
                      c.output({"x", "y"});
                    }},
                   {"final", say("final")}},
                  "s2", {"o1", "o2", "o3"});
           log += "1 ";
         }},
        {"s2_final", [this](Context& c) { log += "2_final" + c.v["o1"].text() + " "; }},
        {"s3",
         [this](Context& c) {
           log += c.v["o1"].text() + c.v["o2"].text() + (c.v["o3"].isNothing() ? "- " : "? ");
         }}},
       {},
       "final 2_final xy- 1 "},
      {"the last word of the end counts",
       {{"s1",
         [](Context& c) {
           // The outputs are handed over after the final hook, so its 2 replaces the step's 1.
           c.call({{"s1", [](Context& c) { c.output({1}); }},
                   {"final", [](Context& c) { c.output({2}); }}},
                  "s2", {"o"});
         }},
        {"s3", [this](Context& c) { log += c.v["o"].text() + " "; }}},
       {},
       "2 "},
      {"twelve values at most",
       {{"s1",
         [](Context& c) {
           c.start("t1", {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13});
         }},
        {"t1", told("t")}},
       {},
       "t(1,2,3,4,5,6,7,8,9,10,11,12) "},
      {"more without protection, and an error ends the step that started it",
       {{"s1",
         [this](Context& c) {
           // In this mode all thirteen values arrive, and an error isn't stopped at the step that
           // raised it: it leaves u1 and ends s1 too. So "never" isn't logged and u2 doesn't
           // follow, but s2 does.
           c.setIsLightMode(true);
           c.start("t1", {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13});
           c.start("u1");
           log += "never ";
         }},
        {"t1", told("t")},
        {"u1", fails("u")},
        {"u2", say("never")},
        {"s2", say("2")}},
       {},
       "t(1,2,3,4,5,6,7,8,9,10,11,12,13) u reported:no u 2 "},
      {"what runs at its making",
       {{"s1",
         [this](Context& c) {
           c.call({{"ctor", told("ctor")}, {"s1", told("inner")}}, "s2", {}, {1, 2});
         }}},
       {},
       "ctor(1,2) inner(1,2) "},
      {"two of one name",
       {{"s1",
         [this](Context& c) {
           c.call(kStays, "a", {}, {});
           // Kept from before the second call, so that the two subs can be told apart; getSub has
           // to give the newer.
           Ref<Context> older = c.getSub("a");
           c.call(kStays, "a");
           log += c.getSub("a") == older ? "? " : "newer ";
         }}},
       {},
       "newer ",
       true},
      {"a caller's hooks don't keep what it called",
       {{"s1",
         [](Context& c) {
           // This tab ends with its step. The s2_update and s2_event hooks belong to the caller
           // and don't make it wait, so s3 follows at once and a further second logs nothing.
           c.call({{"s1", [](Context&) {}}}, "s2");
         }},
        {"s2_update", say("update")},
        {"s2_event", g_t::empty_event},
        {"s3", say("3")}},
       [] { seconds(1); },
       "3 | "},
  });
}

TEST_F(FlowOrder, UpdatesAndTicks) {
  std::string text;
  auto count = [&](char c) { return [&text, c](Context&) { text += c; }; };
  run({{"s1", [](Context&) {}},
       {"s1_update", count('u')},
       {"s1_updateInterval", 2},
       {"s1_tick", count('t')},
       {"update", count('U')},
       {"updateInterval", 1.5}});
  // The tenth beyond 6 seconds leaves room for rounding in the sum of the frames. u falls at 2, 4
  // and 6, t at each full second, U at 1.5, 3, 4.5 and 6.
  seconds(6.1);
  EXPECT_EQ(std::count(text.begin(), text.end(), 'u'), 3);
  EXPECT_EQ(std::count(text.begin(), text.end(), 't'), 6);
  EXPECT_EQ(std::count(text.begin(), text.end(), 'U'), 4);
  text.clear();
  // The interval of the called tab also applies to its caller's hook. The hook of the called tab
  // runs first.
  run({{"s1",
        [&](Context& c) {
          c.call({{"update", count('a')}, {"updateInterval", 0.5}}, "s2");
        }},
       {"s2_update", count('b')},
       {"s2_updateInterval", 5}});
  // Time for two rounds, at 0.5 and 1 second; with the caller's interval of 5 there would be no b.
  seconds(1.1);
  EXPECT_EQ(text, "abab");
  text.clear();
  run({{"s1", [](Context&) {}}, {"s1_update", count('f')}});
  frames(3);
  EXPECT_EQ(text, "fff");
}

TEST_F(FlowOrder, Ends) {
  // Three subs wait side by side, two of them as s2, so that the cases differ in the order of the
  // ends and in what follows.
  const Tab two{{"s1",
                 [this](Context& c) {
                   c.call(stays("a"), "s2");
                   c.call(stays("b"), "s2");
                   c.call(stays("c"), "t2");
                 }},
                {"s2_final", say("s2_final")},
                {"s3", say("s3")},
                {"t3", say("t3")},
                {"final", say("final")}};
  // With stop() the flow itself is ending, so no successor runs. stop("s2") and stopAllSubs()
  // leave it running, so each sub that ends starts s3 or t3; once stopAllSubs() is through,
  // nothing is left to wait for and the flow ends. abort("s2") takes only b, the newer s2.
  expect({
      {"all, the newest first, and nothing follows", two, [this] { root()->stop(); },
       "| c b s2_final a s2_final final "},
      {"those of a name, the oldest first", two, [this] { root()->stop("s2"); },
       "| a s2_final s3 b s2_final s3 ", true},
      {"the newest alone, and nothing follows", two, [this] { root()->abort("s2"); },
       "| b s2_final ", true},
      {"all that it called, the newest first", two, [this] { root()->stopAllSubs(); },
       "| c t3 b s2_final s3 a s2_final s3 final "},
      {"a step that ends all that runs goes on",
       {{"s1",
         [this](Context& c) {
           c.call(stays("a"), "a");
           // No sub is left after this, but the running step still holds the flow, so s2 comes
           // before final.
           c.stop("a");
           log += "1 ";
         }},
        {"s2", say("2")},
        {"final", say("final")}},
       {},
       "a 1 2 final "},
      {"a step that ends its own flow",
       {{"s1",
         [this](Context& c) {
           // The tab's final hook runs inside this call. The step's code goes on, but the call and
           // the start below have no effect on an ended flow. The step's own final hook still
           // comes last.
           c.stop();
           log += "1 ";
           c.call(kStays, "a");
           c.start("s2");
         }},
        {"s1_final", say("1_final")},
        {"s2", say("never")},
        {"final", say("final")}},
       {},
       "final 1 1_final "},
      {"events alone don't make it wait",
       {{"s1", say("1")}, {"event", g_t::empty_event}, {"pureEvent", true}},
       {},
       "1 "},
      {"an end that fails is an end",
       {{"s1",
         [this](Context& c) {
           // Having no steps, the tab ends at once, and its final hook fails. The sub is already
           // ending, so s2_final and s2_catch are passed over; the caller's catch hook takes the
           // error and s3 follows.
           c.call({{"final", fails("end")}}, "s2");
         }},
        {"s2_final", say("never")},
        {"s2_catch", say("never")},
        {"catch", catches("catch", true)},
        {"s3", say("3")}},
       {},
       "end catch:no end 3 "},
  });
  run({});
  EXPECT_FALSE(machine->isRunning());
  run({{"s1", [](Context& c) { c.output({1, 2}); }}});
  EXPECT_EQ(textOf(machine->getOutputs()), "(1,2)");
}

TEST_F(FlowOrder, Messages) {
  // The tree is a with aa inside it, then b, then c. Only b takes the message, so on its way down
  // c hears nothing.
  const Tab tree{{"s1",
                  [this](Context& c) {
                    c.call({{"s1",
                             [this](Context& c) {
                               c.call({{"event", hears("aa")}}, "aa");
                             }},
                            {"event", hears("a")}},
                           "a");
                    c.call({{"event", hears("b", true)}}, "b");
                    c.call({{"event", hears("c")}}, "c");
                  }},
                 {"a_event", hears("a_event")},
                 {"event", hears("root")}};
  // y registers after x, so "second" stands before "first". Registering x once more changes
  // neither its place nor how often it hears.
  auto listens = [this](Context& c) {
    c.call({{"event", hears("first")}}, "x");
    c.call({{"event", hears("second")}}, "y");
    c.registerLifeTimeListener("s2", *c.getSub("x"));
    c.registerLifeTimeListener("s2", *c.getSub("y"));
    c.registerLifeTimeListener("s2", *c.getSub("x"));
    c.call({{"s1", [this](Context& c) { c.output({1}), log += "s2.s1 "; }}}, "s2", {"o"});
  };
  expect({
      {"down the tree, until one takes it", tree,
       [this] { log += machine->notify("m") ? "taken " : "? "; },
       "| root:m a_event:m a:m aa:m b:m taken ", true},
      {"so many levels", tree, [this] { machine->notify("m", 2); }, "| root:m a_event:m a:m b:m ",
       true},
      {"only true takes it",
       {{"s1",
         [this](Context& c) {
           // The root's hook answers 1 rather than true, so the message goes on to this sub and
           // counts as not taken.
           c.call({{"event", hears("a")}}, "a");
         }},
        {"event", [](Context&) { return 1; }}},
       [this] { log += machine->notify("m") ? "? " : "left "; },
       "| a:m left ",
       true},
      {"no level", tree, [this] { log += machine->notify("m", 0) ? "? " : "left "; }, "| left ",
       true},
      {"up the tree", tree, [this] { root()->getObject("a.aa")->upwardNotify("m"); },
       "| aa:m a_event:m a:m root:m ", true},
      {"up one level", tree, [this] { root()->getObject("a")->upwardNotify("m", 1); },
       "| a_event:m a:m ", true},
      {"the newest listener hears first, before the step that follows",
       {{"s1", listens}, {"s3", [this](Context& c) { log += "s3:" + c.v["o"].text() + " "; }}},
       {},
       "second:context_enter first:context_enter s2.s1 second:context_stop first:context_stop "
       "s3:1 ",
       true},
      {"one that listens no more",
       {{"s1",
         [=](Context& c) {
           listens(c);
           c.unregisterLifeTimeListener("s2", *c.getSub("y"));
         }}},
       [this] {
         // Clears all that came before, the bar from expect() too, so the expected text has none.
         take();
         // Without a tab no sub is made, so nobody hears an entry; the one context_enter comes
         // from the next line.
         root()->call({}, "s2");
         root()->call(kStays, "s2");
         root()->abort("s2");  // renames the sub, so no listener hears "s2" end
       },
       "first:context_enter ",
       true},
  });
}

// An error that no hook handles is reported once. A value given to throw_ isn't: "1_catch:thrown x
// " has no report after it.
TEST_F(FlowOrder, Errors) {
  // The error arises in the called tab and is offered outwards: to s2_catch, to s1_catch of the
  // step that made the call, then to the tab's catch.
  auto callsFailing = [this](Context& c) { c.call({{"s1", fails("inner")}}, "s2"); };
  expect({
      {"reported once, and the flow goes on",
       {{"s1", fails("1")}, {"s2", say("2")}},
       {},
       "1 reported:no 1 2 "},
      {"the step's own hook",
       {{"s1", fails("1")},
        {"s1_catch", catches("1_catch", true)},
        {"s1_final", say("1_final")},
        {"s2", say("2")}},
       {},
       "1 1_catch:no 1 1_final 2 "},
      {"then the tab's",
       {{"s1", fails("1")},
        {"s1_catch", catches("1_catch", false)},
        {"catch", catches("catch", true)}},
       {},
       "1 1_catch:no 1 catch:no 1 "},
      {"the hook of the call, of the step that called, of the tab",
       {{"s1", callsFailing},
        {"s1_catch", catches("1_catch", false)},
        {"s2_catch", catches("2_catch", false)},
        {"s3", say("3")},
        {"catch", catches("catch", false)}},
       {},
       "inner 2_catch:no inner 1_catch:no inner catch:no inner reported:no inner 3 "},
      {"an exception knows where it has been",
       {{"s1", callsFailing},
        {"catch",
         [this](Context&, const TabException& e) {
           log += e.scName + "," + e.pcName + "," + e.pcAction + " ";
           return true;
         }}},
       {},
       "inner s2,s2,call "},
      {"a waiting step's hook",
       {{"s1", [](Context&) {}},
        {"s1_event", [](Context&) { throw Error("bad"); }},
        {"s1_catch", catches("1_catch", false)},
        {"catch", catches("catch", true)}},
       [this] { log += machine->notify("m") ? "? " : "left "; },
       "| 1_catch:bad catch:bad left ",
       true},
      {"what a flow throws itself, and nobody takes",
       {{"s1", [](Context&) {}},
        {"s1_event", [](Context& c) { c.getSub("s1")->throw_("x"); }},
        {"s1_catch", catches("1_catch", false)}},
       [this] { machine->notify("m"); },
       "| 1_catch:thrown x ",
       true},
      {"every flow on whose behalf it happened",
       {{"s1",
         [this](Context& c) {
           // Two flows are concerned when b fails: b itself, and a, which is notifying it. b_catch
           // handles the error for b, but a_catch and the root's catch decline it for a, so it is
           // still reported.
           c.call({{"event", fails("b")}, {"catch", catches("b_catch", true)}}, "b");
           c.call({{"s1", [](Context& a) { a.parent()->getSub("b")->notify("m"); }},
                   {"catch", catches("a_catch", false)}},
                  "a");
         }},
        {"catch", catches("catch", false)}},
       {},
       "b b_catch:no b a_catch:no b catch:no b reported:no b ",
       true},
      {"a hook that ends the flow",
       {{"s1", fails("1")},
        {"s1_catch", [](Context& c) { return c.stop(), true; }},
        {"s2", say("never")},
        {"final", say("final")}},
       {},
       "1 final "},
  });
}

TEST_F(FlowOrder, Joins) {
  auto ends = [](const char* name) { return [name](Context& c) { c.stop(name); }; };
  auto joins = [](Context& c) {
    c.call(kStays, "t1");
    c.call(kStays, "m1");
    c.join({"t1", "m1"}, "k1");
  };
  expect({
      {"whichever ends first",
       {{"s1", joins}, {"k2", say("k2")}, {"m2", say("m2")}, {"t2", say("t2")}},
       [=, this] {
         // Only m1's own successor runs now. When t1 ends, the join hears of it before the next
         // step starts, so k2 is logged before t2.
         ends("m1")(*root());
         log += "| ";
         ends("t1")(*root());
       },
       "| m2 | k2 t2 "},
      {"nothing to wait for",
       {{"s1", [](Context& c) { c.join({}, "k1"); }}, {"k2", say("?")}},
       {},
       ""},
      {"one that has ended doesn't count",
       {{"s1",
         [](Context& c) {
           // Ends inside the call, so the join comes too late for it and waits for the next t1,
           // which `then` calls.
           c.call({{"s1", [](Context&) {}}}, "t1");
           c.join({"t1"}, "k1");
         }},
        {"k2", say("k2")}},
       [this] {
         root()->call({{"s1", [](Context&) {}}}, "t1");
       },
       "| k2 "},
      {"a callback that fails leaves it waiting",
       {{"s1",
         [](Context& c) {
           c.call(kStays, "t1");
           // The callback runs before k2 would. As it throws, the join stays in place and the flow
           // is left running.
           c.join({"t1"}, "k1", [] { throw Error("bad"); });
         }},
        {"k2", say("?")}},
       [this] { root()->stop("t1"); },
       "| reported:bad ",
       true},
      {"a proxy gives what its host gave",
       {{"s1",
         [](Context& c) {
           c.call(kStays, "host");
           // The proxy ends with its host and gives the host's output as its own, so r becomes 5.
           // The host's successor runs before the proxy's.
           c.call(c.tabProxy("host"), "s2", {"r"});
         }},
        {"s3", [this](Context& c) { log += "r=" + c.v["r"].text() + " "; }},
        {"host1", say("host1")}},
       [this] {
         root()->getSub("host")->output({5});
         root()->stop("host");
       },
       "| host1 r=5 "},
      {"a proxy that stops leaves the others",
       {{"s1",
         [](Context& c) {
           c.call(kStays, "host");
           // b1 is stopped early and yields nothing, so b2 logs an empty r. The other two end with
           // the host, the newest first: c, then a.
           for (const char* name : {"a1", "b1", "c1"}) c.call(c.tabProxy("host"), name, {"r"});
         }},
        {"a2", [this](Context& c) { log += "a=" + c.v["r"].text() + " "; }},
        {"b2", [this](Context& c) { log += "b=" + c.v["r"].text() + " "; }},
        {"c2", [this](Context& c) { log += "c=" + c.v["r"].text() + " "; }}},
       [this] {
         root()->stop("b1");
         root()->getSub("host")->output({5});
         root()->stop("host");
       },
       "| b= c=5 a=5 "},
      {"who asks for it hears when the host has come",
       {{"s1", [](Context& c) { c.call(c.tabProxy("host", true, true), "p1"); }},
        {"p1_event", hears("p1")}},
       [this] {
         root()->call(stays("host"), "host");
         // Ends the host along with its proxy: the host logs its word and nothing is left running.
         root()->stop("p1");
       },
       "| p1:proxy_attached host "},
  });
}

TEST_F(FlowOrder, TabsOfTabs) {
  auto ends = [this](const char* word) { return Tab{{"s1", say(word)}}; };
  auto shows = [this](Context& c) { log += textOf({c.v["a"], c.v["b"], c.v["c"]}) + " "; };
  auto calling = [&](const Tab& tab) {
    return Tab{{"s1", [tab](Context& c) { c.call(tab, "s2", {"a", "b", "c"}); }}, {"s3", shows}};
  };
  const Tab gives{{"s1", [](Context& c, const Args& args) { c.output(args); }}};
  auto body = [this](int last) {
    return Tab{{"s1", [this, last](Context& c, const Args& args) {
                  log += textOf(args) + " ";
                  // Tested after the logging, so with `last` at 4 a loop from 1 to 9 shows (4) but
                  // not (5).
                  if (args[0] == last) c.break_();
                }}};
  };
  // A number in seq is a wait in seconds: y comes after 0.5 and the end after 1 more, within the
  // 1.6 that pass. select gives the index of the first tab to end, here 2, before that tab's
  // outputs, and ends x. Without tabs, select is left waiting while join ends at once.
  expect({
      {"one after another", calling(g_t::seq(ends("x"), 0.5, ends("y"), 1)), [] { seconds(1.6); },
       "x | y () "},
      {"a sequence tells when it goes on",
       {{"s1", [=](Context& c) { c.call(g_t::seq(ends("x"), kStays), "s2"); }},
        {"s2_event", [this](Context&, const Value& m) { log += m["name"].text() + " "; }}},
       {},
       "x concurrentSteps_step_start ",
       true},
      {"the first of many ends all",
       calling(g_t::select(stays("x"), g_t::bind(gives, 7, 8), ends("never"))),
       {},
       "x (2,7,8) "},
      {"nothing to select", calling(g_t::select()), {}, "", true},
      {"nothing to join", calling(g_t::join()), {}, "() "},
      {"side by side", calling(g_t::join(ends("x"), g_t::bind(g_t::delay, 1), ends("y"))),
       [] { seconds(1.1); }, "x y | () "},
      {"numbers until a break",
       calling(g_t::tabForIndex(1, 9, body(4))),
       {},
       "(1) (2) (3) (4) () "},
      {"a list",
       calling(g_t::tabForIpairs(Table::list({"p", "q"}), body(9))),
       {},
       "(1,p) (2,q) () "},
      {"a map",
       calling(g_t::tabForPairs({{"k", "p"}, {"l", "q"}}, body(9))),
       {},
       "(k,p) (l,q) () "},
      {"a condition that never holds",
       calling(g_t::tabWhile([] { return false; }, ends("never"))),
       {},
       "() "},
      {"one that is asked afterwards",
       calling(g_t::tabDoWhile(ends("x"), [] { return false; })),
       {},
       "x () "},
  });
}
