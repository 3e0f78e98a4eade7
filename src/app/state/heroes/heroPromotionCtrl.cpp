#include "app/state/heroes/heroPromotionCtrl.h"

#include "app/state/heroes/heroSkillltCtrl.h"

std::string heroPromotionCtrl::getPromotionIcon(const Value& skillId) {
  return heroSkillltCtrl::getSkillIcon(skillId);
}
std::string heroPromotionCtrl::getPromotionName(const Value& skillId) {
  return heroSkillltCtrl::getSkillName(skillId);
}
std::string heroPromotionCtrl::getPromotionDes(const Value& skillId) {
  return heroSkillltCtrl::getSkillEffect(skillId, 1).num;
}
std::string heroPromotionCtrl::getSkillAdditionCollege(const Value& skillId, int level) {
  return heroSkillltCtrl::getSkillEffect(skillId, level).char_;
}
