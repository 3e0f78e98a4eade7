// Names and pictures for the island, a series of fights against the computer: its chapters and sets
// of levels. Also makes records of the heroes in the table npcHero.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace islandltCtrl {

std::string getChapterName(ObjId objId);  // empty if the chapter has no name
// The name of a set of levels.
std::string getNameBySetId(const Value& setId);
std::string getImgNameBySetId(const Value& setId);
// The hero's record as the details screen takes it; empty if there is no such hero.
Table makeHeroWithCfgId(const Value& infoId);

}  // namespace islandltCtrl
