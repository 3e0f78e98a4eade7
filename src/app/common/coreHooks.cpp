/*
 * Creates the shared hooks at the first call and never destroys them, so they remain usable while
 * the program exits.
 */
#include "app/common/coreHooks.h"

CoreHooks& coreHooks() {
  static auto* hooks = new CoreHooks;
  return *hooks;
}
