/*
 * Runs small programs for the tab machine, one at a time and chosen by name, and logs what they
 * do. testTab() replaces the machine of the previous run, test() looks the name up in kCases, and
 * only the chosen function builds its Tab. A Tab is a list of named entries: a bare name is a
 * step, and endings such as _tick, _update, _event, _catch and _final attach handlers to it. Steps
 * pass values on through c.v. The number in a name sets the order: what is called as s2 is
 * followed by s3.
 */
#include "app/game/lord/developer/tabMachineTest.h"

#include "app/common/tabMachine/flowScheduler.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/tabMachine/tabDebugger.h"
#include "app/common/tabMachine/tabException.h"
#include "app/game/lord/developer/printing.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/system/digest.h"

// Keeps the machine alive between calls, until testTab() replaces it.
Ref<engineTabMachine> g_tabMachine;
Weak<Context> g_head;

namespace tabMachineTest {
namespace {

// The `::` is needed: without it the call would find this function again, since {line} can also
// initialise a const char*.
void print(const char* line) { ::print({line}); }
using ::print;

std::string repeated(std::string_view word, int times) {
  std::string text;
  for (int i = 0; i < times; ++i) text += word;
  return text;
}

// Returns the new value, so that callers can compare it at once. Some cases add to names they
// haven't set, which relies on an empty value counting as 0.
double add(Context& c, const char* name, double value) {
  c.v.set(name, c.v[name].num() + value);
  return c.v[name].num();
}

// Throws the error that the cases about errors need: arithmetic on an empty value.
double fail(const Value& value) {
  if (!value.isNumber()) throw Error("attempt to perform arithmetic on an empty value");
  return value.num() + 1;
}

bool isNamed(const Value& message, const char* name) { return message == name; }

// ---- tabs that the cases call

// Takes (word). Types the word, one more character per second.
Tab tickPrint() {
  return {{"s1",
           [](Context& c, const Args& args) {
             c.v.set("word", args[0]);
             c.v.set("count", 0);
           }},
          {"s1_tick", [](Context& c) {
             // The first step stores whatever it was given, so a missing or wrong word shows up
             // here, in the first tick.
             if (!c.v["word"].isText()) throw Error("attempt to get the length of an empty value");
             std::string word = c.v["word"].text();
             std::size_t count = std::size_t(add(c, "count", 1));
             // A word of five characters is logged on ticks 1 to 5, and tick 6 ends the tab. A
             // word of n characters therefore takes n + 1 ticks.
             if (count <= word.size()) return print({word.substr(0, count)});
             // Gives two values, while outputs() asks for three names, so that case also logs a
             // name that received nothing.
             c.output({"o1-value", "o2-value"});
             c.stop();
           }}};
}

// Takes (count, tag). Logs the count once a second, down to 1.
Tab countDown() {
  return {{"s1",
           [](Context& c, const Args& args) {
             c.v.set("count", args[0]);
             c.v.set("tag", args[1].isNothing() ? Value("countDown") : args[1]);
           }},
          {"s1_tick", [](Context& c, const Args& args) {
             // Called only for its error when the count isn't a number. The result isn't used.
             fail(c.v["count"]);
             print({c.v["tag"].text() + ":" + c.v["count"].text(), args[0]});
             // A count of 15 is logged as 15 down to 1, and lowering it to 0 stops the tab. A
             // count of 0 or less is still logged once.
             if (add(c, "count", -1) <= 0) c.stop();
           }}};
}

// ---- steps, lifetime, labels, events, errors

Tab empty() { return Tab(std::initializer_list<Tab::Entry>{}); }

Tab helloWorld() {
  return {{"s1", [](Context&) { print("hello world"); }}};
}

Tab helloWorldEx() {
  return {{"s1", [](Context& c) { c.call(tickPrint(), "s1", {}, {"Hello World Ex"}); }}};
}

Tab inputs() {
  return {{"s1", [](Context& c) { c.call(tickPrint(), "s1", {}, {"Hello World again"}); }}};
}

Tab outputs() {
  return {{"s1",
           [](Context& c) {
             c.call(tickPrint(), "s2", {"o1", "o2", "o3"}, {"Hello World again"});
           }},
          {"s3", [](Context& c) {
             print({"o1 ", c.v["o1"]});
             print({"o2 ", c.v["o2"]});
             print({"o3 ", c.v["o3"]});
           }}};
}

Tab tick() {
  return {{"s1", [](Context& c) { c.call(countDown(), "t1", {}, {15, "tick"}); }}};
}

Tab lifetime() {
  return {{"s1",
           [](Context& c) {
             c.setNickName("lifetime");
             c.call(g_t::delay(1), "s2");
           }},
          {"s3", [](Context& c) {
             // A call doesn't wait for the called tab, so the three run side by side. The words
             // are bound beforehand, as these calls pass no arguments.
             c.call(empty(), "kk1");
             c.call(g_t::bind(tickPrint(), "hello"), "kk2");
             c.call(g_t::bind(tickPrint(), "world"), "kk3");
           }}};
}

Tab final() {
  // Listed as an entry of the outer tab below, whose first step fetches it with c.get() and calls
  // it. Its own finals can then be told from the outer ones in the log.
  Tab m1{{"s1",
          [](Context& c) {
            print("mmmm");
            c.call(g_t::delay(3), "d1");
          }},
         {"s1_final", [](Context&) { print("m1.s1 final"); }},
         {"final", [](Context&) { print("m1 final"); }}};
  return {{"s1",
           [](Context& c) {
             c.start("t1");
             c.start("u1");
             c.call(Tab(c.get("m1")), "m1");
           }},
          {"t1", [](Context&) { print("00000"); }},
          {"t1_update",
           [](Context& c, double elapsed) {
             // Elapsed time adds up over the updates, and the step ends at the first one that
             // brings it above one second.
             if (add(c, "time", elapsed) <= 1) return;
             print("tick");
             c.stop();
           }},
          {"t1_final",
           [](Context& c) {
             print("t1 final");
             // Nothing sets this name, so fail() throws and the line after it isn't logged. The
             // case thus has an error inside a final handler.
             fail(c.v["nothing"]);
             print("not reached");
           }},
          {"u1", [](Context&) { print("u1"); }},
          {"u1_final", [](Context&) { print("u1 final"); }},
          {"m1", m1},
          {"final", [](Context&) { print("final"); }}};
}

Tab updateInterval() {
  // The two intervals are plain numbers among the functions. The step has 2 and the tab itself
  // 0.5, so the elapsed times in the log show which one applied.
  return {{"s1", g_t::empty_fun},
          {"s1_update",
           [](Context&, double elapsed) {
             print({"s1_update", elapsed});
           }},
          {"s1_updateInterval", 2},
          {"update",
           [](Context&, double elapsed) {
             print({"self:update", elapsed});
           }},
          {"updateInterval", 0.5}};
}

Tab notify() {
  // Starting s3 here gives a message two listening steps besides the tab's own handler. The case
  // sends no messages itself: they must come from outside.
  return {{"s1", [](Context& c) { c.start("s3"); }},
          {"s1_event",
           [](Context& c, const Value& message) {
             print({"s1 event ", message});
             if (isNamed(message, "start_s2")) c.call(tickPrint(), "s2", {}, {"Hello world"});
             // True marks the message as handled, false lets it go on. Only end_s2 is handled
             // here, so the tab's handler has a line for the case that it arrives there all the
             // same.
             if (!isNamed(message, "end_s2")) return false;
             c.stop("s2");
             return true;
           }},
          {"s3_event",
           [](Context&, const Value& message) {
             print({"s3 event ", message});
           }},
          {"event", [](Context& c, const Value& message) {
             print({"total event ", message});
             if (isNamed(message, "end_s2")) print("receive end s2 not captured");
             // The tab's handler ends everything on "end", and leaves other messages unhandled.
             if (!isNamed(message, "end")) return false;
             c.stop();
             return true;
           }}};
}

Tab notifyOpt() {
  return {{"s1", g_t::empty_fun},
          {"s1_update",
           [](Context& c, double elapsed) {
             if (add(c, "time", elapsed) <= 5) return;
             // t1 starts before s1 stops, so a step is still running that can hear the message to
             // start s1 again.
             c.start("t1");
             c.stop("s1");
           }},
          {"t1_event", [](Context& c, const Value& message) {
             if (isNamed(message, "s1")) c.start("s1");
           }}};
}

Tab updateOpt() {
  auto typing = [](const char* word, int times) {
    return [=](Context& c) { c.call(tickPrint(), "t1", {}, {repeated(word, times)}); };
  };
  // The loop wraps the typing tab three times. Each round captures the chain built so far by value
  // before the new tab replaces it, so no tab contains itself. Calling m1 then leads through three
  // tabs to the one that types.
  Tab chain{{"s1", typing("m1", 14)}};
  for (int depth = 0; depth < 3; ++depth)
    chain = Tab{{"s1", [chain](Context& c) { c.call(chain, "t1"); }}};
  return {{"s1", typing("s1", 16)},
          {"u1", Tab{{"s1", typing("u1", 14)}}},
          {"m1", chain},
          {"event", [](Context& c, const Value& message) {
             if (isNamed(message, "s1")) c.start("s1");
             if (isNamed(message, "u1")) c.call(Tab(c.get("u1")), "u1");
             if (isNamed(message, "m1")) c.call(Tab(c.get("m1")), "m1");
           }}};
}

Tab except1() {
  // s1 has a handler but throws nothing. s2 throws at once and s3 after ten ticks, and both of
  // their handlers return false, which leaves the error to the tab's own catch.
  return {{"s1", g_t::empty_fun},
          {"s1_catch",
           [](Context&) {
             print("catch s1");
             return true;
           }},
          {"s2", [](Context& c) { fail(c.v["nothing"]); }},
          {"s2_catch",
           [](Context&) {
             print("catch s2");
             return false;
           }},
          {"s3", [](Context& c) { c.v.set("count", 0); }},
          {"s3_tick",
           [](Context& c) {
             double count = add(c, "count", 1);
             print({"s3 ", 10 - count});
             // The log counts from 9 down to 0 before this. The error is thrown on the sub and not
             // as a C++ exception from the tick.
             if (count == 10) c.getSub("s3")->throw_("error s3");
           }},
          {"s3_catch",
           [](Context&) {
             print("catch s3");
             return false;
           }},
          {"catch", [](Context& c, const TabException& exception) {
             print("catch");
             // Tells the two errors apart: only a custom one, as s3 throws, stops s3. True then
             // ends the handling here.
             if (exception.isCustom) c.stop("s3");
             return true;
           }}};
}

Tab except2() {
  // This tab lists no m1, so its only step starts a name that has no code of its own.
  Tab t1{{"s1", [](Context& c) { c.start("m1"); }}};
  // Three kinds of handling in one tab: s1 stops itself and takes its error, while s2 and s3
  // return false and pass theirs to the tab's catch, which also returns false and passes it out to
  // the caller.
  Tab u1{{"s1",
          [](Context& c) {
            print("u1 start1");
            fail(c.v["nothing"]);
          }},
         {"s1_update", [](Context&) { print("kkk"); }},
         {"s1_catch",
          [](Context& c) {
            print("s1 catch");
            c.stop("s1");
            return true;
          }},
         {"s2", [](Context& c) { c.v.set("time", 0); }},
         {"s2_tick",
          [](Context& c, const Args& args) {
            print({"s2 ", 5 - c.v["time"].num()});
            // Throws if the tick's first argument isn't a number. The time isn't changed here, so
            // the number logged above stays at 5.
            fail(args[0]);
          }},
         {"s2_catch",
          [](Context&) {
            print("s2 catched but not receive");
            return false;
          }},
         {"s3", [](Context& c) { c.v.set("count", 0); }},
         {"s3_tick",
          [](Context& c) {
            print({"s3 ", 10 - c.v["count"].num()});
            // The log goes from 10 down to 0. The eleventh tick raises the count above 10 and
            // throws.
            if (add(c, "count", 1) > 10) c.getSub("s3")->throw_("error e3");
          }},
         {"s3_catch",
          [](Context&) {
            print("s3 catched");
            return false;
          }},
         {"catch", [](Context& c) {
            print("u1 catched");
            c.stop("s2");
            return false;
          }}};
  return {{"s1",
           [](Context& c) {
             c.call(Tab(c.get("t1")), "t1");
             c.call(Tab(c.get("u1")), "u1");
           }},
          {"s1_catch",
           [](Context& c) {
             print("final catch");
             c.stop("s1");
             return true;
           }},
          {"t1", t1},
          {"u1", u1},
          {"catch", [](Context& c, const TabException& exception) {
             // The last stop for errors that u1 passes out. A custom one ends the whole case, any
             // other is taken and the rest goes on.
             if (exception.isCustom) c.stop();
             return true;
           }}};
}

// ---- joins, proxies, clocks, loops

constexpr const char* kHaha = "HaHaHaHaHa HaHaHa";

// Returns a long or a short text at random, so that either of two typings may end first.
const char* drawnWord() {
  // The texts have 11 and 41 characters and kHaha has 17, so the drawn one ends either well before
  // the other typing or well after it.
  return Random::whole(1, 2) == 2 ? "Hello World" : "Hello World long long long long long long";
}

// Goes on when the later typing ends: after 18 ticks if the short text was drawn, and 42 if the
// long one was.
Tab join() {
  return {{"s1",
           [](Context& c) {
             c.call(tickPrint(), "t1", {}, {drawnWord()});
             c.call(tickPrint(), "m1", {}, {kHaha});
             c.join({"t1", "m1"}, "k1");
           }},
          {"k2", [](Context&) { print("t1 m1 joined"); }}};
}

// Goes on when the earlier typing ends: after 12 ticks if the short text was drawn, and 18
// otherwise.
Tab select() {
  return {{"s1",
           [](Context& c) {
             c.call(g_t::select(g_t::bind(tickPrint(), drawnWord()), g_t::bind(tickPrint(), kHaha)),
                    "s2");
           }},
          {"s3", [](Context&) { print("select done"); }}};
}

Tab proxy() {
  auto typing = [](const char* letter, int times, const char* name) {
    return [=](Context& c) { c.call(tickPrint(), name, {}, {repeated(letter, times)}); };
  };
  Tab m{
      {"s1", typing("m", 13, "s2")}, {"s3", typing("n", 14, "s4")}, {"s5", typing("p", 14, "s6")}};
  return {{"s1",
           [](Context& c) {
             c.call(tickPrint(), "t1", {}, {repeated("t", 17)});
             // A proxy stands in for a sub that already runs, so s3 can follow the end of t1
             // although t1 was called under another name.
             c.call(c.getSub("t1")->tabProxy(), "s2");
           }},
          {"s3",
           [](Context& c) {
             c.call(Tab(c.get("m")), "m");
             // Waits for a single step inside m. That step hasn't begun yet, since m types its
             // first word before it. Afterwards s5 here and s5 in m type side by side.
             c.call(c.getSub("m")->tabProxy("s4"), "s4");
           }},
          {"s5", typing("o", 14, "s6")},
          {"m", m}};
}

// Types `text`, repeated `times` times, in two parallel flows on a clock that runs at `timeScale`.
Tab tabPrint(const char* text, int times, double timeScale) {
  return {{"s1",
           [=](Context& c) {
             // Comes before the time scale is set, because by then getScheduler() must give this
             // tab's own clock: timeScale() runs three such tabs at different speeds.
             c.call(g_t::schedulerCtrl(&c), "scheduleCtrl");
             c.getScheduler().setTimeScale(timeScale);
             std::string word = repeated(text, times);
             c.call(tickPrint(), "s2", {}, {word});
             c.call(tickPrint(), "s3", {}, {word});
           }},
          {"s3", [](Context& c) { c.stop(); }}};
}

Tab timeScale() {
  return {{"s1",
           [](Context& c) {
             c.call(tabPrint("A", 20, 1), "A");
             c.call(tabPrint("B", 20, 0.5), "B");
             c.call(tabPrint("C", 20, 2), "C");
             // After these three seconds A has had about three ticks of its clock, B one and C
             // six.
             c.call(g_t::delay(3), "s2");
           }},
          {"s3",
           [](Context& c) {
             // Keeps A's context for s5, which needs it to reach the paused clock.
             c.v.set("A", c.getSub("A"));
             print("We pause A now");
             c.getSub("A")->getScheduler().pause();
             c.call(g_t::delay(2), "s4");
           }},
          {"s5", [](Context& c) {
             print("After 2 seconds A is resumed, but is executed at half speed");
             FlowScheduler& clock = c.v["A"].object<Context>()->getScheduler();
             // Set before resuming, so that A doesn't run at its old speed in between. At the old
             // speed B would need 42 seconds for its 21 ticks, so it's still typing when s5
             // changes its clock.
             clock.setTimeScale(0.5);
             clock.resume();
             print("And B is Speed up to twice speed");
             c.getSub("B")->getScheduler().setTimeScale(2);
           }}};
}

Tab all() {
  const std::string word = "Hello World";
  Tab m1{{"s1", g_t::empty_fun}, {"s1_update", [word](Context& c, double elapsed) {
                                    if (add(c, "time", elapsed) <= 1) return;
                                    // Takes off one second instead of resetting to 0, which keeps
                                    // the remainder, so the ticks don't drift.
                                    add(c, "time", -1);
                                    std::size_t count = std::size_t(add(c, "count", 1));
                                    // The word has 11 characters, so the twelfth count ends this
                                    // tab after about 12 seconds.
                                    if (count > word.size()) return c.stop();
                                    print({word.substr(0, count)});
                                  }}};
  return {{"s1", [](Context& c) { c.call(g_t::delay(10), "t0"); }},
          {"t1", [](Context&) { print("hello world"); }},
          {"t2", [](Context&) { print("test next call"); }},
          {"t2_update",
           [](Context& c, double elapsed) {
             if (add(c, "time", elapsed) > 1) {
               add(c, "time", -1);
               print({"tick ", add(c, "count", 1)});
             }
             // From the fifth second on, m1 is called again whenever it isn't running. Without the
             // hasSub() check each update would call another one.
             if (c.v["count"].num() >= 5 && !c.hasSub("m1")) {
               add(c, "runs", 1);
               c.call(Tab(c.get("m1")), "m1");
             }
             // Normally not reached: five runs of m1 take about 60 seconds after the fifth, so m2
             // stops the whole tab at around 65.
             if (c.v["count"] == 100) c.stop("t2");
           }},
          {"t3", [](Context&) { print("t3"); }},
          {"m1", m1},
          {"m2", [](Context& c) {
             // Follows each end of m1 and lets the first four pass.
             if (c.v["runs"].num() >= 5) c.stop();
           }}};
}

Tab call_all() {
  return {{"s1",
           [](Context& c) {
             print("hello");
             // Both calls start together. Their names make s3 and s5 follow them separately, so
             // each return gets its own line.
             c.call(all(), "s2");
             c.call(all(), "s4");
           }},
          {"s3", [](Context&) { print("s3 call all return"); }},
          {"s5", [](Context&) { print("s5 call all return"); }}};
}

Tab extTrigger() {
  Tab m1{{"s1",
          [](Context& c) {
            print("inner s1");
            // Lets code outside the machine reach the inner tab. The reference is weak, so it
            // doesn't keep a finished tab alive.
            g_head = Weak<Context>(&c);
          }},
         {"s1_event", [](Context&) {}}};
  Tab t1{{"s1", [](Context& c) { c.call(Tab(c.get("m1")), "m1"); }}, {"m1", m1}};
  // t2 follows the end of t1 and starts s1 again, so ending the inner tab from outside brings up a
  // new one, which replaces g_head.
  return {{"s1", [t1](Context& c) { c.call(t1, "t1"); }},
          {"t2", [](Context& c) { c.start("s1"); }}};
}

// Repeats the value in brackets: "[333]" for 3 and 3.
std::string bracketed(const Value& value, int times) {
  return "[" + repeated(value.text(), times) + "]";
}

// A loop's body. Types the number in `kept`, repeated as many times as its value, and increments
// it. Ends the loop at `breakAt`.
Tab countingBody(Table kept, int breakAt = -1) {
  return {{"s1",
           [=](Context& c) {
             // The count begins at 0, where the text is just "[]". The default for `breakAt` is
             // -1, which a count going upwards from 0 doesn't meet.
             int n = kept["N"].integer();
             if (n == breakAt) {
               print("break");
               return c.break_();
             }
             c.call(tickPrint(), "s2", {}, {bracketed(n, n)});
           }},
          {"s3", [kept](Context&) { Table(kept).set("N", kept["N"].num() + 1); }}};
}

// A loop's body. Types the last argument as many times as the first one says. Ends the loop at
// `breakAt`.
Tab indexedBody(int breakAt = -1) {
  return {{"s1", [=](Context& c, const Args& args) {
             if (args[0] == breakAt) {
               print("break");
               return c.break_();
             }
             // A plain index loop passes one argument, which is then both first and last. A loop
             // over a list passes the index and the value.
             c.call(tickPrint(), "s2", {}, {bracketed(args.back(), args[0].integer())});
           }}};
}

Tab pairBody(const Value& breakAt = {}) {
  return {{"s1", [=](Context& c, const Args& args) {
             // The default is an empty value, which equals no key, so the loop then runs through
             // all pairs.
             if (args[0] == breakAt) {
               print("break");
               return c.break_();
             }
             std::string word = "[" + args[0].text() + "-" + args[1].text() + "]";
             c.call(tickPrint(), "s2", {}, {word});
           }}};
}

Table numbers() { return Table::list({1, 2, 3, 4, 5, 6, 7, 8, 9}); }
Table pairs() { return {{"abc", "99"}, {2, "mmmmm"}, {"kk", 9}, {"gg", "This is innevetable"}}; }

Tab tabWhile() {
  return {{"s1", [](Context& c) {
             Table v = c.v;
             v.set("N", 0);
             // The body runs for 0 to 9. It raises N itself, since the loop only tests it.
             c.call(g_t::tabWhile([v] { return v["N"].num() < 10; }, countingBody(v)), "s2");
           }}};
}

Tab tabDoWhile() {
  return {{"s1", [](Context& c) {
             Table v = c.v;
             v.set("N", 0);
             // The body comes before the first test here. Starting at 0, the numbers typed are the
             // same as with tabWhile().
             c.call(g_t::tabDoWhile(countingBody(v), [v] { return v["N"].num() < 10; }), "s2");
           }}};
}

Tab tabForIndex() {
  return {{"s1", [](Context& c) { c.call(g_t::tabForIndex(1, 9, indexedBody()), "s2"); }}};
}

Tab tabForIpairs() {
  return {{"s1", [](Context& c) { c.call(g_t::tabForIpairs(numbers(), indexedBody()), "s2"); }}};
}

Tab tabForPairs() {
  return {{"s1", [](Context& c) { c.call(g_t::tabForPairs(pairs(), pairBody()), "s2"); }}};
}

Tab tabBreak() {
  return {{"s1",
           [](Context& c) {
             Table v = c.v;
             v.set("N", 0);
             // Types 0 to 3 and breaks at 4. That must end only the loop and not the case, because
             // s3 has to follow.
             c.call(g_t::tabWhile([v] { return v["N"].num() < 10; }, countingBody(v, 4)), "s2");
           }},
          {"s3",
           [](Context& c) {
             Table v = c.v;
             // The first loop left N at 4, so it starts over. This one breaks at 5.
             v.set("N", 0);
             c.call(g_t::tabDoWhile(countingBody(v, 5), [v] { return v["N"].num() < 10; }), "s4");
           }},
          {"s5", [](Context& c) { c.call(g_t::tabForIndex(1, 9, indexedBody(4)), "s6"); }},
          {"s7", [](Context& c) { c.call(g_t::tabForIpairs(numbers(), indexedBody(4)), "s8"); }},
          {"s9", [](Context& c) { c.call(g_t::tabForPairs(pairs(), pairBody("kk")), "s10"); }}};
}

struct Case {
  std::string_view name;
  Tab (*tab)();
};
// Holds functions and not finished tabs, so nothing is built until it's asked for. The last two
// expect arguments and get none from testTab(), which leads them to their own errors.
constexpr Case kCases[] = {
    {"empty", empty},
    {"helloWorld", helloWorld},
    {"helloWorldEx", helloWorldEx},
    {"inputs", inputs},
    {"outputs", outputs},
    {"tick", tick},
    {"lifetime", lifetime},
    {"final", final},
    {"updateInterval", updateInterval},
    {"notify", notify},
    {"notifyOpt", notifyOpt},
    {"updateOpt", updateOpt},
    {"except1", except1},
    {"except2", except2},
    {"join", join},
    {"select", select},
    {"proxy", proxy},
    {"timeScale", timeScale},
    {"all", all},
    {"call_all", call_all},
    {"extTrigger", extTrigger},
    {"tabWhile", tabWhile},
    {"tabDoWhile", tabDoWhile},
    {"tabForIndex", tabForIndex},
    {"tabForIpairs", tabForIpairs},
    {"tabForPairs", tabForPairs},
    {"tabBreak", tabBreak},
    {"tickPrint", tickPrint},
    {"countDown", countDown},
};

}  // namespace

Tab test(std::string_view name) {
  // An unknown name falls through to a default Tab, which testTab() takes as no tab at all.
  for (const Case& c : kCases)
    if (c.name == name) return c.tab();
  return {};
}

void testTab(std::string_view name) {
  // A running machine is stopped before its reference is replaced, so two cases don't log at the
  // same time.
  if (g_tabMachine && g_tabMachine->isRunning()) g_tabMachine->stop();
  g_tabMachine = make<engineTabMachine>();
  g_tabMachine->setDebugger(make<tabDebugger>());
  // With an unknown name the machine still starts, but with no tab installed.
  if (Tab tab = test(name)) g_tabMachine->installTab(tab);
  g_tabMachine->start();
}

}  // namespace tabMachineTest
