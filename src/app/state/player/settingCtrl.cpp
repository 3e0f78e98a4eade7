#include "app/state/player/settingCtrl.h"

#include "app/common/rules/gameDefines.h"
#include "app/constdef/settingDef.h"
#include "app/constdef/statusDef.h"
#include "app/state/base/putOff.h"
#include "engine/system/digest.h"

PLAYER_MODULE(settingCtrl);

settingCtrl::settingCtrl() : settings_(realm("settings")) {}

bool settingCtrl::checkHaveSecondaryPassword() const {
  return !settings_["secondaryPasswordDigest"].text().empty();
}

bool settingCtrl::isSecondaryPassword(const Value& password) const {
  return !checkHaveSecondaryPassword() ||
         settings_["secondaryPasswordDigest"] == md5(password.text());
}

std::string settingCtrl::getTranslateLanguage() const {
  std::string chosen = settings_["translateLanguage"].text();
  return chosen.empty() ? GameLanguageCopy : chosen;
}

Table settingCtrl::getTLList() const { return settings_["translated"].table(); }
Value settingCtrl::getSetting(int key) const { return settings_["values"].table().byId(key); }

bool settingCtrl::isHideAllianceGiftPlayerName() const {
  return getSetting(gSettingKeyType::HideAllianceGiftPlayerName) == gStatus::YES;
}

Request settingCtrl::reqSetSecondaryPassword(const std::string& password,
                                             const std::string& present) {
  return putOff("settingCtrl.reqSetSecondaryPassword", std::tie(password, present),
                [this](const std::string& password, const std::string& present) {
                  if (password.empty() || !isSecondaryPassword(present))
                    return refuse(gErrDef::Err_ILLEGAL_PARAMS);
                  settings_.set("secondaryPasswordDigest", md5(password));
                  answer();
                });
}

Request settingCtrl::reqSetSetting(int key, const Value& value) {
  return putOff("settingCtrl.reqSetSetting", std::tie(key, value),
                [this](int key, const Value& value) {
                  if (!gCanSettingKeyType(key) || !gSettingValueCheck(key, value))
                    return refuse(gErrDef::Err_ILLEGAL_PARAMS);
                  settings_["values"].table().setById(key, value);
                  answer();
                });
}

Request settingCtrl::hideAllianceGiftNickname() {
  return putOff("settingCtrl.hideAllianceGiftNickname", [this] {
    reqSetSetting(gSettingKeyType::HideAllianceGiftPlayerName, gStatus::YES);
  });
}
Request settingCtrl::showAllianceGiftNickname() {
  return putOff("settingCtrl.showAllianceGiftNickname", [this] {
    reqSetSetting(gSettingKeyType::HideAllianceGiftPlayerName, gStatus::NO);
  });
}
