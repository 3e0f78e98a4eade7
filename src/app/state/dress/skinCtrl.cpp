#include "app/state/dress/skinCtrl.h"

#include <algorithm>

#include "app/constdef/wholeDefine.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"

PLAYER_MODULE(skinCtrl);

namespace {

bool isDressItem(ItemId itemId) {
  return backpackltCtrl::getResultType(itemId) == gItemEffectDef::DRESS;
}

}  // namespace

skinCtrl::skinCtrl() {
  auto tell = [this](const Value&, double) { announce("MESSAGE_UI_SKIN_DRESS_NEW"); };
  for (const Value& id : backpackltCtrl::ids().values())
    if (isDressItem(id)) module<backpackCtrl>().addItemAddEvent(id, tell, "skinCtrl");
}

bool skinCtrl::isNewByItemId(ItemId itemId) const {
  const backpackCtrl& bag = module<backpackCtrl>();
  return isDressItem(itemId) && bag.getItemCount(itemId) > 0 &&
         !bag.getNewItemInfo(itemId).isEmpty();
}

bool skinCtrl::isNewSkin(DressId dressId) const {
  if (dressId.isNothing()) return false;
  return std::ranges::any_of(dressltCtrl::getSameDressList(dressId).values(), [&](const Value& id) {
    auto item = backpackltCtrl::getDressItemID(id);
    return item && isNewByItemId(*item);
  });
}

bool skinCtrl::isNewDressType(const Value& type) const {
  if (type.isNothing()) return false;
  for (const Table::Entry& e : module<backpackCtrl>().getNewItemInfoByType(1)) {
    const Value item = parseNumber(e.key.text());
    if (isNewByItemId(item) &&
        dressltCtrl::getDressType(backpackltCtrl::getResult(item)) == type.text())
      return true;
  }
  return false;
}

void skinCtrl::readSkinRed(const Table& itemIds) {
  for (const Value& id : itemIds.values()) module<backpackCtrl>().clickNewItem(id);
}
