// How the player's alliance presents itself, and whom it admits.

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/allianceNews.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/allianceSetting.h"
#include "app/state/others/realmWorld.h"

namespace {

// Changes the properties of the player's alliance on request. Each rule tests the permission
// first, and where gold is due, it is paid after the other tests and before anything is written,
// so a refused request neither costs nor changes anything. Simple settings go through change(),
// names and abbreviations through rename(), while the flag and the notice have steps of their own.
constexpr double kFlagPause = 86400;  // seconds between two changes of the flag's colour

// The keys of `properties` are written into the alliance's table as they are, so callers have to
// use the names under which the properties are stored. The permission is tested before
// ownAlliance() is dereferenced.
Answer change(int permission, const Table& properties) {
  if (!mayOwn(permission)) return notAllowed();
  ownAlliance()->property().table.merge(properties);
  return {"MESSAGE_ALLIACNE_SETTINGS_SUCCESS"};
}

const Rule flag(allianceSetting::reqModifyFlag,
                [](int flag, const std::optional<int>& colour) -> Answer {
                  if (!mayOwn(gAPermission::MODIFY_FLAG)) return notAllowed();
                  AllianceProperty property = ownAlliance()->property();
                  const double now = serviceFunctions::systemTime();
                  // Only a change that includes the colour can be free, and only such changes need
                  // a pause between them.
                  if (colour && property.modifyFlagColourCDTime() > now)
                    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
                  // Without a colour this is false, so a change of the flag alone costs its price
                  // and leaves the free change unused.
                  const bool isFree = colour && property.changeFlagColorFree();
                  const double gold = isFree ? 0 : allianceDesRead::getAllianceFlagPrice(flag);
                  if (!playerGoods::pay(gIDDef::GOLD, gold))
                    return refusal(gErrDef::Err_GOLD_NOT_REACH);
                  property.flag(flag);
                  if (colour) {
                    property.allianceColour(*colour);
                    property.changeFlagColorFree(false);
                    // The pause also starts after a free change.
                    property.modifyFlagColourCDTime(now + kFlagPause);
                  }
                  return {"MESSAGE_ALLIACNE_CHANGE_FLAG_SUCCESS"};
                });

const Rule notice(allianceSetting::reqModifyNotice, [](const std::string& text) -> Answer {
  if (!mayOwn(gAPermission::EDIT_NOTICE)) return notAllowed();
  ownAlliance()->property().notice(text);
  // The notice is kept in two places, the alliance's properties and its news, so both have to be
  // updated.
  allianceNews::setNotice(text);
  return {"MESSAGE_ALLIACNE_NOTICE_CHANGE_SUCCESS"};
});

// Changes the alliance's name or abbreviation, and answers with `done`. `error` says what is wrong
// with the text, and is shown where the player edits it.
Answer rename(int permission, Key property, const std::string& text, std::string_view error,
              double gold, MessageName done) {
  if (!mayOwn(permission)) return notAllowed();
  // A bad text is answered with a message of its own rather than a refusal, so that the error
  // reaches the editing screen. It comes before the payment.
  if (error != gErrDef::Err_None) return {"MESSAGE_ALLIANCE_CREATE_ERR_BACK", {{"err", error}}};
  if (!playerGoods::pay(gIDDef::GOLD, gold)) return refusal(gErrDef::Err_GOLD_NOT_REACH);
  ownAlliance()->property().table.set(property, text);
  // Has to follow the change, so that the realm is refreshed with the new text.
  module<realmWorld>().refresh(*ownAlliance());
  // Two messages go out: this general one for changed settings, and `done` for the particular
  // text.
  push("MESSAGE_ALLIACNE_SETTINGS_SUCCESS");
  return done;
}

const Rule name(allianceSetting::reqModifyName, [](const std::string& text) -> Answer {
  return rename(gAPermission::MODIFY_NAME, "name", text,
                module<allianceQuery>().reqCheckAllianceName(text),
                gConstValue::ALLIANCE_MODIFY_ALLIANCE_NAME_GOLD, "MESSAGE_ALLIANCE_CHANGE_NAME");
});

const Rule abbreviation(allianceSetting::reqModifyAbbr, [](const std::string& text) -> Answer {
  return rename(
      gAPermission::MODIFY_ABBR, "abbr", text, module<allianceQuery>().reqCheckAllianceAbbr(text),
      gConstValue::ALLIANCE_MODIFY_ALLIANCE_ABBT_GOLD, "MESSAGE_ALLIANCE_CHANGE_NICKNAME");
});

const Rule rankTitles(allianceSetting::reqModifyRankName, [](const Table& titles) -> Answer {
  // The titles come from the client as a table and are merged directly, so its keys have to be
  // property names already.
  return change(gAPermission::MODIFY_RANK_NAME, titles);
});

const Rule language(allianceSetting::reqModifyLanguage, [](int languageId) -> Answer {
  return change(gAPermission::MODIFY_LANGUAGE, {{"language", languageId}});
});

const Rule manifesto(allianceSetting::reqModifyManifesto, [](const std::string& text) -> Answer {
  return change(gAPermission::MODIFY_MANIFESTO, {{"manifesto", text}});
});

const Rule welcome(allianceSetting::reqModifyWelcomeMsg, [](const std::string& text) -> Answer {
  return change(gAPermission::ALLIANCE_WELCOME, {{"welcome", text}});
});

const Rule recruiting(allianceSetting::reqModifyRecruitType, [](const std::string& mode) -> Answer {
  return change(gAPermission::MODIFY_RECRUIT, {{"recruitType", mode}});
});

const Rule conditions(
    allianceSetting::reqModifyRecruitCondition, [](double level, double power) -> Answer {
      // Level and power are written in one step, under the same permission as the recruiting mode.
      return change(gAPermission::MODIFY_RECRUIT, {{"joinLevel", level}, {"joinPower", power}});
    });

}  // namespace
