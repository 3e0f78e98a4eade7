// Paths through tables: "a.b.[2].c".
#pragma once

#include <string_view>
#include <vector>

#include "engine/base/value.h"

struct PathSegment {
  Key number;  // set for a segment such as [2], otherwise empty
  std::string_view name;
  Key key() const { return number ? number : Key(name); }
};

// A path without a dot is a single plain name, even if it is "[2]".
std::vector<PathSegment> pathSegments(std::string_view path);
