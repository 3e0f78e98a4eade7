// Names, texts and pictures of troops and traps.
#pragma once

#include <string>

#include "engine/base/value.h"

class Sprite;

namespace armyDesRead {

std::string getName(const Value& armyId, bool isSpecial = false);
std::string getDes(const Value& armyId);
std::string getTip(const Value& armyId);  // runs through the ticker
std::string getTipDes(const Value& armyId);
int getArmyType(const Value& armyId);      // gArmyType
int getBuildID(const Value& armyId);       // the building that trains the troop
int getArmyPosition(const Value& armyId);  // in the formation, 1 to 8; 0 for traps
int getWarLv(const Value& armyId);
double getFreeWeightAndSp(const Value& armyId);  // the load that one soldier carries

std::string getIcon(const Value& armyId);
std::string getPortrait(const Value& armyId);
std::string getAvatarPic(const Value& armyId);
std::string getLvImg(const Value& armyId);
std::string getTrapLvImg(const Value& armyId);
std::string getArmySound(const Value& armyId);
int getModelType(const Value& armyId);
// Shows the troop's picture on a sprite.
void changePromotionImgDisplay(const Value& armyId, Sprite& sprite, double scale);
void loadSoldierPromotionRes();

Table getSkill(const Value& armyId);  // up to three ids, the main one first
std::string getSkillName(const Value& skillId, bool isSpecial = false);
std::string getSkillDes(const Value& skillId);
std::string getSkillIcon(const Value& skillId);
int getSkillLv(const Value& skillId);

// What adds to an attribute of a troop type: {des, target, attribute, equipBuff, wargemBuff,
// tecBuff, lordTecBuff, oldBuff}.
Table getAttrAdditionData(int armyType, int index);

}  // namespace armyDesRead
