/*
 * Opens boxes, alerts, tips and loading marks through their `VornD` functions, then taps, drags or
 * lets time pass, and checks what can be read and what was answered. Handlers from `noted` append
 * to `answers_`, so one list shows the results as well as their order and number. Tests that open
 * several things in turn close them in between, because an open panel can hide a new one or keep
 * it away.
 */
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/panelDef.h"
#include "clientTest.h"
#include "engine/widgets/button.h"
#include "engine/widgets/panel.h"
#include "tour/looks.h"

namespace {

class PromptTest : public ClientTest {
 protected:
  // The handler keeps a pointer to the test, so it must not be called after the test has ended.
  MsgBoxHandler noted() {
    return [this](int result) { answers_.push_back(result); };
  }
  std::vector<int> answers_;
};

constexpr Point kBesideBox{20, 20};

}  // namespace

TEST_F(PromptTest, TellsEveryWayInWhichABoxCloses) {
  VornDShowMsgBox("really?", "yes", "no", noted());
  tap("yes");
  VornDShowMsgBox("really?", "yes", "no", noted());
  tap("no");
  EXPECT_FALSE(reads("really?"));
  // From here on the box is closed without a choice: by a tap beside it, by its close button and
  // by code. These three count as a cancel.
  VornDShowMsgBox("really?", "yes", "no", noted());
  step(0.1);
  tapAt(kBesideBox);
  VornDShowMsgBox("really?", "yes", "no", noted());
  tap("Button_close");
  VornDShowMsgBox("really?", "yes", "no", noted())->closePanel();
  EXPECT_EQ(answers_, (std::vector{MSGBOX_CALLBACK_YES, MSGBOX_CALLBACK_NO, MSGBOX_CALLBACK_CANCEL,
                                   MSGBOX_CALLBACK_CANCEL, MSGBOX_CALLBACK_CANCEL}));
  // An answer closes its box, so after five boxes no panel is left.
  EXPECT_EQ(VornDCurrentTopPanelFromManager(), nullptr);
}

TEST_F(PromptTest, TitlesStayInsideTheirButtons) {
  VornDShowMsgBox("Who plays?", "Switch account", "New account", {},
                  {.data = {.otherBtn = "Feedback"}});
  for (const char* name : {"Button_yes", "Button_no", "Button_other"}) {
    Button& button = static_cast<Button&>(node(name));
    // Both widths are measured in the world, so a title that was scaled down to fit is counted at
    // its shown size.
    EXPECT_LT(button.title().worldBox().width, button.worldBox().width) << name;
  }
}

TEST_F(PromptTest, HasAButtonForEachTitleAndTextWhereAsked) {
  // With no button titles and no heading given, their widgets stay hidden.
  VornDShowMsgBox("only this");
  EXPECT_FALSE(isShown("Button_yes"));
  EXPECT_FALSE(isShown("Text_title"));
  EXPECT_FALSE(isShown("Node_noMoreTip"));
  VornDRemoveAllPanelFromManager();

  int links = 0;
  Handle<commonPromptBox> box =
      VornDShowMsgBox("<b>bold</b>", "go", {}, noted(),
                      {.data = {.title = "Title"}, .isShowNoMoreTip = true, .isRichText = true});
  box->setHyperLink("<u>more</u>", [&] { ++links; });
  box->setTextWarmming("careful");
  box->setNoMoreTipText("never again");
  tap("Text_link");
  EXPECT_EQ(links, 1);
  // The tick box and the text beside it both switch the option, so it is compared with its state
  // before the tap.
  for (const char* place : {"CheckBox_noMoreTip", "never again"}) {
    const bool wasTicked = box->getIsNoMoreTipOptionChecked();
    tap(place);
    EXPECT_NE(box->getIsNoMoreTipOptionChecked(), wasTicked) << place;
  }
  // Everything lies inside the box, and nothing overlaps.
  const char* order[] = {"Button_yes", "Node_noMoreTip", "Text_link", "Text_warming",
                         "ScrollView_msg"};
  // `order` runs from the bottom up. `top` starts at the lower edge of the box and then holds the
  // upper edge of the last part seen; the next part may not begin below it.
  double top = node("Panel_box").worldBox().y;
  for (const char* name : order) {
    EXPECT_GE(node(name).worldBox().y, top) << name;
    top = node(name).worldBox().top();
  }
  EXPECT_LT(top, node("Panel_box").worldBox().top());
}

TEST_F(PromptTest, TheLettersOfTheLastLineAreWhole) {
  begin({.edition = "kest", .language = "ar"});
  // The last word ends in a letter whose tail hangs below the line, the part that would be lost
  // first if the text were given too little height.
  VornDShowMsgBox("سطر<br/>سطر<br/>سطر<br/>التي", "yes", "no", {}, {.isRichText = true});
  step(1);
  EXPECT_EQ(flawsOfScene(), std::vector<std::string>());
}

