/*
 * Checks in which order messages reach their subscribers, and what happens when subscribers come,
 * go or send during a delivery. Each subscriber adds its letter to a log, and `send` returns the
 * letters of one delivery in order. Subscriptions and timers live in managers shared by all tests,
 * so TearDown empties both.
 */
#include <gtest/gtest.h>

#include <string>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "engine/base/log.h"

namespace {

constexpr const char* kName = "MESSAGE_RESOURCE_UPDATE";

class MessageTest : public testing::Test {
 protected:
  // `then` runs after the letter is logged and in the middle of the delivery, so what it
  // subscribes or drops meets a list that is being walked.
  void listen(char who, Fn<void()> then = {}) {
    VornDAddMessage(&target(who), "MESSAGE_RESOURCE_UPDATE", [this, who, then](const Table&) {
      log_ += who;
      then();
    });
  }
  // Takes the letters A to D, for the four targets below.
  Object& target(char who) { return *targets_[who - 'A']; }
  void drop(char who) { VornDRemoveMessageByTarget(&target(who)); }
  std::string send() {
    // Starts the log anew, so a handler that sends again must call `VornDSendMessage` itself, or
    // it would wipe the letters of the outer delivery.
    log_.clear();
    VornDSendMessage("MESSAGE_RESOURCE_UPDATE");
    return log_;
  }
  void TearDown() override {
    VorDRemoveAllMessage();
    VornDManagerRemoveAllTimer();
  }
  std::string log_;
  Ref<Object> targets_[4] = {make<Object>(), make<Object>(), make<Object>(), make<Object>()};
};

}  // namespace

TEST_F(MessageTest, ServesTheOldestFirst) {
  for (char who : {'A', 'B', 'C'}) listen(who);
  EXPECT_EQ(send(), "ABC");
  // Subscribing a second time replaces the old subscription and moves A to the end.
  listen('A');
  EXPECT_EQ(send(), "BCA");
  drop('C');
  EXPECT_EQ(send(), "BA");
}

TEST_F(MessageTest, ServesWhoComesAndNotWhoGoesMeanwhile) {
  // D comes while B is still waiting, and is served in the same send. C is dropped before its turn
  // and is not.
  listen('A', [this] {
    listen('D');
    drop('C');
  });
  listen('B', [this] { drop('B'); });
  listen('C');
  EXPECT_EQ(send(), "ABD");
  EXPECT_EQ(send(), "AD");
}

TEST_F(MessageTest, ServesNobodyTwiceWhoSubscribesAnew) {
  // A subscribes anew while it is served, and B renews C before its turn, yet all are served once.
  // The renewals leave the order B, A, C for the second send.
  listen('A', [this] { listen('A', [this] { listen('A'); }); });
  listen('B', [this] { listen('C'); });
  listen('C');
  EXPECT_EQ(send(), "ABC");
  EXPECT_EQ(send(), "BAC");
}

TEST_F(MessageTest, OneSendReachesNobodyTwiceWhoLeavesAndComesBack) {
  // Leaving first makes no difference: A returns behind B but has had its turn in this send.
  listen('A', [this] {
    drop('A');
    listen('A');
  });
  listen('B');
  EXPECT_EQ(send(), "AB");
  // Both who were subscribed go, and B and C come in their place. Neither is reached by the send
  // that is ending, only by the next one.
  listen('B', [this] {  // when this subscriber has run, only B and C are subscribed
    drop('A');
    drop('B');
    listen('B');
    listen('C');
  });
  EXPECT_EQ(send(), "AB");
  EXPECT_EQ(send(), "BC");
}

TEST_F(MessageTest, NestsDeliveries) {
  int depth = 0;
  listen('A', [&] {
    // The inner send serves A and B in full before the outer one goes on to B, hence "AABB".
    // `depth` keeps the inner run of A from sending again.
    if (depth++ == 0) VornDSendMessage("MESSAGE_RESOURCE_UPDATE");
  });
  listen('B');
  EXPECT_EQ(send(), "AABB");
}

