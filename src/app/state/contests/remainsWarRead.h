// The buildings and leagues of the war over the remains.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace remainsWarRead {

// ---- by the id of a building
std::string getBuildName(const Value& id);  // empty when there is none
std::string getBuildMediumPic(const Value& id);
std::string getBuildMailIcon(const Value& id);

std::string getDanName(const Value& segment);  // of a league

}  // namespace remainsWarRead
