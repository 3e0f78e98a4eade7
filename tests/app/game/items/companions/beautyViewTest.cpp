// The companions' home, used as a player would use it: coffee and talk, presents, favours, outfits.
#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/city/buildDef.h"
#include "app/facade/progress/popUpPrompts.h"
#include "app/game/items/companions/beauty3dScene.h"
#include "app/state/city/cityBase.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/companions/beautyltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "engine/widgets/button.h"
#include "gameTest.h"

namespace {

constexpr int kCoffee = 500601, kRose = 500606;

class BeautyViewTest : public ClientTest {
 protected:
  Beauty her(int id) { return module<beautyCtrl>().getBeautyMgr().getBeauty(id); }
  double owned(int item) { return module<backpackCtrl>().getItemCount(item); }
  beauty3dScene& scene() { return node("Node_beauty").as<beauty3dScene>(); }
  // Drinks coffee with her, until her reply has ended.
  void drinkCoffee() {
    answerHerQuestion();
    step(6);
  }
  void answerHerQuestion() {
    tap("Button_coffee");
    for (int i = 0; i < 60 && !isShown("Button_1"); ++i) step(0.5);
    step(0.5);
    tap("Button_1");
  }
};

}  // namespace

TEST_F(BeautyViewTest, EachStageOfLoveHasItsControls) {
  struct Case {
    int id;
    bool isLocked, hasCoffee, hasPresents;
    const char* says;
  };
  for (const Case& c : {Case{1, false, false, true, "Anastasia"},
                        {2, false, true, false, "Giulia"},
                        {4, true, false, false, "comes to your court when"},
                        {6, true, false, false, "Not open yet"}}) {
    open("beautyView", {c.id});
    step(0.1);
    EXPECT_EQ(isShown("Button_coffee"), c.hasCoffee) << c.id;
    EXPECT_EQ(isShown("Button_send_present"), c.hasPresents) << c.id;
    EXPECT_EQ(isShown("Button_tribute"), c.hasPresents) << c.id;
    EXPECT_EQ(isShown("Button_wardrobe"), !c.isLocked) << c.id;
    EXPECT_TRUE(reads(c.says)) << c.id;
    tap("Button_close");
    step(0.1);
  }
  // A companion who hasn't come yet isn't remembered as the last one visited.
  EXPECT_EQ(VornDConfigGet("Game:BeautyView:beautyId~integer", {.byUID = true}), 2);
}

TEST_F(BeautyViewTest, SheComesWhileThePlayerWaitsInHerHall) {
  open("beautyView", {4});
  step(1);
  playerCity().findMeant(BUILDID::CASTLE, {}, {})->lv(20);
  VornDSendMessage("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END");
  step(1);
  EXPECT_FALSE(reads("comes to your court when"));
  tap("Button_coffee");
}

TEST_F(BeautyViewTest, ATalkOverCoffeeEarnsLove) {
  her(2).love(390);
  open("beautyView", {2});
  step(1);
  const double coffee = owned(kCoffee);
  drinkCoffee();
  EXPECT_EQ(owned(kCoffee), coffee - 1);
  ASSERT_EQ(sent("MESSAGE_UI_BEAUTY_PLAY_COFFEE_EFFECT").size(), 1u);
  EXPECT_GE(her(2).love(), 396);
  step(4);
  EXPECT_TRUE(scene().isIdle() || her(2).love() >= 400);
  EXPECT_EQ(isShown("Button_send_present"), her(2).love() >= 400);
  EXPECT_TRUE(isShown("Button_skill"));
}

TEST_F(BeautyViewTest, TheTalkGoesOnFromRightToLeftToo) {
  begin({.language = "ar"});
  open("beautyView", {2});
  step(1);
  drinkCoffee();
  EXPECT_EQ(sent("MESSAGE_UI_BEAUTY_PLAY_COFFEE_EFFECT").size(), 1u);
}

