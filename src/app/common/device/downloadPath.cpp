/*
 * Rebuilds a name part by part below the download folder, and gives up with an empty path at the
 * first "..".
 */
#include "app/common/device/downloadPath.h"

#include <algorithm>

#include "engine/system/files.h"

std::string downloadPath(const std::string& name) {
  if (name.find_first_not_of('/') == name.npos || name.find('\0') != name.npos) return {};
  std::string path = files::writablePath("downloads");
  for (std::size_t from = 0; from <= name.size();) {
    std::size_t slash = std::min(name.find('/', from), name.size());
    std::string part = name.substr(from, slash - from);
    if (part == "..") return {};
    // Empty parts are dropped, so "/a//b" becomes "/a/b". A part such as "a..b" is an ordinary
    // name.
    if (!part.empty()) path += "/" + part;
    from = slash + 1;
  }
  return path;
}
