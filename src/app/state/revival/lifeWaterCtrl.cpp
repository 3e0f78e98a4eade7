#include "app/state/revival/lifeWaterCtrl.h"

#include "app/state/base/moduleOperations.h"
#include "app/state/items/playerGoods.h"

PLAYER_MODULE(lifeWaterCtrl);
MODULE_OPERATION(lifeWaterCtrl, getResurrectionState);

double lifeWaterCtrl::getCurItemCount() const { return playerGoods::count(revival()["item"]); }

Request lifeWaterCtrl::changeDeadScore() { return ask("lifeWaterCtrl.changeDeadScore"); }

// ---- the alliance's help

Request lifeWaterCtrl::reqGetHelpPlayerInfo(PlayerId uid) {
  return ask("lifeWaterCtrl.reqGetHelpPlayerInfo", {uid});
}

Request lifeWaterCtrl::reqGetHelpListInfo() { return ask("lifeWaterCtrl.reqGetHelpListInfo"); }

Request lifeWaterCtrl::reqHelpPlayerRelive(PlayerId uid, int count) {
  return ask("lifeWaterCtrl.reqHelpPlayerRelive", {uid, count});
}

Request lifeWaterCtrl::reqSendHelpReliveArmy() {
  return ask("lifeWaterCtrl.reqSendHelpReliveArmy");
}

Request lifeWaterCtrl::reqSendHelpChat() { return ask("lifeWaterCtrl.reqSendHelpChat"); }
