/*
 * Plays the cases of tabMachineTest on a simulated clock of 60 frames a second and compares what
 * they log, and when, with the expected flow. start() launches a case and run() steps the
 * scheduler; both sort the recorded lines into ordinary texts, errors and debugger output.
 * Collecting after every frame is what gives a text its time. The clock restarts with each
 * start(), but the collected lines stay until a test clears them.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "app/game/lord/developer/tabMachineTest.h"
#include "engine/base/log.h"
#include "engine/base/scheduler.h"
#include "fakeNative.h"

namespace {

// Runs a case and records the lines that it logs, each with its time in seconds.
class TabMachineCases : public testing::Test {
 protected:
  // The machine is a global that outlives the fixture, so it is stopped here, while the recorder
  // and the fake platform still exist: members are destroyed only after this body.
  ~TabMachineCases() override {
    if (g_tabMachine) g_tabMachine->stop();
    g_tabMachine = nullptr;
    freeRetired();
  }
  void start(std::string_view name) {
    // Reset before the case starts, so that what it logs at once gets the time 0.
    frame_ = 0;
    tabMachineTest::testTab(name);
    collect();
  }
  // Steps frames until the machine stops, for at most `seconds`.
  void run(double seconds = 100) {
    // Picks up what was logged since the last frame, for example by a notify() between two runs,
    // and stamps it with the time before the next step.
    collect();
    // Rounding keeps a product just below a whole number from losing a frame: 4.1 s gives 246
    // frames. The machine is asked before each frame, so now() stays at the frame in which it
    // stopped.
    for (int left = int(std::lround(seconds * 60)); left > 0 && g_tabMachine->isRunning(); --left) {
      ++frame_;
      Scheduler::main().step(1.0 / 60);
      freeRetired();
      collect();
    }
  }
  // Divides a whole count instead of adding up sixtieths, so long runs gather no rounding error.
  double now() const { return frame_ / 60.0; }
  std::vector<std::string> texts() const {
    std::vector<std::string> all;
    for (const Line& line : lines) all.push_back(line.text);
    return all;
  }
  // Gives the time of the nth line that equals `text`, or -1 if there are fewer. `nth` goes down
  // only on a match, because && skips the decrement otherwise. Tests use -1 to show that a line
  // never came, or came no more than n times.
  double timeOf(std::string_view text, int nth = 1) const {
    for (const Line& line : lines)
      if (line.text == text && --nth == 0) return line.time;
    return -1;
  }
  struct Line {
    double time;
    std::string text;
  };
  std::vector<Line> lines;
  std::vector<std::string> errors;
  std::vector<std::string> debugLines;

 private:
  void collect() {
    for (const LogRecorder::Line& line : recorder_.lines()) {
      if (line.level == LogLevel::Error) {
        errors.push_back(line.text);
        continue;
      }
      bool isOfDebugger = line.text == "start machine";
      // The tab belongs to the prefix: without it, a case's own text that begins with such a word
      // would be taken for debugger output.
      for (const char* word : {"start \t", "call \t", "stop \t", "throw exception \t"})
        isOfDebugger |= line.text.starts_with(word);
      if (isOfDebugger) {
        debugLines.push_back(line.text);
      } else if (line.text != "root" && !line.text.starts_with(" ")) {  // skips dumps of the tree
        lines.push_back({now(), line.text});
      }
    }
    // Without this the next call would record the same lines again, with a later time.
    recorder_.clear();
  }
  int frame_ = 0;
  FakeNative native_;  // a phone, where a failed flow shows no alert
  LogRecorder recorder_;
};

using Texts = std::vector<std::string>;

// Lists what typing a word logs, one line per letter: "abc" gives "a", "ab", "abc". It cuts by
// bytes, so it suits plain ASCII words.
Texts typed(std::string_view word) {
  Texts all;
  for (std::size_t n = 1; n <= word.size(); ++n) all.emplace_back(word.substr(0, n));
  return all;
}
Texts operator+(Texts a, const Texts& b) {
  a.insert(a.end(), b.begin(), b.end());
  return a;
}

// A case that types words one after the other: the lines that it logs, and the second of the
// client's clock in which it ends.
struct Typing {
  const char* name;
  Texts lines;
  double end;
};

}  // namespace

TEST_F(TabMachineCases, LogAndEndOnTime) {
  Texts nines, loop;
  for (int n = 1; n <= 9; ++n) {
    // Builds "[1]", "[22]" and so on up to nine nines, words of 3 to 11 letters.
    nines = nines + typed("[" + std::string(n, char('0' + n)) + "]");
  }
  Texts down;
  for (int n = 15; n >= 1; --n) down.push_back("tick:" + std::to_string(n) + "\t");
  // The typing times fit one second per letter and one more after each word: 14 letters end at 15.
  // The nine words have 63 letters, which makes 63 + 9 = 72, and a leading "[]" adds 3 for 75.
  const Typing cases[] = {
      {"empty", {}, 0},
      {"helloWorld", {"hello world"}, 0},
      {"helloWorldEx", typed("Hello World Ex"), 15},
      {"inputs", typed("Hello World again"), 18},
      {"outputs", typed("Hello World again") + Texts{"o1 \to1-value", "o2 \to2-value", "o3 \t"},
       18},
      {"tick", down, 15},
      {"lifetime", {"h", "w", "he", "wo", "hel", "wor", "hell", "worl", "hello", "world"}, 7},
      {"tabWhile", typed("[]") + nines, 75},
      {"tabDoWhile", typed("[]") + nines, 75},
      {"tabForIndex", nines, 72},
      {"tabForIpairs", nines, 72},
  };
  for (const Typing& c : cases) {
    SCOPED_TRACE(c.name);
    lines.clear();
    start(c.name);
    run();
    EXPECT_EQ(texts(), c.lines);
    EXPECT_NEAR(now(), c.end, 0.35);
    EXPECT_FALSE(g_tabMachine->isRunning());
    EXPECT_EQ(errors, Texts());
  }
}

TEST_F(TabMachineCases, FinalHooksRunNewestFirstAndAnErrorInOneStopsNothing) {
  start("final");
  // All of this is logged within start(), before the first frame.
  EXPECT_EQ(texts(), (Texts{"00000", "u1", "u1 final", "mmmm", "m1.s1 final"}));
  lines.clear();
  run();
  EXPECT_NEAR(now(), 1, 0.05);
  EXPECT_EQ(texts(), (Texts{"tick", "m1 final", "t1 final", "final"}));
  // An assertion that ends the test, since the next line reads the first error.
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_NE(errors[0].find("arithmetic on an empty value"), std::string::npos);
}

TEST_F(TabMachineCases, UpdatesComeAtTheirIntervals) {
  start("updateInterval");
  run(4.1);
  EXPECT_TRUE(g_tabMachine->isRunning());
  Texts heads;
  for (const std::string& line : texts()) heads.push_back(line.substr(0, line.find('\t')));
  const Texts own(4, "self:update"), both = own + Texts{"s1_update"};
  // Sorting both sides leaves the order within a tick open; only the numbers count: eight updates
  // of the tab and two of s1 in 4.1 s.
  std::sort(heads.begin(), heads.end());
  Texts expected = both + both;
  std::sort(expected.begin(), expected.end());
  EXPECT_EQ(heads, expected);
  g_tabMachine->stop();
  EXPECT_FALSE(g_tabMachine->isRunning());
}

TEST_F(TabMachineCases, MessagesReachTheTabThenItsSteps) {
  start("notify");
  EXPECT_EQ(texts(), Texts());
  g_tabMachine->notify("start_s2");
  // Long enough for three letters but not a fourth. That no "Hell" follows in the next 3 s shows
  // that end_s2 ended the typing.
  run(3.1);
  EXPECT_EQ(g_tabMachine->notify("end_s2"), true);
  run(3);
  EXPECT_EQ(g_tabMachine->notify("other"), false);
  run(0.1);
  g_tabMachine->notify("end");
  run(0.1);
  EXPECT_FALSE(g_tabMachine->isRunning());
  EXPECT_EQ(texts(),
            (Texts{"total event \tstart_s2", "s1 event \tstart_s2", "H", "He", "Hel",
                   "total event \tend_s2", "receive end s2 not captured", "s1 event \tend_s2",
                   "total event \tother", "s1 event \tother", "total event \tend"}));
}

TEST_F(TabMachineCases, LabelsOfAStepWithoutABodyStaySilent) {
  start("notifyOpt");
  run();
  EXPECT_NEAR(now(), 5, 0.05);
  EXPECT_EQ(errors, Texts());
}

TEST_F(TabMachineCases, ManyTypingsRunSideBySide) {
  start("updateOpt");
  run(2.5);
  for (const char* message : {"s1", "u1", "m1", "s1"}) g_tabMachine->notify(message);
  run(60);
  EXPECT_TRUE(g_tabMachine->isRunning());
  std::string s1, u1, m1;
  // These are the complete words, 32 letters for s1 and 28 for the others, so a match means that a
  // typing reached its end.
  for (int i = 0; i < 16; ++i) s1 += "s1";
  for (int i = 0; i < 14; ++i) u1 += "u1", m1 += "m1";
  EXPECT_NE(timeOf(s1, 3), -1);
  EXPECT_EQ(timeOf(s1, 4), -1);
  EXPECT_NE(timeOf(u1), -1);
  EXPECT_NE(timeOf(m1), -1);
  EXPECT_FALSE(g_tabMachine->getObject()->hasAnySub());
}

TEST_F(TabMachineCases, ErrorsGoToTheStepsHookThenToTheTabs) {
  start("except1");
  // The error of s2 passes its own hook and then the tab's, before any frame has run.
  EXPECT_EQ(texts(), (Texts{"catch s2", "catch"}));
  run();
  Texts down;
  for (int n = 9; n >= 0; --n) down.push_back("s3 \t" + std::to_string(n));
  EXPECT_EQ(texts(), Texts({"catch s2", "catch"}) + down + Texts({"catch s3", "catch"}));
  EXPECT_NEAR(now(), 10, 0.05);
  EXPECT_EQ(errors, Texts());
}

TEST_F(TabMachineCases, ErrorsGoUpToTheCallers) {
  start("except2");
  EXPECT_EQ(texts(), (Texts{"u1 start1", "s1 catch"}));
  run();
  Texts down;
  for (int n = 10; n >= 0; --n) down.push_back("s3 \t" + std::to_string(n));
  // The error of s1 ends at its own hook, while those of s2 and s3 go on to u1 after theirs.
  EXPECT_EQ(texts(),
            Texts({"u1 start1", "s1 catch", "s2 \t5", "s2 catched but not receive", "u1 catched"}) +
                down + Texts({"s3 catched", "u1 catched"}));
  EXPECT_NEAR(now(), 12, 0.05);
  EXPECT_EQ(errors, Texts());
}

TEST_F(TabMachineCases, AJoinEndsWithTheLastASelectWithTheFirst) {
  bool seen[2] = {};
  // The length of one text varies from run to run, so the case is repeated, up to 40 times, until
  // both lengths have come up.
  for (int i = 0; i < 40 && !(seen[0] && seen[1]); ++i) {
    lines.clear();
    start("join");
    run();
    // Only the long text gets as far as this 13th letter.
    bool isShort = timeOf("Hello World l") < 0;
    seen[isShort] = true;
    EXPECT_EQ(lines.back().text, "t1 m1 joined");
    // The times fit one branch of 18 s beside one of 12 or 42 s: the join takes the later end, 18
    // or 42, and the select below the earlier, 12 or 18.
    EXPECT_NEAR(now(), isShort ? 18 : 42, 0.05);
  }
  seen[0] = seen[1] = false;
  for (int i = 0; i < 40 && !(seen[0] && seen[1]); ++i) {
    lines.clear();
    start("select");
    run();
    bool isShort = timeOf("Hello World l") < 0;
    seen[isShort] = true;
    EXPECT_EQ(lines.back().text, "select done");
    EXPECT_NEAR(now(), isShort ? 12 : 18, 0.05);
  }
}

TEST_F(TabMachineCases, AProxyWaitsForWhatItStandsFor) {
  start("proxy");
  run();
  EXPECT_NEAR(now(), 62, 0.1);
  EXPECT_NEAR(timeOf("t"), 1, 0.05);
  EXPECT_NEAR(timeOf("m"), 19, 0.05);
  EXPECT_NEAR(timeOf("n"), 33, 0.05);
  EXPECT_NEAR(timeOf("p"), 48, 0.05);
  EXPECT_NEAR(timeOf("o"), 48, 0.05);
}

TEST_F(TabMachineCases, PrivateClocksPauseAndRunAtTheirOwnSpeed) {
  start("timeScale");
  run();
  EXPECT_NEAR(now(), 41, 0.1);
  // The nth letter of a typing shows as a line of n equal letters.
  auto at = [&](char letter, int count) { return timeOf(std::string(count, letter)); };
  EXPECT_NEAR(at('C', 20), 10, 0.1);
  // The case types these letters twice at the same time.
  EXPECT_EQ(timeOf(std::string(20, 'C'), 2), at('C', 20));
  EXPECT_NEAR(at('B', 2), 4, 0.1);
  // B types half a letter a second up to 5 s, which makes 2.5 letters; the other 17.5 at two a
  // second take 8.75 s, so it ends at 13.75.
  EXPECT_NEAR(at('B', 20), 13.75, 0.1);
  EXPECT_NEAR(at('A', 2), 2, 0.1);
  // Fits a pause from 3 to 5 s with three letters typed, then half a letter a second: two more by
  // 9 s and the last 15 by 39 s.
  EXPECT_NEAR(at('A', 5), 9, 0.1);
  EXPECT_NEAR(at('A', 20), 39, 0.1);
  EXPECT_NEAR(timeOf("We pause A now"), 3, 0.05);
  EXPECT_NEAR(timeOf("And B is Speed up to twice speed"), 5, 0.05);
}

TEST_F(TabMachineCases, LongFlowsRunFiveTimesAndSideBySide) {
  start("all");
  run();
  EXPECT_NEAR(now(), 75, 0.3);
  EXPECT_NEAR(timeOf("hello world"), 10, 0.05);
  EXPECT_NE(timeOf("Hello World", 5), -1);
  EXPECT_EQ(timeOf("Hello World", 6), -1);
  EXPECT_EQ(timeOf("t3"), -1);
  // Kept because the next start() sets the clock back to 0. Side by side, twice as many typings
  // must take no longer than the flow alone.
  double alone = now();
  lines.clear();
  start("call_all");
  EXPECT_EQ(texts(), Texts{"hello"});
  run();
  EXPECT_NEAR(now(), alone, 0.05);
  EXPECT_NE(timeOf("Hello World", 10), -1);
  EXPECT_NE(timeOf("s3 call all return"), -1);
  EXPECT_EQ(lines.back().text, "s5 call all return");
}

TEST_F(TabMachineCases, OutsideCodeStopsTheInnermostAndTheChainBeginsAnew) {
  start("extTrigger");
  EXPECT_EQ(texts(), Texts{"inner s1"});
  // Holding a strong reference keeps the address of the stopped context from being reused, so the
  // comparison with the new g_head below is meaningful.
  Ref<Context> first = g_head.lock();
  EXPECT_FALSE(first->notify("hello"));
  first->stop();
  run(0.1);
  EXPECT_EQ(texts(), (Texts{"inner s1", "inner s1"}));
  EXPECT_FALSE(g_head == first.get());
  EXPECT_TRUE(g_tabMachine->isRunning());
}

TEST_F(TabMachineCases, MapsAreWalkedOnceAndLoopsBreak) {
  start("tabForPairs");
  run(200);
  EXPECT_FALSE(g_tabMachine->isRunning());
  // The order in which the map is walked isn't checked, only that each finished pair comes exactly
  // once.
  for (const char* word : {"[abc-99]", "[2-mmmmm]", "[kk-9]", "[gg-This is innevetable]"}) {
    EXPECT_NE(timeOf(word), -1) << word;
    EXPECT_EQ(timeOf(word, 2), -1) << word;
  }
  lines.clear();
  start("tabBreak");
  run(300);
  EXPECT_FALSE(g_tabMachine->isRunning());
  Texts whole;
  // Keeps finished words only: a partly typed one lacks the closing bracket, and pairs from a map
  // are left out by their dash.
  for (const std::string& line : texts())
    if (line == "break" || (line.ends_with("]") && line.find('-') == line.npos))
      whole.push_back(line);
  EXPECT_EQ(whole, (Texts{"[]",    "[1]",   "[22]",   "[333]", "break", "[]",   "[1]",
                          "[22]",  "[333]", "[4444]", "break", "[1]",   "[22]", "[333]",
                          "break", "[1]",   "[22]",   "[333]", "break", "break"}));
}

TEST_F(TabMachineCases, ANewCaseStopsTheOneThatRuns) {
  start("tick");
  run(1.5);
  // Keeps the old machine alive after the global is replaced, so that it can still be asked
  // whether it runs.
  Ref<engineTabMachine> first = g_tabMachine;
  start("nothing of this name");
  EXPECT_FALSE(first->isRunning());
  EXPECT_FALSE(g_tabMachine->isRunning());
  EXPECT_EQ(debugLines.back(), "start machine");
  // The stop of the old step stands just before the new machine's start, which proves the order of
  // the two.
  EXPECT_EQ(debugLines[debugLines.size() - 2], "stop \troot.t1.s1");
}

TEST_F(TabMachineCases, SharedTabsAloneFailAtTheirFirstTick) {
  for (const char* name : {"tickPrint", "countDown"}) {
    // Errors pile up across starts, so the count of one holds only if each name begins with an
    // empty list.
    errors.clear();
    start(name);
    run(1.5);
    EXPECT_EQ(errors.size(), 1u) << name;
  }
}
