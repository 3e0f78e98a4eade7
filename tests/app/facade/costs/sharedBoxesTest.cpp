/*
 * Checks the boxes and small widgets that many screens share: speeding up work, buying, entering
 * text, describing items, fitting titles and showing resources. The speed-up tests start real
 * queues and compare the player's gold before and after, while the others open a box or build a
 * small layout by hand and read its labels. Callbacks only note their result, so a test can check
 * both the answers and their order.
 */
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/costs/newBuildCreateResBuySingle.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/base/records.h"
#include "app/state/city/cityCtrl.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/overall/publicRead.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "clientTest.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

using SharedBoxesTest = ClientTest;

TEST_F(SharedBoxesTest, GoldEndsAQueueAtOnce) {
  Queue queue = queues::start(gQueueTypeDef::hostpital_queue, 3600);
  double gold = module<lordInfoCtrl>().currency(gIDDef::GOLD);
  // The price is asked for while the queue still runs, since it is gone after the speed-up.
  double price = module<queueCtrl>().getSpeedUpGold(queue.qtype());
  std::vector<int> answers;
  auto noted = [&](int result) { answers.push_back(result); };
  VornDShowSpeedUpBox(queue.table, noted);
  // Closing answers with cancel and leaves the work running, so a second box can be opened for the
  // same queue.
  tap("Button_close");
  VornDShowSpeedUpBox(queue.table, noted);
  tap("Button_yes");
  step(0.5);
  EXPECT_EQ(answers, (std::vector{MSGBOX_CALLBACK_CANCEL, MSGBOX_CALLBACK_SPEEDUP}));
  EXPECT_EQ(module<lordInfoCtrl>().currency(gIDDef::GOLD), gold - price);
  EXPECT_FALSE(isShown("Node_gold"));
}

TEST_F(SharedBoxesTest, WorkThatCanBeEndedFreeTakesNoGold) {
  const Queue research = queues::start(gQueueTypeDef::technology_upgrade_queue, 1000);
  const double gold = module<lordInfoCtrl>().currency(gIDDef::GOLD);
  VornDShowSpeedUpBox(research.table, {});
  EXPECT_NE(text("Text_gold"), "Free");
  // Takes away all but 200 seconds, which is short enough to be ended free. The open box has to
  // find that out by itself, so the step after it is a little longer than a second.
  queues::shorten(research.qtype(), research.getRemainTime() - 200);
  step(1.1);
  EXPECT_EQ(text("Text_gold"), "Free");
  tap("Button_yes");
  step(0.5);
  EXPECT_FALSE(module<queueCtrl>().queryQueue(research.qtype()));
  EXPECT_EQ(module<lordInfoCtrl>().currency(gIDDef::GOLD), gold);

  // Beginners who follow the guide finish work without this box.
  const Queue next = queues::start(research.qtype(), 200);
  // Even a request of the type GOLD costs nothing while the remaining time is short enough to be
  // free.
  module<queueCtrl>().speedUpQueueReq(next.qtype(), SPEEDUP_TYPE::GOLD);
  EXPECT_FALSE(module<queueCtrl>().queryQueue(next.qtype()));
  EXPECT_EQ(module<lordInfoCtrl>().currency(gIDDef::GOLD), gold);
}

// The answer is lost, and the next work has already begun at the same place.
TEST_F(SharedBoxesTest, ASecondTapDoesntPayForTheNextWork) {
  const InGame game(*this);
  const auto work = module<queueCtrl>().queryQueue(gQueueTypeDef::stuff_workshop);
  VornDShowSpeedUpBox(work->table, {});
  step(0.3);
  // Gold and price are noted before the first tap, so that the last check can tell one payment
  // from two.
  const double gold = module<lordInfoCtrl>().currency(gIDDef::GOLD),
               price = module<queueCtrl>().getSpeedUpGold(gQueueTypeDef::stuff_workshop);
  replies({.isAnswerLost = true});
  tap("Button_yes");
  step(0.3);
  // The same kind of queue is busy again by now. A box that went by the kind alone would pay for
  // that work with this tap.
  tap("Button_yes");
  step(0.5);
  EXPECT_EQ(module<lordInfoCtrl>().currency(gIDDef::GOLD), gold - price);
}

