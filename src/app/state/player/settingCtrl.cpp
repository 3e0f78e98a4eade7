/*
 * Answers questions about the player's settings from the "settings" records and turns changes into
 * requests. The getters read the records at each call and keep no copy. The request methods only
 * return orders and write no records themselves.
 */
#include "app/state/player/settingCtrl.h"

#include "app/common/rules/gameDefines.h"
#include "app/constdef/settingDef.h"
#include "app/constdef/statusDef.h"
#include "app/state/base/records.h"
#include "engine/system/digest.h"

PLAYER_MODULE(settingCtrl);

static Table settings() { return records("settings"); }

bool settingCtrl::checkHaveSecondaryPassword() const {
  return !settings()["secondaryPasswordDigest"].text().empty();
}

bool settingCtrl::isSecondaryPassword(const Value& password) const {
  // Only a digest of the password is recorded, so the input is hashed before the comparison.
  // Without the first test, a player who has no password would fail, since no digest is empty.
  return !checkHaveSecondaryPassword() ||
         settings()["secondaryPasswordDigest"] == md5(password.text());
}

std::string settingCtrl::getTranslateLanguage() const {
  std::string chosen = settings()["translateLanguage"].text();
  // Empty text means that no language was chosen.
  return chosen.empty() ? GameLanguageCopy : chosen;
}

Table settingCtrl::getTLList() const { return settings()["translated"].table(); }
Value settingCtrl::getSetting(int key) const { return settings()["values"].table().byId(key); }

bool settingCtrl::isHideAllianceGiftPlayerName() const {
  return getSetting(gSettingKeyType::HideAllianceGiftPlayerName) == gStatus::YES;
}

Request settingCtrl::reqSetSecondaryPassword(const std::string& password,
                                             const std::string& present) {
  // `setSecondaryPassword` is the order object declared in the class. This wrapper adds the
  // default for `present`, which the order itself doesn't have.
  return setSecondaryPassword(password, present);
}
Request settingCtrl::hideAllianceGiftNickname() {
  return reqSetSetting(gSettingKeyType::HideAllianceGiftPlayerName, gStatus::YES);
}
Request settingCtrl::showAllianceGiftNickname() {
  return reqSetSetting(gSettingKeyType::HideAllianceGiftPlayerName, gStatus::NO);
}
