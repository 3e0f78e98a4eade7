// Runs queued tasks one at a time: the highest priority first, and tasks of equal priority in the
// order in which they were added.
//
// A task is a tab with the entry `priority` (a number, required) and optionally `duplicateTag`,
// `duplicateAction` and `merge(new, old)`, which returns the task that replaces the old one. If the
// first output of a task is a number, the queue pauses for that many seconds before the next task.
// A new queue is closed.
#pragma once

#include "app/common/tabMachine/context.h"

class tabQueue : public engineContext {
 public:
  // What to do with a new task when one with the same tag is already waiting.
  enum DUPLICATE_ACTION { NONE = 0, REPLACE = 1, IGNORE = 2, MERGE = 3 };

  void add(Tab task);
  // Runs the task immediately, alongside any other that is running.
  void addNow(const Tab& task);
  // These only consider waiting tasks, never the running one.
  void removeAllByTag(const Value& tag);
  void removeByFilter(const Fn<bool(const Tab&)>& filter);
  bool hasTaskByFilter(const Fn<bool(const Tab&)>& filter) const;
  // The running task, or null.
  Ref<Context> getCurTasks() const;
  void openQueue();
  // Starts no further tasks; the running one continues.
  void closeQueue() { isOpen_ = false; }

  const char* className() const override { return "tabQueue"; }

 protected:
  Tab steps() override;

 private:
  void t2();
  void insert(const Tab& task);
  // Removes and returns the task whose turn it is, or returns none.
  Tab takeNext();
  void startNext();
  void goOn();  // like startNext(), as the last act of a step

  std::vector<Tab> waiting_;  // the next task is at the back
  bool isOpen_ = false;
};
