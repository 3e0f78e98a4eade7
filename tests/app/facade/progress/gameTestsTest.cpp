#include "app/common/device/settings.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/army/armyAttributes.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/gamePlay.h"
#include "app/facade/city/unlockedTroops.h"
#include "app/facade/costs/giftOffers.h"
#include "app/facade/items/itemOffers.h"
#include "app/facade/players/playerFacts.h"
#include "app/facade/progress/mainScreenConditions.h"
#include "app/facade/progress/playerVersions.h"
#include "app/facade/progress/unlocks.h"
#include "app/facade/world/mapQuestions.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/guideCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"
#include "engine/pictures/sprite.h"

namespace {

// Stands in for the controller of a feature, with only what the conditions ask for.
class kestPlayerChapterTaskCtrl : public PlayerModule {
 public:
  int getChapterVersion() const { return 6; }
  int getCurChapterID() const { return 0; }
  int getChapterQuestTipNum() const { return 0; }
  bool isChapterFinish(int chapter) const { return chapter <= 3; }
  bool taskIsOpenAndComplete(int chapter, int task) const { return chapter == 4 && task == 2; }
};
MODULE_OPERATION(kestPlayerChapterTaskCtrl, getChapterVersion);
MODULE_OPERATION(kestPlayerChapterTaskCtrl, getCurChapterID);
MODULE_OPERATION(kestPlayerChapterTaskCtrl, getChapterQuestTipNum);
MODULE_OPERATION(kestPlayerChapterTaskCtrl, isChapterFinish);
MODULE_OPERATION(kestPlayerChapterTaskCtrl, taskIsOpenAndComplete);

class battleHiddenPanel : public basePanel {
 public:
  void ctor(const Args&) override { isTranslucentView = true; }
  void onMessageListener() override { VornDEnterBattleToHidePanel(*this); }

 protected:
  Ref<Node> makeNode(const ViewTarget&) override { return make<Node>(); }
};

VIEW_CLASS(battleHiddenPanel);

}  // namespace

TEST_F(ClientTest, ConditionsOfTheMainScreen) {
  using namespace gMainUiCondition;
  struct {
    Value kind, condition;
    bool holds;
  } cases[] = {{castlv_lv, 16, true},
               {"1", "17", false},
               {chapter, 3, true},
               {chapter, 4, false},
               {quest, "4,2", true},
               {quest, "4,3", false},
               {build_lv, "101,16", true},
               {build_lv, "101,17", false},
               {build_unlock, 302, false},
               {build_unlock, 101, true},
               {completAllQuest, {}, true},
               {lord_lv, 21, true},
               {gift, "1,8101", true},
               {gift, "1", false},
               {remains_gift, "8101", false},
               {signAll, {}, false},
               {disappear_privilege_gift, {}, false},
               {9, {}, false}};
  for (auto& c : cases)
    EXPECT_EQ(VornDMatchCondition({{"conditionType", c.kind}, {"condition", c.condition}}), c.holds)
        << c.kind.text() << " " << c.condition.text();
  EXPECT_EQ(VornDGetLockTip({{"conditionType", 9}}), "");
  EXPECT_NE(VornDGetLockTip({{"conditionType", build_unlock}, {"condition", 302}}), "");
  EXPECT_FALSE(VornDCheckMainUiBtnUnlock("btnWorldCity"));
}

TEST_F(ClientTest, ButtonsOfTheMainScreenTellWhyTheyAreLocked) {
  g_gameFlow::getObject()->invoke("startGamePlay");
  step(0.1);
  EXPECT_TRUE(VornDCheckUiBottom());
  EXPECT_TRUE(VornDCheckMainUiBtnUnlock("arena"));
  playerCity().getBuildList()[1].table().set("lv", 1);
  EXPECT_FALSE(VornDCheckMainUiBtnUnlock("arena"));
  EXPECT_TRUE(VornDCheckMainUiBtnVisible("heros"));
  auto button = make<Node>();
  button->add(make<Sprite>())->setName("Sprite_icon");
  VornDMainUIEffectNode("heros", *button);
  EXPECT_EQ(static_cast<Sprite*>(button->child("Sprite_icon"))->frameName(), "icon_main_hero.png");
  EXPECT_FALSE(VornDIsWorldMap());
  EXPECT_FALSE(VornDIsMapMovingNow());
}

