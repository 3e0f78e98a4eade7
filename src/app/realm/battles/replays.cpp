// The replays of battles.

#include "app/realm/base/rule.h"
#include "app/state/battles/battleReplayCtrl.h"
#include "app/state/battles/mailMgr.h"

namespace {

// The answer has no `battleInfo` if the replay is no longer kept.
const Rule replay(battleReplayCtrl::reqBattleReplayInfo, [](const Value& recordKey) {
  Table reply{{"recordKey", recordKey.text()}};
  if (const auto kept = module<mailMgr>().getReplay(recordKey.text()))
    reply.set("battleInfo", kept->table.deepCopy());
  return Answer("MESSAGE_SERVER_BATTLE_REPLAY_INFO_GOTTON", reply);
});

}  // namespace
