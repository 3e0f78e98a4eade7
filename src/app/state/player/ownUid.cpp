#include "app/state/player/ownUid.h"

#include "app/common/rules/playerHooks.h"
#include "app/state/player/lordInfoCtrl.h"

long long ownUid() { return module<lordInfoCtrl>().getBaseInfo().uid(); }
Value VornDGetMyUid() { return playerHooks().playerId().empty() ? Value() : Value(ownUid()); }
