#include "app/state/alliance/allianceSetting.h"

#include "app/state/base/tellLoss.h"

PLAYER_MODULE(allianceSetting);

// Nobody takes a lost answer for a success, but who shows the alliance reads it anew.
static Request change(std::string_view name, const Args& values) {
  return tellLoss(ask(name, values), "MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
}

Request allianceSetting::reqModifyFlag(int flag, std::optional<int> colour) {
  return change("allianceSetting.reqModifyFlag", {flag, colour ? Value(*colour) : Value()});
}
Request allianceSetting::reqModifyNotice(const std::string& text) {
  return change("allianceSetting.reqModifyNotice", {text});
}
Request allianceSetting::reqModifyName(const std::string& text) {
  return change("allianceSetting.reqModifyName", {text});
}
Request allianceSetting::reqModifyAbbr(const std::string& text) {
  return change("allianceSetting.reqModifyAbbr", {text});
}
Request allianceSetting::reqModifyRankName(const Table& titles) {
  return change("allianceSetting.reqModifyRankName", {titles});
}
Request allianceSetting::reqModifyLanguage(int languageId) {
  return change("allianceSetting.reqModifyLanguage", {languageId});
}
Request allianceSetting::reqModifyManifesto(const std::string& text) {
  return change("allianceSetting.reqModifyManifesto", {text});
}
Request allianceSetting::reqModifyWelcomeMsg(const std::string& text) {
  return change("allianceSetting.reqModifyWelcomeMsg", {text});
}
Request allianceSetting::reqModifyRecruitType(const std::string& mode) {
  return change("allianceSetting.reqModifyRecruitType", {mode});
}
Request allianceSetting::reqModifyRecruitCondition(int level, double power) {
  return change("allianceSetting.reqModifyRecruitCondition", {level, power});
}
