// A cannon in the list of the alliance's buildings.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/alliance/allianceBuildings/buildingCell.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"

namespace {

allianceTerritoryAPI& territory() { return module<allianceTerritoryAPI>(); }

}  // namespace

class allianceBuildCannonSingle : public buildingCell {
 protected:
  void ctor(const Args& params) override {
    buildingCell::ctor(params);
    build_->setTitle(i18n("AllianceArea_text_02"));
    bindClick(*build_, [this] { build(); });
  }

  void showEntry() override {
    hp_->setVisible(isPlaced());
    if (isPlaced()) {
      showPlace();
      showHP(entry_.currentHP());
    } else {
      build_->setVisible(true);
      setBuildEnabled(!whatBars());
    }
  }

  void build() override {
    userSDKManager::logEvent(TDonEvent::click_alliance_build_btn, Table{{"bid", entry_.bid()}});
    if (const char* reason = whatBars()) return void(VornDShowMsgTip(i18n(reason)));
    askToBuild({.order = count() + 1,
                .layInstanceData =
                    Table{{"buildClassID", entry_.bid()},
                          {"leagueFlag", module<allianceMgr>().getAllianceProperty("flag")}},
                .noPlace = "common_text_3065"});
  }

 private:
  int count() const {
    return entry_.bid() == gAllianceBuilding::CANNON ? territory().getAllianceCannonCount()
                                                     : territory().getAllianceHeightCannonCount();
  }

  // Returns the key of the text that says why the player can't build a cannon, or null if they can.
  const char* whatBars() const {
    if (!module<permissionCtrl>().hasPlayerPermission(gAPermission::BANDD_CANNON))
      return module<permissionCtrl>().refusal();
    if (count() >= territory().getBatteryLimit()) return "alliance_cannon_most";
    if (count() >= territory().getCurrentBatteryLimit()) return "alliance_cannon_locked";
    if (!territory().getAlliancePlacePos() && !territory().getAllianceMidPlacePos())
      return "common_text_3065";
    return nullptr;
  }
};

VIEW_CLASS(allianceBuildCannonSingle, .layout = "buildingCell", .isPart = true);
VIEW_SAMPLE(allianceBuildCannonSingle,
            [] { return Args{module<allianceTerritoryAPI>().getAllianceCannonBuildingInfo()[1]}; });
