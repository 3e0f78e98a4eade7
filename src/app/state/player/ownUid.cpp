/*
 * Takes the player's id from the player's own record in realmWorld, either directly or, through
 * VornDGetMyUid, only after checking that playerHooks knows a player.
 */
#include "app/state/player/ownUid.h"

#include "app/common/rules/playerHooks.h"
#include "app/state/others/realmWorld.h"

long long ownUid() { return module<realmWorld>().own().uinfo().uid(); }
Value VornDGetMyUid() { return playerHooks().playerId().empty() ? Value() : Value(ownUid()); }