TEST_F(BeautyViewTest, QuickTapsDuringATalkPressNoButtonThatHasOnlyJustAppeared) {
  open("beautyView", {2});
  step(1);
  const int favours = module<beautyCtrl>().getTdyPtrCnt();
  const double coffee = owned(kCoffee);
  tap("Button_coffee");
  while (!isShown("Button_2")) step(0.05);
  const Point answers = node("Node_btns").parent()->toWorld(Point{320, 332}), skip{540, 30};
  step(0.2);
  tapAt(answers);
  step(0.2);
  ASSERT_TRUE(isShown("Button_2"));
  step(0.5);
  tapAt(answers);
  step(0.1);
  ASSERT_FALSE(isShown("Button_2"));
  while (owned(kCoffee) == coffee) {
    tapAt(skip);
    step(0.2);
  }
  tapAt(skip);  // the "Favour" button is there now
  step(1);
  EXPECT_EQ(module<beautyCtrl>().getTdyPtrCnt(), favours);
}

TEST_F(BeautyViewTest, ALostOrRefusedAnswerEndsTheTalk) {
  for (ReplyWay way :
       {ReplyWay{.isLost = true}, ReplyWay{.refusal = gErrDef::Err_ITEM_NOT_REACH}}) {
    begin();
    open("beautyView", {2});
    step(1);
    replies(way);
    drinkCoffee();
    EXPECT_EQ(isShown("Button_skill"), !way.isLost) << "a refusal ends it at once";
    for (int i = 0; i < 62 && !isShown("Button_skill"); ++i) step(0.5);
    EXPECT_TRUE(isShown("Button_skill"));
    EXPECT_EQ(reads("No answer came"), way.isLost);
    EXPECT_TRUE(static_cast<Button&>(node("Button_coffee")).isTouchEnabled());
  }
}

TEST_F(BeautyViewTest, ANewNameDoesNotBreakIntoTheTalk) {
  open("beautyView", {2});
  step(1);
  replies({.seconds = 5});
  {
    InGame game(*this);
    module<beautyCtrl>().reqRename({{"nTypeId", 2}, {"sName", "Rosa"}});
  }
  tap("Button_coffee");
  step(6);
  EXPECT_EQ(her(2).getName(), "Rosa");
  EXPECT_FALSE(isShown("Button_skill"));
}

TEST_F(BeautyViewTest, PresentsAreGivenUntilSheHasAll) {
  open("beautyView", {1});
  step(4);
  tap(beside("80~120", "Panel_item"));
  tap("Button_send_present");
  EXPECT_TRUE(reads("tribute shop"));
  tap("Go");
  step(0.1);
  EXPECT_EQ(opened("beautyTributeView").size(), 1u);
  tap("Button_close");
  step(0.1);

  const double roses = owned(kRose), love = her(1).love();
  tap(beside("12", "Panel_item"));
  tap("Button_send_present");
  step(3);
  EXPECT_EQ(owned(kRose), roses - 1);
  EXPECT_GE(her(1).love(), love + 10);
  EXPECT_EQ(her(1).giftCount(), 4);

  struct Case {
    int gifts;
    double love;
    const char* refusal;
  };
  for (const Case& c : {Case{10, 1000, "more presents"}, {9, 1000, "heart desires"}}) {
    step(5);
    her(1).giftCount(c.gifts);
    her(1).love(c.love);
    tap("Button_send_present");
    step(0.1);
    EXPECT_TRUE(reads(c.refusal)) << c.refusal;
    EXPECT_EQ(owned(kRose), roses - 1);
  }
  step(5);
  tap("Button_reset");
  tap("OK");
  step(0.2);
  EXPECT_EQ(her(1).giftCount(), 0);
}

TEST_F(BeautyViewTest, APresentRightAfterTheTalkCounts) {
  her(2).love(395);
  open("beautyView", {2});
  step(1);
  answerHerQuestion();
  for (int i = 0; i < 80 && !isShown("Button_send_present"); ++i) step(0.1);
  step(0.8);
  tap(beside("12", "Panel_item"));
  tap("Button_send_present");
  step(0.3);
  EXPECT_TRUE(reads(">1</font>&#047;")) << "presents given";
}

TEST_F(BeautyViewTest, APresentCountsAlsoForWhoHasLeftAndComesBack) {
  open("beautyView", {1});
  step(4);
  tap(beside("12", "Panel_item"));
  replies({.seconds = 3});
  tap("Button_send_present");
  tap("Button_close");
  open("beautyView", {1});
  EXPECT_TRUE(reads("640/1,000"));
  step(4);
  EXPECT_FALSE(reads("640/1,000"));
}

