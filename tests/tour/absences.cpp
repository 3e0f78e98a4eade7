/*
 * Checks the list of absent names in both directions: a listed name that the client can resolve is
 * out of date, and a hook that is still empty has to be listed.
 */
#include "tour/absences.h"

#include <algorithm>

#include "app/state/base/moduleOperations.h"
#include "engine/scene/view.h"
#include "engine/system/absent.h"

std::vector<std::string> wrongAbsences() {
  const std::vector<std::string> listed = absentNames(), empty = NamedHook::empty();
  auto holds = [](const std::vector<std::string>& names, const std::string& name) {
    return std::ranges::find(names, name) != names.end();
  };
  auto exists = [&](const std::string& name) {
    if (name.starts_with("sdkHooks.")) return !holds(empty, name);
    const std::size_t point = name.find('.');
    // Without a dot, `point` is npos and the whole name is looked up as a view class.
    const ViewClass* view = ViewClass::find(name.substr(0, point));
    if (point == name.npos) return view != nullptr;
    const std::string operation = name.substr(point + 1);
    // A module is asked only if no view class has that name. The view is created just for the
    // question, and the Ref lets go of it afterwards.
    return view ? Ref<View>(view->create())->has(operation)
                : hasOperation(name.substr(0, point), operation);
  };
  std::vector<std::string> wrong;
  for (const std::string& name : listed)
    if (exists(name)) wrong.push_back("res/absent/" + name + " can go: the client has it");
  for (const std::string& hook : empty)
    if (!holds(listed, hook)) wrong.push_back("nobody fills in " + hook);
  return wrong;
}
