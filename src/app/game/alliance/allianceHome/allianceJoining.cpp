/*
 * Decides how the player can get into an alliance and sends the matching request. The kind is
 * worked out for the button and handed back to joinAlliance on a tap, which is when the
 * requirements are checked.
 */
#include "app/game/alliance/allianceHome/allianceJoining.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

bool hasApplied(const AllianceProperty& property) {
  return placeOfId(module<memberMgr>().getOwnMember().curApplyList(), property.aid());
}

}  // namespace

int allianceJoinKind(const Alliance& alliance) {
  AllianceProperty property = alliance.property();
  // An application outranks the rest: even an open alliance gives CANCEL while it is on the
  // player's list. After that, only a private alliance without an invitation gives APPLY.
  if (hasApplied(property)) return gAJoinBtnType::CANCEL;
  bool isOpen = property.recruitType() != gARecruit::private_ || isInvitedTo(alliance);
  return isOpen ? gAJoinBtnType::JOIN : gAJoinBtnType::APPLY;
}

bool meetsRequirements(const Alliance& alliance) {
  const AllianceProperty property = alliance.property();
  // Level and power must both be reached, and equal is enough: for a joinLevel of 6, castle level
  // 6 passes, while 5 fails whatever the power.
  return isInvitedTo(alliance) ||
         (gGetCastleLv() >= property.joinLevel() &&
          module<lordInfoCtrl>().getLordInfo().fcInfo().totalFc() >= property.joinPower());
}

bool isInvitedTo(const Alliance& alliance) {
  return alliance.hasInvitation(module<lordInfoCtrl>().getBaseInfo().uid());
}

void joinAlliance(const Alliance& alliance, int kind) {
  AllianceProperty property = alliance.property();
  if (property.isMigration()) {
    VornDShowMsgBox(i18n("common_text_2168"), i18n("common_text_204"));
    return;
  }
  if (!meetsRequirements(alliance)) {
    VornDShowMsgTip(i18n("common_text_1159"), "#icon_alliance_no.png");
    return;
  }
  allianceMgr& mgr = module<allianceMgr>();
  // CANCEL sends nothing here. The applications are looked up again because the button's kind may
  // be out of date.
  if (kind == gAJoinBtnType::JOIN) mgr.reqJoinAlliance(property.aid());
  if (kind == gAJoinBtnType::APPLY && !hasApplied(property)) mgr.reqApplyJion(property.aid());
}
