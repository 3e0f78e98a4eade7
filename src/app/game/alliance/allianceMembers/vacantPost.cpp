/*
 * Decides which button an empty post shows and what a tap on it does. The post's type has to be
 * stored before the buttons are set, because the test for an application looks the post up by it.
 */
#include "app/game/alliance/allianceMembers/vacantPost.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/game/alliance/allianceMembers/memberLists.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/secondTap.h"

void vacantPost::construct() {
  basePanel::construct();
  withdraw_->setTitle(i18n("alliance_officer_12"));
  // Each button appears in the other's place, so a second tap may be meant for the other one.
  bindCellTap(*apply_, [this] {
    if (!isSecondTap()) apply();
  });
  bindCellTap(*withdraw_, [this] {
    if (!isSecondTap()) module<allianceMgr>().reqOfficerWithdraw(type_);
  });
}

void vacantPost::initData(const Args& args) {
  type_ = args[0].integer();
  aid_ = args[1];
  bool isOwn = memberLists::isOwn(aid_);
  apply_->setTitle(i18n(module<allianceMgr>().isLeader() ? "common_text_687" : "common_text_182"));
  // At most one of the two buttons shows, since they need opposite answers from isApply. Outsiders
  // see neither, and a member who already holds a post cannot apply for another.
  apply_->setVisible(isOwn && !isApply() && !module<memberMgr>().istOfficer(ownUid()));
  withdraw_->setVisible(isOwn && isApply());
}

// Whether the player has applied; the leader never has.
bool vacantPost::isApply() const {
  OfficerPost post = module<memberMgr>().getOfficer()[type_];
  return !module<allianceMgr>().isLeader() && placeOfId(post.applylist(), ownUid());
}

void vacantPost::apply() {
  // Tested at the tap, because a war may have begun since the button was shown. It comes first, so
  // it stops the leader's appointments as well as applications.
  if (worldMapDefine::isInWar() || worldMapDefine::isInKingdomBattle()) {
    VornDShowMsgTip(i18n("common_text_3302"));
  } else if (module<allianceMgr>().isLeader()) {
    openPanel("allianceOfficerAppoint", {type_, aid_});
  } else {
    module<allianceMgr>().reqOfficerApply(type_);
  }
}