TEST_F(SharedBoxesTest, AWorkThatWasGivenUpLateIsNoLongerHurried) {
  const Queue queue = queues::start(gQueueTypeDef::hostpital_queue, 3600);
  VornDShowSpeedUpBox(queue.table, {});
  queues::cancel(queue);
  // The box isn't told of the cancelling; just over a second is enough for it to notice and go.
  step(1.1);
  EXPECT_FALSE(reads("Finish this now?"));
}

TEST_F(SharedBoxesTest, ASpeedUpWithoutTheGoldOffersMore) {
  Queue queue = queues::start(gQueueTypeDef::hostpital_queue, 3600);
  // One gold can't pay for an hour of work, so the tap must lead to the offer and leave the queue
  // running.
  LordBase(records("lordInfo")["base"]).gold(1);
  VornDShowSpeedUpBox(queue.table, {});
  tap("Button_yes");
  EXPECT_TRUE(reads("Get more gold"));
  EXPECT_TRUE(module<queueCtrl>().queryQueue(queue.qtype()));
}

TEST_F(SharedBoxesTest, ABuyBoxTellsThePriceAndMayBeClosedToBuying) {
  std::vector<int> answers;
  // The box opens with buying turned off. setBtnBuy turns it on and setGoldLabel changes the price
  // later, both without a new box.
  Handle<basePanel> box = VornDShowBuyBox("Buy it?", 12345, "Buy",
                                          [&](int r) { answers.push_back(r); }, {.canBuy = false});
  EXPECT_EQ(text("Text_gold"), "12,345");
  EXPECT_FALSE(static_cast<Text&>(node("Text_msg")).isMarkup()) << "it may name a player";
  box->call("setBtnBuy", {true});
  box->call("setGoldLabel", {10});
  EXPECT_EQ(text("Text_gold"), "10");
  tap("Buy");
  EXPECT_EQ(answers, (std::vector{MSGBOX_CALLBACK_YES}));
}

TEST_F(SharedBoxesTest, ACostTellsTheLuckyDaysPrice) {
  module<luckyDayActivityCtrl>().setEffect(gLuckyDayActivityEffectType::TRAIN_SOLDIERS);
  auto cost = createView<newBuildCreateResBuySingle>();
  cost->initData({{"resid", gIDDef::FOOD}, {"rescount", 5000}}, false);
  auto& price = cost->node().at<Text>("Text_luckValue");
  EXPECT_FALSE(price.isVisible());
  // luckOpen returns the price that counts from now on: the lucky 4000 while it is on, and the
  // full 5000 once it is off and the label is hidden again.
  EXPECT_EQ(cost->luckOpen(true, 4000), 4000);
  EXPECT_EQ(price.text(), "4K");
  EXPECT_EQ(price.textColor(), (Color{0, 255, 0}));
  // One less than 4000 turns the label from green to red, so the two calls check both sides of
  // that edge.
  cost->luckOpen(true, 3999);
  EXPECT_EQ(price.textColor(), (Color{255, 0, 0}));
  EXPECT_EQ(cost->luckOpen(false), 5000);
  EXPECT_FALSE(price.isVisible());
}

TEST_F(SharedBoxesTest, AnInputBoxGivesTheText) {
  std::string got = "nothing";
  // The limit of 5 covers the old text as well: "old" and "er than" are cut to "older".
  VornDInputBox("Name", "old", "What shall it be?", 5,
                [&](const std::string& text) { got = text; });
  tap("EditBox_input");
  Keyboard::get().type("er than");
  tap("Button_ok");
  EXPECT_EQ(got, "older");
  EXPECT_FALSE(Keyboard::get().isOpen());
}