TEST_F(PromptTest, ALongMessageScrolls) {
  std::vector<std::string> paragraphs(60, "a paragraph of some length");
  VornDShowFixWindow("Title", paragraphs);
  // Sixty paragraphs would need far more room than this, so the box stops growing and its text
  // scrolls instead.
  EXPECT_LT(node("Panel_box").height(), 800);
  EXPECT_TRUE(reads("length\n\na paragraph"));
  auto& view = static_cast<ScrollView&>(node("ScrollView_msg"));
  drag(view, {0, 100});
  EXPECT_GT(view.offset().y, 50);
}

TEST_F(PromptTest, ABoxThatWantsAnAnswerStaysUntilItsCallerClosesIt) {
  MsgBoxOptions options;
  options.data.canNotClose = options.data.canNotBtnClose = true;
  options.data.basePanelPowerValue = POP_WINDOW_POWERVALUE_GAME_EXIT;
  VornDShowMsgBox("below");
  Handle<commonPromptBox> box = VornDShowMsgBox("kicked out", "ok", {}, noted(), options);
  // Allows closing by a tap beside the box, yet the options above win: the tap at `kBesideBox`
  // leaves it open.
  box->enableTouchCloseSelf = true;
  step(0.1);
  EXPECT_FALSE(reads("below"));
  tapAt(kBesideBox);
  EXPECT_FALSE(isShown("Button_close"));
  // The button reports its answer, but closing is left to the caller.
  tap("ok");
  EXPECT_TRUE(reads("kicked out"));
  EXPECT_EQ(answers_, (std::vector{MSGBOX_CALLBACK_YES}));
  // While this box is open, a box without a power value of its own does not come up.
  VornDShowMsgBox("kept away");
  EXPECT_FALSE(reads("kept away"));
  // A request to close that comes from a touch is refused; `closePanel` called by code is obeyed.
  box->close(Touch{TouchPhase::Ended});
  EXPECT_TRUE(reads("kicked out"));
  box->closePanel();
  EXPECT_FALSE(reads("kicked out"));
  EXPECT_EQ(answers_, (std::vector{MSGBOX_CALLBACK_YES})) << "it was answered, not cancelled";
}

TEST_F(PromptTest, ASystemBoxThatIsClearedAwayHasNoAnswer) {
  int refusals = 0;
  Table handlers{{"handle_no", [&](const Args&) { return Value(++refusals); }}};
  VornDShowSystemMsg(1, handlers);
  // Clearing away the panels calls no handler here, unlike `closePanel` on a message box, which
  // reports a cancel.
  VornDRemoveAllPanelFromManager();
  EXPECT_EQ(refusals, 0);
  VornDShowSystemMsg(1, handlers);
  tap("Button_no");
  EXPECT_EQ(refusals, 1);
}

TEST_F(PromptTest, AnAlertStaysAboveLaterPanels) {
  VornDShowTopAlertMsgBox("alert", "first", {}, noted());
  VornDShowMsgBox("later", "second");
  // The tap reaches the alert although the other box was opened after it.
  tap("first");
  EXPECT_EQ(answers_, (std::vector{MSGBOX_CALLBACK_YES}));
}

TEST_F(PromptTest, AnAnswerMayOpenTheNextBox) {
  // The handler may still use its own box, and the box it opens must survive the closing of the
  // first.
  VornDShowMsgBox("first", "ok", {}, [](int, commonPromptBox& box) {
    EXPECT_FALSE(box.getIsNoMoreTipOptionChecked());
    VornDShowMsgBox("second", "ok");
  });
  tap("ok");
  EXPECT_TRUE(reads("second"));
  EXPECT_FALSE(reads("first"));
}

TEST_F(PromptTest, AQuestionGoesWithTheScreenThatHearsTheAnswer) {
  // The flag tells whether the question outlives the screen. A handler wrapped by `screen.own`
  // ties the box to the screen; a plain one does not.
  const std::pair<Fn<void(View&)>, bool> questions[] = {
      {[](View& screen) { VornDShowMsgBox("really?", "ok", {}, onYes(screen.own([] {}))); }, false},
      {[](View& screen) { VornDShowBuyBox("really?", 5, "ok", screen.own([](int) {})); }, false},
      {[](View&) { VornDShowMsgBox("really?", "ok", {}, onYes([] {})); }, true}};
  for (const auto& [ask, stays] : questions) {
    const auto screen = open("commonInputBox").as<basePanel>();
    ask(*screen);
    step(0.1);
    EXPECT_TRUE(reads("really?"));
    screen->closePanel();
    step(0.1);
    EXPECT_EQ(reads("really?"), stays);
    // The last question is still open at this point and has to be removed by hand.
    VornDRemoveAllPanelFromManager();
  }
}

