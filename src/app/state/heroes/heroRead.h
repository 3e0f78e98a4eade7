// The configuration of heroes: names, pictures, classes.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/geometry.h"
#include "engine/base/value.h"
#include "engine/scene/node.h"

namespace heroRead {

Table ids();
std::string getHeroName(HeroId heroId);
// The text that says what to use the hero for.
std::string getHeroRaiders(HeroId heroId);
int getHeroType(HeroId heroId);     // gHeroType
int getHeroQuality(HeroId heroId);  // gHeroQuality
int getCastleLv(HeroId heroId);     // that brings him to the player
// Heroes win stars as their lord's castle grows.
int starsAt(int castleLv);
int getCastleLvOfStar(int star);  // the first level that brings so many
std::string getHeroQuality2Word(const Value& quality);
std::string getHeroHead(HeroId heroId);
// The hero in full, made as a child of that node. One that moves by itself has its feet, not its
// middle, on its origin.
struct HeroPortrait {
  Ref<Node> node;
  bool isSkeletal = false;
};
HeroPortrait createHeroPortraitNode(HeroId heroId, Node& parent);
std::string getHeroTypeIcon(HeroId heroId);
Color getHeroNameColorByQuality(HeroId heroId);
int getItemIdByHeroId(HeroId heroId);  // the item of the hero's fragments; 0 without any
int getBaseSkill(HeroId heroId);       // the skill that the hero has from the beginning
// The skills that an awakened hero has besides: [{id, lv}]; in a preview as good as they can get.
Table getAwakenSkillArray(HeroId heroId, bool isPreview = false);
// The hero's power before levels and stars raise it.
double getBasePower(HeroId heroId);
// The price of one draw of heroes of that type: [{id, count}], the ticket first.
Table getDrawCost(int drawType);

}  // namespace heroRead
