// Clears the hooks to the player's state for one test, and restores them afterwards.
#pragma once

#include "app/common/rules/playerHooks.h"

struct OwnPlayerHooks {
  OwnPlayerHooks() { playerHooks() = {}; }
  ~OwnPlayerHooks() { playerHooks() = before; }
  const PlayerHooks before = playerHooks();
};
