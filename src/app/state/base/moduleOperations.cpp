#include "app/state/base/moduleOperations.h"

namespace {
const ModuleOperation* first = nullptr;
}

ModuleOperation::ModuleOperation(const char* ctrl, const char* operation, Run run)
    : ctrl(ctrl), operation(operation), run(run), next(std::exchange(first, this)) {}

ModuleOperation::~ModuleOperation() {
  if (first == this) first = next;
}

Value askModule(std::string_view ctrl, std::string_view operation, const Args& args) {
  for (const ModuleOperation* o = first; o; o = o->next)
    if (ctrl == o->ctrl && operation == o->operation) return o->run(args);
  return {};
}
