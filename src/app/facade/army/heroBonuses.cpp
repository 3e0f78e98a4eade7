/*
 * Applies the player's bonuses to a hero value by sending kestAttributeCtrl a request that fits
 * the hero's type. Both public functions go through converted and differ in the attribute they ask
 * for.
 */
#include "app/facade/army/heroBonuses.h"

#include <optional>

#include "app/constdef/attributeDef.h"
#include "app/constdef/player/heroDef.h"
#include "app/state/base/moduleOperations.h"

namespace {

struct HeroBonus {
  int heroType, attribute, target;
};
// One row per hero type; a type without a row leaves its value unchanged.
constexpr HeroBonus kHeroBonuses[] = {
    {gHeroType::HERO_WAR, gAttributeDef::WAR_VL_FT, gAttrTargetDef::WAR_HERO},
    {gHeroType::HERO_DEVELOP, gAttributeDef::DEVELOPE_VL_FT, gAttrTargetDef::DEVELOPE_HERO},
    {gHeroType::HERO_AUXILIARY, gAttributeDef::ASSIST_VL_FT, gAttrTargetDef::ASSIST_HERO}};

double converted(double baseValue, int heroType, std::optional<int> attribute) {
  for (const HeroBonus& bonus : kHeroBonuses) {
    if (bonus.heroType != heroType) continue;
    // The target always follows the hero type. The attribute does too, unless the caller names
    // one, as for awakened skills.
    Table request{{"cond", gAttrCondDef::NONE},
                  {"target", bonus.target},
                  {"attribute", attribute.value_or(bonus.attribute)},
                  {"baseValue", baseValue}};
    // The base value is also the fallback for the answer.
    return askModule("kestAttributeCtrl", "calc", {request}).num(baseValue);
  }
  return baseValue;
}

}  // namespace

double VorndCalHeroAttr4ConversionAttr(double baseValue, int heroType) {
  return converted(baseValue, heroType, {});
}

double VorndCalHeroAwakenSkill4ConversionAttr(double baseValue, int heroType) {
  return converted(baseValue, heroType, gAttributeDef::HERO_AWK_SKILL_UP);
}
