// Files and folders by full path, with "/" between the parts.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/value.h"

namespace util {

// Throws an `Error` when the source is missing. With `overwrite` false, an existing file is left
// alone.
bool copyfile(const std::string& src, const std::string& dest, bool overwrite = true);

}  // namespace util

namespace io {

using util::copyfile;

struct Made {
  bool isMade = false;
  std::string error = {};
  explicit operator bool() const { return isMade; }
};
// Makes a folder and its parents. For a path that ends in a file name, makes the file's folder.
Made mkdir(const std::string& dirpath);
// Removes a file, or a folder with everything in it.
void remove(const std::string& fullPath);

}  // namespace io

namespace os {

using io::mkdir;

// Removes a folder with everything in it. Returns whether it is gone.
bool rmdir(const std::string& path);

struct Listing {
  bool recursion = false;                 // lists the files in subfolders instead of the subfolders
  std::string_view match = {};            // a text pattern that must be found in the path
  std::optional<std::size_t> count = {};  // with `match`: the most paths to return
};
// Adds the paths in a folder to `paths` and returns them all. Hidden files are skipped.
std::vector<std::string> dir(const std::string& rootpath, const Listing& which = {},
                             std::vector<std::string> paths = {});

}  // namespace os

// ---- names of files

// Whether "\" separates folders.
bool VornDGetIsWindows();
std::string VornDStripExtension(std::string_view filename);
// The last part of a path; nothing when the path names a folder, as "a/b/" does.
std::optional<std::string> VornDGetFileName(std::string_view filename,
                                            bool isWindows = VornDGetIsWindows());

inline void VornCollectgarbage(std::string_view target = {}) {}

// ---- where files are looked for

namespace util {

void addSearchPaths(const std::string& path);
void addSearchPaths(const std::vector<std::string>& paths);
std::string fullPath(std::string_view fileName);

}  // namespace util
