// The buildings and leagues of the war over the remains.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace remainsWarRead {

// ---- by the id of a building
std::string getBuildName(int id);  // empty for an unknown id
std::string getBuildMediumPic(int id);
std::string getBuildMailIcon(int id);

std::string getDanName(int segment);  // name of a league

}  // namespace remainsWarRead
