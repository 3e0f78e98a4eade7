#include "app/state/alliance/allianceSetting.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceSetting);

namespace {

constexpr double kFlagPause = 86400;  // between two changes of the flag

std::optional<Alliance> changeable(int permission) {
  if (!module<permissionCtrl>().hasPlayerPermission(permission)) return {};
  return module<allianceMgr>().getAlliance();
}

}  // namespace

void allianceSetting::set(int permission, const Table& properties) {
  auto alliance = changeable(permission);
  if (!alliance) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  alliance->property().table.merge(properties);
  answer("MESSAGE_ALLIACNE_SETTINGS_SUCCESS");
}

Request allianceSetting::reqModifyFlag(int flag, const Value& colour) {
  return putOff(
      "allianceSetting.reqModifyFlag", std::tie(flag, colour),
      [this](int flag, const Value& colour) {
        auto alliance = changeable(gAPermission::MODIFY_FLAG);
        double now = serviceFunctions::systemTime();
        // Only where the colour is chosen, too, can a change be free, and the next one has to wait.
        bool hasColour = !colour.isNothing();
        if (!alliance || (hasColour && alliance->property().modifyFlagColourCDTime() > now))
          return refuse(gErrDef::Err_CONDITION_NOT_REACH);
        AllianceProperty property = alliance->property();
        bool isFree = hasColour && property.changeFlagColorFree();
        double gold = isFree ? 0 : allianceDesRead::getAllianceFlagPrice(flag);
        if (!playerGoods::pay(gIDDef::GOLD, gold)) return refuse(gErrDef::Err_GOLD_NOT_REACH);
        property.flag(flag);
        if (hasColour) {
          property.allianceColour(colour.integer());
          property.changeFlagColorFree(false);
          property.modifyFlagColourCDTime(now + kFlagPause);
        }
        answer("MESSAGE_ALLIACNE_CHANGE_FLAG_SUCCESS");
      });
}

Request allianceSetting::reqModifyNotice(const std::string& text) {
  return putOff("allianceSetting.reqModifyNotice", std::tie(text), [this](const std::string& text) {
    auto alliance = changeable(gAPermission::EDIT_NOTICE);
    if (!alliance) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    alliance->property().notice(text);
    module<allianceLog>().setNotice(text);
    answer("MESSAGE_ALLIACNE_NOTICE_CHANGE_SUCCESS");
  });
}

void allianceSetting::rename(Key property, const std::string& text, std::string_view error,
                             double gold, MessageName done) {
  auto alliance =
      changeable(property == Key("name") ? gAPermission::MODIFY_NAME : gAPermission::MODIFY_ABBR);
  if (alliance && error != gErrDef::Err_None)
    return answer("MESSAGE_ALLIANCE_CREATE_ERR_BACK", {{"err", error}});
  // The editor tells only what is wrong with the text.
  if (!alliance || !playerGoods::pay(gIDDef::GOLD, gold)) {
    error = alliance ? gErrDef::Err_GOLD_NOT_REACH : gErrDef::Err_CONDITION_NOT_REACH;
    refuse(error);
    return announce("MESSAGE_ALLIANCE_CREATE_ERR_BACK", {{"err", error}});
  }
  alliance->property().table.set(property, text);
  module<realmWorld>().refresh(*alliance);
  answer(done);
}

Request allianceSetting::reqModifyName(const std::string& text) {
  return putOff("allianceSetting.reqModifyName", std::tie(text), [this](const std::string& text) {
    rename("name", text, module<allianceQuery>().reqCheckAllianceName(text),
           gConstValue::ALLIANCE_MODIFY_ALLIANCE_NAME_GOLD, "MESSAGE_ALLIANCE_CHANGE_NAME");
  });
}
Request allianceSetting::reqModifyAbbr(const std::string& text) {
  return putOff("allianceSetting.reqModifyAbbr", std::tie(text), [this](const std::string& text) {
    rename("abbr", text, module<allianceQuery>().reqCheckAllianceAbbr(text),
           gConstValue::ALLIANCE_MODIFY_ALLIANCE_ABBT_GOLD, "MESSAGE_ALLIANCE_CHANGE_NICKNAME");
  });
}

Request allianceSetting::reqModifyRankName(const Table& titles) {
  return putOff("allianceSetting.reqModifyRankName", std::tie(titles),
                [this](const Table& titles) { set(gAPermission::MODIFY_RANK_NAME, titles); });
}
Request allianceSetting::reqModifyLanguage(int languageId) {
  return putOff("allianceSetting.reqModifyLanguage", std::tie(languageId), [this](int languageId) {
    set(gAPermission::MODIFY_LANGUAGE, {{"language", languageId}});
  });
}
Request allianceSetting::reqModifyManifesto(const std::string& text) {
  return putOff("allianceSetting.reqModifyManifesto", std::tie(text),
                [this](const std::string& text) {
                  set(gAPermission::MODIFY_MANIFESTO, {{"manifesto", text}});
                });
}
Request allianceSetting::reqModifyWelcomeMsg(const std::string& text) {
  return putOff("allianceSetting.reqModifyWelcomeMsg", std::tie(text),
                [this](const std::string& text) {
                  set(gAPermission::ALLIANCE_WELCOME, {{"welcome", text}});
                });
}
Request allianceSetting::reqModifyRecruitType(const std::string& mode) {
  return putOff("allianceSetting.reqModifyRecruitType", std::tie(mode),
                [this](const std::string& mode) {
                  set(gAPermission::MODIFY_RECRUIT, {{"recruitType", mode}});
                });
}
Request allianceSetting::reqModifyRecruitCondition(int level, double power) {
  return putOff("allianceSetting.reqModifyRecruitCondition", std::tie(level, power),
                [this](int level, double power) {
                  set(gAPermission::MODIFY_RECRUIT, {{"joinLevel", level}, {"joinPower", power}});
                });
}
