#include "app/common/tabMachine/engineTabMachine.h"
#include "app/common/tabMachine/g_t.h"
#include "app/realm/base/rule.h"
#include "app/state/base/explainedRefusal.h"
#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"
#include "app/state/base/request.h"
#include "app/state/base/tellLoss.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/scene/touch.h"
#include "realmTest.h"
#include "toldRefusals.h"

namespace {

Table purse() { return records("clock"); }  // any records will do
double gold() { return purse()["gold"].num(); }

const Rule earn("clerk.earn", [](double gold) -> Answer {
  purse().set("gold", ::gold() + gold);
  push("MESSAGE_ALLIANCE_GIFT_REFRESH_BASE_INFO");
  return {"MESSAGE_GUIDE_CHECK_MODULE", {{"gold", ::gold()}}};
});
const Rule spend("clerk.spend", [](double gold) -> Answer {
  if (gold > ::gold()) return refusal(gErrDef::Err_GOLD_NOT_REACH);
  ask("clerk.earn", {-gold});  // a rule may use another one, whose answer doesn't end this request
  return Answer({{"spent", gold}});
});
const Rule count("clerk.count", [](const Table& things) {
  return Answer({{"count", things.size()}});
});
const Rule cheat("clerk.cheat", [](double gold) -> Answer {
  purse().set("gold", ::gold() + gold);
  return refusal(gErrDef::Err_GOLD_NOT_REACH);
});
const Rule fail("clerk.fail", []() -> Answer { throw Error("broken rule"); });

struct Clerk : PlayerModule {
  Request earn(double gold) { return ask("clerk.earn", {gold}); }
  Request spend(double gold) { return ask("clerk.spend", {gold}); }
  Request fail() { return ask("clerk.fail"); }
  Request nothing() { return {}; }
};

class RequestTest : public RealmTest {
 protected:
  void SetUp() override {
    RealmTest::SetUp();
    atOnce_.reset();
  }
  void TearDown() override {
    replyWay = {};
    RealmTest::TearDown();
  }
  void replies(ReplyWay way) {
    replyWay = [way](std::string_view) { return way; };
  }
  // Notes how the request ends, and how much gold there is at that moment.
  Request follow(const Request& request) {
    return request.then([this](const Answer& answer) {
      ends_ += (answer.isLost     ? "lost"
                : answer.isDone() ? "done"
                                  : answer.error()) +
               " " + numberText(gold()) + ";";
    });
  }
  std::string ends() { return std::exchange(ends_, {}); }
  // Calls `act` as the reaction to a tap.
  void tapped(const Fn<void()>& act) {
    TouchDispatcher& fingers = TouchDispatcher::get();
    const int button = fingers.listen(0, [&](const Touch& touch) {
      if (touch.phase == TouchPhase::Ended) act();
      return true;
    });
    fingers.began(1, {});
    fingers.ended(1, {});
    fingers.stopListening(button);
  }

