/*
 * Adds direction marks to a text while VornDFIsRA() holds. Otherwise, and for nothing, the value
 * comes back unchanged; a marked number comes back as a string.
 */
#include "app/common/language/directionMarks.h"

#include "app/common/language/mirroring.h"

namespace {

Value marked(std::string_view before, const Value& str, std::string_view after) {
  if (str.isNothing() || !VornDFIsRA()) return str;
  return std::string(before).append(str.text()).append(after);
}

}  // namespace

Value _p(const Value& str) { return marked(TextDirectionMarkStr::ALM, str, {}); }
Value _q(const Value& str) { return marked({}, str, TextDirectionMarkStr::ALM); }
Value _pq(const Value& str) {
  return marked(TextDirectionMarkStr::LRO, str, TextDirectionMarkStr::ALM);
}
