#include "app/state/player/lordSkillDesRead.h"

#include "app/state/base/configTable.h"

std::string lordSkillDesRead::getName(const Value& id) {
  return configText("lord_skill_name_", id);
}
