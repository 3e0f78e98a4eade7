#include "app/state/overall/gametop.h"

#include "app/common/rules/playerHooks.h"
#include "app/state/base/timeCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/lordLocalData.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/world/worldMapDefine.h"

PLAYER_MODULE(gametop);

namespace {

bool isIn = false;

// Code that can't include the game state asks about the player through these hooks.
[[maybe_unused]] const bool areHooksSet = [] {
  PlayerHooks& hooks = playerHooks();
  hooks.playerId = [] { return isIn ? std::to_string(module<gametop>().getPlayerID()) : ""; };
  hooks.serverTime = [] { return module<timeCtrl>().getServerTime(); };
  hooks.module = [](std::string_view name) -> Value { return playerModule(name); };
  hooks.vipLevel = []() -> std::optional<int> { return module<vipCtrl>().getCurrentVipLv(); };
  hooks.isSealed = [](PlayerId uid) { return module<lordInfoCtrl>().isUidSealed(uid); };
  hooks.headFrame = [](const Value& head) { return lordLocalData::getHead(head); };
  hooks.isSystemAvatar = [](const std::string& avatar) {
    return lordLocalData::getIsSystemAvatar(avatar);
  };
  hooks.castleLevel = [] { return playerCity().getCastleLv(); };
  return true;
}();

}  // namespace

long long gametop::getPlayerID() const { return module<lordInfoCtrl>().getBaseInfo().uid(); }

int gametop::getKingdomID() const { return module<lordInfoCtrl>().getCurrentKid(); }

void gametop::StartGame() {
  EnterGame();
  announce("MESSAGE_MAINSCEN_LOGINSUCCESS");
}

void gametop::EnterGame() { isIn = true; }

void gametop::Logout() {
  isIn = false;
  worldMapDefine::currentMapKindomID.reset();
  Scheduler::main().after(0, [] {
    const double ahead = module<timeCtrl>().ahead();
    resetPlayerModules();
    module<timeCtrl>().setAhead(ahead);  // logging out doesn't reset the clock
  });
}

bool gametop::isLoggedIn() { return isIn; }
