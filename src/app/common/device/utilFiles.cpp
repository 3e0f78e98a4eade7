/*
 * Copies, makes, removes and lists files, and takes names of files apart. The work on disk is done
 * by the engine's `files`; the functions here add the rules about what counts as a folder, an
 * extension or a name. These rules go by the text of the path alone, so mkdir() takes a last part
 * with a dot inside it for a file. Failures to write or make something are mostly returned, not
 * thrown.
 */
#include "app/common/device/utilFiles.h"

#include <algorithm>
#include <filesystem>

#include "app/common/strings/ascii.h"
#include "app/common/strings/logger.h"
#include "app/common/strings/textPattern.h"
#include "engine/system/files.h"

bool util::copyfile(const std::string& src, const std::string& dest, bool overwrite) {
  Log::a(files::exists(src), "[fw.util]", "copyFile() src file %s is not exist.", {src});
  if (files::exists(dest)) {
    Log::w("[fw.util]", "copyFile() dest file %s is exist.", {dest});
    if (!overwrite) return false;
  }
  std::optional<std::string> bytes = files::read(src);
  // An unreadable source gives false and leaves the destination untouched. The whole file is held
  // in memory meanwhile.
  return bytes && files::write(dest, *bytes);
}

io::Made io::mkdir(const std::string& dirpath) {
  std::string folder = dirpath;
  // Without a slash, the name begins at npos + 1, which is 0.
  std::size_t name = folder.rfind('/') + 1;
  std::size_t dot = folder.rfind('.');
  // A dot after the first character of the last part marks a file name, which is cut off:
  // "a/b.txt" becomes "a/" and then "a". In "a/.cache" the dot is that first character, so the
  // whole path is a folder. A bare "b.txt" leaves nothing, which is reported below.
  if (dot != folder.npos && dot > name) folder.erase(name);
  while (folder.size() > 1 && folder.ends_with('/')) folder.pop_back();
  if (folder.empty()) return {false, "no folder to make"};
  // An existing folder counts as not made, so a false result doesn't mean that the folder is
  // missing.
  if (files::exists(folder)) return {false, folder + " exists"};
  return files::makeFolders(folder) ? Made{true} : Made{false, folder + " can't be made"};
}

void io::remove(const std::string& fullPath) { files::remove(fullPath); }

bool os::rmdir(const std::string& path) {
  // A plain file is left alone, which makes the result false. A path that doesn't exist gives
  // true.
  if (files::isFolder(path)) files::remove(path);
  return !files::exists(path);
}

std::vector<std::string> os::dir(const std::string& rootpath, const Listing& which,
                                 std::vector<std::string> paths) {
  for (const files::Entry& entry : files::list(rootpath)) {
    if (entry.name.starts_with('.')) continue;
    std::string path = rootpath + (rootpath.ends_with('/') ? "" : "/") + entry.name;
    if (which.recursion && entry.isFolder) {
      // The list travels through the recursion, so `count` limits the whole result, including the
      // paths that the caller passed in, and not each folder.
      paths = dir(path, which, std::move(paths));
    } else if (which.match.empty()) {
      paths.push_back(path);
    } else if (which.count && paths.size() >= *which.count) {
      // Tested before the path is added: with a count of 2, listing stops at the next entry once
      // two paths are there. Without `match` the branch above is taken and the count has no
      // effect.
      break;
    } else if (TextPattern(which.match).find(path)) {
      paths.push_back(path);
    }
  }
  return paths;
}

bool VornDGetIsWindows() { return std::filesystem::path::preferred_separator == '\\'; }

namespace {

// Whether the name ends in an extension that begins at `dot`: a dot and at least one letter or
// digit.
bool isExtension(std::string_view name, std::size_t dot) {
  return dot != name.npos && dot + 1 < name.size() &&
         std::all_of(name.begin() + long(dot) + 1, name.end(), ascii::isLetterOrDigit);
}

}  // namespace

std::string VornDStripExtension(std::string_view filename) {
  std::size_t dot = filename.rfind('.');
  // Only the last extension goes: "a.tar.gz" gives "a.tar". Names such as ".png" and "a." stay
  // whole, and so does "a.b/c", since the slash is neither letter nor digit.
  bool isStripped = dot != 0 && isExtension(filename, dot);
  return std::string(isStripped ? filename.substr(0, dot) : filename);
}

std::optional<std::string> VornDGetFileName(std::string_view filename, bool isWindows) {
  std::size_t at = filename.rfind(isWindows ? '\\' : '/');
  if (at == filename.npos) return std::string(filename);
  std::string_view last = filename.substr(at + 1);
  // With "\" the last part needs an extension to count as a file. With "/" it is enough that it
  // ends in a letter or digit, so "a/b" gives "b".
  bool isName = isWindows ? isExtension(last, last.rfind('.'))
                          : !last.empty() && ascii::isLetterOrDigit(last.back());
  if (at == 0 || !isName) return std::nullopt;
  return std::string(last);
}

void util::addSearchPaths(const std::string& path) { files::addSearchPath(path); }

void util::addSearchPaths(const std::vector<std::string>& paths) {
  for (const std::string& path : paths) files::addSearchPath(path);
}

std::string util::fullPath(std::string_view fileName) { return files::fullPath(fileName); }
