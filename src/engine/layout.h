// Layout files: res/layouts/<feature>/<name>.json, a tree of named nodes. Each is parsed once.
#pragma once

#include <string_view>

#include "engine/node.h"

// A new tree built from the layout of that name; nothing, and a note in the log, when there is none
// or it can't be read.
Ref<Node> loadLayout(std::string_view name);
bool hasLayout(std::string_view name);
