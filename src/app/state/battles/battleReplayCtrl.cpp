#include "app/state/battles/battleReplayCtrl.h"

PLAYER_MODULE(battleReplayCtrl);

Request battleReplayCtrl::reqBattleReplayInfo(const Value& recordKey) {
  return ask("battleReplayCtrl.reqBattleReplayInfo", {recordKey});
}
