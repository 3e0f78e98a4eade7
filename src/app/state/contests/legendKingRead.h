// The configuration of the legendary king: the titles that he gives.
#pragma once

#include <optional>
#include <string>

#include "engine/base/value.h"

namespace legendKingRead {

// `kind` is a gLegendBuffType: whether a player bears the title, or a kingdom.
std::string getOfficialName(int kind, const Value& titleID);
struct OfficialInfo {
  std::string name, img;  // a text's key, and a picture
};
std::optional<OfficialInfo> getOfficialInfo(int kind, const Value& titleID);

}  // namespace legendKingRead
