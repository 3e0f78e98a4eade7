#include "app/common/tabMachine/engineTabMachine.h"
#include "app/common/tabMachine/g_t.h"
#include "app/realm/base/rule.h"
#include "app/state/base/order.h"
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

constexpr Question<void(double gold)> earn{"clerk.earn"}, spend{"clerk.spend"},
    cheat{"clerk.cheat"};
constexpr Question<void(const Table& things)> count{"clerk.count"};
constexpr Question<void()> fail{"clerk.fail"};

const Rule earning(earn, [](double gold) -> Answer {
  purse().set("gold", ::gold() + gold);
  push("MESSAGE_ALLIANCE_GIFT_REFRESH_BASE_INFO");
  return {"MESSAGE_GUIDE_CHECK_MODULE", {{"gold", ::gold()}}};
});
const Rule spending(spend, [](double gold) -> Answer {
  if (gold > ::gold()) return refusal(gErrDef::Err_GOLD_NOT_REACH);
  earn(-gold);  // a rule may use another rule, whose answer doesn't end this request
  return Answer({{"spent", gold}});
});
const Rule counting(count, [](const Table& things) { return Answer({{"count", things.size()}}); });
const Rule cheating(cheat, [](double gold) -> Answer {
  purse().set("gold", ::gold() + gold);
  return refusal(gErrDef::Err_GOLD_NOT_REACH);
});
const Rule failing(fail, []() -> Answer { throw Error("broken rule"); });

struct Clerk : PlayerModule {
  Request spend(double gold) { return ::spend(gold); }
  Request fail() { return ::fail(); }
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
  // Records how the request ends, and how much gold there is at that moment.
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
  const Request request = follow(earn(30));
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
    Question<void(double gold)> request;
    const char* end;
    double gold;
  };
  for (const Case& c : {Case{{}, spend, "3 0;", 0},
                        {{.refusal = "17"}, earn, "17 0;", 0},
                        {{.isLost = true}, earn, "lost 0;", 0},
                        {{.seconds = 40}, earn, "lost 0;", 0},
                        {{.isAnswerLost = true}, earn, "done 5;", 5}}) {
    replies(c.way);
    follow(c.request(5));
    for (int i = 0; i < 100; ++i) tick(0.5);
    EXPECT_EQ(ends(), c.end) << c.request.name;
    EXPECT_EQ(gold(), c.gold);
  }
  LogRecorder log;
  replies({});
  follow(fail());
  tick();
  EXPECT_EQ(ends(), "1 5;");
  EXPECT_TRUE(log.has("broken rule"));
}

TEST_F(RequestTest, WhatChangesRecordsWithoutRightIsAnError) {
  LogRecorder log;
  cheat(5);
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
  follow(earn(5));
  follow(earn(5));
  follow(earn(6));
  tick();
  EXPECT_EQ(ends(), "done 5;done 5;done 11;");
  follow(earn(5));
  tick();
  EXPECT_EQ(gold(), 16);
}

TEST_F(RequestTest, CarriesCopies) {
  Table things = Table::list({1, 2});
  double counted = 0;
  count(things).then([&](const Answer& answer) { counted = answer.data["count"].num(); });
  things.push(3);
  tick();
  EXPECT_EQ(counted, 2);
}

TEST_F(RequestTest, WhatWasSentBeforeALoginStillHappensUnheard) {
  replies({.seconds = 2});
  listen("MESSAGE_GUIDE_CHECK_MODULE");
  follow(earn(5));
  replies({.isLost = true});
  {
    const ActsAtOnce prepared;
    follow(earn(6));
  }
  resetPlayerModules();
  EXPECT_EQ(gold(), 5);
  tick(40);
  EXPECT_EQ(gold(), 5);
  EXPECT_EQ(ends(), "");
  EXPECT_TRUE(heard_.empty());
}

TEST_F(RequestTest, APlayerWhoTappedIsToldOnceThatNoAnswerCame) {
  struct Case {
    const char* what;
    Fn<void()> request;
    int told;
  };
  const Fn<void()> earnSome = [] { earn(5); };
  const Fn<void()> earnAndSpend = [&] {
    earnSome();
    tellLoss(spend(5));
  };
  const Fn<void()> askAgain = [] { hideLoss(earn(5)); };
  ToldRefusals told;
  replies({.isLost = true});
  for (const Case& c : {Case{"an order", earnSome, 1}, Case{"two at a time", earnAndSpend, 1},
                        Case{"asks again", askAgain, 0}}) {
    tapped(c.request);
    for (int i = 0; i < 4; ++i) tick(10);
    EXPECT_EQ(told.since(), c.told) << c.what;
  }
  earnSome();
  for (int i = 0; i < 4; ++i) tick(10);
  EXPECT_EQ(told.since(), 0) << "nobody waits for what the client asks by itself";
  earnSome();
  tick(10);
  tapped(earnAndSpend);
  for (int i = 0; i < 4; ++i) tick(10);
  EXPECT_EQ(told.since(), 1) << "half of what he wants was asked for before";
}

TEST_F(RequestTest, APlayerWhoTappedIsToldOnceThatTheServerFails) {
  const auto order = [] { return tellLoss(earn(5)); };
  const auto look = [] { return tellLoss(spend(0)); };
  const auto lookAfterwards = [&] { order().then([&](const Answer&) { look(); }); };
  ToldRefusals told;
  replies({.seconds = 1, .refusal = gErrDef::Err_SERVICE_EXCEPTION});
  tapped(lookAfterwards);
  for (int i = 0; i < 4; ++i) tick(1);
  EXPECT_EQ(told.since(), 1) << "looking what came of it is no second order";
  quietly(look());
  tapped([] { spend(0); });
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
    earn(1);  // the answer to another request
    tick();
    EXPECT_FALSE(machine->isRunning());
    EXPECT_EQ(reply["spent"].text(), c.spent);
    EXPECT_EQ(reply["err"].text(), c.err);
  }
}

}  // namespace
