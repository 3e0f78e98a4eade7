// Names, texts and pictures of troops and traps.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

class Sprite;

namespace armyDesRead {

std::string getName(ArmyId armyId, bool isSpecial = false);
std::string getDes(ArmyId armyId);
std::string getTip(ArmyId armyId);  // about the troop's type, for a strip with running text
std::string getTipDes(ArmyId armyId);
int getArmyType(ArmyId armyId);      // gArmyType
int getBuildID(ArmyId armyId);       // the building that trains the troop
int getArmyPosition(ArmyId armyId);  // in the formation, 1 to 8; 0 for traps
int getWarLv(ArmyId armyId);
double getFreeWeightAndSp(ArmyId armyId);  // the load that one soldier carries

std::string getIcon(ArmyId armyId);
std::string getPortrait(ArmyId armyId);
std::string getAvatarPic(ArmyId armyId);
std::string getLvImg(ArmyId armyId);
std::string getTrapLvImg(ArmyId armyId);
std::string getArmySound(ArmyId armyId);
int getModelType(ArmyId armyId);
// Shows the troop's picture on a sprite.
void changePromotionImgDisplay(ArmyId armyId, Sprite& sprite, double scale);
void loadSoldierPromotionRes();

Table getSkill(ArmyId armyId);  // up to three ids, the main one first
std::string getSkillName(SkillId skillId, bool isSpecial = false);
std::string getSkillDes(SkillId skillId);
std::string getSkillIcon(SkillId skillId);
int getSkillLv(SkillId skillId);

// What adds to a troop type's attack, defence or life (`index` 1 to 3): {des, target, attribute,
// equipBuff, wargemBuff, tecBuff, lordTecBuff, oldBuff}.
Table getAttrAdditionData(int armyType, int index);

}  // namespace armyDesRead
