// What the buttons of `buildTipPanel`, the ring around a building, do.
#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/language.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/equipmentDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/city/cityOverlays.h"
#include "app/facade/costs/giftOffers.h"
#include "app/facade/items/itemSources.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/facade/progress/unlocks.h"
#include "app/game/city/buildings/buildTipPanel.h"
#include "app/game/city/buildings/operationTests.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/configTable.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/badgeExchangeCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/stage.h"

namespace {

constexpr int kLifeWaterOpen = 2;  // a gLifeWaterActivityState
constexpr int kDailyQuests = 3;    // the page of the quest screen
constexpr int kFirstCompanionLv = 15;
constexpr int kInlay = 1, kGemPalace = 3;  // pages of the war gems' screen
constexpr int kHeroPage = 1, kLegendPage = 2;
constexpr double kGotoDelay = 0.5;
constexpr int kGiftLog = 401;
constexpr ConfigTable links("communityLinks");

enum class Ring { Closes, Stays };

void offsetBuild(Table options = {}) {
  options.set("offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD);
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD", options);
}

// Returns whether the castle's level is too low for a feature, and tells the player if so.
bool isRefusedBelow(int castleLv, int needed, const std::string& tip, const char* icon = "") {
  if (castleLv < 0) return true;
  if (castleLv < needed) VornDShowMsgTip(tip, icon);
  return castleLv < needed;
}

Ring tipAndStay(const char* key, const Table& values = {}) {
  VornDShowMsgTip(i18n(key, values));
  return Ring::Stays;
}

Ring openSmithy(const Args& page, bool needsRefined = false) {
  if (needsRefined && !hasFullyRefinedEquipment()) return tipAndStay("artifact_des_1");
  openPanel("smithyView", page);
  return Ring::Closes;
}

Ring openGems(int page) {
  Handle<basePanel> gems = VornDCreatePanel("wargemView");
  gems->call("switchToTargetType", {page});
  gems->show();
  return Ring::Closes;
}

void openGarrison() {
  Handle<basePanel> garrison = VornDCreatePanel("heroGarrisonAndWallBurn");
  garrison->show();
  garrison->initData({});
}

Ring openCommunityLink(const char* site, std::string_view event) {
  userSDKManager::logEvent(event, Table());
  const Table addresses = links.row(site);
  const std::string language = GameLanguageCopy;
  userSDKManager::openSDKLink(
      addresses[addresses.has(language) ? language : std::string("default")].text());
  return Ring::Stays;
}

// Returns whether the castle's level is too low for pets, and tells the player if so. The server's
// constants contain the level that is needed.
bool isPetRefused(int castleLv) {
  const int needed = constantRead::getValueByKey("PET_UNLOCK_LV").integer();
  if (castleLv >= 0 && castleLv < needed) tipAndStay("common_text_2974", {{"lv", needed}});
  return castleLv < needed;
}

}  // namespace

struct buildTipPanel::Operation {
  std::string_view opName;
  Ring (*tap)(buildTipPanel& ring);
};

const buildTipPanel::Operation buildTipPanel::kOperations[] = {
    // ---- the building itself
    {"OpDetails",
     [](buildTipPanel& ring) {
       openPanel("buildInfoPanel", {ring.buildingData()});
       offsetBuild();
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_UPGRADE,
     [](buildTipPanel& ring) {
       ring.openUpgrade(true);
       return Ring::Closes;
     }},
    // Hires the second builder in advance, or for longer than a single job needs.
    {"OpSecondBuilder",
     [](buildTipPanel&) {
       if (playerCity().isVipSecondBuildQueueAvailable()) return tipAndStay("second_builder_owned");
       const auto hired = playerCity().queryQueue(gQueueTypeDef::charge_build_queue);
       openPanel("buildBuyBuilderPanel", {(hired ? hired->getRemainTime() : 0) + 1});
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_WAR,
     [](buildTipPanel& ring) {
       ring.openUpgrade(false);
       return Ring::Closes;
     }},
    {"OpTrain",
     [](buildTipPanel& ring) {
       ring.openTraining(TRAIN_TYPE::SOLDIERS);
       return Ring::Closes;
     }},
    {"OpBuild",
     [](buildTipPanel& ring) {
       ring.openTraining(TRAIN_TYPE::TRAP);
       return Ring::Closes;
     }},
    {"OpHeal",
     [](buildTipPanel& ring) {
       openHospital(ring.relyBuildEntity ? ring.relyBuildEntity->getBuildLv() : 0);
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_COLLECT,
     [](buildTipPanel& ring) {
       if (ring.relyBuildEntity) ring.relyBuildEntity->doHarvesting();
       return Ring::Closes;
     }},
    // The button has already closed the ring, unless it only told the player why it can't speed up.
    {BOP_NAME::BOP_SPEED_UP_BY_GOLD, [](buildTipPanel&) { return Ring::Stays; }},
    {"OpResearch",
     [](buildTipPanel&) {
       openPanel("collegeView");
       VornDSendMessage("MESSAGE_BUILD_RESEARCH");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_WAR_TECHNOLOGY,
     [](buildTipPanel&) {
       openPanel("warTechnologyView");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_RESUSCITATE,
     [](buildTipPanel& ring) {
       if (ring.relyBuildCfgId.num() == BUILDID::HOSTPITAL) {
         VornDSendMessage("MESSAGE_MAINCITYVIEW_GO_TO_BUILD",
                          {{"buildID", cityBuildConstDef::fixedBuildDef::ResurrectionHall},
                           {"delay", kGotoDelay},
                           {"isSelected", true},
                           {"isShowHand", true}});
         return Ring::Stays;
       }
       openPanel("resurgenceTreeView");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_STRING_OF_LIFE,
     [](buildTipPanel&) {
       if (askModule("lifeWaterCtrl", "getResurrectionState") == kLifeWaterOpen) {
         openPanel("lifeSpringsView");
       } else {
         VornDShowMsgTip(i18n("Teamfight_text_305"));
       }
       return Ring::Closes;
     }},

    // ---- city, alliance and troops
    {"OpTrade",
     [](buildTipPanel&) {
       if (worldMapDefine::isInRemains()) return tipAndStay("dragonbattle_text_300");
       if (worldMapDefine::isInWar()) return tipAndStay("common_text_3302");
       if (module<allianceMgr>().hasJoinAlliance()) {
         openPanel("allianceNewMemberList", {module<allianceMgr>().getOwnAid()});
       } else {
         openPanel("marketNoAlliance");
       }
       VornDSendMessage("MESSAGE_BUILD_TRADE");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_AUCTION,
     [](buildTipPanel&) {
       openAuction();
       return Ring::Closes;
     }},
    {"OpHelp",
     [](buildTipPanel&) {
       openPanel("embassyView");
       VornDSendMessage("MESSAGE_BUILD_HELP");
       return Ring::Closes;
     }},
    {"OpReinforcements",
     [](buildTipPanel&) {
       openPanel("reinforcementsView");
       VornDSendMessage("MESSAGE_BUILD_REINFORCEMENTS");
       return Ring::Closes;
     }},
    {"OpWangtubaye",
     [](buildTipPanel&) {
       openPanel("wangtubayeView");
       VornDSendMessage("MESSAGE_BUILD_REINFORCEMENTS");
       return Ring::Closes;
     }},
    {"OpWish",
     [](buildTipPanel&) {
       openPanel("treasureHuntView");
       VornDSendMessage("MESSAGE_BUILD_WISH");
       return Ring::Closes;
     }},
    {"OpAllianceBattle",
     [](buildTipPanel&) {
       if (module<allianceMgr>().hasJoinAlliance()) {
         openPanel("allianceWarView");
       } else {
         VornDShowMsgTip(i18n("common_text_3692"));
       }
       VornDSendMessage("MESSAGE_BUILD_ALLIANCEBATTLE");
       return Ring::Closes;
     }},
    {"OpDefend",
     [](buildTipPanel&) {
       openGarrison();
       VornDSendMessage("MESSAGE_BUILD_DEFEND");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_HERO_GARRISON,
     [](buildTipPanel&) {
       const Point middle = VornDGetGarrisonCenterWinPos();
       offsetBuild({{"xOffset", middle.x}, {"yOffset", middle.y}});
       openGarrison();
       return Ring::Closes;
     }},
    {"OpMilitaryInfo",
     [](buildTipPanel&) {
       openPanel("watchTowerView");
       VornDSendMessage("MESSAGE_BUILD_MILITARYINFO");
       return Ring::Closes;
     }},
    {"OpCityInfo",
     [](buildTipPanel&) {
       openPanel("cityInfoView");
       VornDSendMessage("MESSAGE_BUILD_CITY_INFO");
       return Ring::Closes;
     }},
    {"OpCityBuff",
     [](buildTipPanel&) {
       openPanel("citybuffAndinfoView");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_ALLIANCE_TREASURE,
     [](buildTipPanel&) {
       if (worldMapDefine::isInPyramid()) {
         VornDShowMsgBox(i18n("common_text_3302"), i18n("common_text_204"));
       } else if (worldMapDefine::isInCloudPeak()) {
         VornDShowMsgTip(i18n("Teamfight_text_235"));
       } else if (module<conquestWarCtrl>().isPlayerConquestWarMigration()) {
         VornDShowMsgTip(i18n("common_text_2166"));
       } else if (!module<allianceMgr>().hasJoinAlliance()) {
         VornDShowMsgTip(i18n("common_text_067"));
       } else {
         openPanel("allianceStoreHouseView");
         userSDKManager::logEvent(TDonEvent::click_alliance_treasure, Table{{"position", 1}});
       }
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_LIMIT_ATTR,
     [](buildTipPanel&) {
       if (!module<allianceMgr>().hasJoinAlliance()) return tipAndStay("common_text_067");
       openPanel("allianceTeamAttrView", {Value()});  // shows the saved team
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_TROOPS_DETAIL,
     [](buildTipPanel&) {
       openPanel("troopFlagView");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_TROOPS_PROMOTION,
     [](buildTipPanel&) {
       if (hasTroopsToPromote()) {
         openPanel("troopPromotionView");
       } else {
         VornDShowMsgTip(i18n("promotion_text_1"));
       }
       return Ring::Closes;
     }},

    // ---- entrances to features
    {BOP_NAME::BOP_PYRAMID,
     [](buildTipPanel&) {
       const Table values{{"lv", CASTLE_LV8_LIMITED}, {"building", i18n("common_text_1138")}};
       if (!isRefusedBelow(castleLv(), CASTLE_LV8_LIMITED, i18n("building_unlock_building", values),
                           "#btn_pyramid.png"))
         openPanel("pyramidView");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_BADGEBOURSE,
     [](buildTipPanel&) {
       const int needed = module<badgeExchangeCtrl>().getOpenLv();
       if (!isRefusedBelow(castleLv(), needed, i18n("common_text_1151", {{"blv", needed}}),
                           "#301101.png"))
         openPanel("badgeBourseView");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_FACEBOOKTREASURE,
     [](buildTipPanel&) {
       if (!isRefusedBelow(castleLv(), CASTLE_LV6_LIMITED,
                           i18n("common_text_1151", {{"blv", CASTLE_LV6_LIMITED}}),
                           "#fbchest_01.png"))
         openPanel("faceTreasureView");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_CITY_DECORATE,
     [](buildTipPanel& ring) {
       ring.openDecoration();
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_CITY_GIFT,
     [](buildTipPanel& ring) {
       ring.openCityGift();
       return Ring::Stays;
     }},
    {BOP_NAME::BOP_MONTH_GIFT,
     [](buildTipPanel&) {
       VornDShowWeekCardView();
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_DAILYSIGN,
     [](buildTipPanel&) {
       openPanel("eventUIShowView", {askModule("rechargeActivityListModule", "getDailyLoginID")});
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_DAILYREWARD,
     [](buildTipPanel&) {
       Handle<basePanel> quests = VornDCreatePanel("questView");
       quests->call("selectPage", {kDailyQuests});
       quests->show();
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_MILITARY_POINT,
     [](buildTipPanel&) {
       Handle<basePanel> ranks = VornDCreatePanel("militaryRankSkillView");
       ranks->call("initShop");
       ranks->show();
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_PREMIUM_VIP_MALL,
     [](buildTipPanel&) {
       openPanel("vipShopView");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_PET,
     [](buildTipPanel&) {
       const int lv = castleLv();
       if (isPetRefused(lv)) return lv < 0 ? Ring::Closes : Ring::Stays;
       Handle<basePanel> pets = VornDCreatePanel("newPetView");
       pets->show();
       pets->call("initPetCardList");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_PET_EXCHANGE,
     [](buildTipPanel&) {
       const int lv = castleLv();
       if (isPetRefused(lv)) return lv < 0 ? Ring::Closes : Ring::Stays;
       openPanel("petExchangeView");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_WAR_GEM, [](buildTipPanel&) { return openGems(kInlay); }},
    {BOP_NAME::BOP_WAR_GEM_PALACE, [](buildTipPanel&) { return openGems(kGemPalace); }},
    {BOP_NAME::BOP_HERO_LIST,
     [](buildTipPanel&) {
       askModule("heroIllustCtrl", "getHeroIllustInfo");
       openPanel("heroBagView");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_LEGEND_DRAW_HERO,
     [](buildTipPanel&) {
       VornDShowHeroDrawCardView(kLegendPage);
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_DRAW_HERO,
     [](buildTipPanel&) {
       VornDShowHeroDrawCardView(kHeroPage);
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_DRAW_HEROSKILL,
     [](buildTipPanel&) {
       VornDShowHeroDrawCardView(kHeroPage);
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_HERO_APPOINT,
     [](buildTipPanel& ring) {
       Handle<basePanel> posts = VornDCreatePanel("heroAppointOverview");
       posts->show();
       posts->call("initPage");
       posts->call("gotoBuild", {ring.relyBuildCfgId});
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_BEAUTY,
     [](buildTipPanel&) {
       if (!VornDIsBeautyOpenForClassB())
         return tipAndStay("island_title_4", {{"lv", kFirstCompanionLv}});
       openPanel("beautyView");
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_PVE_ISLAND_MAIN,
     [](buildTipPanel&) {
       if (allianceDesRead::getPlayerBattleGroundMigration()) {
         switch (module<lordInfoCtrl>().getPlayerBattleGround()) {
           case gPlayerBattleGround::DEVIL_VALLEY:
             VornDShowMsgTip(i18n("devilvalley_tips_09"));
             break;
           case gPlayerBattleGround::DREMAINS:
             VornDShowMsgTip(i18n("dragonbattle_text_247"));
             break;
           case gPlayerBattleGround::REMAINS:
             VornDShowMsgTip(i18n("dragonbattle_text_300"));
             break;
           case gPlayerBattleGround::CLOUD_PEAK:
             VornDShowMsgTip(i18n("Teamfight_text_235"));
             break;
           default:
             VornDShowMsgTip(i18n("common_text_3311"));
         }
       } else if (allianceDesRead::getPlayerConquestWarMigration()) {
         VornDShowMsgTip(i18n("common_text_3302"));
       } else {
         openPanel("islandView");
       }
       return Ring::Closes;
     }},
    {"OpForging",
     [](buildTipPanel&) {
       return openSmithy({gEquipmentSystemTypeView::equipment, 1});
     }},
    {BOP_NAME::BOP_EQUIP,
     [](buildTipPanel&) {
       return openSmithy({gEquipmentSystemTypeView::equipment, 1});
     }},
    {"OpStoragebox",
     [](buildTipPanel&) {
       return openSmithy({gEquipmentSystemTypeView::equipment, 2});
     }},
    {BOP_NAME::BOP_ARTIFACT_RUNE,
     [](buildTipPanel&) { return openSmithy({gEquipmentSystemTypeView::artifact}, true); }},
    {BOP_NAME::BOP_ARTIFACT_FORGE,
     [](buildTipPanel&) { return openSmithy({gEquipmentSystemTypeView::forging}, true); }},
    {BOP_NAME::BOP_ARTIFACT_SMELT,
     [](buildTipPanel&) { return openSmithy({gEquipmentSystemTypeView::smelt}, true); }},

    // ---- the publisher's pages
    {BOP_NAME::BOP_FORUM,
     [](buildTipPanel&) {
       userSDKManager::showSocial();
       userSDKManager::logEvent(TDonEvent::click_forum, Table());
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_BULLITIN,
     [](buildTipPanel&) {
       userSDKManager::openNoticeBorad();
       userSDKManager::logEvent(TDonEvent::click_bullitin, Table());
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_CUSTOMER_SERVICE,
     [](buildTipPanel&) {
       userSDKManager::showFAQs();
       userSDKManager::logEvent(TDonEvent::click_custom_service, Table());
       return Ring::Closes;
     }},
    {BOP_NAME::BOP_FACEBOOK,
     [](buildTipPanel&) {
       return openCommunityLink("facebook", TDonEvent::click_bullitin_facebook);
     }},
    {BOP_NAME::BOP_TWITTER,
     [](buildTipPanel&) {
       return openCommunityLink("twitter", TDonEvent::click_bullitin_twitter);
     }},
};

void buildTipPanel::operate(const BuildOperation& operation) {
  const std::string opName = operation.OpName();
  auto known = std::ranges::find(kOperations, opName, &Operation::opName);
  if (known != std::end(kOperations)) {
    if (known->tap(*this) == Ring::Closes) close();
    return;
  }
  if (auto screen = operation.screen()) openPanel(*screen);
  close();
}

void buildTipPanel::close() { VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TIP"); }

int buildTipPanel::castleLv() {
  auto castle = playerCity().getBuildCell(BUILDID::CASTLE, 0);
  return castle ? castle->info().lv() : -1;
}

Table buildTipPanel::buildingData() const {
  return {{"bid", relyBuildCfgId},
          {"iid", relyBuildIid},
          {"btype", VornDGetBuildTypeByBid(relyBuildCfgId)},
          {"bstate", getBuildState()},
          {"buildEntity", relyBuildEntity}};
}

void buildTipPanel::openUpgrade(bool isNameShown) {
  openPanel("buildCreateInfoPanel", {Table{{"bid", relyBuildCfgId},
                                           {"iid", relyBuildIid},
                                           {"index", relyBuildBtnId},
                                           {"buildEntity", relyBuildEntity}},
                                     BUILD_OPERATE_TYPE::UPGRADE});
  offsetBuild(isNameShown ? Table{{"showName", true}} : Table());
}

void buildTipPanel::openTraining(int trainType) {
  Handle<basePanel> camp = VornDCreatePanel("soldiersCampView");
  camp->show();
  camp->initData({relyBuildCfgId, trainType, Value(), relyBuildEntity});
}

// Opens the dress-up screen and moves the castle to the upper part of the screen, where the player
// can see it in each dress.
void buildTipPanel::openDecoration() {
  openPanel("castleChangeView");
  const double width = Stage::get().display().width, height = Stage::get().display().height;
  struct Framing {
    double upTo, scale, fromTop;
  };
  constexpr Framing kFramings[] = {{959.99, 0.35, 260}, {960, 0.4, 260}, {1280, 0.5, 370}};
  Framing framing{0, 0.55, 500};
  for (const Framing& f : kFramings) {
    if (height > f.upTo) continue;
    framing = f;
    break;
  }
  offsetBuild({{"showName", "no"},
               {"scale", framing.scale},
               {"xOffset", width / 2 - 50},
               {"yOffset", Stage::get().display().fullHeight() - framing.fromTop}});
}

void buildTipPanel::openCityGift() {
  const Value id = askModule("privilegeGiftCtrl", "getCurCanBuyRechargeID").table()[1];
  VornDOpenCastleGiftView(id.num(), gRechargeEntranceEnumV3::ROAD31);
  askModule("paymentManager", "recordRechargeActionV3",
            {kGiftLog, gRechargeActionEnumV3::ClickEntrance, gRechargeEntranceEnumV3::ROAD31,
             gRechargeSubCategoryEnumV3::castleGift});
  close();
  VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_CASTLE_GIFT_TOP_TIP");
}
