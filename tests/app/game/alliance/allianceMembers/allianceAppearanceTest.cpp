// The flag and the notice of the player's alliance.
#include "app/common/panels/gamePanelManager.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/items/playerGoods.h"
#include "clientTest.h"
#include "engine/widgets/textField.h"

namespace {

// Each test opens one of the two screens, acts on it, and reads the result from the alliance's
// properties through ofAlliance. Checks on nodes and texts are used where the screen itself is in
// question.
class AllianceAppearanceTest : public ClientTest {
 protected:
  Value ofAlliance(const char* name) { return module<allianceMgr>().getAllianceProperty(name); }
};

TEST_F(AllianceAppearanceTest, TheLeaderChoosesAnotherFlag) {
  open("allianceChangeFlagView");
  step(0.3);
  // Flags are chosen relative to the present one, so the test doesn't depend on which flag the
  // alliance starts with.
  const int before = ofAlliance("flag").integer();
  EXPECT_FALSE(node("Button_change").isTouchEnabled()) << "it is the flag that they have";
  tap(node("flag_" + std::to_string(before + 1)).at("Button_flag"));
  step(0.6);
  tap("Button_change");
  step(0.5);
  EXPECT_EQ(ofAlliance("flag").integer(), before + 1);
  EXPECT_TRUE(reads("The alliance has a new flag."));
  open("allianceChangeFlagView");  // a second change is possible immediately
  tap(node("flag_" + std::to_string(before)).at("Button_flag"));
  tap("Button_change");
  step(0.5);
  EXPECT_EQ(ofAlliance("flag").integer(), before);
}

// The player closes the choice of flags while waiting for the answer, and opens it again.
TEST_F(AllianceAppearanceTest, AFlagThatIsChosenStaysWhenAnEarlierOneComesToHold) {
  // With 2 the player picks another flag after opening the screen again. With 3, the flag held at
  // the start, nothing is picked, and the screen must follow the earlier choice by itself.
  for (const int next : {2, 3}) {
    begin();
    module<allianceMgr>().getAllianceInfo().property().flag(3);
    const auto choose = [this](int flag) {
      tap(node("flag_" + std::to_string(flag)).at("Button_flag"));
      step(0.6);
    };
    open("allianceChangeFlagView");
    choose(4);
    // The choice of flag 4 is answered after 4 seconds; by then its screen is gone and a new one
    // stands in its place.
    replies({.seconds = 4});
    tap("Button_change");
    VornDRemoveAllPanelFromManager();
    const Handle<View> anew = open("allianceChangeFlagView");
    if (next != 3) choose(next);
    step(5);
    // The late answer must not close the new screen as if it had been sent from there.
    ASSERT_TRUE(anew->isOnStage());
    // For 2 the frame is on flag 2, and the button works because flag 4 holds by now. For 3 the
    // frame has moved to flag 4, which is the alliance's own, so there is nothing to change.
    EXPECT_TRUE(node("flag_" + std::to_string(next == 3 ? 4 : next)).at("Image_frame").isVisible());
    EXPECT_EQ(node("Button_change").isTouchEnabled(), next != 3);
  }
}

TEST_F(AllianceAppearanceTest, TheSecondEditionAsksAndThenWaits) {
  begin({.edition = "zym", .height = 1136});
  // Takes away the free change, so that the price below is really paid.
  module<allianceMgr>().getAllianceInfo().property().changeFlagColorFree(false);
  open("allianceChangeFlagView");
  step(0.3);
  const int before = ofAlliance("flag").integer();
  tap(node("flag_" + std::to_string(before + 1)).at("Button_select_flag"));
  tapAt(node("Image_colour_9").toWorld({20, 20}));
  tap("Button_change");
  step(0.3);
  // The first tap only asks. Nothing may change until OK is tapped.
  EXPECT_EQ(ofAlliance("flag").integer(), before);
  const double gold = playerGoods::count(gIDDef::GOLD);
  // Read as the screen writes it, so the gold that was spent is put through thousandsText before
  // the two are compared.
  const std::string price = text("Text_gold");
  tap("OK");
  step(0.5);
  EXPECT_EQ(ofAlliance("flag").integer(), before + 1);
  EXPECT_EQ(ofAlliance("allianceColour").integer(), 9);
  EXPECT_EQ(thousandsText(gold - playerGoods::count(gIDDef::GOLD)), price);
  open("allianceChangeFlagView");
  step(1);
  EXPECT_TRUE(reads("The flag can change again in"));
  // Another flag is selected, so the disabled button comes from the waiting time and not from
  // choosing the flag they already have.
  tap(node("flag_" + std::to_string(before)).at("Button_select_flag"));
  EXPECT_FALSE(node("Button_change").isTouchEnabled());
}

TEST_F(AllianceAppearanceTest, OfficersWriteTheNotice) {
  open("allianceChangeNoticeView");
  step(0.2);
  dynamic_cast<TextField&>(node("textfieldNotice")).setText("Feast at noon");
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  tap("btnSave");
  step(0.3);
  EXPECT_EQ(dynamic_cast<TextField&>(node("textfieldNotice")).text(), "Feast at noon")
      << "what was refused stays";
  replies({});
  open("allianceChangeNoticeView");
  dynamic_cast<TextField&>(node("textfieldNotice")).setText("Feast at dusk");
  tap("btnSave");
  step(0.3);
  EXPECT_EQ(ofAlliance("notice").text(), "Feast at dusk");
}

// The player closes the notice while waiting for the answer, and opens it again.
TEST_F(AllianceAppearanceTest, ANoticeThatIsWrittenStaysWhenAnEarlierOneComesToHold) {
  // Looks the field up at each call, because the screen is closed and opened again in between and
  // an earlier reference would belong to the old one.
  const auto notice = [this]() -> TextField& {
    return dynamic_cast<TextField&>(node("textfieldNotice"));
  };
  // The empty text stands for a player who writes nothing after opening the notice again. The
  // field must then take over the notice that was sent earlier.
  for (const char* next : {"Feast at dawn", ""}) {
    open("allianceChangeNoticeView");
    notice().setText("Feast at dusk");
    replies({.seconds = 3});
    tap("btnSave");
    VornDRemoveAllPanelFromManager();
    const Handle<View> anew = open("allianceChangeNoticeView");
    if (*next) notice().setText(next);
    step(4);
    ASSERT_TRUE(anew->isOnStage());
    EXPECT_EQ(notice().text(), *next ? next : "Feast at dusk");
    replies({});
    // Shows that the new screen still works after the late answer: its own save goes through and
    // closes it.
    notice().setText("Feast at noon");
    tap("btnSave");
    step(0.3);
    EXPECT_FALSE(anew->isOnStage());
  }
}

}  // namespace
