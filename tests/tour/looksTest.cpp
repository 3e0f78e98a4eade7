// Each check finds the flaw that it is made for, and nothing where all is well.
#include <algorithm>

#include "clientTest.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"
#include "tour/looks.h"

namespace {

// The scene holds the node, and the returned reference lets a test change it further. The default
// size of 20 stays above the limit for small type, so a test gets that flaw only by asking for it.
Node& label(std::string_view text, double x, double y, double size = 20) {
  Node* node = Stage::get().scene()->add(make<Text>(text, size));
  node->setPosition(x, y);
  return *node;
}

Node& button(double x, double y) {
  Button* node = Stage::get().scene()->add(make<Button>("btn_green.png"));
  node->setPosition(x, y);
  node->onClick([] {});
  return *node;
}

void plantBeyondTheEndOfAList() {
  const Ref<ScrollView> list = make<ScrollView>();
  list->setSize({300, 300});
  list->setInnerSize({300, 400});
  list->jumpToTop();
  // This reference keeps the button alive between leaving the scene and joining the list.
  const Ref<Node> beyond(&button(150, -60));
  beyond->removeFromParent();
  list->addChild(beyond);
  Stage::get().scene()->addChild(list);
}

void plantBehindATitle() {
  button(52, 1096).setSize({52, 52});
  // The picture is added after the button and is larger, 640 by 80 against 52 by 52, so it lies in
  // front.
  Image* title = Stage::get().scene()->add(make<Image>("common_diban_top.png"));
  title->setSize({640, 80});
  title->setPosition(320, 1096);
}

// Each flaw's line starts with the name of its check, so a prefix is enough. Without a wait, a
// node with an action wouldn't be judged by place or size.
bool finds(const std::string& check) {
  return std::ranges::any_of(flawsOfScene(),
                             [&](const std::string& flaw) { return flaw.starts_with(check); });
}

}  // namespace

TEST_F(ClientTest, LooksFindEachFlaw) {
  const std::pair<const char*, Fn<void()>> cases[] = {
      {"key", [] { label("alliance_text_99999", 300, 800); }},
      {"unfilled", [] { label("Level {level}", 300, 800); }},
      {"outside", [] { label("Over the edge of the screen", 630, 800); }},
      {"outside", &plantBeyondTheEndOfAList},
      {"broken",
       [] {
         // A width of 60 points is too narrow for this word at size 20, and it has no space to
         // break at.
         static_cast<Text&>(label("Unbreakable", 300, 800)).setTextArea({60, 0});
       }},
      {"overlap", [] { label("Lower", 300, 800), label("Upper", 305, 803); }},
      {"covered", [] { button(300, 300), button(300, 300); }},
      {"covered", &plantBehindATitle},
      {"small", [] { label("Tiny type", 300, 800, 14); }},
      {"empty", [] {}},
  };
  for (const auto& [check, plant] : cases) {
    begin();
    // An ordinary word keeps the scene from being empty. The case "empty" goes without it, so
    // there the flaw is expected even before planting, which adds nothing.
    if (check != std::string("empty")) label("A word", 300, 500);
    EXPECT_EQ(finds(check), check == std::string("empty")) << check;
    plant();
    EXPECT_TRUE(finds(check)) << check;
  }
  begin();
  // The letter before "nan" takes two bytes in UTF-8, so a check that knows only ASCII letters
  // would see "nan" as a word of its own.
  label("Alınan: 5", 300, 800);
  EXPECT_FALSE(finds("unfilled")) << "the end of a word is no number";
  label("5/nan", 300, 700);
  EXPECT_TRUE(finds("unfilled"));
  begin();
  // Size 14 is reported in the case "small" above, so only the permission makes the difference
  // here.
  label("Tiny type", 300, 800, 14).fields().set("allows", "small: it stands in a row of twelve");
  EXPECT_FALSE(finds("small"));
}

TEST_F(ClientTest, LooksJudgeWhatStandsStillOnAScreenThatPlaysATimeline) {
  begin();
  Node* const scene = Stage::get().scene();
  // This action never ends. Without a wait, the scene and both labels in it would count as moving,
  // and neither would be reported.
  scene->run(repeatForever(delay(1)));
  label("Tiny type", 300, 800, 14);
  Node& passing = label("Small type", 300, 500, 14);
  // At 90 points in 9 seconds, the label moves about 2 points during the step of 0.2 seconds,
  // which must be enough to leave it out.
  passing.run(moveBy(9, {0, 90}));
  const std::vector<std::string> flaws = flawsOfScene([this] { step(0.2); });
  ASSERT_EQ(flaws.size(), 1u);
  EXPECT_TRUE(flaws[0].ends_with("Tiny type")) << flaws[0];
}
