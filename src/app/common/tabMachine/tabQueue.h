// Runs queued tasks one at a time, the highest priority first, then the one that came first.
//
// A task is a tab with the entries `priority` (a number, needed), and if wanted `duplicateTag`,
// `duplicateAction` and `merge(new, old)`, which answers the task that takes the old one's place. A
// number as its first output is a pause in seconds before the next task. The queue begins closed.
#pragma once

#include "app/common/tabMachine/context.h"

class tabQueue : public engineContext {
 public:
  // What to do with a task when one with the same tag waits.
  enum DUPLICATE_ACTION { NONE = 0, REPLACE = 1, IGNORE = 2, MERGE = 3 };

  void add(Tab task);
  // Runs the task at once, beside whatever runs.
  void addNow(const Tab& task);
  // These see waiting tasks alone, never the running one.
  void removeAllByTag(const Value& tag);
  void removeByFilter(const Fn<bool(const Tab&)>& filter);
  bool hasTaskByFilter(const Fn<bool(const Tab&)>& filter) const;
  // The running task, or null.
  Ref<Context> getCurTasks() const;
  void openQueue();
  // The running task goes on; no other begins.
  void closeQueue() { isOpen_ = false; }

  const char* className() const override { return "tabQueue"; }

 protected:
  Tab steps() override;

 private:
  void t2();
  void insert(const Tab& task);
  // The task whose turn it is, or none.
  Tab takeNext();
  void startNext();
  void goOn();  // the same as a step's last act

  std::vector<Tab> waiting_;  // the next task stands last
  bool isOpen_ = false;
};
