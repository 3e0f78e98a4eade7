/*
 * Runs the ready-made tabs in small flows and checks when they end and what they output. A tested
 * tab is usually called as "s2"; when it ends, the machine goes on to "s3", which writes to the
 * log, so an empty log means that the tab is still running. ReadyTabs moves time by frames of a
 * sixtieth of a second and reads the log with `take`. StageFlows has its own machine beside a
 * scene, for tabs that need taps or actions, and its log grows through the whole test.
 */
#include "app/common/messages/gameMessageManager.h"
#include "app/common/tabMachine/waitForLastFrame.h"
#include "engine/effects/skeleton.h"
#include "engine/system/files.h"
#include "engine/text/text.h"
#include "fakeHttp.h"
#include "flowTest.h"
#include "scratchFolder.h"
#include "stageFixture.h"

class ReadyTabs : public FlowTest {
 protected:
  // Calls a tab and logs its outputs when it has ended.
  void call(const Tab& tab, Args args = {}) {
    // An output that the tab doesn't set is logged as empty text, so a tab without outputs gives
    // "end(,,) ".
    run({{"s1",
          [=](Context& c) {
            c.call(tab, "s2", {"a", "b", "c"}, args);
          }},
         {"s3", [this](Context& c) {
            log += "end(" + c.v["a"].text() + "," + c.v["b"].text() + "," + c.v["c"].text() + ") ";
          }}});
  }
};

TEST_F(ReadyTabs, ADelayEndsOnTimeAndAtOnceWithoutOne) {
  call(g_t::delay);
  EXPECT_EQ(take(), "end(,,) ");
  // A delay of 0 is not the same as none: it still waits for the next frame.
  call(g_t::delay, {0});
  EXPECT_EQ(take(), "");
  frames(1);
  EXPECT_EQ(take(), "end(,,) ");
  call(g_t::delay, {0.5});
  // Half a second is 30 frames, so 29 must not be enough.
  frames(29);
  EXPECT_EQ(take(), "");
  frames(1);
  EXPECT_EQ(take(), "end(,,) ");
  call(g_t::skipFrames, {2});
  frames(1);
  EXPECT_EQ(take(), "");
  frames(1);
  EXPECT_EQ(take(), "end(,,) ");
}

TEST_F(ReadyTabs, EveryWaitForAMessageEndsWithItsRecord) {
  Tab wait = g_t::bind(g_t::waitMessage, "MESSAGE_GUIDE_CHECK_MODULE");
  // A filter gets the message's record as its first argument. The first record has n = 1 and is
  // passed over, so the third wait goes on until the second message.
  Value isSecond([](const Args& args) { return args[0]["n"] == 2; });
  run({{"s1",
        [=](Context& c) {
          c.call(wait, "a2", {"m"});
          c.call(wait, "b2", {"m"});
          c.call(g_t::waitMessageWithFilter("MESSAGE_GUIDE_CHECK_MODULE", isSecond), "c2", {"m"});
        }},
       {"a3", [this](Context& c) { log += "a" + c.v["m"]["n"].text() + " "; }},
       {"b3", [this](Context& c) { log += "b" + c.v["m"]["n"].text() + " "; }},
       {"c3", [this](Context& c) { log += "c" + c.v["m"]["n"].text() + " "; }}});
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"n", 1}});
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"n", 2}});
  EXPECT_EQ(take(), "a1 b1 c2 ");
  // The waits have ended and their next steps started nothing, so the flow is over.
  EXPECT_FALSE(machine->isRunning());
}

TEST_F(ReadyTabs, OneMessageEndsOneWait) {
  Tab wait = g_t::bind(g_t::waitMessage, "MESSAGE_GUIDE_CHECK_MODULE");
  run({{"s1", [=](Context& c) { c.call(wait, "s2", {"m"}); }}, {"s3", [=, this](Context& c) {
                                                                  log += c.v["m"]["n"].text() + " ";
                                                                  // Starts a new wait while the message is still being
                                                                  // delivered. That wait must not get the same
                                                                  // message, or a number would be logged twice.
                                                                  c.start("s1");
                                                                }}});
  // A second listener, added after the first wait, so that the list also has a later entry while a
  // wait is replaced. Messages 3 and 4 repeat the check without it.
  Ref<Object> newer = make<Object>();
  VornDAddMessage(newer.get(), "MESSAGE_GUIDE_CHECK_MODULE", [](const Table&) {});
  for (int n : {1, 2}) VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"n", n}});
  EXPECT_EQ(take(), "1 2 ");
  VornDRemoveMessageByTarget(newer.get());
  for (int n : {3, 4}) VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"n", n}});
  EXPECT_EQ(take(), "3 4 ");
}

