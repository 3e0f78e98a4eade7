// The pictures, names and effects of awakened heroes' skills, as tips show them.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace heroPromotionCtrl {

std::string getPromotionIcon(int skillId);
std::string getPromotionName(int skillId);
// The name of the buff that the skill raises, and by how much the skill raises it at `level`.
std::string getPromotionDes(int skillId);
std::string getSkillAdditionCollege(int skillId, int level);

}  // namespace heroPromotionCtrl
