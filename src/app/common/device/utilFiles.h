// Files and folders by full path, with "/" between the parts.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/value.h"

namespace util {

// Raises an error without a source. With `overwrite` false a file that is there stays.
bool copyfile(const std::string& src, const std::string& dest, bool overwrite = true);

}  // namespace util

namespace io {

using util::copyfile;

struct Made {
  bool isMade = false;
  std::string error = {};  // why not
  explicit operator bool() const { return isMade; }
};
// Makes a folder and those above it. A path that ends in a file's name stands for its folder.
Made mkdir(const std::string& dirpath);
// A file, or a folder with all below it.
void remove(const std::string& fullPath);

}  // namespace io

namespace os {

using io::mkdir;

// Removes a folder with all below it. True when it is gone.
bool rmdir(const std::string& path);

struct Listing {
  bool recursion = false;                 // with the files of the folders below, not the folders
  std::string_view match = {};            // a text pattern that must be found in the path
  std::optional<std::size_t> count = {};  // with `match`: no more than these
};
// The paths in a folder, without hidden ones; added to `paths`.
std::vector<std::string> dir(const std::string& rootpath, const Listing& which = {},
                             std::vector<std::string> paths = {});

}  // namespace os

// ---- names of files

// Whether "\" stands between folders.
bool VornDGetIsWindows();
std::string VornDStripExtension(std::string_view filename);
// What follows the last folder; nothing when that is no file's name.
std::optional<std::string> VornDGetFileName(std::string_view filename,
                                            bool isWindows = VornDGetIsWindows());

// Screens call this when they close; there is nothing to do.
inline void VornCollectgarbage(std::string_view target = {}) {}

// ---- where files are looked for

namespace util {

void addSearchPaths(const std::string& path);
void addSearchPaths(const std::vector<std::string>& paths);
std::string fullPath(std::string_view fileName);

}  // namespace util
