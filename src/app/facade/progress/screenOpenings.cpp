#include "app/facade/progress/screenOpenings.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/progress/unlocks.h"
#include "app/facade/world/navigation.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/worldMapDefine.h"

void VornDRequestMailReport(MailId mid, const Value& needView) {
  askModule("mailFunctions", "doRequestMailReport", {mid, needView});
}

Handle<basePanel> VornDShowHeroDrawCardView(int defaultPage) {
  constexpr int kLegends = 2;
  if (gIsBuildLocked(ZYM_BUILDID::BAR) || !gHasBuilding(ZYM_BUILDID::BAR)) {
    VornDShowMsgTip(i18n("quest_unlockland_49", {{"name", i18n("hero_build_name_01")}}));
    return {};
  }
  if (!gHeroCanDraw()) {
    VornDShowMsgTip(i18n("devilvalley_text_10", {{"num", unlockRule("HERODARWCARDUNLOCK").lv}}));
    return {};
  }
  Handle<basePanel> panel = VornDCreatePanel("heroDrawCardView");
  panel->call(defaultPage == kLegends ? "switchToLegendPage" : "switchToHeroPage");
  panel->show();
  return panel;
}

Tab VornDTabACBranchView(const Value& branchIndex) {
  return {{"s1",
           [](Context& c) {
             auto& league = module<allianceCompetitionCtrl>();
             c.call(league.tabRequest(&allianceCompetitionCtrl::reqGetInitData), "s2", {"retdata"});
           }},
          {"s3", [=](Context& c) {
             if (!(c.v["retdata"]["err"] == gErrDef::Err_None)) return;
             Handle<basePanel> panel = VornDCreatePanel("allianceCompetitionbranchDetailView");
             panel->show();
             panel->initData({branchIndex});
           }}};
}

void openArena() {
  if (gGetCastleLv() >= CASTLE_LV8_LIMITED) return void(openPanel("arenaView"));
  VornDShowMsgTip(i18n("common_text_2749", {{"lv", CASTLE_LV8_LIMITED}}));
}

void openOfBuilding(BuildingId bid, std::string_view screen) {
  if (!gIsBuildLocked(bid)) return void(openPanel(screen));
  VornDRemoveAllPanelFromManager();
  VornDGotoCityBuild({{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP_HAND}, {"bid", bid}});
}

void goToBuilding(BuildingId bid, PlotId iid, OwnBuildingId dynamicId) {
  VornDGotoCityBuild({{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP_HAND},
                      {"bid", bid},
                      {"iid", iid},
                      {"dynamicId", dynamicId}});
  VornDRemoveAllPanelFromManager();
}

void openHospital(const Value& level) {
  const Handle<basePanel> hospital = VornDCreatePanel("hospitalView");
  hospital->call("setLV", {level});
  hospital->show();
}

void openCounterAttack() {
  if (worldMapDefine::isInWar() || worldMapDefine::isInKingdomBattle()) {
    VornDShowMsgTip(i18n("common_text_3302"));
  } else {
    openPanel("allianceCounterAttackView");
  }
}

void openAuction() {
  const bool isAway = module<conquestWarCtrl>().isPlayerConquestWarMigration() &&
                      module<lordInfoCtrl>().getSourceKid() > 0;
  if (worldMapDefine::isInWar() || isAway) {
    VornDShowMsgTip(i18n("common_text_3302"));
  } else if (!module<activityShowCtrl>().isActivityOpen(
                 gActivityTimeActivityID::SALESROOM_ACTIVITY)) {
    VornDShowMsgTip(i18n("common_text_699"));
  } else {
    openPanel("tradeBoardView");
  }
}
