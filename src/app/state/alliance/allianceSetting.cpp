#include "app/state/alliance/allianceSetting.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/tellLoss.h"

PLAYER_MODULE(allianceSetting);

static bool holds(const Table& properties) {
  for (const Table::Entry& wanted : properties)
    if (module<allianceMgr>().getAllianceProperty(wanted.key) != wanted.value) return false;
  return true;
}

// After a lost answer, screens that show the alliance reload it. If the change was made all the
// same, it is reported as done.
static Request change(std::string_view name, const Args& values, const Table& wanted,
                      MessageName done = "MESSAGE_ALLIACNE_SETTINGS_SUCCESS") {
  return tellLoss(ask(name, values), "MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}})
      .then([wanted = wanted.copy(), done](const Answer& answer) {
        if (!answer.isLost || !holds(wanted)) return;
        hideLoss();
        VornDSendMessage(done);
      });
}

Request allianceSetting::reqModifyFlag(int flag, std::optional<int> colour) {
  Table wanted{{"flag", flag}};
  if (colour) wanted.set("allianceColour", *colour);
  return change("allianceSetting.reqModifyFlag", {flag, colour ? Value(*colour) : Value()}, wanted,
                "MESSAGE_ALLIACNE_CHANGE_FLAG_SUCCESS");
}
Request allianceSetting::reqModifyNotice(const std::string& text) {
  return change("allianceSetting.reqModifyNotice", {text}, {{"notice", text}},
                "MESSAGE_ALLIACNE_NOTICE_CHANGE_SUCCESS");
}
Request allianceSetting::reqModifyName(const std::string& text) {
  return change("allianceSetting.reqModifyName", {text}, {{"name", text}},
                "MESSAGE_ALLIANCE_CHANGE_NAME");
}
Request allianceSetting::reqModifyAbbr(const std::string& text) {
  return change("allianceSetting.reqModifyAbbr", {text}, {{"abbr", text}},
                "MESSAGE_ALLIANCE_CHANGE_NICKNAME");
}
Request allianceSetting::reqModifyRankName(const Table& titles) {
  return change("allianceSetting.reqModifyRankName", {titles}, titles);
}
Request allianceSetting::reqModifyLanguage(int languageId) {
  return change("allianceSetting.reqModifyLanguage", {languageId}, {{"language", languageId}});
}
Request allianceSetting::reqModifyManifesto(const std::string& text) {
  return change("allianceSetting.reqModifyManifesto", {text}, {{"manifesto", text}});
}
Request allianceSetting::reqModifyWelcomeMsg(const std::string& text) {
  return change("allianceSetting.reqModifyWelcomeMsg", {text}, {{"welcome", text}});
}
Request allianceSetting::reqModifyRecruitType(const std::string& mode) {
  return change("allianceSetting.reqModifyRecruitType", {mode}, {{"recruitType", mode}});
}
Request allianceSetting::reqModifyRecruitCondition(int level, double power) {
  return change("allianceSetting.reqModifyRecruitCondition", {level, power},
                {{"joinLevel", level}, {"joinPower", power}});
}
