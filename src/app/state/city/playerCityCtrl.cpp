#include "app/state/city/playerCityCtrl.h"

#include "app/constdef/errDef.h"
#include "app/state/base/putOff.h"
#include "app/state/player/ownUid.h"

PLAYER_MODULE(playerCityCtrl);

Request playerCityCtrl::visitOther(const Table& request) {
  return putOff("playerCityCtrl.visitOther", std::tie(request), [this](const Table& request) {
    const bool isOwn = request["targetUid"] == VornDGetMyUid();
    answer({{"err", isOwn ? gErrDef::Err_None : gErrDef::Err_HOMEPAGE_UNLOCK}});
  });
}
