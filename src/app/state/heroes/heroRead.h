// The configuration of heroes: names, pictures, classes.
#pragma once

#include <string>

#include "engine/base/geometry.h"
#include "engine/base/value.h"

namespace heroRead {

Table ids();
std::string getHeroName(const Value& heroId);
int getHeroType(const Value& heroId);     // gHeroType
int getHeroQuality(const Value& heroId);  // gHeroQuality
std::string getHeroHead(const Value& heroId);
std::string getHeroTypeIcon(const Value& heroId);
Color getHeroNameColorByQuality(const Value& heroId);
int getItemIdByHeroId(const Value& heroId);  // the fragments of which it is made; 0 without any
int getBaseSkill(const Value& heroId);       // the one that it has from the beginning
// What it can do besides once it is awakened: [{id, lv}]; in a preview as good as it can get.
Table getAwakenSkillArray(const Value& heroId, bool isPreview = false);
// The power of one at the beginning; it grows with levels and stars.
double getBasePower(const Value& heroId);
// What one draw of heroes of that type costs, [{id, count}]; the ticket comes first.
Table getDrawCost(int drawType);

}  // namespace heroRead
