/*
 * Keeps one set of hooks for the whole program, created on the first call and not destroyed at
 * exit.
 */
#include "app/common/playerHooks.h"

PlayerHooks& playerHooks() {
  static auto* hooks = new PlayerHooks;
  return *hooks;
}
