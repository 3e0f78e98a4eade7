/*
 * Decides which features the alliance home offers, how many things wait in each and how each one
 * opens. allianceMenu picks the table of the running edition and drops what is closed to the
 * player; the lookup, the views and the sum on the main screen's button all go through it.
 * allianceMenuCount and openAllianceMenu are switches over the same menu types. A feature added to
 * a table therefore needs a case in openAllianceMenu to react to a tap, and one in
 * allianceMenuCount if something can wait there.
 */
#include "app/game/alliance/allianceHome/allianceMenu.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/scene/mainUiMgr.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceCounterAttackCtrl.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/base/constantRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace Menu = ALLIANCE_MAIN_MENU_TYPE;

namespace {

// LOG has to stay in front, because the main scroll sends new log entries to the first view. It
// has no title or picture, since a line of the log is drawn in their place.
constexpr AllianceMenuEntry kMenu[] = {
    {.menuType = Menu::LOG},
    {Menu::BATTLE, "common_text_047", "alliance_bg27.png"},
    {Menu::BUILD, "AllianceArea_text_11", "alliance_bg28.png"},
    {Menu::NEUTRAL, "AllianceArea_text_12", "alliance_bg34.png"},
    {Menu::SCIENCE, "common_text_191", "alliance_bg29.png"},
    {Menu::STORE, "common_text_192", "alliance_bg30.png"},
    {Menu::STOREHOUSE, "allitreas_title_01", "alliance_bg33.png"},
    {Menu::HELP, "common_text_193", "alliance_bg31.png"},
    {Menu::COUNTERATTACK, "Counterattack_title_01", "alliance_bg61.png"},
};

constexpr std::string_view kWide = "allianceMenuLongSingle";
// Entries without a fourth value keep the default layout from AllianceMenuEntry. This table has no
// LOG entry, so the rule that the log comes first concerns kMenu only.
constexpr AllianceMenuEntry kZymMenu[] = {
    {Menu::BATTLE, "common_text_047", "zym_lianmeng_rkyh_lmzz.png", kWide},
    {Menu::SCIENCE, "common_text_191", "zym_lianmeng_rkyh_lmkj.png", kWide},
    {Menu::BUILD, "AllianceArea_text_11", "zym_lianmeng_rkyh_lmld.png"},
    {Menu::GIFT, "Alliance_gift_002", "zym_lianmeng_rkyh_lmlw.png"},
    {Menu::STRONG_HOLD, "AllianceArea_text_12", "zym_lianmeng_rkyh_lmjd.png"},
    {Menu::STOREHOUSE, "allitreas_title_01", "zym_lianmeng_rkyh_lmbz.png"},
    {Menu::HELP, "common_text_193", "zym_lianmeng_rkyh_lmbz2.png"},
    {Menu::STORE, "common_text_192", "zym_lianmeng_rkyh_sd.png"},
};

void openTerritory() {
  Handle<basePanel> territory = VornDCreatePanel("allianceBuildView");
  // The state is set between creating and showing the panel, which is why this doesn't go through
  // openPanel.
  if (module<allianceTerritoryAPI>().getWellDestroyBuildingNum() > 0)
    territory->call("setBuildBuringState");
  territory->show();
  if (gzym()) userSDKManager::logEvent(TDonEvent::click_alliance_lingdi);
}

void openStrongholds() {
  // For these players nothing opens, no message appears and no event is logged.
  if (gzym() && allianceDesRead::isPlayerMigrated()) return;
  userSDKManager::logEvent(TDonEvent::click_alliance_judian_battle);
  openPanel("allianceStrongholdSeizeView");
}

void openStoreHouse() {
  // If the depot's level isn't enough, the panels are cleared and the guide for upgrading the
  // depot to the needed level starts. This comes before the check for being away, so a player who
  // fails both gets the guide and not the message box.
  if (!allianceTreasureCtrl::isOpenWith(gGetDepotLv())) {
    VornDRemoveAllPanelFromManager();
    return mildGuideManager::starMildByNewPlayerQuestID(
        gNewPLayerTaskType::BUILD_UPGRADE,
        {{"bid", BUILDID::DEPOT}, {"lv", DEPOT_LV_ALLIANCE_TRRASURE}});
  }
  // A conquest war migration blocks the storehouse in both editions; being in a war on the map
  // does so only if gzym() is false.
  bool isAway = module<conquestWarCtrl>().isPlayerConquestWarMigration() ||
                (!gzym() && worldMapDefine::isInWar());
  if (isAway) {
    VornDShowMsgBox(i18n("common_text_3302"), i18n("common_text_204"));
    return;
  }
  openPanel("allianceStoreHouseView");
  userSDKManager::logEvent(TDonEvent::click_alliance_treasure, Table{{"position", 2}});
}

}  // namespace

// Built anew for each call, because the player's battle ground can change in between. The copied
// entries stay valid on their own: their texts are views of string literals.
std::vector<AllianceMenuEntry> allianceMenu() {
  if (gzym()) return {std::begin(kZymMenu), std::end(kZymMenu)};
  std::vector<AllianceMenuEntry> menu(std::begin(kMenu), std::end(kMenu));
  // Outside the current kingdom the NEUTRAL entry is dropped. The others keep their order, so LOG
  // remains in front.
  if (module<lordInfoCtrl>().getPlayerBattleGround() != gPlayerBattleGround::CUR_KINGDOM)
    std::erase_if(menu, [](const AllianceMenuEntry& e) { return e.menuType == Menu::NEUTRAL; });
  return menu;
}

