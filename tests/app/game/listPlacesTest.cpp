// What changes while a list is read leaves the reader his place.
#include "app/common/messages/gameMessageManager.h"
#include "app/realm/shared/goods.h"
#include "clientTest.h"
#include "engine/widgets/scrollView.h"

TEST_F(ClientTest, AChangeDoesntScrollAListBackToItsTop) {
  const struct {
    const char *screen, *list;
  } lists[] = {{"collegeDetailsView/locked", "ScrollView_condition"},
               {"specialSoldierEvolveView/locked", "ScrollView_1"},
               {"allianceCompetitionbranchDetailView", "Top_Size_ScrollView_member"}};
  constexpr int kSpeedUp = 200101;
  for (const auto& [screen, list] : lists) {
    open(screen);
    step(1);
    auto& scroll = static_cast<ScrollView&>(node(list));
    scroll.setOffset({0, 20});
    playerGoods::gain(kSpeedUp, 1);
    VornDSendMessage("MESSAGE_ALLIACNE_MEMBER_UPDATE", {{"reload", true}});
    step(0.5);
    EXPECT_EQ(scroll.offset().y, 20) << screen;
  }
}