TEST_F(ClientTest, WhatThePlayerHasReached) {
  EXPECT_TRUE(VornDIsAutoUseResource());
  EXPECT_TRUE(gCityLayoutUnLocked());
  EXPECT_FALSE(VornDIsPetBuildingLocked());
  EXPECT_FALSE(VornDIsCashServer());
  EXPECT_TRUE(VornDIsHeroine(5502007));
  EXPECT_FALSE(VornDIsHeroine("5502007"));
  EXPECT_TRUE(VornDIsWorldMapLODShow());
  EXPECT_EQ(gLogoutName(77), gLogoutName(Value("77")));
  struct {
    const char* name;
    bool isOffered;
  } names[] = {{"rider12", true}, {"xrider", true}, {"riderr", false}, {"ride rider", false}};
  for (auto& c : names) {
    module<realmWorld>().own().uinfo().nickName(c.name);
    EXPECT_EQ(VornDCheckChangeName(), c.isOffered) << c.name;
  }
  ShownLevel shown = VornDGetBuildWarLv(35);
  EXPECT_TRUE(!shown.isWarLv && shown.lv == 30);
  shown = VornDGetBuildWarLv(52);
  EXPECT_TRUE(shown.isWarLv && shown.lv == 2);
  EXPECT_EQ(JudgeItemType(Value("100001")), gIDType::ITEM);
  EXPECT_EQ(JudgeItemType(1500000), gIDType::PACKAGE_TWO);
  EXPECT_FALSE(JudgeItemType(1015));
  double attack = armyltCtrl::getArmyAttrAndSp(401, ARMY_ATTR::ATTACK);
  EXPECT_EQ(gGetArmyAttrAndSp(401, ARMY_ATTR::ATTACK, true), attack);
}

TEST_F(ClientTest, APanelIsAwayWhileABattleIsPlayed) {
  Handle<battleHiddenPanel> panel = createView<battleHiddenPanel>();
  panel->show();
  forget();
  VornDSendMessage("MESSAGE_UI_BATTLE_START");
  EXPECT_FALSE(panel->node().isVisible());
  VornDSendMessage("MESSAGE_UI_BATTLE_END");
  EXPECT_TRUE(panel->node().isVisible());
  EXPECT_EQ(sent("MESSAGE_MAIN_IPHONEX_UPDATE").size(), 2u);
  panel->node().setVisible(false);
  VornDSendMessage("MESSAGE_UI_BATTLE_START");
  VornDSendMessage("MESSAGE_UI_BATTLE_END");
  EXPECT_FALSE(panel->node().isVisible());
  EXPECT_EQ(sent("MESSAGE_MAIN_IPHONEX_UPDATE").size(), 2u);
}

TEST_F(ClientTest, TheBestUnlockedTroopIsRemembered) {
  VornDShowArmyUnlockView(119);
  begin({.edition = "zym"});
  auto remembered = [] {
    return VornDConfigGet("Game:ArmyUnlockedView:armyIdList~table", {.byUID = true})["119"];
  };
  EXPECT_TRUE(remembered().isNothing());
  VornDSetArmyBuildingInQueue(119, 3);
  Value best = remembered();
  EXPECT_TRUE(best.isNumber());
  VornDSetArmyBuildingInQueue(119, 1);
  EXPECT_EQ(remembered(), best);
  VornDSetArmyBuildingInQueue(119, 18);
  VornDShowArmyUnlockView(119);
  EXPECT_EQ(opened(), "") << "the upgrade may have been stopped";
  // The highest level unlocks two kinds of troops.
  for (auto [level, told] :
       {std::pair{18, "zym_armyUnlockedView(119,407)"}, {30, "zym_armyUnlockedView(119,412)"}}) {
    VornDSetArmyBuildingInQueue(119, level);
    playerCity().findMeant(119, {}, {})->lv(level);
    forget();
    VornDShowArmyUnlockView(119);
    EXPECT_EQ(opened(), told);
  }
  EXPECT_TRUE(VornDGetConstantValue(5).isNothing());
}

TEST_F(ClientTest, EveryBuildingThatTrainsTellsWhatItsUpgradeUnlocks) {
  begin({.edition = "zym"});
  for (const Value& id : armyltCtrl::ids().values()) {
    const Value bid = armyltCtrl::armyAttr(id, ARMY_ATTR::BARRACK_ID);
    VornDSetArmyBuildingInQueue(bid, armyltCtrl::armyAttr(id, ARMY_ATTR::BARRACK_LEVEL).integer());
    EXPECT_TRUE(
        VornDConfigGet("Game:ArmyUnlockedView:armyIdList~table", {.byUID = true})[bid.text()]
            .isNumber())
        << id.text();
  }
}
