// The client's version, and how another one compares to it.
#pragma once

#include <optional>
#include <string>
#include <string_view>

inline std::string GAME_VERSION = "1.0.0";

struct VersionComparison {
  int result;       // VERSION_RESULT: the client's is SMALLER, EQUAL or BIGGER
  bool needUpdate;  // the client is behind in one of the first two parts
  int parts;        // that were compared
};
// Nothing when the two don't have the same form.
std::optional<VersionComparison> VornDCompareGameVersion(std::string_view version);
