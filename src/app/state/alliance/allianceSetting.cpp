#include "app/state/alliance/allianceSetting.h"

PLAYER_MODULE(allianceSetting);

Request allianceSetting::reqModifyFlag(int flag, std::optional<int> colour) {
  return ask("allianceSetting.reqModifyFlag", {flag, colour ? Value(*colour) : Value()});
}
Request allianceSetting::reqModifyNotice(const std::string& text) {
  return ask("allianceSetting.reqModifyNotice", {text});
}
Request allianceSetting::reqModifyName(const std::string& text) {
  return ask("allianceSetting.reqModifyName", {text});
}
Request allianceSetting::reqModifyAbbr(const std::string& text) {
  return ask("allianceSetting.reqModifyAbbr", {text});
}
Request allianceSetting::reqModifyRankName(const Table& titles) {
  return ask("allianceSetting.reqModifyRankName", {titles});
}
Request allianceSetting::reqModifyLanguage(int languageId) {
  return ask("allianceSetting.reqModifyLanguage", {languageId});
}
Request allianceSetting::reqModifyManifesto(const std::string& text) {
  return ask("allianceSetting.reqModifyManifesto", {text});
}
Request allianceSetting::reqModifyWelcomeMsg(const std::string& text) {
  return ask("allianceSetting.reqModifyWelcomeMsg", {text});
}
Request allianceSetting::reqModifyRecruitType(const std::string& mode) {
  return ask("allianceSetting.reqModifyRecruitType", {mode});
}
Request allianceSetting::reqModifyRecruitCondition(int level, double power) {
  return ask("allianceSetting.reqModifyRecruitCondition", {level, power});
}
