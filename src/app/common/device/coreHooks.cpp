/*
 * One set of hooks for all modules, made on first use and deliberately not destroyed at exit.
 */
#include "app/common/device/coreHooks.h"

CoreHooks& coreHooks() {
  static auto* hooks = new CoreHooks;
  return *hooks;
}
