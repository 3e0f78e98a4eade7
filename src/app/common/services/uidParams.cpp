#include "app/common/services/uidParams.h"

#include "app/common/rules/playerHooks.h"
#include "app/common/services/gameFlow.h"
#include "app/common/tables/utilTables.h"

namespace {

// The parameters last as long as the game flow: from the start of the client to its end.
Table paramsOfPlayer() {
  const Ref<Context> client = g_gameFlow::getObject();
  if (!client) return {};
  const Table players = util::getOrCreateTable(client->v, "uidParams");
  return util::getOrCreateTable(players, playerHooks().playerId());
}

}  // namespace

void gSetUidParam(Key paramName, const Value& value) { paramsOfPlayer().set(paramName, value); }
Value gGetUidParam(Key paramName) { return paramsOfPlayer()[paramName]; }
