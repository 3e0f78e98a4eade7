// The skills of awakened heroes, as their tips tell them.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace heroPromotionCtrl {

std::string getPromotionIcon(const Value& skillId);
std::string getPromotionName(const Value& skillId);
// What the skill raises, and by how much at that level.
std::string getPromotionDes(const Value& skillId);
std::string getSkillAdditionCollege(const Value& skillId, int level);

}  // namespace heroPromotionCtrl
