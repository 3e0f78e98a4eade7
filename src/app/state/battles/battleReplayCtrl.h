// Asks the server for replays of battles.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class battleReplayCtrl : public PlayerModule {
 public:
  // Answered by MESSAGE_SERVER_BATTLE_REPLAY_INFO_GOTTON {battleInfo}, a BattleInfo, which is
  // missing if the replay is no longer kept. The message doesn't say which replay it is, so ask for
  // one at a time.
  static constexpr Question<void(const Value& recordKey)> reqBattleReplayInfo{
      "battleReplayCtrl.reqBattleReplayInfo"};
};
