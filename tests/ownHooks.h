// The hooks to the player's state, empty for one test and given back after it.
#pragma once

#include "app/common/rules/playerHooks.h"

struct OwnPlayerHooks {
  OwnPlayerHooks() { playerHooks() = {}; }
  ~OwnPlayerHooks() { playerHooks() = before; }
  const PlayerHooks before = playerHooks();
};
