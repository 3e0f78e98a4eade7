// For developers: reads resource files again that have changed while the client runs.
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

// Reads all files again that have changed after `since`, and returns their names. Names that begin
// with a dot are ignored.
std::vector<std::string> readChangedFiles(double since);
// Reads the named files again.
void readFilesAgain(const std::vector<std::string>& names);
