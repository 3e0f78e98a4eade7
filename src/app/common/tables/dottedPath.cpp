/*
 * Splits a path at its dots into views of `path`, so the text behind it must outlive the segments.
 */
#include "app/common/tables/dottedPath.h"

std::vector<PathSegment> pathSegments(std::string_view path) {
  if (path.find('.') == path.npos) return {{Key(), path}};
  std::vector<PathSegment> segments;
  // `<=` yields an empty last segment for a trailing dot: "a." gives "a" and "".
  for (std::size_t from = 0; from <= path.size();) {
    std::size_t dot = std::min(path.find('.', from), path.size());
    std::string_view name = path.substr(from, dot - from);
    bool isBracketed = name.size() > 2 && name.front() == '[' && name.back() == ']';
    Value number = isBracketed ? parseNumber(name.substr(1, name.size() - 2)) : std::nullopt;
    segments.push_back({Key::of(number), name});
    from = dot + 1;
  }
  return segments;
}
