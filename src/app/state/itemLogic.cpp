#include "app/state/itemLogic.h"

#include "app/common/i18n.h"
#include "app/common/tips.h"
#include "app/constdef/backpackDef.h"
#include "app/state/backpackCtrl.h"
#include "app/state/backpackltCtrl.h"
#include "app/state/cityBase.h"
#include "app/state/itemDesRead.h"
#include "app/state/lordInfoCtrl.h"

namespace {

// Why the player can't use it; empty when he can.
std::string obstacle(const Value& itemId) {
  const int castle = backpackltCtrl::getCastleLevelCond(itemId);
  if (playerCity().getCastleLv() < castle) return i18n("item_needs_castle", {{"lv", castle}});
  const int lord = backpackltCtrl::getLordLevelCond(itemId);
  if (module<lordInfoCtrl>().getBaseInfo().leve() < lord)
    return i18n("item_needs_lord", {{"lv", lord}});
  for (const Value& need : backpackltCtrl::getUseCondition(itemId, gItemUseCondType::ITEM).values())
    if (module<backpackCtrl>().getItemCount(need["id"]) < need["count"].num())
      return i18n("item_needs_item", {{"name", itemDesRead::getName(need["id"])}});
  return {};
}

}  // namespace

bool itemLogic::checkUseCond(const Value& itemId, bool showTip) {
  const std::string reason = obstacle(itemId);
  if (showTip && !reason.empty()) VornDShowMsgTip(reason);
  return reason.empty();
}
