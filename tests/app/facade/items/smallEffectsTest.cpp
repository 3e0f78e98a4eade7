// Texts, colours and small pictures that many screens show.
#include "app/common/effects/boneEffects.h"
#include "app/common/effects/burnAway.h"
#include "app/common/language/markupText.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/gameFlow.h"
#include "app/common/strings/numberText.h"
#include "app/common/tables/utilTables.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/costs/priceColors.h"
#include "app/facade/items/warGemEffect.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"

using SmallEffectsTest = ClientTest;

TEST_F(SmallEffectsTest, NumbersAndColoursAsTexts) {
  // 1994 splits into M, CM, XC and IV, which covers the subtractive pairs. Zero and negative
  // numbers have no numeral and give an empty text.
  for (auto [number, numeral] :
       {std::pair{1994, "MCMXCIV"}, {4, "IV"}, {12, "XII"}, {0, ""}, {-3, ""}})
    EXPECT_EQ(VornDSwitchRomanMumerals(number), numeral);
  EXPECT_EQ(VornDAddPercentSign(12.5), "12.5%");
  EXPECT_EQ(gHex2Color("#FF9000"), (Color{255, 144, 0}));
  EXPECT_EQ(gTable2str(Table{{"a", 1}}), R"({"a":1})");
  EXPECT_EQ(VornDWrapBoldFontStyle({})["face"], "NotoSerif-Bold");
}

TEST_F(SmallEffectsTest, APriceTellsWhetherItCanBePaid) {
  double gold = module<lordInfoCtrl>().currency(gIDDef::GOLD);
  auto price = make<Text>("1");
  // A price equal to the gold owned can still be paid; one more can't.
  VornDSetGoldTextColor(price.get(), gold);
  EXPECT_EQ(price->textColor(), kGoldEnough);
  VornDSetGoldTextColor(price.get(), gold + 1);
  EXPECT_EQ(price->textColor(), kGoldShort);
  auto button = make<Button>("common_btn_green_long.png");
  // The last argument turns price and button gray, whatever the gold would allow. The two pointers
  // between are not needed here and may be null.
  VornDSetGoldBtnColor(price.get(), nullptr, nullptr, 1, button.get(), true);
  EXPECT_EQ(price->textColor(), kGoldGray);
  EXPECT_FALSE(button->isBright());
}

TEST_F(SmallEffectsTest, AGemShowsItsQualityAndEffectOnce) {
  auto node = make<Node>();
  // The effect is put into children found by these names, so they must exist before the first
  // call.
  node->add(make<Node>())->setName("effect_bottom");
  node->add(make<Node>())->setName("effect_top");
  VornDWarGemItemEffect(930301, *node);
  // A second gem on the same node must replace the first one's effect; otherwise the bottom would
  // hold two layers.
  VornDWarGemItemEffect(930706, *node, true);
  Node* bottom = node->child("effect_bottom");
  ASSERT_EQ(bottom->children().size(), 1u);
  Node* layer = bottom->childByTag(1);
  EXPECT_FALSE(layer->find("1")->isVisible());
  EXPECT_TRUE(layer->find("3")->isVisible());
  EXPECT_TRUE(layer->find("3")->find("Round")->isVisible());
  // 07 stands in the middle of the second gem's id and 03 in the middle of the first's, so a
  // picture left over from the first call would be noticed.
  EXPECT_TRUE(layer->find("07")->isShown());
  EXPECT_FALSE(layer->find("03")->isShown());
}

TEST_F(SmallEffectsTest, FiguresPassFromOneMovementToTheNext) {
  auto figure = make<Skeleton>("spine/guide/shouzhi/shouzhi.skel");
  Handle<basePanel> screen = VornDCreateBasePanel("commonTouchView");
  screen->show();
  screen->node().addChild(figure);
  gPlaySpineMutableAnimation({{"rest", 1}, {"wave", 100}}, *figure);
  EXPECT_EQ(figure->animation(), "rest");
  // The first movement is so short that the second has taken over after 0.02 seconds.
  step(0.02);
  EXPECT_EQ(figure->animation(), "wave");
}

TEST_F(SmallEffectsTest, WhatBurnsIsGoneAfterASecond) {
  Handle<basePanel> screen = VornDCreateBasePanel("commonTouchView");
  screen->show();
  auto pile = make<Node>();
  Sprite* picture = pile->add(make<Sprite>("common_icon_gold_small.png"));
  Node* other = pile->add(make<Text>("ash"));
  screen->node().addChild(pile);
  callTabOnStage(tabRongjieShader(*pile), "fire");
  step(0.5);
  // Halfway through, the picture is drawn with a program of its own, while the text is hidden at
  // once. The node around them disappears only at the end, here after 1.1 seconds.
  EXPECT_TRUE(picture->program());
  EXPECT_FALSE(other->isVisible());
  EXPECT_TRUE(pile->isVisible());
  step(0.6);
  EXPECT_FALSE(pile->isVisible());
}
