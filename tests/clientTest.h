// Drives the real client as a player does, without a window. Each test begins with a fresh realm,
// its own settings and a clock that only the test moves; an error in the log that the test didn't
// ask for fails it.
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

  // Another client: begin({.edition = "zym", .language = "ar", .height = 960}). What isn't given is
  // the first edition in English.
  void begin(ClientRun run = {});

  // Opens a screen with its sample, or with other data.
  Handle<View> open(std::string_view name);
  Handle<View> open(std::string_view name, const Args& data);
  // Lets time pass, frame by frame.
  void step(double seconds);

  // Taps the node of that name or text. What a player couldn't tap fails the test: a node that is
  // hidden, off the screen, covered, or deaf to touches.
  void tap(std::string_view nameOrText);
  void tap(Node& node);
  void tapAt(Point at);  // whatever is there
  void drag(Node& node, Point way);

  // The node that a player sees: on the topmost panel that has one of that name. Missing fails.
  Node& node(std::string_view name);
  // The node of that name that belongs to a text: in the same row of a list.
  Node& beside(std::string_view text, std::string_view name);
  bool isShown(std::string_view name);
  // What a label, a button or whatever else holds a label says.
  std::string text(std::string_view name);
  static std::string text(const Node& node);
  // All that can be read now, from the lowest to the topmost.
  std::vector<std::string> texts();
  bool reads(std::string_view part);

  // The messages of that name since the beginning, or since the last `forget`.
  std::vector<Table> sent(MessageName name) const;
  // The screens that the client has opened since then, also those that aren't built, with their
  // data and what else was asked of them: "allianceShopView", "itemDetailView(4001)",
  // "heroDetailView(7).setHeroIdList([7,9])". Several are apart by a space. So a menu is a table:
  //   for (auto [entry, screen] : {std::pair{"Button_shop", "allianceShopView(2)"}, …}) {
  //     open("allianceMenuView");  // what the test opens itself isn't told
  //     tap(entry);
  //     EXPECT_EQ(opened(), screen);
  //   }
  std::string opened() const;
  // The data of those of one class, an entry for each opening.
  std::vector<Args> opened(std::string_view name) const;
  void forget();

  // What becomes of all replies to requests from now on: replies({.seconds = 5}), ({.isLost =
  // true}) for never, ({.refusal = gErrDef::Err_GOLD_NOT_REACH}); ({}) is as usual. What the test
  // itself asks of a controller holds at once; what it does to the screen takes its way to the
  // server.
  void replies(ReplyWay way);

  // The errors in the log until now; what was asked for doesn't fail the test.
  std::vector<std::string> errors();

  // While the game runs, its requests take their way to the server and back.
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
  FakeHttp http_;  // notes the requests to the network
  FakeNative native_{"mac"};
  FakeAudio audio_;

 private:
  struct Spy : Object {};
  // A panel of which something was asked.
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
  std::optional<ActsAtOnce> atOnce_{std::in_place};  // unless the game runs
};
