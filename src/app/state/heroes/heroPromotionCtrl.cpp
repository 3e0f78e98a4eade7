#include "app/state/heroes/heroPromotionCtrl.h"

#include "app/state/heroes/heroSkillltCtrl.h"

std::string heroPromotionCtrl::getPromotionIcon(int skillId) {
  return heroSkillltCtrl::getSkillIcon(skillId);
}
std::string heroPromotionCtrl::getPromotionName(int skillId) {
  return heroSkillltCtrl::getSkillName(skillId);
}
std::string heroPromotionCtrl::getPromotionDes(int skillId) {
  return heroSkillltCtrl::getSkillEffect(skillId, 1).num;
}
std::string heroPromotionCtrl::getSkillAdditionCollege(int skillId, int level) {
  return heroSkillltCtrl::getSkillEffect(skillId, level).char_;
}
