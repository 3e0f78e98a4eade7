/*
 * Taps one point again and again with short or long pauses and counts the pop-ups left open, to
 * check what a quick second tap may reach. A tap on the button opens or closes a pop-up, and a tap
 * beside it closes the top one. A tap that soon follows another at the same place passes over what
 * has come up since the first.
 */
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/touchBaseView.h"
#include "clientTest.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/widgets/button.h"

namespace {

constexpr double kQuick = 0.2, kSeen = 0.5;

// A pop-up whose button opens the next pop-up, which has its own button at the same place.
class popUpChain : public touchBaseView {
 protected:
  Ref<Node> makeNode(const ViewTarget&) override {
    Ref<Node> layout = make<Node>("chain");
    layout->setSize(640, 1136);
    Ref<Button> button = make<Button>();
    button->setName("Button_next");
    button->setSize({100, 60});
    button->setPosition(320, 568);
    button->onClick([] { VornDCreatePanel("popUpChain")->show(); });
    layout->add(button);
    return wrapLayout(layout);
  }
};
VIEW_CLASS(popUpChain);

// A pop-up like `popUpChain`, but with a close button.
class popUpCross : public popUpChain {
 protected:
  void ctor(const Args&) override {
    // The inherited button gets its new name before `bindBtnClose()` runs; a tap then closes this
    // pop-up instead of opening another.
    node().at("Button_next").setName("Button_close");
    bindBtnClose();
  }
};
VIEW_CLASS(popUpCross);

class SecondTapTest : public ClientTest {
 protected:
  const Point button{320, 568}, beside{320, 100};
  int openAfter(Point at, std::initializer_list<double> pauses) {
    // Each pause follows its tap, so the last one passes before the panels are counted.
    for (double pause : pauses) {
      tapAt(at);
      step(pause);
    }
    return int(VornDPanelManager().size());
  }
};

}  // namespace

TEST_F(SecondTapTest, ReachesNothingThatHasComeUpSinceTheFirst) {
  open("popUpChain");
  step(kSeen);
  EXPECT_EQ(openAfter(button, {kQuick, kQuick}), 2) << "the next pop-up's button isn't meant";
  step(kSeen);
  EXPECT_EQ(openAfter(button, {kQuick}), 3) << "now it is";
  EXPECT_EQ(openAfter(beside, {kQuick}), 2) << "another place";
}

TEST_F(SecondTapTest, ClosesWhatWasOpenBefore) {
  for (int i = 0; i < 3; ++i) {
    Handle<touchBaseView> popUp = open("popUpChain").as<touchBaseView>();
    if (i == 0) continue;
    popUp->setCloseCallBack([popUp = popUp.get()] {
      popUp->closePanel();
      return true;
    });
  }
  step(kSeen);
  EXPECT_EQ(openAfter(beside, {kQuick, kQuick, kQuick}), 0);
}

TEST_F(SecondTapTest, ASecondTapOnACloseButtonReachesOnlyAnotherCloseButton) {
  // The third tap falls on the button of `popUpChain`. That pop-up was open from the start, but
  // its button doesn't close, so the tap is ignored and one stays.
  for (const char* popUp : {"popUpChain", "popUpCross", "popUpCross"}) open(popUp);
  step(kSeen);
  EXPECT_EQ(openAfter(button, {kQuick, kQuick, kQuick}), 1);
}

TEST_F(SecondTapTest, ClosesNothingThatComesUpOnlyThen) {
  for (Point at : {button, beside}) {
    Handle<touchBaseView> popUp = open("popUpCross").as<touchBaseView>();
    popUp->setCloseCallBack([popUp = popUp.get()] {
      // The successor comes up at the end of the frame, after the first tap. Taps two and three
      // pass over it, and the tap after kSeen closes it.
      Stage::get().atFrameEnd([] { VornDCreatePanel("popUpCross")->show(); });
      popUp->closePanel();
      return true;
    });
    step(kSeen);
    EXPECT_EQ(openAfter(at, {kQuick, kQuick, kSeen}), 1);
    EXPECT_EQ(openAfter(at, {kQuick}), 0);
  }
}

TEST_F(SecondTapTest, APlayerWhoGoesOnTappingPressesTheButtonInTheEnd) {
  open("popUpChain");
  step(kSeen);
  EXPECT_GE(openAfter(button, {kQuick, kQuick, kQuick, kQuick, kQuick, kQuick}), 3);
}

TEST_F(SecondTapTest, HoweverLongOneHasTappedWhatComesUpIsntMeant) {
  for (int taps = 1; taps < 10; ++taps) {
    for (int i = 0; i < taps; ++i) openAfter(button, {kQuick});
    VornDCreatePanel("popUpChain")->show();
    EXPECT_EQ(openAfter(button, {kSeen}), 1) << taps;
    EXPECT_EQ(openAfter(beside, {kSeen}), 0);
  }
}

TEST_F(SecondTapTest, ADragIsNoFirstTap) {
  open("popUpChain");
  step(kSeen);
  TouchDispatcher& fingers = TouchDispatcher::get();
  fingers.began(0, beside + Point{0, 60});
  fingers.moved(0, beside);
  fingers.ended(0, beside);
  VornDCreatePanel("popUpChain")->show();
  step(kQuick);
  // Two pop-ups are open by now. Had the drag counted as a first tap, this one would be ignored
  // and both would stay.
  EXPECT_EQ(openAfter(beside, {kQuick}), 1);
}
