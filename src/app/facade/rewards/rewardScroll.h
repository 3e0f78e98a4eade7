// A row of rewards in a scroll view.
#pragma once

#include "app/common/widgets/lists/commonLayout.h"

struct RewardScrollParam {
  int dir = gLayoutDir::horizontal;
  int alignH = gAlignH::center;
  Size spacing = {};
  Node* item = nullptr;                // the template: each cell is a copy
  ScrollView* parentscroll = nullptr;  // the scroll view around this list
  std::optional<Color> nameColor = {};
  bool showName = false;
  bool resUseBigImg = false;
  double scale = 1, ccsScale = 1;
  bool noShowNum = false;
  Fn<void(const CellInfo& info)> cbUpdate = {};  // after each filling
};

struct RewardScroll {
  Ref<eventTable> list;  // of {data = reward}
  Handle<commonLayout> layout;
};

// Each reward is {itemID, num}. The row begins where lines do, and shows its beginning.
RewardScroll VorndSetRewardScrollView(const Table& rewardList, ScrollView& scroll,
                                      double singleW = 95, double singleH = 80,
                                      const CellPadding& padding = {},
                                      const RewardScrollParam& param = {});
