// Lists keep their scroll position when their contents change, and show that they go on.
#include <cmath>

#include "app/realm/shared/goods.h"
#include "clientTest.h"
#include "engine/widgets/scrollView.h"

TEST_F(ClientTest, AChangeDoesntScrollAListBackToItsTop) {
  const struct {
    const char *screen, *list;
  } lists[] = {{"collegeDetailsView/locked", "ScrollView_condition"},
               {"specialSoldierEvolveView/locked", "ScrollView_1"}};
  constexpr int kSpeedUp = 200101;
  for (const auto& [screen, list] : lists) {
    open(screen);
    step(1);
    auto& scroll = static_cast<ScrollView&>(node(list));
    scroll.setOffset({0, 10});
    playerGoods::gain(kSpeedUp, 1);
    step(0.5);
    EXPECT_EQ(scroll.offset().y, 10) << screen;
  }
}

// A list of costs that is cut off between two rows looks complete: the player would pay costs that
// they haven't seen.
TEST_F(ClientTest, AListOfCostsThatGoesOnShowsPartOfItsNextRow) {
  const struct {
    const char *screen, *list;
    double height;
  } lists[] = {{"specialSoldierEvolveView/locked", "ScrollView_1", 1136}};
  for (const char* edition : {"kest", "zym"})
    for (const auto& [screen, list, height] : lists) {
      begin({.edition = edition, .height = height});
      open(screen);
      auto& scroll = static_cast<ScrollView&>(node(list));
      const double all = scroll.innerSize().height;
      ASSERT_GT(all, scroll.height()) << screen;
      const double rows = scroll.height() * double(scroll.inner().children().size()) / all;
      EXPECT_NEAR(rows - std::floor(rows), 0.5, 0.2) << edition << " " << screen << " " << height;
    }
}
