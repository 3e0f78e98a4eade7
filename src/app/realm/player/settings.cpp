// The player's settings on the server.

#include <string>

#include "app/constdef/settingDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/allianceGifts.h"
#include "app/state/player/settingCtrl.h"
#include "engine/system/digest.h"

namespace {

const Rule setPassword(settingCtrl::setSecondaryPassword,
                       [](const std::string& password, const std::string& present) -> Answer {
                         if (password.empty() ||
                             !module<settingCtrl>().isSecondaryPassword(present))
                           return refusal(gErrDef::Err_ILLEGAL_PARAMS);
                         records("settings").set("secondaryPasswordDigest", md5(password));
                         return {};
                       });

const Rule set(settingCtrl::reqSetSetting, [](int key, const Value& value) -> Answer {
  if (!gCanSettingKeyType(key) || !gSettingValueCheck(key, value))
    return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  records("settings")["values"].table().setById(key, value);
  if (key == gSettingKeyType::HideAllianceGiftPlayerName) allianceGifts::signOwn();
  return {};
});

}  // namespace