// Searches the filtered menu, not the tables. A type that is closed to the player now, or unknown,
// gives a default entry with menuType 0 and empty texts.
AllianceMenuEntry allianceMenuEntry(int menuType) {
  for (const AllianceMenuEntry& entry : allianceMenu())
    if (entry.menuType == menuType) return entry;
  return {};
}

// ---- badges

double secondsToDonations() {
  const memberMgr& members = module<memberMgr>();
  if (members.checkIsFirstJoinAlliance()) return 0;
  // The end of the waiting time minus now. Someone who joined at 1000 with a cool-down of 3600 has
  // 600 seconds left at 4000, and -400 at 5000. The result isn't cut off at 0, so callers must
  // compare with 0 and not test for equality.
  return members.getOwnMember().minfo().joinTime() +
         constantRead::getValueByKey("JOIN_ALLIANCE_DONATE_COOL_TIME").num() -
         serviceFunctions::systemTime();
}

static int donateCount() {
  const std::optional<DonateInfo> info = module<allianceScience>().getDonateInfo();
  // Donations count only when the info has arrived and the wait after joining is over. Until then
  // the badge has nothing to show.
  return info && secondsToDonations() <= 0 ? info->donateCount() : 0;
}

int allianceMenuCount(int menuType) {
  // Sets the counts of BUILD, STOREHOUSE, SCIENCE and GIFT to 0. HELP, BATTLE and COUNTERATTACK
  // are counted regardless.
  bool isFarAway = gzym() && worldMapDefine::inInCrossWar();
  switch (menuType) {
    case Menu::HELP:
      return module<allianceHelp>().getHelpList().otherhelplist().size();
    case Menu::BATTLE:
      return module<kingdomMapCtrl>().getHallWarCount();
    case Menu::COUNTERATTACK:
      return module<allianceCounterAttackCtrl>().getRedCount();
    case Menu::BUILD: {
      if (isFarAway) return 0;
      bool isIncomeFull = gzym() && module<allianceLargeRes>().isAccumulaMax();
      // The bool adds 1 to the number of buildings: two buildings and a full income give 3.
      return module<allianceTerritoryAPI>().getWellDestroyBuildingNum() + isIncomeFull;
    }
    case Menu::STOREHOUSE:
      return isFarAway ? 0
                       : module<allianceTreasureCtrl>().getDigRewardCount() +
                             module<allianceTreasureCtrl>().getHelpRewardCount();
    case Menu::SCIENCE:
      return isFarAway ? 0 : donateCount();
    case Menu::GIFT:
      return isFarAway ? 0 : module<allianceGiftCtrl>().getGiftRedPointNum().total;
    default:
      // Features without a case, such as LOG and STORE, add nothing to the sum and get no number.
      return 0;
  }
}

int allyInviteCount() {
  // In a cross war with gzym() the count is 0 whatever the player's rank.
  const bool isHidden = gzym() && worldMapDefine::inInCrossWar();
  return isHidden || !allianceDesRead::checkRank()
             ? 0
             : module<allianceRelationCtrl>().getAllyInviteNum();
}

// ---- opening the alliance

// The button on the main screen shows the sum of the counts in the alliance home.
const FeatureEntry<MainButton> button({.key = "alliance",
                                       .place = MainButton::Bottom,
                                       .order = 50,
                                       .icon = "icon_main_alliance.png",
                                       .text = "mainUI_alliance",
                                       .view = "allianceMainView",
                                       .outsideView = "allianceJoinView",
                                       .greenPoint = GREEN_POINT_NOTICE_TYPE::ALLIANCE,
                                       .waitingCount = [] {
                                         // Without an alliance the result is 0 before any of the
                                         // alliance's counts are read.
                                         if (!playerCity().isInAlliance()) return 0;
                                         int count = allyInviteCount();
                                         // Only entries of the current menu are added, so a
                                         // feature that is left out can't raise the number on the
                                         // button.
                                         for (const AllianceMenuEntry& entry : allianceMenu())
                                           count += allianceMenuCount(entry.menuType);
                                         return count;
                                       }});

void openAllianceMenu(int menuType) {
  // There is no default case: LOG and unknown types leave the switch without any effect.
  switch (menuType) {
    case Menu::BATTLE:
      openPanel("allianceWarView");
      return;
    case Menu::BUILD:
      return openTerritory();
    // Each edition's table has one of these two types, and both lead to the same panel.
    case Menu::NEUTRAL:
    case Menu::STRONG_HOLD:
      return openStrongholds();
    case Menu::SCIENCE:
      openPanel("allianceScienceView");
      return;
    case Menu::STORE:
      openPanel("allianceShopView");
      return;
    case Menu::STOREHOUSE:
      return openStoreHouse();
    case Menu::HELP:
      openPanel("embassyView");
      return;
    case Menu::GIFT:
      // Migrated players get no panel and no message here.
      if (!allianceDesRead::isPlayerMigrated()) openPanel("allianceGiftView");
      return;
    case Menu::COUNTERATTACK:
      return openCounterAttack();
  }
}
