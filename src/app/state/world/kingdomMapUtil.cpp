/*
 * Translates the ids of map objects between text and parts, and reads the alliance of a target.
 */
#include "app/state/world/kingdomMapUtil.h"

#include <charconv>

kingdomMapUtil::SplitId kingdomMapUtil::gSplitId(std::string_view id) {
  long long parts[6] = {};
  const char* at = id.data();
  const char* end = at + id.size();
  for (long long& part : parts) {
    // Reading stops at the first part not followed by a dash: "12-34-5-0-77" leaves the kingdom at
    // 0.
    at = std::from_chars(at, end, part).ptr;
    if (at == end || *at != '-') break;
    ++at;
  }
  return {int(parts[0]), int(parts[1]), int(parts[2]), int(parts[3]), parts[4], int(parts[5])};
}

std::string kingdomMapUtil::joinId(const SplitId& p) {
  return std::to_string(p.x) + "-" + std::to_string(p.y) + "-" + std::to_string(p.objType) + "-" +
         std::to_string(p.subMapType) + "-" + std::to_string(p.objId) +
         (p.kingdom ? "-" + std::to_string(p.kingdom) : "");
}

Value kingdomMapUtil::getTargetAid(const Table& target) {
  // Ids of 0 or below mean no alliance.
  Value aid = target["aid"];
  return aid.num() > 0 ? aid : Value();
}