TEST_F(ReadyTabs, JsonAndFilesComeFromTheNetwork) {
  FakeHttp http;
  call(g_t::httpGetJson("http://x/a"));
  // The timeout when the call names none. `asked` keeps the requests in order, so the indexes
  // below count the calls of this test.
  EXPECT_EQ(http.asked[0].request.timeout, 15);
  http.asked[0].answer({.status = 200, .body = "\"hi\""});
  EXPECT_EQ(take(), "end(hi,,) ");
  call(g_t::httpGetJson("http://x/a", 3));
  http.asked[1].answer({.status = 404, .body = "\"hi\""});
  // A failed request leaves the first output empty and puts the status in the second.
  EXPECT_EQ(take(), "end(,404,) ");
  call(g_t::httpGetJson("http://x/a"));
  http.asked[2].answer({.status = 200, .body = "{no json"});
  // Unreadable JSON in a good answer still ends the tab, with no output and no status.
  EXPECT_EQ(take(), "end(,,) ");

  ScratchFolder folder;
  call(g_t::httpDownload("http://x/file", "got/it.bin"));
  http.asked[3].answer({.status = 200, .body = "bytes"});
  std::string path = files::writablePath("got/it.bin");
  EXPECT_EQ(take(), "end(" + path + ",,) ");
  EXPECT_EQ(files::read(path), "bytes");
  // A download that nobody waits for any more still writes its file.
  call(g_t::httpDownload("http://x/file", "late.bin"));
  machine->stop();
  http.asked[4].answer({.status = 200, .body = "late"});
  EXPECT_EQ(files::read(files::writablePath("late.bin")), "late");
}

TEST_F(ReadyTabs, ATweenBeginsAndEndsExactly) {
  std::vector<double> values;
  auto keep = [&](double v) { values.push_back(v); };
  call(g_t::tween(keep, 10, 20, 0.2, g_t::curve::quadEaseOut));
  // The first value is set within the call, before a frame has passed.
  EXPECT_EQ(values, std::vector<double>{10});
  frames(6);
  // Six frames are 0.1 of 0.2 seconds. The curve gives 0.75 at the half, so the value is 17.5.
  EXPECT_NEAR(values.back(), 10 + 10 * g_t::curve::quadEaseOut(0.5), 1e-6);
  seconds(1);
  // About 12 frames and the value at the start. The margin of one allows for rounding when frame
  // times are added up; the rest of the second must add nothing.
  EXPECT_NEAR(double(values.size()), 14, 1);
  EXPECT_EQ(values.back(), 20);
  EXPECT_EQ(take(), "end(,,) ");

  values.clear();
  // The same tab with its arguments given by the call. A curve that is no function must not keep
  // it from reaching its end value.
  call(g_t::tween, {Value([&](const Args& a) { keep(a[0].num()); }), 1, 3, 0, "no function"});
  Scheduler::main().step(0);  // 0 of 0 seconds have passed, which must not divide by zero
  frames(1);
  EXPECT_EQ(values, (std::vector<double>{1, 3}));
}

TEST_F(ReadyTabs, EachCurveHasItsOwnShape) {
  struct Case {
    const char* name;
    // One point on each side of the middle covers both halves of the InOut curves: quadEaseInOut
    // gives 2 * 0.04 = 0.08 and 1 - 2 * 0.09 = 0.82. Back and elastic curves may leave the range
    // from 0 to 1.
    double early, late;  // the curve's values at 0.2 and at 0.7
  };
  const Case cases[] = {
      {"defaultLine", 0.2, 0.7},
      {"circleEaseIn", 0.0202, 0.28586},
      {"circleEaseOut", 0.6, 0.95394},
      {"circleEaseInOut", 0.04174, 0.9},
      {"quadEaseIn", 0.04, 0.49},
      {"quadEaseOut", 0.36, 0.91},
      {"quadEaseInOut", 0.08, 0.82},
      {"cubicEaseIn", 0.008, 0.343},
      {"cubicEaseOut", 0.488, 0.973},
      {"cubicEaseInOut", 0.032, 0.892},
      {"sineEaseIn", 0.04894, 0.54601},
      {"sineEaseOut", 0.30902, 0.89101},
      {"sineEaseInOut", 0.09549, 0.79389},
      {"expoEaseIn", 0.00391, 0.125},
      {"expoEaseOut", 0.75, 0.99219},
      {"expoEaseInOut", 0.00781, 0.96875},
      {"quintEaseIn", 0.00032, 0.16807},
      {"quintEaseOut", 0.67232, 0.99757},
      {"quintEaseInOut", 0.00512, 0.96112},
      {"easeInQuart", 0.0016, 0.2401},
      {"easeOutQuart", 0.5904, 0.9919},
      {"easeInOutQuart", 0.0128, 0.9352},
      {"easeInBack", -0.04645, 0.09287},
      {"easeOutBack", 0.7058, 1.0802},
      {"easeInOutBack", -0.09256, 1.07883},
      {"easeInElastic", -0.00195, 0.125},
      {"easeOutElastic", 1.125, 1.00391},
      {"easeInOutElastic", -0.00391, 0.97606},
      {"easeInBounce", 0.06, 0.31937},
      {"easeOutBounce", 0.3025, 0.93063},
      {"easeInOutBounce", 0.11375, 0.955},
  };
  for (const Case& c : cases) {
    Curve curve = g_t::curve::byName(c.name);
    // Stops the test at an unknown name, before an empty curve would be called.
    ASSERT_TRUE(curve) << c.name;
    EXPECT_NEAR(curve(0.2), c.early, 1e-5) << c.name;
    EXPECT_NEAR(curve(0.7), c.late, 1e-5) << c.name;
    EXPECT_NEAR(curve(1), 1, 1e-9) << c.name;
  }
}