TEST_F(PromptTest, APriceFallsWithTheTime) {
  Handle<commonPromptBox> box = VornDShowMsgBox("", "ok");
  // The price is the gold times the time left over the whole time: 100 * 60 / 120 = 50. With about
  // 48 seconds left it is 40, and when the time is over it stays at 1 instead of reaching 0.
  box->setTimerText("{num} gold", {}, {.gold = 100, .curTime = 60, .totalTime = 120});
  EXPECT_TRUE(reads("50 gold"));
  step(12.1);
  EXPECT_TRUE(reads("40 gold"));
  step(100);
  EXPECT_TRUE(reads("1 gold"));
}

TEST_F(PromptTest, TipsPushEachOtherUpAndLeave) {
  VornDShowMsgTip("one");
  step(0.5);
  double before = node("commonPromptTip").y();
  VornDShowMsgTip("two", "#icon_mail_lock.png", nullptr, {.scale = 0.5});
  step(0.5);
  EXPECT_TRUE(reads("one") && reads("two"));
  // This is a copy of the list, with the older tip first. The new tip takes the place where the
  // old one had come to rest, and the old one moves up.
  std::vector<Ref<Node>> tips = alertLayer()->children();
  EXPECT_GT(tips[0]->y(), before + 30);
  EXPECT_EQ(tips[1]->y(), before);
  EXPECT_EQ(tips[1]->children().back()->scale(), 0.5);
  step(5);
  EXPECT_TRUE(alertLayer()->children().empty());
}

TEST_F(PromptTest, AMultiTipIsPosted) {
  VornDShowMsgMultiTip("help", "icon", Table{{"type", "queue"}});
  VornDShowMsgMultiTip("plain");
  std::vector<Table> tips = sent("MESSAGE_ALLIANCE_HELP_MSG_TIP");
  ASSERT_EQ(tips.size(), 2u);
  EXPECT_EQ(tips[0]["msgData"]["type"], "queue");
  // A tip without a type is posted as "normal", and missing extra parameters stay absent from the
  // message.
  EXPECT_EQ(tips[1]["msgData"]["type"], "normal");
  EXPECT_TRUE(tips[1]["msgData"]["extraParms"].isNothing());
}

TEST_F(PromptTest, OneLoadingMarkOfAKindAndOneCallClosesAll) {
  Node* parent = panelLayer();
  VornDShowLoading(parent);
  VornDShowLoading(parent, {.mark = "chat"});
  VornDCreatrNewLoading(parent);
  // Three calls leave two marks. The one that `VornDGetLoading` finds has the class that
  // `VornDCreatrNewLoading` returns.
  EXPECT_EQ(parent->children().size(), 2u);
  EXPECT_EQ(VornDGetLoading(parent)->className(), "commonLoading");
  // No mark was opened under this name, yet one of the two is closed. The call without a name then
  // removes what is left.
  VornDCloseLoading(parent, "other");
  EXPECT_EQ(parent->children().size(), 1u);
  VornDCloseLoading(parent);
  EXPECT_TRUE(parent->children().empty());
  EXPECT_FALSE(VornDGetLoading(parent));

  VornDShowLoading();
  EXPECT_TRUE(VornDGetLoading());
  VornDCloseLoading();
  EXPECT_FALSE(VornDGetLoading());
}

TEST_F(PromptTest, ANewMarkBecomesVisibleOnlyWhenTheWaitIsLong) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    bool isSecond = std::string(edition) == "zym";
    Handle<commonLoading> now = VornDCreatrNewLoading(nullptr, {}, {.immediately = true});
    // `immediately` takes effect in one edition only: the mark starts at full opacity in "zym" and
    // at 0 in "kest".
    EXPECT_EQ(now->node().opacity(), isSecond ? 255 : 0);
    Handle<commonLoading> loading = VornDCreatrNewLoading(nullptr, {.timeOut = 2});
    // The mark exists from the start but appears between 0.4 and 0.6 seconds. At 2.1 seconds its
    // `timeOut` of 2 has passed and it is gone.
    step(0.4);
    EXPECT_EQ(loading->node().opacity(), 0);
    step(0.2);
    EXPECT_EQ(loading->node().opacity(), 255);
    step(1.5);
    EXPECT_FALSE(VornDGetLoading());
    Handle<commonLoading> hidden = VornDCreatrNewLoading(nullptr, {.isTransparent = true});
    step(1);
    EXPECT_EQ(hidden->node().opacity(), 0);
  }
}
