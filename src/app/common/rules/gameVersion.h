// The client's version, and how another version compares to it.
#pragma once

#include <optional>
#include <string>
#include <string_view>

inline std::string GAME_VERSION = "1.0.0";

struct VersionComparison {
  int result;       // VERSION_RESULT of the client's version
  bool needUpdate;  // the client is behind in one of the first two parts
  int parts;        // number of parts compared
};
// Nothing if the two versions differ in format.
std::optional<VersionComparison> VornDCompareGameVersion(std::string_view version);
