/*
 * Joins a shader file and its includes into one text, depth first, each file standing where it is
 * first named. One missing file makes the whole result empty.
 */
#include "engine/gpu/shaderSource.h"

#include <algorithm>
#include <vector>

#include "engine/base/log.h"
#include "engine/system/files.h"

namespace {

constexpr std::string_view kInclude = "#include \"";

bool append(std::string_view file, std::vector<std::string>& included, std::string& source) {
  // Files are listed before they are read, so those that include each other end here.
  if (std::find(included.begin(), included.end(), file) != included.end()) return true;
  included.emplace_back(file);
  const std::optional<std::string> text = files::read(file);
  if (!text) {
    logError("shader " + std::string(file) + " is missing");
    return false;
  }
  std::string_view rest = *text;
  while (!rest.empty()) {
    // The last line may lack a line break: for "cd", `find` gives npos, the minimum is 1, and
    // `end` is 2.
    const std::size_t end = std::min(rest.find('\n'), rest.size() - 1) + 1;
    const std::string_view line = rest.substr(0, end);
    rest.remove_prefix(end);
    if (!line.starts_with(kInclude)) {
      source += line;
      continue;
    }
    const std::string_view name = line.substr(kInclude.size());
    if (!append(name.substr(0, name.find('"')), included, source)) return false;
  }
  return true;
}

}  // namespace

std::optional<std::string> shaderSource(std::string_view file) {
  std::vector<std::string> included;
  std::string source;
  if (!append(file, included, source)) return std::nullopt;
  return source;
}
