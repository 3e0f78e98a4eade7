// What can be read on the screen, so that two looks at it can be compared.
#pragma once

#include <set>
#include <string>
#include <string_view>

#include "engine/scene/node.h"

// Stands in a label's place after the name of each list around it.
inline constexpr std::string_view kInList = "[]";

struct Contents {
  std::set<std::string> texts;   // without figures: those count down, or grow meanwhile
  std::set<std::string> labels;  // where something is read, by the names above it

  // What both have.
  Contents common(const Contents& other) const;
  bool operator==(const Contents&) const = default;
};

Contents contentsOf(const Node& node);
// What is in the first and not in the second.
std::set<std::string> missing(const std::set<std::string>& from, const std::set<std::string>& in);
