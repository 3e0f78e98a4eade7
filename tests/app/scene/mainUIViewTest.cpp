#include <cmath>

#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/scene/mainUiMgr.h"
#include "app/state/activities/loginRewardCtrl.h"
#include "app/state/activities/meritRead.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "engine/scene/stage.h"
#include "gameTest.h"

class MainUIViewTest : public GameTest {
 protected:
  std::string openPanel() {
    basePanel* top = VornDCurrentTopPanelFromManager();
    return top ? std::string(top->className()) : "";
  }
  int point(const char* button) {
    Node* shown = node(button).find("redPoint");
    return shown && shown->isVisible() ? std::stoi(text(*shown)) : 0;
  }
  // Adds up the numbers on all visible badges of that name.
  int sum(const Node& parent, std::string_view badge) {
    int count = 0;
    for (const Ref<Node>& child : parent.children()) {
      if (!child->isVisible()) continue;
      count += child->name() == badge ? std::stoi(text(*child)) : sum(*child, badge);
    }
    return count;
  }
};

TEST_F(MainUIViewTest, FeaturesOpenFromTheirButtons) {
  const struct {
    const char *button, *panel;
  } cases[] = {{"items", "bagView"},
               {"alliance", "allianceMainView"},
               {"activity", "eventUIShowView"},
               {"Button_vip", "vipCenterViewV2"},
               {"Button_lord", "lordView"}};
  for (const auto& c : cases) {
    tap(c.button);
    step(0.5);
    EXPECT_EQ(openPanel(), c.panel);
    VornDRemoveAllPanelFromManager();
    step(0.5);
  }
  VornDSendMessage("MESSAGE_CHAT_OPEN_UI_ALLIANCE", {{"info", "From Chat"}});
  EXPECT_EQ(openPanel(), "allianceMainView");
}

TEST_F(MainUIViewTest, ACaptionBelongsToItsButton) {
  Node& caption = node("activity").at("Text_label");
  tapAt(caption.toWorld(Point{caption.width() / 2, caption.height() / 4}));
  step(0.5);
  EXPECT_EQ(openPanel(), "eventUIShowView");
}

TEST_F(MainUIViewTest, StaysHiddenUntilTheLastPanelThatHidItCloses) {
  for (bool isHidden : {true, true, false}) {
    VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", isHidden}});
    EXPECT_FALSE(isShown("Text_power"));
  }
  // A second request to show the main screen doesn't cancel the next one to hide it.
  for (int i = 0; i < 2; ++i) {
    VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", false}});
    EXPECT_TRUE(isShown("Text_power"));
  }
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", true}});
  EXPECT_FALSE(isShown("Text_power"));
}

TEST_F(MainUIViewTest, AScreenThatIsMissingSaysSo) {
  EXPECT_FALSE(::openPanel("noSuchView"));
  step(0.1);
  EXPECT_TRUE(reads("isn't open yet"));
  EXPECT_EQ(errors().size(), 1u) << "nobody has listed it as absent";
}

TEST_F(MainUIViewTest, ShowsTheStoresAsTheyChange) {
  std::string before = text("Text_res1");
  playerGoods::gain(gIDDef::FOOD, -400000);
  VornDSendMessage("MESSAGE_RESOURCE_UPDATE");
  EXPECT_NE(text("Text_res1"), before);
}

TEST_F(MainUIViewTest, TheCornerLeadsOutAndHome) {
  tap("btnWorldCity");
  step(1);
  EXPECT_TRUE(VornDCurrentSceneShowView("worldMapView"));
  EXPECT_FALSE(isShown("Button_quest")) << "that is for the city";
  EXPECT_FALSE(VornDHasSwitcherView());
  tap("btnWorldCity");
  step(1);
  EXPECT_TRUE(VornDCurrentSceneShowView("mainCityView"));
}

TEST_F(MainUIViewTest, TheBarCoversWhatLiesBeneath) {
  tap("btnWorldCity");
  step(3);
  tapAt({238, 10});  // between two buttons
  step(1);
  EXPECT_FALSE(isShown("Image_card"));
  tapAt({320, 500});
  step(1);
  EXPECT_TRUE(isShown("Image_card")) << "everywhere else the map answers";
}

TEST_F(MainUIViewTest, TheQuestLeadsToItsBuildingOrToAMonster) {
  EXPECT_EQ(text("Button_quest"), "Elite Palace: reach level 1");
  tap("Button_quest");
  step(1.5);
  tap("btnUnlock");
  step(1.5);
  VornDRemoveAllPanelFromManager();
  EXPECT_EQ(text("Button_quest"), "Walls: reach level 16");
  tap("Button_quest");
  step(1.5);
  ASSERT_TRUE(city().selected());
  EXPECT_EQ(city().selected()->building().bid(), BUILDID::WALLS);

  for (const int qtype : buildLogic::builderQueues()) queues::start(qtype, 1e6);
  VornDSendMessage("MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK");
  EXPECT_EQ(text("Button_quest"), "Hunt monsters");
  using namespace gPlayerBattleGround;
  for (const int ground : {PYRAMID, CUR_KINGDOM}) {
    module<lordInfoCtrl>().setPlayerBattleGround(ground);
    step(0.1);
    EXPECT_EQ(isShown("Button_quest"), ground == CUR_KINGDOM);
  }
  tap("Button_quest");
  step(3);
  EXPECT_TRUE(reads("Attack"));
}

