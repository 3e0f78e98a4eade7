/*
 * Builds the text key from the monster's kind, not its id.
 */
#include "app/state/battles/timeLimitTaskRead.h"

#include "app/state/world/worldMapDefine.h"

std::string timeLimitTaskRead::getQuestConquerName(ObjId monsterId) {
  return "monster_name_" + std::to_string(worldMapDefine::getMonsterKind(monsterId));
}
