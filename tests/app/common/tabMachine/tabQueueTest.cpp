/*
 * Checks how the queue orders, starts, pauses and drops its tasks, by reading a log that the tasks
 * write. Each test gets a fresh queue as a running sub-tab, which starts closed: tasks gather
 * until openQueue. A task is a plain Tab whose priority, tag and other settings sit beside its
 * steps. take() hands over the log and empties it, so each expectation covers what was logged
 * since the one before.
 */
#include "app/common/tabMachine/tabQueue.h"
#include "flowTest.h"

class TabQueue : public FlowTest {
 protected:
  void SetUp() override {
    run({{"s1", [](Context& c) { c.call(tabOf<tabQueue>(), "queue"); }}});
    queue = root()->getSub<tabQueue>("queue");
  }
  // A task that logs its name, takes `seconds` and asks for a pause.
  Tab task(std::string name, double priority, double seconds = 0, double pause = 0) {
    return {{"s1",
             [=](Context& c) {
               log += name;
               // The queue learns the wished pause from the task's first output, so a pause of 0
               // gives no output.
               if (pause) c.output({pause});
               // With 0 seconds no sub-tab is called and the task ends within its first step,
               // which lets a whole queue run out inside openQueue.
               if (seconds) c.call(g_t::delay(seconds), "s2");
             }},
            {"priority", priority},
            {"name", name}};
  }
  Tab tagged(std::string name, double priority, int action) {
    return task(name, priority).with({{"duplicateTag", "kind"}, {"duplicateAction", action}});
  }
  Ref<tabQueue> queue;
};

TEST_F(TabQueue, RunsByPriorityThenByOrder) {
  for (const Tab& t : {task("A", 1), task("B", 3), task("C", 3), task("D", 2)}) queue->add(t);
  EXPECT_EQ(take(), "");
  queue->openQueue();
  EXPECT_EQ(take(), "BCDA");
}

TEST_F(TabQueue, AReadyMadeTabWithAPriorityIsATask) {
  // A delay has no steps of its own here; its "final" shows when it ended, at 1 second. Priority 3
  // puts it before A, whose 0 is overridden by 2.
  queue->add(Tab(g_t::delay(1)).with({{"priority", 3}}).with({{"final", say("waited")}}));
  queue->add(g_t::bind(task("A", 0)).with({{"priority", 2}}));
  queue->openQueue();
  seconds(0.9);
  EXPECT_EQ(take(), "");
  seconds(0.2);
  EXPECT_EQ(take(), "waited A");
  queue->addNow(Tab(g_t::delay).with({{"final", say("no time")}}));
  root()->call(Tab(g_t::delay).with({{"final", say("cut short")}}), "wait", {}, {1});
  // The final also runs when the tab is stopped before its second is over.
  root()->stop("wait");
  seconds(2);
  EXPECT_EQ(take(), "no time cut short ");
}

TEST_F(TabQueue, OneTaskAtATimeAlsoFromInsideAFlow) {
  queue->openQueue();
  root()->call({{"s1",
                 [&](Context&) {
                   queue->add(task("A", 1, 1));
                   queue->add(task("B", 1, 1));
                   EXPECT_TRUE(queue->getCurTasks());
                 }}},
               "x");
  EXPECT_EQ(take(), "A");
  // Closing doesn't stop A, which ends after 1 second, but B isn't started then. addNow runs N in
  // spite of the closed queue.
  queue->closeQueue();
  seconds(1.1);
  EXPECT_EQ(take(), "");
  queue->addNow(task("N", 0));
  EXPECT_EQ(take(), "N");
  queue->openQueue();
  EXPECT_EQ(take(), "B");
}

TEST_F(TabQueue, PausesAsLongAsTheTaskAsked) {
  queue->add(task("A", 2, 0, 2));
  queue->add(task("B", 1));
  queue->openQueue();
  seconds(1.9);
  EXPECT_EQ(take(), "A");
  seconds(0.2);
  EXPECT_EQ(take(), "B");
}

TEST_F(TabQueue, TasksOfOneKindReplaceMergeAndGiveWay) {
  using Q = tabQueue;
  // The merged task takes the steps of tasks[0], the newcomer d, and priority 9 lifts it above c,
  // so the log is "dc".
  Value merge([](const Args& tasks) { return Value(Tab(tasks[0]).with({{"priority", 9}})); });
  struct Case {
    std::vector<Tab> tasks;
    const char* expected;
  };
  // A replacing task takes the old one's place among equals: d stands where b stood, between a and
  // c. It keeps its own priority, so with 1 it falls behind c.
  const Case cases[] = {
      {{task("a", 2), tagged("b", 2, Q::NONE), task("c", 2), tagged("d", 2, Q::REPLACE)}, "adc"},
      {{tagged("b", 2, Q::NONE), task("c", 2), tagged("d", 1, Q::REPLACE)}, "cd"},
      {{tagged("b", 2, Q::NONE), tagged("d", 3, Q::IGNORE)}, "b"},
      {{tagged("b", 2, Q::NONE), tagged("d", 3, Q::NONE)}, "db"},
      {{tagged("b", 1, Q::NONE), task("c", 2), tagged("d", 1, Q::MERGE).with({{"merge", merge}})},
       "dc"},
  };
  for (const Case& c : cases) {
    queue->closeQueue();
    for (const Tab& t : c.tasks) queue->add(t);
    queue->openQueue();
    EXPECT_EQ(take(), c.expected);
  }
}

TEST_F(TabQueue, WaitingTasksAreFoundAndRemovedTheRunningOneNever) {
  auto isNamed = [](const char* name) {
    return [name](const Tab& t) { return t["name"] == name; };
  };
  queue->openQueue();
  queue->add(tagged("A", 1, tabQueue::NONE).with({{"event", g_t::empty_event}}));
  // A has the same tag but already runs, so it doesn't count as a duplicate and B is kept in spite
  // of IGNORE.
  queue->add(tagged("B", 1, tabQueue::IGNORE));
  queue->add(task("C", 1));
  queue->add(task("D", 1));
  EXPECT_FALSE(queue->hasTaskByFilter(isNamed("A")));
  EXPECT_TRUE(queue->hasTaskByFilter(isNamed("B")));
  // A has this tag too but goes on running; B alone leaves. C goes by its name, which leaves D as
  // the next task.
  queue->removeAllByTag("kind");
  queue->removeByFilter(isNamed("C"));
  EXPECT_EQ(take(), "A");
  queue->getCurTasks()->stop();
  EXPECT_EQ(take(), "D");
}
