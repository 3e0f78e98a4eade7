/*
 * Creates the shared hooks and answers on first use; neither is ever freed.
 */
#include "app/common/device/sdkHooks.h"

SdkHooks& sdkHooks() {
  static auto* hooks = new SdkHooks;
  return *hooks;
}

Table& sdkConstSaveTable() {
  static auto* answers = new Table;
  return *answers;
}
