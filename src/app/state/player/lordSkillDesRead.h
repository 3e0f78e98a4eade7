// The configuration of the lords' talents.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace lordSkillDesRead {

std::string getName(const Value& id);

}  // namespace lordSkillDesRead
