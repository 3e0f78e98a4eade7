// Flows that tell of changes in the bag until their caller ends them. `ids` is one item or a list
// of items; `tag` tells the caller's listeners from those of others.
#pragma once

#include <string>

#include "app/common/tabMachine/tab.h"

Tab gTabItemChanged(const Value& ids, const std::string& tag, const Fn<void()>& cb);
Tab gTabItemUsed(const Value& ids, const std::string& tag, const Fn<void()>& cb);
Tab gTabItemAdded(const Value& ids, const std::string& tag, const Fn<void()>& cb);
