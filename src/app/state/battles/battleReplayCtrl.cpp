#include "app/state/battles/battleReplayCtrl.h"

#include "app/state/base/putOff.h"
#include "app/state/battles/mailMgr.h"

PLAYER_MODULE(battleReplayCtrl);

Request battleReplayCtrl::reqBattleReplayInfo(const Value& recordKey) {
  return putOff("battleReplayCtrl.reqBattleReplayInfo", std::tie(recordKey),
                [this](const Value& recordKey) {
                  Table reply{{"recordKey", recordKey}};
                  if (auto replay = module<mailMgr>().getReplay(recordKey.text()))
                    reply.set("battleInfo", replay->table.deepCopy());
                  answer("MESSAGE_SERVER_BATTLE_REPLAY_INFO_GOTTON", reply);
                });
}
