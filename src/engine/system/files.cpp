/*
 * Turns resource names into paths on disk, and reads, lists and replaces the files there. Readers
 * take their candidates from `pathsOf`, mostly by way of `fullPath`, which picks the first that
 * exists; writers take a full path and look nothing up. The two folders and the search paths are
 * shared by the whole program in one `Places`, and each folder is found on first use and then kept
 * until it is set again.
 */
#include "engine/system/files.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <memory>

#include "engine/base/log.h"

namespace fs = std::filesystem;

namespace files {
namespace {

struct Places {
  std::string resources;
  std::string writable;
  std::vector<std::string> searchPaths;
};
// Allocated once and never freed, so it can still be used while other static objects are being
// destroyed.
Places& places() {
  static auto* all = new Places;
  return *all;
}

std::string environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

// A folder named in the environment is taken without a check. Otherwise a program in /opt/app/bin
// looks for /opt/app/bin/res, /opt/app/res, /opt/res and /res, in that order.
std::string findResources() {
  std::string named = environment("CLIENT_RES");
  if (!named.empty()) return named;
  std::unique_ptr<char, void (*)(void*)> program(SDL_GetBasePath(), SDL_free);
  std::error_code error;
  fs::path from = program ? fs::path(program.get()) : fs::current_path(error);
  for (fs::path folder = from;; folder = folder.parent_path()) {
    if (fs::is_directory(folder / "res", error)) return (folder / "res").string();
    // The root is its own parent, as is an empty path, so the climb ends here.
    if (folder == folder.parent_path()) break;
  }
  logWarning("no folder \"res\" at or above the program; set CLIENT_RES");
  return "res";
}

std::string findWritable() {
  // On a phone, this is the only place an app may write to.
  std::unique_ptr<char, void (*)(void*)> own(SDL_GetPrefPath("", "client"), SDL_free);
  if (own) return own.get();
  std::error_code error;
  return (fs::temp_directory_path(error) / "client").string();
}

// Both "a" and "a/" joined with "b" give "a/b"; an empty folder gives "b" alone, not "/b" at the
// root.
std::string joined(std::string_view folder, std::string_view name) {
  std::string path(folder);
  if (!path.empty() && path.back() != '/') path += '/';
  return path += name;
}

bool isAbsolute(std::string_view name) { return name.starts_with('/'); }

// The system reads a path only up to a zero byte, and would use a different file.
bool isCutShort(std::string_view path) { return path.find('\0') != path.npos; }

double seconds(const struct timespec& time) { return double(time.tv_sec) + time.tv_nsec * 1e-9; }

// `stat` follows links, so a link counts as its target, and one that leads nowhere as missing.
bool statusOf(const std::string& path, struct stat& status) {
  return !path.empty() && ::stat(path.c_str(), &status) == 0;
}

struct CloseFile {
  void operator()(std::FILE* file) const { std::fclose(file); }
};
using File = std::unique_ptr<std::FILE, CloseFile>;

}  // namespace

std::string resourceFolder() {
  // Empty means not found yet, so setting an empty folder makes the next call search again.
  if (places().resources.empty()) places().resources = findResources();
  return places().resources;
}

void setResourceFolder(std::string folder) { places().resources = std::move(folder); }

void addSearchPath(std::string folder) {
  std::vector<std::string>& paths = places().searchPaths;
  // A folder that is added twice keeps its first place in the order.
  if (std::find(paths.begin(), paths.end(), folder) == paths.end()) {
    paths.push_back(std::move(folder));
  }
}

void clearSearchPaths() { places().searchPaths.clear(); }

std::string writableFolder() {
  if (places().writable.empty()) places().writable = findWritable();
  return places().writable;
}

void setWritableFolder(std::string folder) { places().writable = std::move(folder); }

std::string writablePath(std::string_view name) { return joined(writableFolder(), name); }

// The paths at which a file may be found; the first that exists is used.
static std::vector<std::string> pathsOf(std::string_view name) {
  // Joined to a folder, an empty name would give the folder itself, which exists.
  if (name.empty()) return {};
  if (isAbsolute(name)) return {std::string(name)};
  std::string resources = resourceFolder();
  std::vector<std::string> paths;
  // With /app/res as resources and "hd" as a search path, "a.png" gives /app/res/hd/a.png, then
  // /app/res/a.png.
  for (const std::string& folder : places().searchPaths)
    paths.push_back(joined(isAbsolute(folder) ? folder : joined(resources, folder), name));
  paths.push_back(joined(resources, name));
  return paths;
}

std::string fullPath(std::string_view name) {
  struct stat status;
  for (const std::string& path : pathsOf(name))
    if (statusOf(path, status)) return path;
  return {};
}

bool exists(std::string_view name) { return !fullPath(name).empty(); }

bool isFolder(std::string_view name) {
  struct stat status;
  return statusOf(fullPath(name), status) && S_ISDIR(status.st_mode);
}

std::optional<std::string> read(std::string_view name) {
  std::string path = fullPath(name);
  struct stat status;
  // Opening a folder for reading can succeed on some systems, so folders are refused before that.
  if (!statusOf(path, status) || S_ISDIR(status.st_mode)) return std::nullopt;
  File file(std::fopen(path.c_str(), "rb"));
  if (!file) return std::nullopt;
  // The reported size is only a first guess: a shorter read shrinks the string, and the loop below
  // fetches whatever lies beyond it.
  std::string bytes(std::size_t(status.st_size), '\0');
  bytes.resize(std::fread(bytes.data(), 1, bytes.size(), file.get()));
  char more[4096];  // for files that grow meanwhile or don't report their size
  while (std::size_t count = std::fread(more, 1, sizeof more, file.get()))
    bytes.append(more, count);
  // `fread` returns 0 at the end and on an error alike; without this check, half a file could pass
  // for a whole one.
  if (std::ferror(file.get())) return std::nullopt;
  return bytes;
}

double modificationTime(std::string_view name) {
  struct stat status;
  return statusOf(fullPath(name), status) ? seconds(status.st_mtim) : 0;
}

// A folder that can't be opened adds nothing, and an entry whose status can't be read is left out.
static void addEntries(const std::string& path, std::vector<Entry>& entries) {
  std::error_code error;
  for (fs::directory_iterator at(path, error), end; !error && at != end; at.increment(error)) {
    Entry entry;
    entry.name = at->path().filename().string();
    struct stat status;
    if (!statusOf(at->path().string(), status)) continue;
    entry.isFolder = S_ISDIR(status.st_mode);
    entry.size = double(status.st_size);
    entry.modificationTime = seconds(status.st_mtim);
    entries.push_back(std::move(entry));
  }
}

// A file on a search path hides the file of the same name on later paths, but not the rest of their
// folder.
std::vector<Entry> list(std::string_view folder) {
  std::vector<Entry> entries;
  for (const std::string& path : pathsOf(folder)) addEntries(path, entries);
  // The sort must be stable: entries of earlier paths then stay first among equal names, and
  // `unique` keeps the first of each group.
  std::stable_sort(entries.begin(), entries.end(),
                   [](const Entry& a, const Entry& b) { return a.name < b.name; });
  auto isSame = [](const Entry& a, const Entry& b) { return a.name == b.name; };
  entries.erase(std::unique(entries.begin(), entries.end(), isSame), entries.end());
  return entries;
}

static bool writeInto(const std::string& path, std::string_view bytes) {
  File file(std::fopen(path.c_str(), "wb"));
  if (!file) return false;
  bool isWritten = std::fwrite(bytes.data(), 1, bytes.size(), file.get()) == bytes.size();
  // Closing writes out what is still buffered, so a full disk may show only here. `release` keeps
  // the file from being closed a second time.
  return std::fclose(file.release()) == 0 && isWritten;
}

bool write(const std::string& path, std::string_view bytes) {
  if (isCutShort(path)) return false;
  std::string folder = fs::path(path).parent_path().string();
  if (!folder.empty() && !makeFolders(folder)) return false;
  // A device or a pipe is written to directly, since renaming a file over it would replace it.
  std::error_code error;
  if (fs::is_other(fs::status(path, error))) return writeInto(path, bytes);
  // The new content goes to a file in the same folder, such as "a.json.42.part" for process 42,
  // and takes the old one's place only once complete. The process number keeps two clients from
  // writing into the same unfinished file.
  std::string unfinished = path + "." + std::to_string(::getpid()) + ".part";
  if (writeInto(unfinished, bytes) && rename(unfinished, path)) return true;
  remove(unfinished);
  return false;
}

bool makeFolders(const std::string& path) {
  std::error_code error;
  fs::create_directories(path, error);
  // Judged by the outcome, since `create_directories` also returns false for a folder that was
  // there already.
  return fs::is_directory(path, error);
}

bool rename(const std::string& from, const std::string& to) {
  std::error_code error;
  fs::rename(from, to, error);
  return !error;
}

bool remove(const std::string& path) {
  if (isCutShort(path)) return false;
  std::error_code error;
  fs::remove_all(path, error);
  // Looks at a link itself rather than its target, so a link that leads nowhere still counts as
  // present.
  return !fs::exists(fs::symlink_status(path, error));
}

}  // namespace files
