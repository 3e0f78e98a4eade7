// Drives the real client as a player does, without a window. Each test begins with a fresh realm,
// its own settings and a clock that only the test moves. An error in the log fails the test, unless
// the test fetches it with `errors`.
//
//   TEST_F(ClientTest, TakesTheGift) {
//     open("allianceGiftView");
//     tap("Button_get");
//     step(1);
//     EXPECT_EQ(text("Text_count"), "3");
//     EXPECT_EQ(sent("MESSAGE_ALLIANCE_GIFT_GET_REWARD").size(), 1u);
//   }
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <string_view>
#include <vector>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/basePanel.h"
#include "app/start/clientRun.h"
#include "app/state/base/playerModule.h"
#include "engine/base/log.h"
#include "engine/scene/view.h"
#include "engine/system/clock.h"
#include "fakeAudio.h"
#include "fakeHttp.h"
#include "fakeNative.h"
#include "scratchFolder.h"

class ClientTest : public testing::Test {
 protected:
  void SetUp() override { begin(); }
  void TearDown() override;

  // Begins again as another client: begin({.edition = "zym", .language = "ar", .height = 960}). The
  // defaults are the first edition and English.
  void begin(ClientRun run = {});

  // Opens a screen with the data of its sample, or with other data.
  Handle<View> open(std::string_view name);
  Handle<View> open(std::string_view name, const Args& data);
  // Lets time pass, frame by frame.
  void step(double seconds);

  // Taps the node with that name or text. Fails the test if a player couldn't tap the node because
  // it is hidden, off the screen, covered, or doesn't react to touches.
  void tap(std::string_view nameOrText);
  void tap(Node& node);
  void tapAt(Point at);  // taps whatever is there
  void drag(Node& node, Point way);

  // Returns the node that the player sees: from the topmost panel that has one of that name. Fails
  // the test if there is none.
  Node& node(std::string_view name);
  // Returns the node of that name that belongs to a text, for example in the same row of a list.
  Node& beside(std::string_view text, std::string_view name);
  bool isShown(std::string_view name);
  // Returns the text of a label, or of a button or another node that holds a label.
  std::string text(std::string_view name);
  static std::string text(const Node& node);
  // Returns all texts that can be read now, the topmost last.
  std::vector<std::string> texts();
  bool reads(std::string_view part);

  // Returns the messages of that name since the beginning, or since the last `forget`.
  std::vector<Table> sent(MessageName name) const;
  // Returns the screens that the client has opened since the beginning, or since the last `forget`,
  // including those that aren't built yet. Each comes with its data and the other calls made on it:
  // "allianceShopView", "itemDetailView(4001)", "heroDetailView(7).setHeroIdList([7,9])". They are
  // separated by spaces, so a menu can be tested with a table:
  //   for (auto [entry, screen] : {std::pair{"Button_shop", "allianceShopView(2)"}, …}) {
  //     open("allianceMenuView");  // screens that the test opens itself aren't listed
  //     tap(entry);
  //     EXPECT_EQ(opened(), screen);
  //   }
  std::string opened() const;
  // Returns the data passed to the screens of one class, an entry for each time one was opened.
  std::vector<Args> opened(std::string_view name) const;
  void forget();

  // Sets what happens to all replies to requests from now on: replies({.seconds = 5}) delays them,
  // ({.isLost = true}) loses the requests, ({.refusal = gErrDef::Err_GOLD_NOT_REACH}) refuses them,
  // and ({}) restores the default. Requests that the test itself makes through a controller take
  // effect immediately; those made by screens take effect when they reach the server.
  void replies(ReplyWay way);

  // Returns the errors logged since the last call. These no longer fail the test.
  std::vector<std::string> errors();

  // While an object of this class exists, requests take time to reach the server and return, as in
  // the running game. Otherwise the test's own requests take effect immediately.
  struct InGame {
    explicit InGame(ClientTest& test) : test(test), was(test.atOnce_.has_value()) {
      test.atOnce_.reset();
    }
    ~InGame() {
      if (was) test.atOnce_.emplace();
    }
    ClientTest& test;
    bool was;
  };

  ScratchFolder folder_;
  SteppedClock clock_;
  FakeHttp http_;  // records the requests to the network
  FakeNative native_{"mac"};
  FakeAudio audio_;

 private:
  struct Spy : Object {};
  // The calls made on a panel.
  struct Asked {
    struct Call {
      std::string operation;
      Args args;
    };
    Weak<basePanel> panel;
    std::string name;
    std::vector<Call> calls;
    bool isShown = false;
  };
  void noteAsked(basePanel& panel, std::string_view operation, const Args& args);
  Handle<View> openedByTest(Handle<View> view, std::string_view name);
  Node* find(std::string_view nameOrText, bool isText);
  void touch(Node& node, Point way);

  LogRecorder log_;
  std::vector<Table> messages_;
  std::vector<Asked> asked_;
  Ref<Spy> spy_ = make<Spy>();
  bool hasBegun_ = false;
  std::optional<ActsAtOnce> atOnce_{std::in_place};  // empty while an `InGame` exists
};