TEST_F(BeautyViewTest, APlaceThatOpensBringsASkillThatNoBookHasTaughtHer) {
  Table skills = her(1).getSkillList();
  // The tenth place usually brings skill 203, but a book has taught her this skill already.
  skills.setById(5, 203);
  her(1).skills(skills);
  her(1).love(755);
  module<beautyCtrl>().reqSendPresent(1, kRose);
  const Value opened = her(1).getSkillList().byId(10);
  EXPECT_NE(opened, 203);
  EXPECT_EQ(beautyltCtrl::getSkillType(opened), beautyltCtrl::getSkillType(203));
}

TEST_F(BeautyViewTest, ANewSkillIsToldOnlyInTheHallOfWhoHasIt) {
  for (const bool staysWithHer : {true, false}) {
    open("beautyView", {2});
    step(1);
    forget();
    VornDSendMessage("MESSAGE_UI_BEAUTY_SKILL_UNLOCKED",
                     {{"data", Table{{"beautyId", 2}, {"newIndex", 5}}}});
    if (!staysWithHer) tap("Button_right");
    step(2);
    EXPECT_EQ(opened("beautySkillUnlockedView").size(), staysWithHer ? 1u : 0u);
    step(5);
    tap("Button_close");
  }
}

TEST_F(BeautyViewTest, FavoursAreCountedForAll) {
  open("beautyView", {2});
  step(1);
  tap("Button_patronize");
  step(8);
  replies({.seconds = 1});
  tap("Button_patronize");
  tap("Button_left");  // the answer arrives when another companion is shown
  EXPECT_TRUE(isShown("Node_patronize_Particle"));
  step(2);
  EXPECT_FALSE(isShown("Node_patronize_Particle"));
  EXPECT_EQ(module<beautyCtrl>().getTdyPtrCnt(), 3);
  EXPECT_EQ(sent("MESSAGE_UI_BEAUTY_PATRONIZE_ACTION").size(), 2u);
  tap("Button_patronize");
  step(0.1);
  EXPECT_TRUE(reads("all of today's favours"));
  EXPECT_EQ(sent("MESSAGE_UI_BEAUTY_PATRONIZE_ACTION").size(), 2u);
  clock_.step(86400);
  step(1.5);
  EXPECT_TRUE(isShown("Node_patronize_Particle"));
}

TEST_F(BeautyViewTest, TheWardrobeKeepsTheChoice) {
  open("beautyView", {1});
  step(1);
  tap("Button_wardrobe");
  step(0.5);
  EXPECT_TRUE(reads("Worn now"));
  tap("Button_left");
  step(1);
  tap("Wear");
  step(3);
  EXPECT_EQ(VornDConfigGet("Game:BeautyView:cloth:1~integer", {.byUID = true}), 2);
  tap("Button_wardrobe");
  step(0.5);
  EXPECT_TRUE(reads("Worn now"));
  EXPECT_TRUE(isShown("Button_left"));
  EXPECT_TRUE(isShown("Button_right"));
}

TEST_F(BeautyViewTest, AFavourThatComesWhileSheChangesLeavesHerTheOutfit) {
  open("beautyView", {1});
  step(5);
  const Ref<ModelNode> before(scene().sprite3d());
  replies({.seconds = 1.5});
  tap("Button_patronize");
  tap("Button_wardrobe");
  step(0.3);
  tap("Button_left");
  step(0.8);
  tap("Wear");
  step(12);
  EXPECT_NE(scene().sprite3d(), before.get());
}

TEST_F(BeautyViewTest, AnOutfitIsOnlyForWhomItWasChosen) {
  her(2).love(50);
  open("beautyView", {1});
  step(1);
  tap("Button_wardrobe");
  step(0.5);
  tap("Button_left");
  step(1);
  tap("Wear");
  step(0.2);
  tap("Button_right");  // while the curtain closes
  step(3);
  tap("Button_wardrobe");
  step(0.5);
  EXPECT_TRUE(reads("Worn now"));
  EXPECT_FALSE(isShown("Button_left")) << "her first";
}

