/*
 * Overlays the row of a building's member with its own pictures, troop style and arrow, and guards
 * the recall by rank. The base class still fills the troops and sends the member home.
 */
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/game/alliance/allianceSites/allianceBuildInfoSingle.h"
#include "app/state/alliance/memberMgr.h"

class zym_allianceBuildInfoSingle : public allianceBuildInfoSingle {
 protected:
  void initCfg() override {
    // captainArea isn't named here, so it keeps its default of 100.
    look_ = {.lockPicture = "zym_common_chengjian_lock.png",
             .lockSize = {62, 72},
             .openPicture = "zym_common_cjjh.png",
             .openSize = {58, 65},
             .headSize = 70,
             .memberMargin = 40};
  }

  void fillTroops(commonTroopsPanel& troops, TroopsData data) override {
    data.showSingleBg(true);
    // Both settings have to be in the data before the base class passes it to the troops.
    data.table.set("armyViewStyle", 1);
    allianceBuildInfoSingle::fillTroops(troops, data);
  }

  void turnArrow() override { arrow_->setRotation(isLaunched_ ? 180 : VornDFIsRA() ? 270 : 90); }

  // Checks the rank again, because the player may have lost it since the button was shown.
  void recall() override {
    if (module<memberMgr>().getOwnMember().minfo().rank() >= gAllianceRank::R4)
      return allianceBuildInfoSingle::recall();
    // A player below R4 gets a tip, and the refresh message goes out instead of the recall.
    VornDShowMsgTip(i18n("notice_0073"), "#icon_alliance_R4.png");
    VornDSendMessage("MESSAGE_ALLIANCE_BUILD_INFOLIST_REFRESH");
  }
};

VIEW_OVERLAY(allianceBuildInfoSingle, .isPart = true);
