// The island's chapters and levels, and the heroes that the configuration lets fight.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace islandltCtrl {

std::string getChapterName(ObjId objId);  // empty when there is none
// The name of a set of levels.
std::string getNameBySetId(const Value& setId);
std::string getImgNameBySetId(const Value& setId);
// The hero's record as the details screen takes it; empty if there is no such hero.
Table makeHeroWithCfgId(const Value& infoId);

}  // namespace islandltCtrl
