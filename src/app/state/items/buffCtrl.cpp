#include "app/state/items/buffCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/constValue.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"

PLAYER_MODULE(buffCtrl);

namespace {

constexpr BonusId kBuffs[] = {
    {PlayerBonus::Building, gBuffEffect::BUILD_SPEED_BOOST},
    {PlayerBonus::Research, gBuffEffect::RESEARCH_SPEED_BOOST},
    {PlayerBonus::Training, gBuffEffect::TRAIN_SPEED_BOOST},
    {PlayerBonus::TrapBuilding, gBuffEffect::MAKE_TRAP_SPEED_BOOST},
    {PlayerBonus::Healing, gBuffEffect::CURE_SOLDIER_SPEED_BOOST},
    {PlayerBonus::Stamina, gBuffEffect::STAMINA_RECOVER_SPEED_BOOST},
    {PlayerBonus::March, gBuffEffect::MARCH_SPEED_BOOST},
    {PlayerBonus::MarchOnMonster, gBuffEffect::MARCH_MONSTER_SPEED_BOOST},
    {PlayerBonus::RallyMarch, gBuffEffect::MASS_ATTACK_SPEED_UP},
    {PlayerBonus::Gathering, gBuffEffect::GATHER_SPEED_BOOST},
    {PlayerBonus::FoodGathering, gBuffEffect::FOOD_GATHER_SPEED_BOOST},
    {PlayerBonus::WoodGathering, gBuffEffect::WOOD_GATHER_SPEED_BOOST},
    {PlayerBonus::IronGathering, gBuffEffect::IRON_GATHER_SPEED_BOOST},
    {PlayerBonus::MithrilGathering, gBuffEffect::MITHRIL_GATHER_SPEED_BOOST},
    {PlayerBonus::FoodOutput, gBuffEffect::RESOURCE_OUTPUT_BOOST},
    {PlayerBonus::WoodOutput, gBuffEffect::RESOURCE_OUTPUT_BOOST},
    {PlayerBonus::IronOutput, gBuffEffect::RESOURCE_OUTPUT_BOOST},
    {PlayerBonus::MithrilOutput, gBuffEffect::RESOURCE_OUTPUT_BOOST},
    {PlayerBonus::CrystalOutput, gBuffEffect::RESOURCE_OUTPUT_BOOST},
    {PlayerBonus::Load, gBuffEffect::SOLDIER_LOAD_BOOST},
    {PlayerBonus::MarchSize, gBuffEffect::MARCH_LIMIT_BOOST},
    {PlayerBonus::MarchSize, gBuffEffect::MARCH_TROOP_TOTAL_BOOST},
    {PlayerBonus::RallySize, gBuffEffect::HALLOFWAR_ARMY_UP_PERCENT},
    {PlayerBonus::Beds, gBuffEffect::WOUNDED_SOLDIER_LIMIT_BOOST},
    {PlayerBonus::SafeStores, gBuffEffect::RESOURCE_PROTECT_BOOST},
    {PlayerBonus::ArmyFood, gBuffEffect::FOOD_CONSUME_REDUCE},
};

const ConfigTable vipTime("vipTime");

const FeatureEntry<BonusSource> ofBuffs({[](PlayerBonus bonus) {
  return addedBy(kBuffs, bonus, [](int buff) { return module<buffCtrl>().getWholeEffect(buff); });
}});

}  // namespace

double CityBuff::getRemainTime() const {
  return std::max(0.0, finishTime() - serviceFunctions::systemTime());
}

std::optional<CityBuff> buffCtrl::queryCityBuff(int effectId) const {
  Value found = records("buffs")["city"].table().byId(effectId);
  if (!found.isTable() || CityBuff(found).getRemainTime() <= 0) return {};
  return CityBuff(found);
}

bool buffCtrl::isBuffOpen(int buffId) const {
  if (buffId == gConstValue::RECHARGE_BUILD_BUFF_ID &&
      vipLocalData::hasSecondBuilder(module<vipCtrl>().getCurrentVipLv()))
    return true;
  return records("buffs")["permanent"].table().byId(buffId).isTrue();
}

bool buffCtrl::isBuffOpenEx(int source, int effectId) const {
  if (source == gBuffSource::CITY) return queryCityBuff(effectId).has_value();
  return getBuffEffect(effectId, source) > 0;
}

double buffCtrl::getBuffEffect(BuffId buffId, int source) const {
  switch (source) {
    case gBuffSource::CITY: {
      const auto running = queryCityBuff(buffId.integer());
      return running ? running->property().value() : 0;
    }
    case gBuffSource::VIP:
      return module<vipCtrl>().isCurrentVipActived() ? getBuffsOfVipTime().byId(buffId).num() : 0;
    case gBuffSource::WAR_GEM:
      return askModule("warGemCtrl", "getInlaidBonus", {buffId}).num();
    case gBuffSource::CONQUESTWAR:
      return askModule("conquestWarCtrl", "getWinBuff", {buffId}).num();
    case gBuffSource::DRESS:
      return askModule("dressCtrl", "getBuff", {buffId}).num();
    case gBuffSource::ALLIANCE_OFFICER:
      return askModule("memberMgr", "getBuffOfOwnPost", {buffId}).num();
    default:
      return records("buffs")["effects"].table().byId(source).table().byId(buffId).num();
  }
}

// War gems are left out: they raise attributes, and an attribute may have the same id as a buff.
double buffCtrl::getWholeEffect(int buffId) const {
  double perMille = 0;
  for (int source = gBuffSource::CITY; source <= gBuffSource::FORBIDSHIELD; ++source)
    if (source != gBuffSource::WAR_GEM) perMille += getBuffEffect(buffId, source);
  return perMille / 1000;
}

Table buffCtrl::getBuffsOfVipTime() const { return vipTime.row("bonuses"); }

double buffCtrl::getShieldCd() const {
  auto cooling = queryCityBuff(gBuffEffect::SHIELD_CD);
  return cooling ? cooling->getRemainTime() : 0;
}

double buffCtrl::getAngryDuration() const { return 1800; }

Table buffCtrl::getBuffItemArray(int effectId) const {
  Table items;
  for (const Value& id : backpackltCtrl::ids().values())
    if (backpackltCtrl::getResultType(id) == gItemEffectDef::BUFF &&
        backpackltCtrl::getResult(id)[1].num() == effectId)
      items.push(id);
  return items;
}
