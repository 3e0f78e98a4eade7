/*
 * Keeps the player's war filter in memory, loads it from the device settings per user, and saves
 * and announces each update.
 */
#include "app/state/world/allianceWarSettingCtrl.h"

#include "app/common/device/settings.h"
#include "app/constdef/panelDef.h"

PLAYER_MODULE(allianceWarSettingCtrl);

namespace {
constexpr const char* kSetting = "Game:allianceWarSettingCtrl:filter~table";
}

allianceWarSettingCtrl::allianceWarSettingCtrl() {
  filter_ = VornDConfigGet(kSetting, {.byUID = true});
  // A player without saved settings starts with the level limit on, which hides nothing until
  // single marches or rallies are chosen too.
  if (filter_.table.isEmpty()) filter_.level(true);
}

bool allianceWarSettingCtrl::isSetAside(bool isRally, double castleLv, double power) const {
  if (!(isRally ? isFilerMass() : isFilerSingle())) return false;
  // With both limits off, the test below would hold for every march.
  if (!isFilerLevel() && !isFilerPower()) return false;
  return (!isFilerLevel() || castleLv < getFilerLevel()) &&
         (!isFilerPower() || power < getFilerPower());
}

void allianceWarSettingCtrl::updateSetting(const WarFilter& filter) {
  // Stored and saved before the messages go out, so listeners read the new filter.
  filter_ = filter.table.copy();
  VornDConfigSet(kSetting, filter_, {.byUID = true});
  announce("MESSAGE_ALLIACNE_WAR_SETTING");
  // The number on the war notice may change too, since it leaves out the marches that the filter
  // hides.
  announce("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_WAR}});
}
