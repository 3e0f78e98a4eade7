/*
 * Saves and reads options through localSettingRead under a key that may belong to one player. Both
 * directions build the key with storedKey(), so a value is found again only with the same `byUID`
 * as when it was saved.
 */
#include "app/common/device/settings.h"

#include "app/common/device/localSettingRead.h"
#include "app/common/rules/playerHooks.h"
#include "app/common/strings/logger.h"

namespace {

// With `byUID`, the key is the player's id, the separator and then `key`. While the id is still
// empty the plain key is used, so a value saved then isn't found under the player's own key later.
std::string storedKey(std::string_view key, const ConfigArgs& args) {
  std::string player = args.byUID ? playerHooks().playerId() : "";
  if (!player.empty()) player += localSettingRead::splitString;
  return player += key;
}

}  // namespace

bool VornDConfigSet(std::string_view key, const Value& value, const ConfigArgs& args) {
  return localSettingRead::setItem(storedKey(key, args), value);
}

Value VornDConfigGet(std::string_view key, const ConfigArgs& args) {
  std::string stored = storedKey(key, args);
  if (args.byUID) Log::d("realKey = " + stored);
  return localSettingRead::getItem(stored);
}
