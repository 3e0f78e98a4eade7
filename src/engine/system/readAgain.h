// For developers: reads changed resource files again while the client runs.
#pragma once

#include <string>
#include <vector>

#include "engine/base/fn.h"

// Code that keeps what it read from a folder of res/ registers here how to read it again:
//   static const ReadAgain layouts("layouts/", [](const auto& names) { clearLayouts(); });
struct ReadAgain {
  using Reader = Fn<void(const std::vector<std::string>& names)>;
  ReadAgain(std::string folder, Reader reader);
};

// Reads the files that have changed after `since` again, and returns their names. Files whose names
// begin with a dot are ignored.
std::vector<std::string> readChangedFiles(double since);
void readFilesAgain(const std::vector<std::string>& names);
