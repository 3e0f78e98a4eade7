// Items that move the player's city. For some of them the player chooses the place on the map.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelInUse.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/facade/world/mapQuestions.h"
#include "app/facade/world/navigation.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {

// Uses the item, which moves the city, and then shows the city on the map, unless the player has
// gone to another screen meanwhile. Cities can't be moved on a battlefield.
void moveAtOnce(ItemId itemId, double, const Table&) {
  if (worldMapDefine::isInWarForbid(true)) return;
  const Handle<basePanel> asked(panelInUse());
  module<backpackCtrl>().reqUseItem(itemId, 1).then([asked](const Answer& answer) {
    if (!answer.isDone() || panelInUse() != asked.get()) return;
    VornDGotoWorldMapPoint();
    VornDRemoveAllPanelFromManager();
  });
}

void choosePlace(ItemId itemId, double count, const Table& options) {
  if (itemId == gMoveToAllianceItem) return moveAtOnce(itemId, count, options);
  if (worldMapDefine::isInWarForbid(true)) return;
  // The city can't move while armies are out, so the player needn't choose a place.
  if (module<kingdomMapCtrl>().getDispatchQueueCount())
    return void(VornDShowMsgTip(i18n("train_promote_recall")));
  MapJump jump{.layInstance = worldMapLayInstanceTypeDef::layInstanceCity,
               .layInstanceData = Table{{"itemID", itemId}}};
  // The player may have looked for the place before opening the bag, so start where the map is.
  if (VornDIsWorldMap() && VornDIsLookMyKingdom()) {
    const CityTile middle = VornDGetDisplayCenterWorldMapPoint();
    jump.point = Table{{"x", middle.x}, {"y", middle.y}};
  }
  VornDGotoWorldMapPoint(jump);
  VornDRemoveAllPanelFromManager();
}

const FeatureEntry<ItemScreen> random({.open = &moveAtOnce,
                                       .effect = gItemEffectDef::RANDOM_MOVE_CITY});
const FeatureEntry<ItemScreen> chosen({.open = &choosePlace,
                                       .effect = gItemEffectDef::HIGH_MOVE_CITY});

}  // namespace