TEST_F(ReadyTabs, ATextTypesItselfByCharacters) {
  auto label = make<Text>();
  // The "ñ" takes two bytes in UTF-8, so stepping by bytes would show half a character.
  call(g_t::printText, {label, "añb", 0.1});
  EXPECT_EQ(label->text(), "a");
  seconds(0.2);
  EXPECT_EQ(label->text(), "añ");
  seconds(0.1);
  EXPECT_EQ(label->text(), "añb");
  // The full text is shown, but the tab keeps running for one more interval.
  EXPECT_EQ(take(), "");
  seconds(0.1);
  EXPECT_EQ(take(), "end(,,) ");
  label->setText("old");
  call(g_t::printText, {label, "x"});
  // Without an interval, the old text stays at first, and even the first character comes later.
  EXPECT_EQ(label->text(), "old");
  seconds(0.1);
  EXPECT_EQ(label->text(), "x");
}

TEST_F(ReadyTabs, ANodeMovesByItsKeys) {
  auto node = make<Node>();
  int events = 0;
  // Keys are parted by "|", and the empty one is skipped. The second sets y twice, and 8 is the
  // result, not 12. An unknown curve name falls back to even motion.
  call(g_t::timeline(*node,
                     "t=0,x=10,e=now|t=0.5,x=110,+y=4,y=8,cr=0,cg=0||t=0.8,+r=90,curve=nosuch",
                     {{"now", Value([&](const Args&) { ++events; })}}));
  // The key at 0 is applied in the first frame, not within the call.
  EXPECT_EQ(node->x(), 0);
  frames(1);
  EXPECT_EQ(node->x(), 10);
  EXPECT_EQ(events, 1);
  frames(14);
  // Frame 15 is at 0.25 seconds, halfway from 10 to 110.
  EXPECT_NEAR(node->x(), 60, 0.01);
  frames(15);
  EXPECT_NEAR(node->x(), 110, 0.01);
  EXPECT_NEAR(node->y(), 8, 0.01);
  EXPECT_EQ(node->color().r, 255);  // two channels don't make a colour
  frames(9);
  // Frame 39 is at 0.65 seconds, halfway between the keys at 0.5 and 0.8.
  EXPECT_NEAR(node->rotation(), 45, 0.1);
  frames(10);
  EXPECT_NEAR(node->rotation(), 90, 0.1);
  EXPECT_EQ(take(), "end(,,) ");

  recorder.clear();
  // The x has no value. This is reported once, and the tab ends within two frames instead of
  // waiting for the key's time.
  call(g_t::timeline(*node, "t=1,x"));
  frames(2);
  EXPECT_EQ(recorder.errors().size(), 1u);
  EXPECT_EQ(take(), "end(,,) ");
}

