// Receives the events of a machine's contexts, and logs all of them but suspends and resumes.
#pragma once

#include <string>

#include "engine/base/value.h"

class Context;
class Tab;
class engineTabMachine;
struct TabException;

// A developer's own callback for each error that a step or hook raises, called before any catch
// hook.
extern Fn<void()> gVSDebugXpCall;

class tabDebugger : public Object {
 public:
  virtual void onMachineStart(engineTabMachine& machine);
  virtual void onContextStart(Context& context, Key step);
  virtual void onTabCall(Context& context, Key name, const Tab& tab);
  virtual void onContextStop(Context& context);
  virtual void onContextException(Context& context, const TabException& exception);
  virtual void onTabSuspend(Context& context, Key name) {}
  virtual void onTabResume(Context& context, Key name) {}

  // The names of the contexts from the root down to this one, with class names and nicknames.
  static std::string _getContextPath(const Context& context);

 protected:
  virtual void write(const std::string& line);
};
