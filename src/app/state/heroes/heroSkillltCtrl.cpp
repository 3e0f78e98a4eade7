#include "app/state/heroes/heroSkillltCtrl.h"

#include <algorithm>

#include "app/state/base/configTable.h"

namespace {

const ConfigTable heroes("hero"), skills("heroSkill");

constexpr int kUnlockStars[] = {1, 2, 4, 5, 6};  // by slot

}  // namespace

List<HeroSkill> heroSkillltCtrl::generateFullHeroSkillList(int heroId, int star,
                                                           const Table& skillList, bool isPreview) {
  List<HeroSkill> all;
  int slot = 0;
  for (const Value& id : heroes.value(heroId, "skills").table().values()) {
    int opensWith = kUnlockStars[std::min(slot++, int(std::size(kUnlockStars)) - 1)];
    int lv = std::max(star - opensWith + 1, 0);
    for (const Value& known : skillList.values())
      if (known["id"].num() == id.num()) lv = known["lv"].integer();
    all.push(Table{{"id", id},
                   {"lv", lv},
                   {"slotIdx", slot},
                   {"unlockStar", opensWith},
                   {"isUnlock", star >= opensWith},
                   {"isPreview", isPreview}});
  }
  return all;
}

std::string heroSkillltCtrl::getSkillIcon(int skillId) {
  return "hero_skill_" + std::to_string(skillId) + ".png";
}
std::string heroSkillltCtrl::getSkillName(int skillId) {
  return configText("hero_skill_", skillId);
}
int heroSkillltCtrl::getBuff(int skillId) { return skills.value(skillId, "buff").integer(); }

buffDesRead::TitleAndValue heroSkillltCtrl::getSkillEffect(int skillId, int lv) {
  Table row = skills.row(skillId);
  return buffDesRead::getTitleAndValue(row["buff"], row["perLv"].num() * std::max(lv, 1));
}

double heroSkillltCtrl::getBonus(const Table& skillList, int buff) {
  double perMille = 0;
  for (const Value& skill : skillList.values())
    if (const Table row = skills.row(skill["id"]); row["buff"] == buff)
      perMille += row["perLv"].num() * skill["lv"].num();
  return perMille / 1000;
}
