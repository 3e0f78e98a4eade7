#include "app/state/city/armyDesRead.h"

#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/base/configTable.h"
#include "app/state/city/armyltCtrl.h"
#include "engine/pictures/sprite.h"

namespace {

const ConfigTable additions("armyAddition");

constexpr int kModelNormal = 1, kModelElite = 2;

Value below(ArmyId armyId) { return armyIdBelowWarLevels(armyId.integer()); }

std::string picture(const char* prefix, ArmyId armyId) {
  return prefix + below(armyId).text() + ".png";
}

int levelOf(ArmyId armyId) { return below(armyId).integer() % 100; }

}  // namespace

std::string armyDesRead::getName(ArmyId armyId, bool isSpecial) {
  std::string name = configText("armyName_", below(armyId));
  return isSpecial ? i18n("army_special_name", {{"name", name}}) : name;
}

std::string armyDesRead::getDes(ArmyId armyId) {
  return configText("armyDes_type_", getArmyType(armyId));
}
std::string armyDesRead::getTip(ArmyId armyId) {
  return configText("armyTip_type_", getArmyType(armyId));
}
std::string armyDesRead::getTipDes(ArmyId armyId) { return getDes(armyId); }

int armyDesRead::getArmyType(ArmyId armyId) { return armyltCtrl::getArmyTypr(armyId).value_or(0); }
int armyDesRead::getBuildID(ArmyId armyId) {
  return armyltCtrl::armyAttr(armyId, ARMY_ATTR::BARRACK_ID).integer();
}
int armyDesRead::getArmyPosition(ArmyId armyId) {
  return armyltCtrl::armyAttr(armyId, ARMY_ATTR::POSITION).integer();
}

// The war level is in the three digits before those of the troop: 10002405 is troop 405 at level 2.
int armyDesRead::getWarLv(ArmyId armyId) {
  int id = armyId.integer();
  return id == armyIdBelowWarLevels(id) ? 0 : id / 1000 % 1000;
}

double armyDesRead::getFreeWeightAndSp(ArmyId armyId) {
  return armyltCtrl::getArmyAttrAndSp(armyId, ARMY_ATTR::FREE_WEIGHT);
}

std::string armyDesRead::getIcon(ArmyId armyId) { return picture("icon_army_", armyId); }
std::string armyDesRead::getPortrait(ArmyId armyId) { return picture("army_figure_", armyId); }
std::string armyDesRead::getAvatarPic(ArmyId armyId) { return picture("head_army_", armyId); }
std::string armyDesRead::getLvImg(ArmyId armyId) {
  return "icon_army_lv_" + std::to_string(levelOf(armyId)) + ".png";
}
std::string armyDesRead::getTrapLvImg(ArmyId armyId) { return getLvImg(armyId); }
std::string armyDesRead::getArmySound(ArmyId armyId) {
  return "soldier_type_" + std::to_string(getArmyType(armyId));
}
int armyDesRead::getModelType(ArmyId armyId) {
  return getArmyType(armyId) == gArmyType::elite ? kModelElite : kModelNormal;
}

void armyDesRead::changePromotionImgDisplay(ArmyId armyId, Sprite& sprite, double scale) {
  sprite.setFrame(getPortrait(armyId));
  sprite.setScale(scale);
}

// Nothing to load: the pictures of troops are found by name when they are first shown.
void armyDesRead::loadSoldierPromotionRes() {}

Table armyDesRead::getSkill(ArmyId armyId) {
  return armyltCtrl::armyAttr(armyId, ARMY_ATTR::SPECIALITY).table().copy();
}
std::string armyDesRead::getSkillName(SkillId skillId, bool isSpecial) {
  return configText("army_skill_name_", skillId);
}
std::string armyDesRead::getSkillDes(SkillId skillId) {
  return configText("army_skill_des_", skillId);
}
std::string armyDesRead::getSkillIcon(SkillId skillId) {
  return "icon_army_skill_" + skillId.text() + ".png";
}
int armyDesRead::getSkillLv(SkillId skillId) { return 1; }

Table armyDesRead::getAttrAdditionData(int armyType, int index) {
  Table row = additions.row(index).deepCopy();
  row.set("target", armyType);
  // Infantry, cavalry, archers and siege engines each have research and lord's skills of their own.
  // Some research helps all soldiers.
  const int arm = (armyType + 1) / 2;
  row.set("tecBuff", Table::list({row["tecBuff"][arm], row["tecBuffOfAll"]}));
  row.set("lordTecBuff", Table::list({row["lordTecBuff"][arm]}));
  if (const Value ofArm = row["oldBuffOfArm"][arm]; !ofArm.isNothing())
    row["oldBuff"].table().push(ofArm);
  if (const Value ofArm = row["wargemBuffOfArm"].table().byId(arm); !ofArm.isNothing())
    row["wargemBuff"].table().push(ofArm);
  return row;
}
