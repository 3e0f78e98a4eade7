#include "app/game/army/troops/promotionCosts.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/game/army/troops/dailyGold.h"
#include "app/state/base/arrivedGoods.h"
#include "app/state/base/tellLoss.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/queueCtrl.h"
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

void promoteAtOnce(View& screen, Node& button, double gold, Fn<void()> send) {
  spendGoldAtOnce(screen,
                  {"Game:troopPromotionView:saveTime~integer", i18n("common_text_4339"),
                   i18n("soldier_promotion_3")},
                  gold, screen.own([&button, send = std::move(send)] {
                    VornDShowLoading(&button);
                    send();
                  }));
}

void sendPromotion(basePanel& screen, int targetId, double count, int mode, int sourceId) {
  const Request promotion = tellLoss(
      module<armyCtrl>().promotionArmyReq(BUILDID::DRILL_GROUDS, targetId, count, mode, sourceId));
  if (mode == OPERATE_MODE::IMMEDIATELY)
    return void(showArrived(
        promotion,
        [targetId] { return module<armyCtrl>().getArmyCount(targetId, gArmyOpType::all); },
        "MESSAGE_ARMY_TRAIN_IMM_BACK", {{"bid", BUILDID::DRILL_GROUDS}}));
  promotion.then(screen.own([&screen](const Answer& answer) {
    const bool isRunning =
        module<queueCtrl>().queryQueue(gQueueTypeDef::drill_promote_army).has_value();
    if (!answer.isDone() && !(answer.isLost && isRunning)) return;
    hideLoss();
    screen.closePanel();
    VornDSendMessage("MESSAGE_MAINCITY_CLOSE_PROMOTION");
  }));
}

void tellElitePointsShort() {
  VornDShowMsgTip(i18n("common_text_3230"), resDesRead::getIcon(gIDDef::ELITE_POINT, true));
}
