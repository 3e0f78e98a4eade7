// What the native side wants to run when a panel that it opened closes.
#include "app/common/device/coreHooks.h"
#include "app/facade/native/userSDKManager.h"
#include "engine/base/error.h"

namespace {

// {func, data} by the panel's class.
Table& entries() {
  static auto* all = new Table;
  return *all;
}

[[maybe_unused]] const bool isSet = [] {
  coreHooks().callBackSDK = &userSDKManager::needCallBack2SDK;
  coreHooks().forgetSDKCallbacks = &userSDKManager::cleanCallBack2SDK;
  return true;
}();

}  // namespace

bool userSDKManager::insertNeedCallBack2SDK(const Table& info) {
  std::string view = info["viewName"].text();
  if (view.empty() || !info["func"].isFunction() || info["data"].isNothing()) return false;
  entries().set(view, info);
  return true;
}

bool userSDKManager::needCallBack2SDK(std::string_view viewName) {
  Value entry = entries()[viewName];
  if (entry.isNothing()) return false;
  entries().set(viewName, {});  // removed first, because the call may open the panel again
  guarded([&] { entry["func"].call({entry["data"]}); });
  return true;
}

void userSDKManager::cleanCallBack2SDK() { entries().clear(); }
