#include "app/common/services/reports.h"

#include "app/common/services/gameFlow.h"
#include "engine/base/error.h"

Value gTryCall(const Value& func, const Args& args) {
  Value result;
  guarded([&] { result = func.call(args); });
  return result;
}

void gReport(std::string_view name, const Value& value) {
  if (Ref<Context> root = g_gameFlow::getObject()) root->invoke("callTabOnReport", {name, value});
}
