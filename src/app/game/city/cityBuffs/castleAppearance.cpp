#include "app/game/city/cityBuffs/castleAppearance.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/pairsOf.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/surpriseGiftltCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

namespace {

constexpr int kSnowball = 415101;

}  // namespace

CastleAppearance surpriseAppearance() {
  CastleAppearance found;
  const Table items = surpriseGiftltCtrl::getSurpirseItemConfig();
  for (const Value& item : items.values())
    if (module<backpackCtrl>().getItemCount(item["itemID"]) > 0) found.itemId = item["itemID"];
  const Table appearance = module<kingdomMapCtrl>().getCastleAppearance();
  const double remain = appearance["statusEndTime"].num() - serviceFunctions::systemTime();
  if (appearance.isEmpty() || remain <= 0) return found;
  found.remain = remain;
  for (const Value& item : items.values()) {
    for (const auto& [id, count] : pairsOf(item["appearance"].table())) {
      if (id.num() != appearance["appearance"]["id"].num()) continue;
      found.itemId = item["itemID"];
      found.allTime = item["lastTime"].num();
    }
  }
  return found;
}

std::optional<CastleAppearance> checkSnowballFightAppearance() {
  const double remain =
      askModule("snowballFightCtrl", "getSkinEndTime").num() - serviceFunctions::systemTime();
  if (!askModule("snowballFightCtrl", "hasSkin").isTrue() || remain <= 0) return {};
  return CastleAppearance{kSnowball, remain,
                          askModule("snowballFightRead", "getSkinLastTime").num()};
}

CastleAppearance checkCastleAppearance() {
  const std::optional<CastleAppearance> snowball = checkSnowballFightAppearance();
  return snowball ? *snowball : surpriseAppearance();
}
