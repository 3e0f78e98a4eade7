#include "app/state/base/moduleOperations.h"

#include "engine/system/absent.h"

namespace {
const ModuleOperation* first = nullptr;
}

ModuleOperation::ModuleOperation(const char* ctrl, const char* operation, Run run)
    : ctrl(ctrl), operation(operation), run(run), next(std::exchange(first, this)) {}

ModuleOperation::~ModuleOperation() {
  if (first == this) first = next;
}

static const ModuleOperation* find(std::string_view ctrl, std::string_view operation) {
  for (const ModuleOperation* o = first; o; o = o->next)
    if (ctrl == o->ctrl && operation == o->operation) return o;
  return nullptr;
}

bool hasOperation(std::string_view ctrl, std::string_view operation) {
  return find(ctrl, operation);
}

Value askModule(std::string_view ctrl, std::string_view operation, const Args& args) {
  if (const ModuleOperation* known = find(ctrl, operation)) return known->run(args);
  reportMiss(std::string(ctrl) + "." + std::string(operation));
  return {};
}
