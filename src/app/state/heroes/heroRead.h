// The configuration of heroes: names, pictures, classes.
#pragma once

#include <string>

#include "engine/base/geometry.h"
#include "engine/base/value.h"
#include "engine/scene/node.h"

namespace heroRead {

Table ids();
std::string getHeroName(const Value& heroId);
// The text that says what to use the hero for.
std::string getHeroRaiders(const Value& heroId);
int getHeroType(const Value& heroId);     // gHeroType
int getHeroQuality(const Value& heroId);  // gHeroQuality
std::string getHeroQuality2Word(const Value& quality);
std::string getHeroHead(const Value& heroId);
// The hero in full, made as a child of that node. One that moves by itself has its feet, not its
// middle, on its origin.
struct HeroPortrait {
  Ref<Node> node;
  bool isSkeletal = false;
};
HeroPortrait createHeroPortraitNode(const Value& heroId, Node& parent);
std::string getHeroTypeIcon(const Value& heroId);
Color getHeroNameColorByQuality(const Value& heroId);
int getItemIdByHeroId(const Value& heroId);  // the item of the hero's fragments; 0 without any
int getBaseSkill(const Value& heroId);       // the skill that the hero has from the beginning
// The skills that an awakened hero has besides: [{id, lv}]; in a preview as good as they can get.
Table getAwakenSkillArray(const Value& heroId, bool isPreview = false);
// The hero's power before levels and stars raise it.
double getBasePower(const Value& heroId);
// The price of one draw of heroes of that type: [{id, count}], the ticket first.
Table getDrawCost(int drawType);

}  // namespace heroRead
