// The configuration of the lords' talents.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace lordSkillDesRead {

std::string getName(SkillId id);

}  // namespace lordSkillDesRead
