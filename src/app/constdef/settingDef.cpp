/*
 * Decides which settings keys are accepted and which values each may hold, checking the key first
 * so that an unknown key rejects every value.
 */
#include "app/constdef/settingDef.h"

#include "app/constdef/statusDef.h"
#include "engine/base/value.h"

bool gCanSettingKeyType(int key) {
  // Both ends are included, so keys 1 to 5 pass. A key added after HideRuneEffect needs this upper
  // bound moved.
  return key >= gSettingKeyType::QueueShowSwitch && key <= gSettingKeyType::HideRuneEffect;
}

bool gSettingValueCheck(int key, const Value& value) {
  if (!gCanSettingKeyType(key)) return false;
  if (key == gSettingKeyType::QueueShowSwitch)
    return value.isNumber() && value.num() >= 0 && value.num() <= 1;
  return value == gStatus::YES || value == gStatus::NO;
}
