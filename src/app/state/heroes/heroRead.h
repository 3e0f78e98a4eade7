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
// The text key of the advice on what to use the hero for.
std::string getHeroRaiders(HeroId heroId);
int getHeroType(HeroId heroId);     // gHeroType
int getHeroQuality(HeroId heroId);  // gHeroQuality
int getCastleLv(HeroId heroId);     // castle level at which the player gets the hero
// The least number of stars that a hero has when the player's castle has that level.
int starsAt(int castleLv);
std::string getHeroQuality2Word(const Value& quality);
std::string getHeroHead(HeroId heroId);
// A full picture of a hero. The origin of a skeletal animation is at the hero's feet, that of any
// other picture in its middle.
struct HeroPortrait {
  Ref<Node> node;
  bool isSkeletal = false;
};
HeroPortrait createHeroPortraitNode(HeroId heroId, Node& parent);
std::string getHeroTypeIcon(HeroId heroId);
Color getHeroNameColorByQuality(HeroId heroId);
int getItemIdByHeroId(HeroId heroId);  // the item of the hero's fragments; 0 without any
int getBaseSkill(HeroId heroId);       // the skill that the hero has from the beginning
// The additional skills of an awakened hero, [{id, lv}]; in a preview, at their highest level.
Table getAwakenSkillArray(HeroId heroId, bool isPreview = false);
// The hero's power without levels and stars.
double getBasePower(HeroId heroId);
// The price of one draw of heroes: [{id, count}], the ticket first.
Table getDrawCost(int drawType);

}  // namespace heroRead
