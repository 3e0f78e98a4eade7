// Resource files that change while the client runs are read again, for developers.
#pragma once

#include <string>
#include <vector>

#include "engine/base/fn.h"

// Whoever keeps what it read from a folder of res/ says here how to read it again:
//   static const ReadAgain layouts("layouts/", [](const auto& names) { clearLayouts(); });
struct ReadAgain {
  using Reader = Fn<void(const std::vector<std::string>& names)>;
  ReadAgain(std::string folder, Reader reader);
};

// Has all files read again that changed after that time, and gives their names. What begins with a
// dot is left out.
std::vector<std::string> readChangedFiles(double since);
// The same for files that a caller names.
void readFilesAgain(const std::vector<std::string>& names);
