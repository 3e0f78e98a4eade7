// Things sent to other players, each with a letter.

#include "app/constdef/wholeDefine.h"
#include "app/realm/shared/goods.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/player/ownUid.h"

namespace {

std::string_view give(ItemId, double count, const Value& extra) {
  backpackCtrl& bags = module<backpackCtrl>();
  const Value present = extra["itemID"];
  if (!backpackltCtrl::canGive(present) || extra["uid"] == Value(ownUid()))
    return gErrDef::Err_ILLEGAL_PARAMS;
  if (bags.getItemCount(present) < count) return gErrDef::Err_ITEM_IS_NOT_ENOUGH;
  playerGoods::gain(present, -count);
  return gErrDef::Err_None;
}
const FeatureEntry<ItemEffect> letter({gItemEffectDef::GIVE_ITEM, &give});

}  // namespace
