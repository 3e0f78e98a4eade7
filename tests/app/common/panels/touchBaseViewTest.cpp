/*
 * Checks that a pop-up higher than the screen shrinks until its texts fit, and that a tap beside a
 * form first closes the keyboard and keeps the text, while the next one closes the form.
 */
#include "app/common/panels/touchBaseView.h"
#include "clientTest.h"
#include "engine/scene/stage.h"
#include "engine/text/text.h"
#include "engine/widgets/keyboard.h"

namespace {

// A pop-up that is 960 high and doesn't say how it adapts to other heights.
class tallPopUp : public touchBaseView {
 protected:
  Ref<Node> makeNode(const ViewTarget&) override {
    Ref<Node> layout = make<Node>("tall");
    layout->setSize(640, 960);
    // One text near each edge, so a layout cut off at either end is noticed.
    for (const auto& [text, y] : {std::pair{"The top", 930.0}, {"The end", 30.0}})
      layout->add(make<Text>(text))->setPosition(320, y);
    return wrapLayout(layout);
  }
};
VIEW_CLASS(tallPopUp);

}  // namespace

TEST_F(ClientTest, APopUpThatIsHigherThanTheScreenBecomesSmaller) {
  for (const double height : {1386.0, 960.0, 853.0}) {
    begin({.height = height});
    Node& layout = open("tallPopUp")->node().at("ccsView");
    // Of the three heights just 853 is too low for 960, so the layout shrinks there and not at 960
    // or 1386.
    EXPECT_EQ(layout.scale() < 1, height < 930) << height;
    for (const Ref<Node>& text : layout.children()) {
      EXPECT_GE(text->worldBox().y, -1e-6) << height;
      EXPECT_LE(text->worldBox().top(), height + 1e-6) << height;
    }
  }
}

TEST_F(ClientTest, APlayerWhoClosesTheKeyboardKeepsTheWrittenText) {
  const Handle<View> form = open("allianceChangeNoticeView");
  tap("textfieldNotice");
  Keyboard::get().type("Gather at eight!");
  const std::string written = text("textfieldNotice");
  constexpr Point kBeside{320, 20};
  tapAt(kBeside);
  EXPECT_FALSE(Keyboard::get().isOpen());
  // ASSERT, since the rest needs an open form.
  ASSERT_TRUE(form->isOnStage());
  EXPECT_EQ(text("textfieldNotice"), written);
  step(1);
  tapAt(kBeside);
  EXPECT_FALSE(form->isOnStage());
}
