// Heroes and their skills.
#pragma once

#include <string_view>

#include "app/constdef/definition.h"

namespace gHeroDrawType {
inline constexpr int eDT_general = 1;
inline constexpr int eDT_high = 2;
inline constexpr int eDT_skill = 3;
inline constexpr int eDT_legend = 4;
}  // namespace gHeroDrawType

// The number of draws made together.
namespace gHeroDrawSubType {
inline constexpr int eDST_one = 1;
inline constexpr int eDST_ten = 10;
}  // namespace gHeroDrawSubType

namespace gHeroSkillType {
inline constexpr int battle = 1;
inline constexpr int develop = 2;
inline constexpr int help = 3;
}  // namespace gHeroSkillType

namespace gHeroAttributeType {
inline constexpr int battle = 1;
inline constexpr int develop = 2;
inline constexpr int help = 3;
}  // namespace gHeroAttributeType

namespace gHeroType {
inline constexpr int ALL = 0;
inline constexpr int HERO_WAR = 1;
inline constexpr int HERO_DEVELOP = 2;
inline constexpr int HERO_AUXILIARY = 3;
}  // namespace gHeroType

namespace gHeroBuildType {
inline constexpr int NONE = 0;
inline constexpr int CIVIL = 1;
inline constexpr int MILITARY = 2;
}  // namespace gHeroBuildType

namespace gHeroSkillSpecial {
inline constexpr int normal = 0;
inline constexpr int specail = 1;
}  // namespace gHeroSkillSpecial

// Item ids of materials for skills.
namespace gSkillUseItemDef {
inline constexpr int item1 = 812021;
inline constexpr int item2 = 812022;
inline constexpr int item3 = 812023;
inline constexpr int item4 = 812024;
inline constexpr int item5 = 812025;
}  // namespace gSkillUseItemDef

// Item ids of materials for heroes.
namespace gHeroUseItemDef {
inline constexpr int item1 = 812011;
inline constexpr int item2 = 812012;
inline constexpr int item3 = 812013;
inline constexpr int item4 = 812014;
inline constexpr int item5 = 812015;
}  // namespace gHeroUseItemDef

namespace gDemountType {
inline constexpr int normal = 1;
inline constexpr int gold = 2;
}  // namespace gDemountType

namespace gSynthesisType {
inline constexpr int hero = 1;
inline constexpr int skill = 2;
}  // namespace gSynthesisType

namespace gSourceType {
inline constexpr int hero = 1;
inline constexpr int heroExp = 2;
inline constexpr int skillExp = 3;
inline constexpr int heroStarExp = 4;
}  // namespace gSourceType

namespace gHeroEffectType {
inline constexpr int baseEffect = 1;
inline constexpr int skillEffect = 2;
inline constexpr int awkakenSkillEffect = 3;
}  // namespace gHeroEffectType

namespace gHeroStatus {
inline constexpr int idle = 0;
inline constexpr int battle = 1;
inline constexpr int garrison = 2;
}  // namespace gHeroStatus

namespace gHeroAppointStatus {
inline constexpr int idle = 0;
inline constexpr int duty = 1;
}  // namespace gHeroAppointStatus

// The screen from which a hero is shared.
namespace gHeroShareEntrance {
inline constexpr int heroDetailView = 1;
inline constexpr int heroDrawCardView = 2;
}  // namespace gHeroShareEntrance

namespace gHeroShareChannel {
inline constexpr int facebook = 1;
}  // namespace gHeroShareChannel

namespace gHeroQuality {
inline constexpr int blue = 3;
inline constexpr int purple = 4;
inline constexpr int orange = 5;
}  // namespace gHeroQuality

namespace gHeroSkillSubType {
inline constexpr int idle = 0;
inline constexpr int battle = 1;
}  // namespace gHeroSkillSubType

namespace gHeroNewSkillType {
inline constexpr int passiveSkill = 0;
inline constexpr int activeSkill = 1;
inline constexpr int overSkill = 2;
}  // namespace gHeroNewSkillType

namespace gHeroQueryType {
inline constexpr int All = 0;
inline constexpr int Battle = 1;
inline constexpr int NonBattle = 2;
}  // namespace gHeroQueryType

inline constexpr int gHeroSkillSlotMaxIndex = 5;
inline constexpr int gHeroMaxMaxStarLevel = 6;
inline constexpr int gHeroMaxMaxLevel = 60;

// How the effect of a hero's skill is shown.
struct HeroEffectIcon {
  std::string_view icon;
  std::string_view desc;  // text key
};
inline constexpr auto gHeroEffectIconCfg = definitionMap<int, HeroEffectIcon>({
    {gHeroSkillSubType::idle,
     {"zym_yingxiong2_icon_changzhuzengyi.png", "hero_majorization_text_67"}},
    {gHeroSkillSubType::battle, {"zym_yingxiong2_icon_chuzheng.png", "hero_majorization_text_65"}},
});
