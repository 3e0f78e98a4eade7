#include "app/common/widgets/commonSlider.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/request.h"
#include "clientTest.h"
#include "emptied.h"

class CommonSliderTest : public ClientTest {};

// After the player has written "0", a tap on the button only leaves the field, which sets the count
// to one. A second tap orders.
TEST_F(CommonSliderTest, APlayerWhoHasWrittenACountOfZeroOrdersNothing) {
  struct Case {
    const char *screen, *button, *chosenFirst = nullptr;
  };
  for (const Case& c : {Case{"allianceShopSingleBuy", "Button_Buy"},
                        {"allianceCompetitionShopSingleBuy", "Button_Buy"},
                        {"shopSingleBuy", "Button_Buy"},
                        {"itemSingleUse", "Button_use"},
                        {"optionalPropsView", "Button_Confirm", "5-Minute Speed-Up x1"},
                        {"soldiersCampView", "Button_train"},
                        {"soldiersCampView", "Button_trainNow"},
                        {"soldiersPromotion", "btnPromotion"},
                        {"soldiersPromotion", "btnNowPromotion"},
                        {"troopPromotionView", "Button_train"},
                        {"troopPromotionView", "Button_trainNow"}}) {
    begin();
    open(c.screen);
    step(0.5);
    if (c.chosenFirst) tap(c.chosenFirst);
    auto& count = static_cast<TextField&>(node("TextField_count"));
    count.openKeyboard();
    for (const char* written : {"3", "0"}) {
      count.setText("");
      count.insert(written);
    }
    forget();
    std::string ordered;
    replyWay = [&](std::string_view order) {
      ordered += order;
      return ReplyWay{};
    };
    const Node& button = node(c.button);
    tapAt(button.toWorld(Point{button.width() / 2, button.height() / 2}));
    step(0.3);
    replies({});
    EXPECT_EQ(ordered + opened(), "") << c.screen << " " << c.button;
    EXPECT_EQ(text("TextField_count"), "1") << c.screen << " " << c.button;
  }
}

// The answer to an earlier purchase or use arrives while the player is typing.
TEST_F(CommonSliderTest, WhatIsBeingWrittenStays) {
  for (const auto& [screen, changed] :
       {std::pair{"shopSingleBuy", int(gIDDef::GOLD)}, {"itemSingleUse", 100002}}) {
    begin();
    open(screen);
    step(0.5);
    TextField& count = emptied(node("TextField_count"));
    playerGoods::gain(changed, 100000);
    step(0.1);
    count.insert("7");
    playerGoods::gain(changed, 100000);
    step(0.1);
    EXPECT_EQ(text("TextField_count"), "7") << screen;
  }
}
