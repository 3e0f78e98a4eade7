// The configuration of the legendary king: the titles that the king grants.
#pragma once

#include <optional>
#include <string>

#include "engine/base/value.h"

namespace legendKingRead {

// `kind` is a gLegendBuffType, which says whether a player or a kingdom bears the title.
std::string getOfficialName(int kind, const Value& titleID);
struct OfficialInfo {
  std::string name, img;  // text key and picture
};
std::optional<OfficialInfo> getOfficialInfo(int kind, const Value& titleID);

}  // namespace legendKingRead
