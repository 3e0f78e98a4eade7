#include "app/state/overall/thingUse.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "app/state/city/cityBase.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/resDesRead.h"
#include "app/state/overall/cityEffectInfoRead.h"

namespace {

const ConfigTable items("item");

// Companions take presents only from those whom they know well; until then they show none.
double loveForPresents() {
  double least = 0;
  const BeautyMgr companions = module<beautyCtrl>().getBeautyMgr();
  for (const Value& id : companions.getAllbeautyId().values()) {
    const Beauty companion = companions.getBeauty(id);
    const double needed = companion.getStage1Love();
    if (companion.getLove() >= needed) return 0;
    least = least > 0 ? std::min(least, needed) : needed;
  }
  return least;
}

}  // namespace

int thingUse::castleLevel(ItemId id) {
  const Table item = items.row(id);
  const bool isOwnLevel = gzym() && item.has("zym_useFrom");
  const bool isPack = backpackltCtrl::getResultType(id) == gItemEffectDef::ITEM;
  return std::max(
      {item[isOwnLevel ? "zym_useFrom" : "useFrom"].integer(),
       backpackltCtrl::getCastleLevelCond(id),
       isPack ? resDesRead::getUnLockLevel(backpackltCtrl::getResult(id)[1]["id"]) : 0});
}

std::string thingUse::obstacle(ItemId id) {
  const int type = backpackltCtrl::getItemType(id), effect = backpackltCtrl::getResultType(id);
  const bool isShield = type == gItemType::PEACE_SHIELD;
  if (const int level = castleLevel(id); level > playerCity().getCastleLv()) {
    const bool isProtected = isShield || type == gItemType::ANTI_SCOUT;
    return i18n(isProtected ? "beginner_protected" : "useful_from", {{"num", level}});
  }
  if (isShield && module<buffCtrl>().getShieldCd() > 0)
    return cityEffectInfoRead::getDes(gBuffEffect::SHIELD_CD);
  if (effect == gItemEffectDef::ADD_BUILD_QUEUE && playerCity().isVipSecondBuildQueueAvailable())
    return i18n("second_builder_owned");
  const double love = effect == gItemEffectDef::BEAUTY_GIFT ? loveForPresents() : 0;
  return love > 0 ? i18n("beauty_presents_later", {{"favor", love}}) : "";
}