TEST_F(BeautyViewTest, SheTurnsUnderTheFingerAndAnswersTaps) {
  open("beautyView", {1});
  step(5);
  Node& touch = *scene().node().find("touchPanel");
  std::string heard;
  scene().setClickedHandle([&](std::string_view type) { heard += std::string(type) + " "; });
  auto at = [&](double x, double y) { return touch.toWorld(Point{x, y}); };
  const double height = scene().getModelSize().height;
  tapAt(at(320, height * 0.7 + 1));
  tapAt(at(320, height * 0.7 - 1));
  tapAt(at(40, height * 0.69));
  EXPECT_EQ(heard, "up down ");
  TouchDispatcher& finger = TouchDispatcher::get();
  const Point from = at(200, 560);
  finger.began(1, from);
  finger.moved(1, {from.x + 160, from.y});
  finger.ended(1, {from.x + 160, from.y});
  EXPECT_EQ(scene().sprite3d()->rotation3D().y, 135);
  EXPECT_EQ(heard, "up down ");
}

TEST_F(BeautyViewTest, OldFashionWearsOtherJewels) {
  auto shown = [&](const char* base, int phase) {
    Ref<Node> place = make<Node>();
    Handle<beauty3dScene> scene = createView<beauty3dScene>(place.get());
    scene->init();
    scene->setModel(base, phase);
    std::string all;
    for (const Ref<ModelMesh>& mesh : scene->sprite3d()->meshes())
      if (mesh->name().starts_with("headwear") && mesh->isVisible()) all += mesh->name().back();
    return all;
  };
  EXPECT_EQ(shown("eluosiwangfei", 1), "");
  EXPECT_EQ(shown("faguowangfei", 1), "3");
  EXPECT_EQ(shown("faguowangfei", 2), "");  // this phase has a model of its own
  begin({.language = "ar"});
  EXPECT_EQ(shown("eluosiwangfei", 3), "3");
  EXPECT_EQ(shown("eluosiwangfei", 1), "1");
  EXPECT_EQ(shown("faguowangfei", 3), "123");
  EXPECT_EQ(getSpecularTex("sprite3d/a/body_d.png"), "sprite3d/a/body_s.png");
}

TEST_F(BeautyViewTest, ClosingItEndsTheTalk) {
  for (double after : {1.0, 3.0, 8.0})
    for (const bool isRelogin : {false, true}) {
      open("beautyView", {2});
      step(1);
      tap("Button_coffee");
      step(after);
      isRelogin ? VornDRemoveAllPanelFromManager() : tap("Button_close");
      step(20);
      EXPECT_FALSE(isShown("Node_beauty"));
    }
}

// The first two companions come at the same level of the castle.
TEST_F(GameTest, EachCompanionWhoComesIsAnnounced) {
  for (int id : {1, 2}) module<beautyCtrl>().getBeautyMgr().getBeauty(id).isKnown(false);
  VornDOfferPopUpWindows();
  for (const char* name : {"Anastasia", "Giulia"}) {
    step(1);
    EXPECT_TRUE(reads(std::string(name) + " has come to your court"));
    tap("OK");
  }
  step(1);
  EXPECT_FALSE(VornDCurrentTopPanelFromManager());
}

TEST_F(GameTest, AnybodyWhomThePlayerHasMetIsNotAnnounced) {
  module<beautyCtrl>().getBeautyMgr().getBeauty(1).isKnown(false);
  tap("Companions");
  step(1);
  tap("Button_close");
  step(1);
  EXPECT_FALSE(reads("has come to your court"));
}

TEST_F(GameTest, AfterACompanionsHallTheMusicOfTheCityOrMapComesBack) {
  auto comesBack = [this](const char* music) {
    tap("Companions");
    step(1);
    audio_.heard.clear();
    tap("Button_close");
    step(0.5);
    return std::ranges::count(audio_.heard, music) > 0;
  };
  EXPECT_TRUE(comesBack("music/BGMGuide/bgm_guide_005.mp3"));
  tap("World");
  step(4);
  EXPECT_TRUE(comesBack("music/BGM/worldMap.mp3"));
}
