#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/engineTabMachine.h"
#include "app/common/widgets/longPressTabs.h"
#include "stageFixture.h"

class LongPressTabsTest : public StageFixture {
 protected:
  void SetUp() override {
    StageFixture::SetUp();
    button->setSize(100, 100);
    button->setAnchor(0, 0);
    scene_->addChild(button);
  }
  void TearDown() override {
    machine = nullptr;
    StageFixture::TearDown();
  }
  void begin(const Tab& flow) {
    machine = make<engineTabMachine>();
    machine->installTab(flow);
    machine->start({});
  }
  bool stopPress() { return machine->getObject()->invoke("stopLongPress").isTrue(); }
  PressFunction count = [this](bool isValid, bool isEnd) {
    if (isEnd)
      end = isValid ? "let go" : "left";
    else
      ++calls;
  };
  int callsIn(double time) {
    calls = 0;
    step(time);
    return calls;
  }
  Ref<engineTabMachine> machine;
  Ref<Node> button = make<Node>();
  int calls = 0;
  std::string end;
};

TEST_F(LongPressTabsTest, AHeldButtonActsFasterAndFaster) {
  begin(tabLongPress(*button, count));
  press({50, 50});
  EXPECT_EQ(callsIn(0.45), 0);
  EXPECT_EQ(callsIn(0.1), 1);
  int early = callsIn(1);
  EXPECT_LT(early, 6);
  step(3);
  EXPECT_NEAR(callsIn(2), 20, 1);
  move({66, 50});
  EXPECT_GT(callsIn(0.5), 0);
  move({67, 50});
  EXPECT_EQ(callsIn(1), 0);
  release({67, 50});
  EXPECT_EQ(end, "left");
}

TEST_F(LongPressTabsTest, OrAtASteadyRateUntilItIsStopped) {
  begin(tabLongPress_Interval(*button, count, 0.25));
  press({50, 50});
  EXPECT_NEAR(callsIn(2.55), 9, 1);
  EXPECT_TRUE(stopPress());
  EXPECT_FALSE(stopPress());
  EXPECT_EQ(callsIn(1), 0);
  press({50, 50});
  release({50, 50});
  EXPECT_EQ(end, "let go");
}
