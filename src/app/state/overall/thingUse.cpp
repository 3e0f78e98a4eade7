#include "app/state/overall/thingUse.h"

#include <algorithm>

#include "app/constdef/edition.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/resDesRead.h"

namespace {

const ConfigTable items("item");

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
