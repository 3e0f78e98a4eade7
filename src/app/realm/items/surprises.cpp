// Items that surprise the player who opens them, or other players.

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/surpriseGiftltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "engine/system/digest.h"

namespace {

// One box in three is a joke; the others contain one of their possible goods.
std::string_view openBox(ItemId itemId, double, Table& gained) {
  const Table goods = playerGoods::records(backpackltCtrl::getResult(itemId).table());
  Table won;
  if (!goods.isEmpty() && Random::whole(1, 3) > 1)
    won.push(goods[int(Random::whole(1, goods.size()))]);
  for (const Value& item : won.values()) playerGoods::gain(item["id"], item["count"].num());
  gained.set("won", won);
  return gErrDef::Err_None;
}
const FeatureEntry<ItemEffect> box({.effect = gItemEffectDef::BOXSCRIPT, .open = &openBox});

std::string_view drawJoke(ItemId, double, Table& gained) {
  const Table jokes = records("jokes")["jokes"].table();
  gained.set("joke", jokes[int(Random::whole(1, jokes.size()))].table().copy());
  return gErrDef::Err_None;
}
const FeatureEntry<ItemEffect> joke({.effect = gItemEffectDef::JOKE, .open = &drawJoke});

// Pranks only use up the items: exactly one for each player in `uids`.
std::string_view playPrank(ItemId, double count, const Value& uids) {
  for (const Value& uid : uids.table().values())
    if (uid != Value(ownUid()) && !module<realmWorld>().lord(uid))
      return gErrDef::Err_UID_NOT_LEGAL;
  const bool isEach = count > 0 && uids.table().size() == count;
  return isEach ? gErrDef::Err_None : gErrDef::Err_ILLEGAL_PARAMS;
}
const FeatureEntry<ItemEffect> prank({gItemEffectDef::ANIMATION, &playPrank});

// A surprise gift changes the look of the castle immediately.
std::string_view disguise(ItemId itemId, double, const Value&) {
  for (const Value& item : surpriseGiftltCtrl::getSurpirseItemConfig().values()) {
    if (item["itemID"].num() != itemId.num()) continue;
    const double end = serviceFunctions::systemTime() + item["lastTime"].num();
    records("kingdomMap")
        .set("castleAppearance",
             Table{{"appearance", Table{{"id", item["appearance"][1]}}}, {"statusEndTime", end}});
    push("MESSAGE_SERVER_SURPRISE_GIFT_ITEM_USE");
    return gErrDef::Err_None;
  }
  return gErrDef::Err_CONDITION_NOT_REACH;
}
const FeatureEntry<ItemEffect> gift({gItemEffectDef::RANDOM_GIFT_OR_EFFECT, &disguise});

}  // namespace