TEST_F(ReadyTabs, ANodeGoesThroughThePoints) {
  auto node = make<Node>();
  call(g_t::catmullRom(node.get(), 2, {{0, 0}, {100, 50}, {200, 0}}, true));
  frames(60);
  // Half of the two seconds has passed, which is the middle one of three points.
  EXPECT_NEAR(node->x(), 100, 0.5);
  EXPECT_NEAR(node->y(), 50, 0.5);
  Value place = root()->getSub("s2")->invoke("getCurPos");
  EXPECT_NEAR(place["x"].num(), node->x(), 1e-9);
  // One frame more than the other half, to allow for rounding. The end must then be met exactly.
  frames(61);
  EXPECT_EQ(node->position(), (Point{200, 0}));
  EXPECT_EQ(take(), "end(,,) ");
  // A single point, or a time of 0, throws while the tab is being built, before a flow runs.
  EXPECT_THROW(g_t::catmullRom(nullptr, 1, {{0, 0}}), Error);
  EXPECT_THROW(g_t::catmullRom(nullptr, 0, {{0, 0}, {1, 1}}), Error);
}

class StageFlows : public StageFixture {
 protected:
  void TearDown() override {
    // The machine goes before the stage, since its flows may still be tied to nodes of the scene.
    machine = nullptr;
    StageFixture::TearDown();
  }
  void run(const Tab& tab) {
    machine = make<engineTabMachine>();
    machine->installTab(tab);
    machine->start();
  }
  Ref<Node> button(double x) {
    auto node = make<Node>();
    node->setSize(100, 100);
    node->setPosition(x, 500);
    scene_->addChild(node, 0);
    return node;
  }
  Ref<engineTabMachine> machine;
  std::string log;
};

TEST_F(StageFlows, TheFirstButtonTappedWins) {
  Ref<Node> ok = button(100), close = button(300);
  auto ask = [=](Context& c) {
    c.call(g_t::select(g_t::bind(g_t::click, ok, -1), g_t::bind(g_t::click, close, -1)), "s2",
           {"which", "tapped"});
  };
  run({{"s1", ask}, {"s3", [&](Context& c) {
                       log += c.v["which"].text() + (c.v["tapped"] == true ? " tapped" : "");
                     }}});
  // Released far from where it was pressed, so this is not a tap and the flow goes on waiting.
  press({300, 500});
  release({300, 900});
  EXPECT_EQ(log, "");
  tap({300, 500});
  // The first output is the winner's place, counted from 1; the winner's own outputs follow.
  EXPECT_EQ(log, "2 tapped");
  // The choice has been made, so later taps on either button must not start "s3" again.
  tap({100, 500});
  tap({300, 500});
  EXPECT_EQ(log, "2 tapped");
}

TEST_F(StageFlows, ActionsFiguresAndTimelinesAreWaitedFor) {
  Ref<Node> node = button(100);
  auto figure = make<Skeleton>("spine/none.skel");
  scene_->addChild(figure, 0);
  Ref<Timeline> timeline;
  run({{"s1",
        [=](Context& c) {
          c.call(g_t::waitForAct(*node, moveBy(0.5, {10, 0})), "s2");
        }},
       {"s3",
        [&](Context& c) {
          log += "moved ";
          c.call(g_t::playSpineAnimation(figure, "wave"), "s4");
        }},
       {"s5",
        [&](Context& c) {
          log += "waved ";
          // Kept outside the step, so the timeline isn't lost when the step returns.
          timeline = playTimeline(*node, "no such layout", {.isLooped = false});
          c.call(g_t::waitForLastFrame(timeline), "s6");
          // Needs "s6" to be running still, so the wait must not end within its own call. The key
          // frame is logged before the end of the timeline.
          c.call(c.getSub<waitForLastFrame>("s6")->tabProxyKeyFrame("reward"), "k1");
        }},
       {"k2", [&](Context&) { log += "reward "; }},
       {"s7", [&](Context&) { log += "played "; }}});
  step(0.45);
  EXPECT_EQ(log, "");
  // The action ends at 0.5 seconds. The figure and the timeline end in the same step, so neither
  // holds up the flow.
  step(0.2);
  EXPECT_EQ(log, "moved waved reward played ");
  EXPECT_FALSE(machine->isRunning());
}

TEST_F(StageFlows, ActionsKeepTheTimeOfAPrivateClock) {
  Ref<Node> node = button(0);
  run({{"s1", [](Context& c) { c.call(g_t::schedulerCtrl(&c), "clock"); }}});
  FlowScheduler& clock = machine->getObject()->getScheduler();
  // Done before `run`, so that the action starts on the private clock.
  node->setActionManager(&clock.getActionManager());
  node->run(moveBy(1, {100, 0}));
  clock.setTimeScale(0.5);
  step(1);
  // At half speed, one second moves the node by 50 of 100. A frame is less than one unit, so the
  // margin covers a frame or two.
  EXPECT_NEAR(node->x(), 50, 2);
  clock.pause();
  step(1);
  EXPECT_NEAR(node->x(), 50, 2);
}
