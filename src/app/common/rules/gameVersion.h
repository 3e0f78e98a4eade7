// The client's version, and how another version compares to it.
#pragma once

#include <optional>
#include <string>
#include <string_view>

inline std::string GAME_VERSION = "1.0.0";

struct VersionComparison {
  int result;       // how the client's version compares: a VERSION_RESULT
  bool needUpdate;  // the client is older in the first or second part of its version
  int parts;        // number of parts compared
};
// Compares the client's version with `version`. Returns nothing if the two differ in format.
std::optional<VersionComparison> VornDCompareGameVersion(std::string_view version);
