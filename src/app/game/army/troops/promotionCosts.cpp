#include "app/game/army/troops/promotionCosts.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/game/army/troops/dailyGold.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/items/resDesRead.h"

PromotionPrice showPromotionCosts(costRow& costs, CurSoldier current, int targetId, int sourceId) {
  costs.clear();
  const armyLogic::PromotionCost cost =
      armyLogic::getPromotionCost(targetId, sourceId, current.armyCount());
  if (armyLogic::isCanTrain(current.bid(), sourceId).isOk) {
    for (const auto& resource : cost.resources)
      costs.add({resource.resid, resource.rescount, resource.curcount});
    if (const auto& points = cost.elitePoint)
      costs.addElitePoint({points->resid, points->rescount, points->curcount});
  }
  current.needRes(costs.isResShort());
  current.needElite(costs.isElitePointShort());
  return {cost.seconds, costs.gold() + serviceFunctions::timeConvertToGold(cost.seconds, true)};
}

void promoteAtOnce(View& screen, Node& button, Fn<double()> price, Fn<void()> send) {
  spendGoldAtOnce(screen,
                  {"Game:troopPromotionView:saveTime~integer", i18n("common_text_4339"),
                   i18n("soldier_promotion_3")},
                  std::move(price), screen.own([&button, send = std::move(send)] {
                    VornDShowLoading(&button);
                    send();
                  }));
}

void sendPromotion(basePanel& screen, int targetId, double count, int mode, int sourceId) {
  const int bid = BUILDID::DRILL_GROUDS;
  const Request promotion =
      module<armyCtrl>().promotionArmyReq(bid, targetId, count, mode, sourceId);
  if (mode == OPERATE_MODE::IMMEDIATELY) return;
  promotion.then(screen.own([&screen](const Answer& answer) {
    if (!answer.isDone()) return;
    screen.closePanel();
    VornDSendMessage("MESSAGE_MAINCITY_CLOSE_PROMOTION");
  }));
}

void tellElitePointsShort() {
  VornDShowMsgTip(i18n("common_text_3230"), resDesRead::getIcon(gIDDef::ELITE_POINT, true));
}