TEST_F(MessageTest, ForgetsTargetsThatAreGone) {
  listen('A');
  listen('B');
  // A subscription does not keep its target alive. `freeRetired` destroys the object that has lost
  // its last reference.
  targets_[0] = nullptr;
  freeRetired();
  EXPECT_EQ(send(), "B");
}

// A new subscriber may have the memory address of one that has gone.
TEST_F(MessageTest, ASubscriberThatIsGoneTakesNoNewSubscriberAlong) {
  alignas(Object) static char place[sizeof(Object)];
  // Every `Placed` is made in the same buffer, so just one may live at a time. The first must be
  // destroyed by `freeRetired` before the newcomer is made.
  struct Placed : Object {
    static void* operator new(std::size_t) { return place; }
    static void operator delete(void*) {}
  };
  int heard = 0;
  Ref<Object> gone = make<Placed>();
  VornDAddMessage(gone.get(), "MY_NEWS", [](const Table&) {});
  gone = nullptr;
  freeRetired();
  Ref<Object> newcomer = make<Placed>();
  VornDAddMessage(newcomer.get(), "MESSAGE_RESOURCE_UPDATE", [&](const Table&) { ++heard; });
  // Gives the manager the occasion to meet the subscriber that is gone. Tidying up by address
  // alone would also remove the newcomer, and the next message would not be heard.
  VornDSendMessage("MY_NEWS");
  VornDSendMessage("MESSAGE_RESOURCE_UPDATE");
  EXPECT_EQ(heard, 1);
  VorDRemoveAllMessage();
  newcomer = nullptr;
  freeRetired();
}

TEST_F(MessageTest, CoalescesRedPointRefreshesByEvent) {
  std::string heard;
  VornDAddMessage(&target('A'), "MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH",
                  [&](const Table& m) { heard += m["eventID"].text() + m["n"].text() + ' '; });
  // Three refreshes of event 5 wait for the timer, and the last one, with n = 3, stands for all of
  // them. Event 6 waits separately, so one step delivers "53 64 ".
  for (int n = 1; n <= 3; ++n)
    VornDSendMessage("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH", {{"eventID", 5}, {"n", n}});
  VornDSendMessage("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH", {{"eventID", 6}, {"n", 4}});
  EXPECT_EQ(heard, "");
  Scheduler::main().step(0.01);
  EXPECT_EQ(heard, "53 64 ");
  VornDSendMessage("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH");
  // The waiting refresh hangs on a timer, so removing the timers cancels it and nothing more is
  // heard.
  VornDManagerRemoveAllTimer();
  Scheduler::main().step(0.01);
  EXPECT_EQ(heard, "53 64 ");
}

TEST_F(MessageTest, KnowsItsNamesToTheLetter) {
  LogRecorder log;
  EXPECT_EQ(getMessageByDefine(kName), kName);
  // One letter too many makes the name unknown, which gives an empty name and a line in the log.
  EXPECT_EQ(getMessageByDefine("MESSAGE_RESOURCE_UPDATED"), "");
  EXPECT_TRUE(log.has("MESSAGE_RESOURCE_UPDATED: message not define"));
  // Has to be changed together with the list, so that no name is lost or added unnoticed.
  EXPECT_EQ(std::size(kMessageNames), 565u);
  EXPECT_TRUE(MessageName("MESSAGE_ALLIACNE_BE_KICKED"));
  EXPECT_TRUE(MessageName("MESSAGE_ALLIANCE_QUIT_SUCCESS"));
  Value clientData;
  VornDAddMessage(&target('A'), "MY_NEWS", [&](const Table& m) { clientData = m["clientData"]; });
  // The third argument reaches the handler inside the message's table, as "clientData".
  VornDSendMessage("MY_NEWS", {}, "mine");
  EXPECT_EQ(clientData, "mine");
}
