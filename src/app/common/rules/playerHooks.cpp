#include "app/common/rules/playerHooks.h"

PlayerHooks& playerHooks() {
  static auto* hooks = new PlayerHooks;
  return *hooks;
}
