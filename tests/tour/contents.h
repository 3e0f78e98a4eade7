// The texts on the screen, for comparing its contents at two moments.
#pragma once

#include <set>
#include <string>
#include <string_view>

#include "engine/scene/node.h"

// Comes after the name of a list in the path of a label.
inline constexpr std::string_view kInList = "[]";

struct Contents {
  std::set<std::string> texts;   // without numbers, which may count up or down meanwhile
  std::set<std::string> labels;  // each label's path: its name after those of the nodes around it

  Contents common(const Contents& other) const;
  bool operator==(const Contents&) const = default;
};

Contents contentsOf(const Node& node);
// What `from` has and `in` lacks.
std::set<std::string> missing(const std::set<std::string>& from, const std::set<std::string>& in);
