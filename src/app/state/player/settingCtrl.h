// What the player has set on the server: privacy, language of translations, secondary password.
#pragma once

#include <string>

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class settingCtrl : public PlayerModule {
 public:
  // Demolishing a building above this level needs the secondary password.
  static constexpr int kGuardedBuildLv = 20;
  bool checkHaveSecondaryPassword() const;
  // Whether `password` is the secondary password; always true for a player without one.
  bool isSecondaryPassword(const Value& password) const;

  // The language into which other players' messages are translated.
  std::string getTranslateLanguage() const;
  // Languages that are translated without asking.
  Table getTLList() const;

  // ---- the settings of gSettingKeyType
  Value getSetting(int key) const;
  bool isHideAllianceGiftPlayerName() const;

  // ---- requests
  // `present` must be the present password, if there is one.
  Request reqSetSecondaryPassword(const std::string& password, const std::string& present = {});
  static constexpr Order<void(int key, const Value& value)> reqSetSetting{
      "settingCtrl.reqSetSetting"};
  Request hideAllianceGiftNickname();
  Request showAllianceGiftNickname();

  // The order that `reqSetSecondaryPassword` sends.
  static constexpr Order<void(const std::string& password, const std::string& present)>
      setSecondaryPassword{"settingCtrl.reqSetSecondaryPassword"};
};
