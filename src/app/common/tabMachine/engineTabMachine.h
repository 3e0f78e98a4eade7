// Runs one tab and all that it starts.
#pragma once

#include "app/common/tabMachine/context.h"

class ActionManager;
class schedulerCtrl;
struct TabException;
struct TabStackFrame;

class engineTabMachine : public Object {
 public:
  engineTabMachine();
  ~engineTabMachine() override;

  void installTab(const Tab& tab);
  void start(const Args& args = {});
  void stop();
  // True from the machine's start until its root context has stopped.
  bool isRunning() const { return isRunning_; }
  bool notify(const Value& message, int level = Context::kAllLevels);
  // The outputs of the root context when it stopped.
  const Args& getOutputs() const { return outputs_; }

  // The root context, or the context at this path below it; null if there is none.
  Ref<Context> getObject(std::string_view path = {}) const;

  // Create a clock based on the client's own, or on a private one that `ctrl` drives.
  Ref<FlowScheduler> createSystemScheduler() const;
  Ref<FlowScheduler> createScheduler(Ref<Scheduler> scheduler, Ref<ActionManager> actionManager,
                                     schedulerCtrl* ctrl) const;
  void setScheduler(const Ref<FlowScheduler>& scheduler);
  FlowScheduler& getScheduler() const { return *scheduler_; }
  void setDebugger(const Ref<tabDebugger>& debugger);
  const Ref<tabDebugger>& getDebugger() const { return debugger_; }

  // Lists the contexts that didn't catch an exception, as text for a report.
  static std::string prettyStr(const std::vector<std::vector<TabStackFrame>>& tabStacks);

 protected:
  void retired() override;

 private:
  friend class Context;
  friend class Frame;
  friend struct ContextFlow;

  Ref<Context> _createContext(const Tab& tab, const Args& args);
  void rootStopped();
  void _addContextException(TabException& exception, const Context& context) const;
  void _onUnCaughtException(const TabException& exception) const;

  Ref<Context> root_;
  Tab tab_;
  Args outputs_;
  Ref<FlowScheduler> scheduler_;
  Ref<tabDebugger> debugger_;
  bool isRunning_ = false;
  // The contexts on whose behalf code is running, innermost last; none is listed twice in a row.
  std::vector<Context*> frames_;
};
