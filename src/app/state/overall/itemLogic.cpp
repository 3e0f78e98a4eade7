#include "app/state/overall/itemLogic.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/city/cityBase.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

// Why the player can't use the item; empty when they can.
std::string obstacle(ItemId itemId) {
  const int castle = backpackltCtrl::getCastleLevelCond(itemId);
  if (playerCity().getCastleLv() < castle) return i18n("item_needs_castle", {{"lv", castle}});
  const int lord = backpackltCtrl::getLordLevelCond(itemId);
  if (module<lordInfoCtrl>().getBaseInfo().leve() < lord)
    return i18n("item_needs_lord", {{"lv", lord}});
  return {};
}

// Items whose screens don't belong to a single feature.
const FeatureEntry<ItemScreen> choice({gItemType::CHOISE_GIFT, "optionalPropsView"});
const FeatureEntry<ItemScreen> rename({gItemType::CHANGE_NAME, "lordRenameView"});
const FeatureEntry<ItemScreen> changeHead({gItemType::CHANGE_ICON, "lordChangeHeadView"});

// The screen for items that can only be used together with other items.
constexpr ItemScreen kActivation{
    .open = [](ItemId itemId, double, const Table&) { openPanel("itemActivationView", {itemId}); }};

constexpr int kLowCastle = 10;
constexpr double kTemptingStock = 500000;  // of food or of wood

}  // namespace

bool itemLogic::checkUseCond(ItemId itemId, bool showTip) {
  const std::string reason = obstacle(itemId);
  if (showTip && !reason.empty()) VornDShowMsgTip(reason);
  return reason.empty();
}

int itemLogic::getItemUseCount(ItemId itemId, double held) {
  return int(std::min(held, double(backpackltCtrl::getUseMax(itemId))));
}

bool itemLogic::isItemSkinMakeSure(ItemId itemId) {
  const int type = backpackltCtrl::getItemType(itemId);
  if (type != gItemType::CASTLE_DRESS_UP && type != gItemType::HIGH_CASTLE_DRESS_UP) return false;
  return !module<dressCtrl>().ownsForEver(backpackltCtrl::getResult(itemId));
}

const ItemScreen* itemLogic::screenOf(ItemId itemId) {
  if (!backpackltCtrl::getUseCondition(itemId, gItemUseCondType::ITEM).isEmpty())
    return &kActivation;
  const int type = backpackltCtrl::getItemType(itemId);
  const int effect = backpackltCtrl::getResultType(itemId);
  for (const ItemScreen* screen : FeatureEntry<ItemScreen>::all())
    if (screen->itemType ? screen->itemType == type : screen->effect && screen->effect == effect)
      return screen;
  return nullptr;
}

bool itemLogic::checkItemSpecialBeforeUse(ItemId itemId) { return screenOf(itemId) != nullptr; }

bool itemLogic::checkItemSpecial(ItemId itemId, double count, const Table& options) {
  const ItemScreen* screen = screenOf(itemId);
  if (!screen || options["needBuy"].isTrue()) return false;
  if (screen->open) return screen->open(itemId, count, options), true;
  openPanel(screen->panel, {Table{{"id", itemId}, {"count", count}}});
  return true;
}

bool itemLogic::checkResUseLowCastle(ItemId itemId, double count) {
  if (playerCity().getCastleLv() >= kLowCastle) return true;
  const Value gain = backpackltCtrl::getResult(itemId)[1];
  const double id = gain["id"].num();
  if (id != gIDDef::FOOD && id != gIDDef::WOOD) return true;
  return playerCity().getResCount(int(id)) + gain["count"].num() * count <= kTemptingStock;
}

void itemLogic::itemDoJump(ItemId itemId) {
  const Value target = backpackltCtrl::getJumpTargets(itemId)[1];
  if (!target.isNothing()) openPanel(target.text(), {Table{{"id", itemId}}});
}
