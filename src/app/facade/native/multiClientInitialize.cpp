/*
 * Asks the notice service for the player's country, and the game server for its time.
 */
#include "app/facade/native/multiClientInitialize.h"

#include "app/common/device/httpRequests.h"
#include "app/common/device/serverConfig.h"
#include "app/common/device/settings.h"
#include "app/common/rules/gameDefines.h"
#include "app/state/base/timeCtrl.h"

void multiClientInitialize::recordQuorCountry() {
  client_country = "unknow";
  const std::string kingdom =
      std::to_string(VornDConfigGet("Game:LoginView:setKingdomID~integer").integer());
  VornDHttpRequest(
      [](const Value& answer) {
        // An answer without a country leaves "unknow" in place. The kingdom and the language go
        // along in the request's address.
        if (!answer["country"].isNothing()) client_country = answer["country"].text();
      },
      gSvrConfig()["daxNoticeURL"].text() + "?kid=" + kingdom + "&language=" + GameLanguageCopy);
}

void multiClientInitialize::judgeUserIsOnline2CallSDK2Push() {
  module<timeCtrl>().getServerTimeReq({{"checkServerIsOK4SDKCallBack", true}});
}
