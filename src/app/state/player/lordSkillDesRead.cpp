/*
 * Finds a skill's name among the configured texts, under "lord_skill_name_" and the id.
 */
#include "app/state/player/lordSkillDesRead.h"

#include "app/state/base/configTable.h"

std::string lordSkillDesRead::getName(SkillId id) { return configText("lord_skill_name_", id); }
