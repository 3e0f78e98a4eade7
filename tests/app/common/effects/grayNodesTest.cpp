/*
 * Checks that graying a tree and undoing it treats buttons, sprites, texts and plain nodes by
 * their kind, and that a postponed call runs once and needs its node on the stage.
 */
#include "app/common/effects/grayNodes.h"
#include "clientTest.h"
#include "engine/scene/stage.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

TEST_F(ClientTest, GraysNodesByTheirKind) {
  auto button = make<Button>();
  Text* title = button->add(make<Text>());
  Sprite* icon = button->add(make<Sprite>());
  Node* plain = button->add(make<Node>());
  title->setTextColor({255, 0, 0});
  plain->setColor({200, 100, 0});
  for (int twice = 0; twice < 2; ++twice) VornDSetGray(button.get(), true, true);
  EXPECT_TRUE(button->isGray());
  EXPECT_TRUE(icon->isGray());
  EXPECT_EQ(title->textColor().r, 193);
  // The usual luma weights give 0.299 * 200 + 0.587 * 100 = 118.5, rounded to 119.
  EXPECT_TRUE(plain->color().r == 119 && plain->color().b == 119);

  VornDSetGray(button.get(), false, true);
  EXPECT_FALSE(button->isGray());
  EXPECT_FALSE(icon->isGray());
  EXPECT_EQ(title->textColor(), Color{});
  // This red isn't remembered: the colour stored at the first graying comes back below.
  plain->setColor({255, 0, 0});
  VornDSetNodeGray(plain, true);
  VornDSetNodeGray(plain, false);
  EXPECT_TRUE(plain->color().r == 200 && plain->color().g == 100);
  VornDSetNodeGray(nullptr, true);
}

TEST_F(ClientTest, CallsOnceWhileTheNodeLives) {
  auto node = make<Node>();
  int calls = 0;
  VornDCallOnNextFrame(*node, [&] { ++calls; });
  step(0.1);
  EXPECT_EQ(calls, 0);  // the node isn't on the stage yet
  Stage::get().scene()->addChild(node);
  step(0.1);
  EXPECT_EQ(calls, 1);
  VornDCallOnNextFrame(
      *node, [&] { ++calls; }, 1);
  // `node` still holds the object, so leaving the stage is what stops the call.
  node->removeFromParent();
  step(2);
  EXPECT_EQ(calls, 1);
}
