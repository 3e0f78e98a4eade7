// The settings of the player's alliance: how it presents itself, and whom it accepts.
#pragma once

#include <optional>
#include <string>

#include "app/state/base/playerModule.h"

class allianceSetting : public PlayerModule {
 public:
  // MESSAGE_ALLIACNE_CHANGE_FLAG_SUCCESS; without a colour the old one stays.
  Request reqModifyFlag(int flag, std::optional<int> colour = {});
  Request reqModifyNotice(const std::string& text);  // MESSAGE_ALLIACNE_NOTICE_CHANGE_SUCCESS
  // MESSAGE_ALLIANCE_CHANGE_NAME or _NICKNAME, and the message of the other settings; for an
  // invalid text MESSAGE_ALLIANCE_CREATE_ERR_BACK {err}.
  Request reqModifyName(const std::string& text);
  Request reqModifyAbbr(const std::string& text);
  // Titles by "r<rank>Name". This and the requests below: MESSAGE_ALLIACNE_SETTINGS_SUCCESS.
  Request reqModifyRankName(const Table& titles);
  Request reqModifyLanguage(int languageId);
  Request reqModifyManifesto(const std::string& text);
  Request reqModifyWelcomeMsg(const std::string& text);
  Request reqModifyRecruitType(const std::string& mode);
  Request reqModifyRecruitCondition(int level, double power);
};
