// An error that is passed from context to context, or a value that a flow has thrown.
#pragma once

#include <string>
#include <vector>

#include "engine/base/value.h"

// A context that didn't catch the exception, or one of its creators, and what it was doing.
struct TabStackFrame {
  std::string name;
  std::string nickName;
  std::string className;  // empty if the tab has no class of its own
  std::string pcName;
  std::string pcAction;
};

struct TabException {
  std::string errorMsg;
  bool isCustom = false;
  Value e;             // the thrown value, if custom
  std::string scName;  // the sub-context that passed the exception on
  std::string pcName;  // what the context that receives the exception was doing
  std::string pcAction;
  std::string scriptStackTrace;                       // call stack at the point of the error
  std::vector<std::vector<TabStackFrame>> tabStacks;  // innermost frame first
};
