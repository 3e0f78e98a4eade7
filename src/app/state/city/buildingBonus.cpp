#include "app/state/city/buildingBonus.h"

#include <algorithm>

#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"

namespace {

struct Source {
  int bid;
  PlayerBonus bonus;
  const char* title;
};
// Buildings whose level adds to a bonus. The Watch Tower sees raiders in time for stores to be
// hidden, and the Pyramid Gate speeds up research. The Hall of Return also speeds up healing;
// otherwise a higher level would bring nothing to players who have lost few soldiers in a war. The
// other buildings exist only in the second edition.
constexpr Source kSources[] = {
    {BUILDID::WATCH_TOWER, PlayerBonus::SafeStores, "buff_title_9"},
    {BUILDID::MIRACLE, PlayerBonus::Research, "buff_title_13"},
    {cityBuildConstDef::fixedBuildDef::ResurrectionHall, PlayerBonus::Healing, "buff_title_102"},
    {ZYM_BUILDID::DESIGN, PlayerBonus::Research, "buff_title_13"},
    {ZYM_BUILDID::QINGBAO_STATION, PlayerBonus::MarchOnMonster, "buff_title_31"},
    {ZYM_BUILDID::RESCUE_STATION, PlayerBonus::Beds, "buff_title_27"},
    {ZYM_BUILDID::FARM_BASE, PlayerBonus::FoodOutput, "buff_title_33"},
    {ZYM_BUILDID::SAWMILL_BASE, PlayerBonus::WoodOutput, "buff_title_34"},
    {ZYM_BUILDID::BAR, PlayerBonus::MarchSize, "buff_title_19"},
    {ZYM_BUILDID::TROOPS_TRAIN, PlayerBonus::Training, "buff_title_11"},
    {ZYM_BUILDID::GROCERY, PlayerBonus::ArmyFood, "buff_title_16"},
    {ZYM_BUILDID::SALON, PlayerBonus::RallySize, "buff_title_62"},
    {ZYM_BUILDID::BUILDER_HUB, PlayerBonus::Building, "buff_title_18"},
    {ZYM_BUILDID::THEATER, PlayerBonus::Stamina, "buff_title_32"},
    {ZYM_BUILDID::PET, PlayerBonus::Load, "buff_title_117"},
};

const FeatureEntry<BonusSource> ofBuildings({&buildingBonus::getShare});

}  // namespace

const char* buildingBonus::getTitle(BuildingId bid) {
  const auto* found = std::ranges::find(kSources, bid.integer(), &Source::bid);
  return found == std::end(kSources) ? nullptr : found->title;
}

double buildingBonus::getShare(PlayerBonus bonus) {
  double percent = 0;
  for (const Source& source : kSources)
    if (source.bonus == bonus)
      percent +=
          cityltCtrl::buildLvInfo(source.bid, playerCity().getBuildMaxLv(source.bid), kColumn)
              .num();
  return percent / 100;
}