  std::string ends_;
};

TEST_F(RequestTest, ChangesNothingUntilItsAnswer) {
  replies({.seconds = 2});
  listen("MESSAGE_GUIDE_CHECK_MODULE");
  listen("MESSAGE_ALLIANCE_GIFT_REFRESH_BASE_INFO");
  const Request request = follow(ask("clerk.earn", {30}));
  tick(1.9);
  EXPECT_EQ(gold(), 0);
  EXPECT_TRUE(request.isRunning());
  EXPECT_EQ(ends(), "");
  tick(0.2);
  EXPECT_EQ(ends(), "done 30;");
  EXPECT_FALSE(request.isRunning());
  ASSERT_EQ(heard_.size(), 2u);
  EXPECT_EQ(heard_[0]["gold"], 30) << "the answer comes before what it brings along";
  follow(request);
  EXPECT_EQ(ends(), "done 30;") << "who asks later hears it too";
}

TEST_F(RequestTest, EndsOnceHoweverItGoes) {
  struct Case {
    ReplyWay way;
    const char* request;
    const char* end;
    double gold;
  };
  for (const Case& c : {Case{{}, "clerk.spend", "3 0;", 0},
                        {{.refusal = "17"}, "clerk.earn", "17 0;", 0},
                        {{.isLost = true}, "clerk.earn", "lost 0;", 0},
                        {{.seconds = 40}, "clerk.earn", "lost 0;", 0},
                        {{.isAnswerLost = true}, "clerk.earn", "done 5;", 5}}) {
    replies(c.way);
    follow(ask(c.request, {5}));
    for (int i = 0; i < 100; ++i) tick(0.5);
    EXPECT_EQ(ends(), c.end) << c.request;
    EXPECT_EQ(gold(), c.gold);
  }
  LogRecorder log;
  replies({});
  follow(ask("clerk.fail"));
  tick();
  EXPECT_EQ(ends(), "1 5;");
  EXPECT_TRUE(log.has("broken rule"));
}

TEST_F(RequestTest, WhatChangesRecordsWithoutRightIsAnError) {
  LogRecorder log;
  ask("clerk.cheat", {5});
  tick();
  EXPECT_TRUE(log.has("clerk.cheat is refused with"));
  log.clear();
  purse().set("gold", 7);
  EXPECT_TRUE(log.has("records change without the realm"));
  log.clear();
  records("mails");  // changes made when records are first read aren't errors
  EXPECT_TRUE(log.errors().empty());
}

TEST_F(RequestTest, IsTheSameWhileItIsUnderWay) {
  follow(ask("clerk.earn", {5}));
  follow(ask("clerk.earn", {5}));
  follow(ask("clerk.earn", {6}));
  tick();
  EXPECT_EQ(ends(), "done 5;done 5;done 11;");
  follow(ask("clerk.earn", {5}));
  tick();
  EXPECT_EQ(gold(), 16);
}

TEST_F(RequestTest, CarriesCopies) {
  Table things = Table::list({1, 2});
  double count = 0;
  ask("clerk.count", {things}).then([&](const Answer& answer) {
    count = answer.data["count"].num();
  });
  things.push(3);
  tick();
  EXPECT_EQ(count, 2);
}

TEST_F(RequestTest, WhatWasSentBeforeALoginStillHappensUnheard) {
  replies({.seconds = 2});
  listen("MESSAGE_GUIDE_CHECK_MODULE");
  follow(ask("clerk.earn", {5}));
  replies({.isLost = true});
  {
    const ActsAtOnce prepared;
    follow(ask("clerk.earn", {6}));
  }
  resetPlayerModules();
  EXPECT_EQ(gold(), 5);
  tick(40);
  EXPECT_EQ(gold(), 5);
  EXPECT_EQ(ends(), "");
  EXPECT_TRUE(heard_.empty());
}

TEST_F(RequestTest, WhoTappedHearsOnceThatNoAnswerCame) {
  struct Case {
    const char* what;
    Fn<void()> request;
    int told;
  };
  const Fn<void()> earn = [] { ask("clerk.earn", {5}); };
  const Fn<void()> earnAndSpend = [&] {
    earn();
    tellLoss(ask("clerk.spend", {5}));
  };
  const Fn<void()> seeIt = [] { ask("clerk.earn", {5}).then([](const Answer&) { hideLoss(); }); };
  const Fn<void()> askAgain = [] { hideLoss(ask("clerk.earn", {5})); };
  ToldRefusals told;
  replies({.isLost = true});
  for (const Case& c : {Case{"an order", earn, 1}, Case{"two at a time", earnAndSpend, 1},
                        Case{"shows what came of it", seeIt, 0}, Case{"asks again", askAgain, 0}}) {
    tapped(c.request);
    for (int i = 0; i < 4; ++i) tick(10);
    EXPECT_EQ(told.since(), c.told) << c.what;
  }
  earn();
  for (int i = 0; i < 4; ++i) tick(10);
  EXPECT_EQ(told.since(), 0) << "nobody waits for what the client asks by itself";
  earn();
  tick(10);
  tapped(earnAndSpend);
  for (int i = 0; i < 4; ++i) tick(10);
  EXPECT_EQ(told.since(), 1) << "half of what he wants was asked for before";
}

TEST_F(RequestTest, WhoTappedHearsOnceThatTheServerFails) {
  const auto order = [] { return tellLoss(ask("clerk.earn", {5})); };
  const auto look = [] { return tellLoss(ask("clerk.spend", {0})); };
  const auto lookAfterwards = [&] { order().then([&](const Answer&) { look(); }); };
  ToldRefusals told;
  replies({.seconds = 1, .refusal = gErrDef::Err_SERVICE_EXCEPTION});
  tapped(lookAfterwards);
  for (int i = 0; i < 4; ++i) tick(1);
  EXPECT_EQ(told.since(), 1) << "looking what came of it is no second order";
  hidesFailure(look());
  tapped([] { ask("clerk.spend", {0}); });
  for (int i = 0; i < 4; ++i) tick(1);
  EXPECT_EQ(told.since(), 1) << "what was asked for by itself is his order now";
}

TEST_F(RequestTest, EndsTheFlowThatAsked) {
  LogRecorder log;
  Clerk clerk;
  purse().set("gold", 100);
  struct Case {
    Tab request;
    Args args;
    const char* spent;
    std::string_view err;
  };
  for (const Case& c : {Case{clerk.tabRequest(&Clerk::spend), {21}, "21", gErrDef::Err_None},
                        {clerk.tabRequest(&Clerk::spend), {500}, "", gErrDef::Err_GOLD_NOT_REACH},
                        {clerk.tabRequest(&Clerk::nothing), {}, "", gErrDef::Err_None},
                        {clerk.tabRequest(&Clerk::fail), {}, "", gErrDef::Err_SERVICE_EXCEPTION}}) {
    Table reply;
    auto machine = make<engineTabMachine>();
    machine->installTab(
        {{"s1", [&](Context& flow) { flow.call(c.request, "s2", {"reply"}, c.args); }},
         {"s3", [&](Context& flow) { reply = flow.v["reply"].table(); }}});
    machine->start();
    clerk.earn(1);  // the answer to another request
    tick();
    EXPECT_FALSE(machine->isRunning());
    EXPECT_EQ(reply["spent"].text(), c.spent);
    EXPECT_EQ(reply["err"].text(), c.err);
  }
}

}  // namespace
