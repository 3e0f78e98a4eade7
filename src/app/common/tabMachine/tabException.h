// An error on its way through the flows, or something that a flow threw itself.
#pragma once

#include <string>
#include <vector>

#include "engine/base/value.h"

// A context that didn't catch it, or a creator of one, and what it was doing.
struct TabStackFrame {
  std::string name;
  std::string nickName;
  std::string className;  // only for classes of tabs
  std::string pcName;
  std::string pcAction;
};

struct TabException {
  std::string errorMsg;
  bool isCustom = false;
  Value e;             // what was thrown, when custom
  std::string scName;  // the sub-context that passed it on
  std::string pcName;  // and what the context that gets it was doing
  std::string pcAction;
  std::string scriptStackTrace;                       // the calls at the place of the error
  std::vector<std::vector<TabStackFrame>> tabStacks;  // innermost frame first
};
