// Hears what the contexts of a machine do, and logs a line for each event.
#pragma once

#include <string>

#include "engine/base/value.h"

class Context;
class Tab;
class engineTabMachine;
struct TabException;

// A developer's own, called for each error that a step or hook raises, before anybody hears of it.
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

  // Names from the root down, with class and nick names.
  static std::string _getContextPath(const Context& context);

 protected:
  // Where the lines go: the log.
  virtual void write(const std::string& line);
};
