/*
 * Gives a null tree for every name and reports no layouts.
 */
#include "engine/layout.h"

Ref<Node> loadLayout(std::string_view name) { return nullptr; }
bool hasLayout(std::string_view name) { return false; }