TEST_F(SharedBoxesTest, AnItemIsDescribedWhileTheFingerRests) {
  Handle<basePanel> panel = VornDCreateBasePanel("commonTouchView");
  panel->show();
  Ref<Node> button = make<Node>("item");
  // With its centre at (600, 500) the node reaches from 560 to 640 across and from 460 to 540 up.
  // The tip must therefore keep within the right edge at 640 and begin at or above 540.
  button->setSize(80, 80);
  button->setAnchor(0.5, 0.5);
  button->setPosition(600, 500);
  panel->node().addChild(button);
  VornDShowItemTip(*panel, *button, {.itemId = 200101, .des = "my own words"});
  TouchDispatcher& fingers = TouchDispatcher::get();
  fingers.began(0, {600, 500});
  step(0.1);
  EXPECT_TRUE(reads("my own words"));
  Rect tip = node("commonItemTips").worldBox();
  EXPECT_LE(tip.right(), 640.001);
  EXPECT_GE(tip.y, 540);  // the tip is above the finger
  // The finger drifts by 9 but is still on the node, and lifting it there takes the description
  // away.
  fingers.moved(0, {600, 509});
  fingers.ended(0, {600, 509});
  EXPECT_FALSE(reads("my own words"));
}

TEST_F(SharedBoxesTest, ResourcesAreDescribedLikeItems) {
  // A resource id is given where an item id would stand, and name and description must be found
  // all the same.
  open("commonItemTips", {gIDDef::FOOD});
  EXPECT_EQ(text("Text_name"), "Food");
  EXPECT_EQ(text("Text_des"), publicRead::getDes(gIDDef::FOOD));
}

TEST_F(SharedBoxesTest, ALongTitleWrapsOnItsButtonAndStaysReadable) {
  Ref<Button> button = make<Button>("common_btn_green_long.png");
  button->setSize(Size{210, 70});
  button->setTitle("There is no way from here to there now");
  VornDButtonMultiLineFit(*button, 180, {}, 56);
  // Fitting may reduce the font size or the scale, so their product is the size that is really
  // seen. The width check below leaves 0.01 for rounding.
  EXPECT_GE(button->title().fontSize() * button->title().scale(), 15);
  EXPECT_LE(button->title().box().width, 180.01);
}

TEST_F(SharedBoxesTest, ATitleClosesItsScreenOrShowsTheResources) {
  Ref<Node> layout = make<Node>();
  layout->setSize(640, 960);
  Ref<Node> title = loadLayout("commonFramTitle");
  // extendedChild looks the title up by this name further down, so both places must use the same
  // one.
  title->setName("Top_CCS_commonFramTitle_test");
  title->setPosition(0, 960);
  layout->addChild(title);
  Handle<basePanel> panel = VornDCreateCloneBasePanel(layout, "test");
  auto frame = extendedChild<commonFramTitle>(*panel, "Top_CCS_commonFramTitle_test");
  frame->setTitle("A very, very long title that needs more room than there is");
  // A title that is too long is made smaller instead of running out of its room.
  EXPECT_LT(frame->returnTitle()->scale(), 1);
  panel->show();
  EXPECT_FALSE(isShown("Button_help"));
  EXPECT_FALSE(isShown("CCS_commonResBanner_title"));

  // Without background and title, the bar with the resources takes their place.
  frame->setBackgroundAndTitleVisible(false);
  EXPECT_FALSE(isShown("Text_title"));
  EXPECT_TRUE(reads("842.5K"));
  // The bar is already open and must follow the gain: 842.5K and 10,000 make 852.5K.
  playerGoods::gain(gIDDef::FOOD, 10000);
  step(0.1);
  EXPECT_TRUE(reads("852.5K"));
  EXPECT_LT(frame->getResWorldPos(gIDDef::FOOD).x, frame->getResWorldPos(gIDDef::GOLD).x);

  Rect banner = node("CCS_commonResBanner_title").worldBox();
  EXPECT_EQ(banner.x, 0);
  // The bar sits at the top of the display itself, whatever the height of the layout built above.
  EXPECT_EQ(banner.top(), Stage::get().display().height);
  frame->setBackgroundAndTitleVisible(true);
  tap("Button_close");
  EXPECT_FALSE(panel->isOnStage());
}
