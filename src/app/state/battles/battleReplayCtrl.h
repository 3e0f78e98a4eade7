// Asks the server for replays of battles.
#pragma once

#include "app/state/base/playerModule.h"

class battleReplayCtrl : public PlayerModule {
 public:
  // MESSAGE_SERVER_BATTLE_REPLAY_INFO_GOTTON brings {battleInfo}, a BattleInfo; without one when
  // the replay is no longer kept. It doesn't say which replay it is: ask for one at a time.
  Request reqBattleReplayInfo(const Value& recordKey);
};
