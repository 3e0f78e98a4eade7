// Files: the resources that ship with the client, and the folder it may write to.
//
// A relative name is a resource and is looked up in the search paths; an absolute path is used as
// it is. Names use "/".
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace files {

// ---- folders

// The folder `res/`: the one set last, else $CLIENT_RES, else the nearest one at or above the
// program's folder.
std::string resourceFolder();
void setResourceFolder(std::string folder);
// Adds a folder to search before `res/`, after those already added. A relative one is inside
// `res/`.
void addSearchPath(std::string folder);
void clearSearchPaths();
// The folder for everything that outlives a run: the one set last, else the user's data folder.
std::string writableFolder();
void setWritableFolder(std::string folder);
std::string writablePath(std::string_view name);

// ---- reading

// Returns the full path for a name, or "" when nothing exists there.
std::string fullPath(std::string_view name);
bool exists(std::string_view name);
bool isFolder(std::string_view name);
// The bytes of a whole file, or nothing when it can't be read.
std::optional<std::string> read(std::string_view name);
// Seconds since 1970; 0 when there is no such file.
double modificationTime(std::string_view name);

struct Entry {
  std::string name;
  bool isFolder = false;
  double size = 0;
  double modificationTime = 0;
};
// The contents of a folder, sorted by name.
std::vector<Entry> list(std::string_view folder);

// ---- writing, by full path. Each function returns whether the change is in place afterwards;
// `remove` also returns true when there was nothing to remove.

// Writes the whole file or keeps the old one. Creates the file's folder if needed.
bool write(const std::string& path, std::string_view bytes);
bool makeFolders(const std::string& path);
bool rename(const std::string& from, const std::string& to);
// Removes a file, or a folder with all it holds.
bool remove(const std::string& path);

}  // namespace files
