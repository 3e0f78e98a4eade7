// Flows that report changes in the bag until their caller ends them. `ids` is one item or a list of
// items, and `tag` identifies the caller's listeners.
#pragma once

#include <string>

#include "app/common/tabMachine/tab.h"

Tab gTabItemChanged(const Value& ids, const std::string& tag, const Fn<void()>& cb);
Tab gTabItemUsed(const Value& ids, const std::string& tag, const Fn<void()>& cb);
Tab gTabItemAdded(const Value& ids, const std::string& tag, const Fn<void()>& cb);