TEST_F(MainUIViewTest, AnUpgradeIsMarkedWhileALuckyDayMakesItAffordable) {
  playerCity().find(BUILDID::ELITE_PALACE, {})->state(BUILD_STATE::NORMAL);
  for (const int qtype : buildLogic::builderQueues()) queues::shorten(qtype, 1e9);
  const Table costs = buildLogic::getBuildCosts(BUILDID::WALLS, 16);
  for (const auto& [id, count] : pairsOf(costs))
    playerGoods::gain(id, std::round(count.num() * 0.9) - playerGoods::count(id));
  step(2);
  const Node& arrow = city()
                          .getBuildingByBuildId(BUILDID::WALLS)
                          ->slot(cityBuilding::Slot::Level)
                          .at("spriteBuildUp");
  for (const int effect : {0, gLuckyDayActivityEffectType::BUILD_UPGRADE, 0}) {
    module<luckyDayActivityCtrl>().setEffect(effect);
    step(1.1);
    EXPECT_EQ(arrow.isVisible(), effect != 0);
    EXPECT_EQ(text("Button_quest"), effect ? "Walls: reach level 16" : "Hunt monsters");
  }
}

TEST_F(MainUIViewTest, APointCountsWhatWaits) {
  VornDSendMessage("MESSAGE_GREEN_POINT_UPDATE",
                   {{"type", mainUiMgr::button("heros")->greenPoint}, {"count", 3}});
  EXPECT_EQ(text(*node("heros").find("redPoint")), "3");
  VornDSendMessage("MESSAGE_GREEN_POINT_UPDATE",
                   {{"type", mainUiMgr::button("heros")->greenPoint}, {"count", 0}});
  EXPECT_FALSE(node("heros").find("redPoint")->isVisible());
}

TEST_F(MainUIViewTest, PointsAndButtonsFollowTheGameState) {
  allianceHelp& help = module<allianceHelp>();
  ASSERT_GT(help.getHelpList().otherhelplist().size(), 0);
  EXPECT_EQ(point("allianceHelp"), help.getHelpList().otherhelplist().size());
  help.reqHelpAll();
  const int fresh = module<backpackCtrl>().getNewItemTotal();
  playerGoods::gain(501501, 1);
  step(0.1);
  EXPECT_EQ(point("allianceHelp"), 0);
  EXPECT_EQ(point("items"), fresh + 1);

  module<allianceMgr>().reqQuitAlliance();
  step(0.1);
  EXPECT_FALSE(isShown("allianceWar"));
  EXPECT_EQ(point("alliance"), 0);
}

// When the bag closes, it reports which items the player has seen.
TEST_F(MainUIViewTest, SeenItemsAreNoLongerCountedEvenIfTheAnswerIsLost) {
  for (const ReplyWay& way : {ReplyWay{.isLost = true}, ReplyWay{.isAnswerLost = true}}) {
    playerGoods::gain(501501, 1);
    step(0.1);
    const int fresh = point("items");
    ASSERT_GT(fresh, 0);
    replies(way);
    tap("items");
    step(0.5);
    tap("Button_close");
    step(31);
    replies({});
    EXPECT_EQ(point("items"), way.isAnswerLost ? 0 : fresh);
    EXPECT_FALSE(reads("No answer came."));
  }
}

// Usually all badges are counted again when a screen closes, but here no screen closes.
TEST_F(MainUIViewTest, AnswersThatComeLateShowAtOnce) {
  constexpr int kChest = 3;
  for (PlayerDeed deed : {PlayerDeed::Research, PlayerDeed::Train, PlayerDeed::Build})
    tellDeed(deed, 100);
  for (const Value& reward : meritRead::getDailyChestRewards(kChest).values())
    playerGoods::gain(reward["id"], 1);  // the bag's badge already counts these
  step(0.1);
  const int chests = point("quest");
  module<newDailyQuestCtrl>().requestDailyReward(kChest);
  step(0.1);
  EXPECT_EQ(point("quest"), chests - 1);

  const std::string level = text("Text_vip");
  playerGoods::gain(gIDDef::VIP_POINT, 1e7);
  step(0.1);
  EXPECT_NE(text("Text_vip"), level);
}

TEST_F(MainUIViewTest, APointIsTheSumOfThoseBehindIt) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    const int alliance = point("alliance");
    EXPECT_GT(alliance, 0) << edition;
    tap("alliance");
    step(1);
    const Node& home = VornDCurrentTopPanelFromManager()->node();
    EXPECT_EQ(sum(home, "Image_badge") + sum(home, "Image_invites"), alliance) << edition;
  }
}

TEST_F(MainUIViewTest, TheDaysRewardWaitsAmongTheEvents) {
  const int before = point("activity");
  clock_.step(86400);
  VornDSendMessage("MESSAGE_GLOBAL_ZERO_REFRESH");
  step(0.1);
  EXPECT_EQ(point("activity"), before + 1);
  module<loginRewardCtrl>().receiveReward();
  step(0.1);
  EXPECT_EQ(point("activity"), before);
}

TEST_F(MainUIViewTest, CaptionsKeepAwayFromTheEdges) {
  for (const char* language : {"en", "ar"}) {
    play({.language = language, .height = 960});
    for (const char* button : {"beauty", "arena", "allianceHelp"}) {
      Node& plate = *node(button).child("Image_plate");
      EXPECT_GE(plate.toWorld(Point{0, 0}).x, 3) << button;
      EXPECT_LE(plate.toWorld(Point{plate.width(), 0}).x, Stage::get().display().width - 3);
    }
  }
}

TEST_F(MainUIViewTest, CastleLooksCloseToWhereTheyWereOpened) {
  for (const int view : {VIEW_TYPE_MAP, VIEW_TYPE_CITY}) {
    VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", view}});
    step(2);
    VornDCreatePanel("castleChangeView")->show();
    step(2);
    tap("Button_close");
    step(1);
    EXPECT_EQ(bool(VornDCurrentSceneShowView("worldMapView")), view == VIEW_TYPE_MAP);
  }
}
