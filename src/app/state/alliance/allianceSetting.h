// The settings of the player's alliance: how it presents itself, and whom it accepts.
#pragma once

#include <optional>
#include <string>

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class allianceSetting : public PlayerModule {
 public:
  // MESSAGE_ALLIACNE_CHANGE_FLAG_SUCCESS; without `colour` the flag keeps its colour.
  static constexpr Order<void(int flag, const std::optional<int>& colour)> reqModifyFlag{
      "allianceSetting.reqModifyFlag"};
  // MESSAGE_ALLIACNE_NOTICE_CHANGE_SUCCESS
  static constexpr Order<void(const std::string& text)> reqModifyNotice{
      "allianceSetting.reqModifyNotice"};
  // MESSAGE_ALLIANCE_CHANGE_NAME for the name, MESSAGE_ALLIANCE_CHANGE_NICKNAME for the
  // abbreviation, and MESSAGE_ALLIACNE_SETTINGS_SUCCESS for both. If the text is invalid,
  // MESSAGE_ALLIANCE_CREATE_ERR_BACK {err}.
  static constexpr Order<void(const std::string& text)> reqModifyName{
      "allianceSetting.reqModifyName"};
  static constexpr Order<void(const std::string& text)> reqModifyAbbr{
      "allianceSetting.reqModifyAbbr"};
  // Titles by "r<rank>Name". This request and those below are answered by
  // MESSAGE_ALLIACNE_SETTINGS_SUCCESS.
  static constexpr Order<void(const Table& titles)> reqModifyRankName{
      "allianceSetting.reqModifyRankName"};
  static constexpr Order<void(int languageId)> reqModifyLanguage{
      "allianceSetting.reqModifyLanguage"};
  static constexpr Order<void(const std::string& text)> reqModifyManifesto{
      "allianceSetting.reqModifyManifesto"};
  static constexpr Order<void(const std::string& text)> reqModifyWelcomeMsg{
      "allianceSetting.reqModifyWelcomeMsg"};
  static constexpr Order<void(const std::string& mode)> reqModifyRecruitType{
      "allianceSetting.reqModifyRecruitType"};
  static constexpr Order<void(double level, double power)> reqModifyRecruitCondition{
      "allianceSetting.reqModifyRecruitCondition"};
};
