/*
 * Opens the panel that hires a builder for a contract or for gold, and checks what it takes from
 * the player and what it tells its opener. Each round sets the stock and shows a fresh panel with
 * own(), taps a button, lets time pass and then reads the collected answers.
 */
#include "app/common/panels/panelFactory.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"

class BuildQueueSourceTest : public ClientTest {
 protected:
  static constexpr int kContract = 500501;

  // Gains the difference between the wanted and the present amounts, which may be negative, so the
  // player ends up with exactly these counts whatever an earlier round left. The answers are
  // cleared too, so one test can hold several rounds.
  void own(int contracts, double gold) {
    auto& bag = module<backpackCtrl>();
    auto& lord = module<lordInfoCtrl>();
    playerGoods::gain(kContract, contracts - bag.getItemCount(kContract));
    playerGoods::gain(gIDDef::GOLD, gold - lord.currency(gIDDef::GOLD));
    answers.clear();
    panel = VornDCreatePanel("buildQueueSourceView");
    panel->call("setHandle", {Function([this](const Args& args) {
                  answers.push_back(args[0]);
                  return Value();
                })});
    panel->show();
  }

  Handle<basePanel> panel;
  std::vector<Value> answers;
};

TEST_F(BuildQueueSourceTest, AContractBringsTheBuilder) {
  own(3, 0);
  tap("Use");
  step(0.5);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kContract), 2);
  EXPECT_EQ(answers, std::vector<Value>{MSGBOX_CALLBACK_YES});
  EXPECT_FALSE(panel->isOnStage());
}

TEST_F(BuildQueueSourceTest, GoldBringsHimAfterAQuestion) {
  own(0, gConstValue::OPEN_BUILD_CHARGE_QUEUE_GOLD - 1);
  tap("Buy");
  step(0.5);
  EXPECT_FALSE(reads("250 gold"));
  EXPECT_TRUE(answers.empty());

  begin();
  own(0, gConstValue::OPEN_BUILD_CHARGE_QUEUE_GOLD);
  tap("Buy");
  EXPECT_TRUE(reads("250 gold"));
  tap("OK");
  step(0.5);
  EXPECT_EQ(module<lordInfoCtrl>().currency(gIDDef::GOLD), 0);
  EXPECT_EQ(answers, std::vector<Value>{MSGBOX_CALLBACK_YES});
}

TEST_F(BuildQueueSourceTest, APlayerWhoGotNoBuilderCanTryAgain) {
  for (const ReplyWay& way :
       {ReplyWay{.refusal = gErrDef::Err_CONDITION_NOT_REACH}, ReplyWay{.isLost = true}}) {
    own(1, 0);
    replies(way);
    tap("Use");
    // After a refusal or a lost request the opener must hear nothing and the button must work
    // again, so the wait comes before the second try.
    step(31);
    EXPECT_TRUE(answers.empty());
    replies({});
    tap("Use");
    step(1);
    EXPECT_EQ(answers, std::vector<Value>{MSGBOX_CALLBACK_YES});
  }
  own(1, 0);
  // Here only the answer goes missing, not the request, so the opener is still told yes.
  replies({.isAnswerLost = true});
  tap("Use");
  step(31);
  EXPECT_EQ(answers, std::vector<Value>{MSGBOX_CALLBACK_YES}) << "he is there all the same";
}

TEST_F(BuildQueueSourceTest, TheOpenerHearsWhenThePlayerLeaves) {
  own(0, 0);
  tap("Button_go_1");
  EXPECT_EQ(answers, std::vector<Value>{MSGBOX_CALLBACK_NO});
  own(0, 0);
  panel->onCloseByReturnBtn();
  // The return button passes an empty Value, which the opener can tell from MSGBOX_CALLBACK_NO.
  EXPECT_EQ(answers, std::vector<Value>{Value()});
}

TEST_F(BuildQueueSourceTest, OnceTheFirstIsFreeNobodyIsAskedAndTheStoreStaysOpen) {
  for (const double gold : {0, gConstValue::OPEN_BUILD_CHARGE_QUEUE_GOLD}) {
    begin();
    own(0, gold);
    tap("Buy");
    if (!gold) tap("Get More");
    step(0.5);
    // Lets the remaining time of the first builder's queue pass at once. That closes the panel and
    // its gold question, but the store, reached only in the round with 0 gold, stays.
    clock_.step(playerCity().queryQueue(buildLogic::builderQueues()[0])->getRemainTime());
    step(1.5);
    EXPECT_FALSE(panel->isOnStage());
    EXPECT_FALSE(reads("250 gold"));
    EXPECT_EQ(reads("Handful of Gold"), !gold);
  }
}
