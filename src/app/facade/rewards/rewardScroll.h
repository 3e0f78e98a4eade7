// A row of rewards in a scroll view.
#pragma once

#include "app/common/widgets/lists/commonLayout.h"

struct RewardScrollParam {
  int dir = gLayoutDir::horizontal;
  int alignH = gAlignH::center;
  Size spacing = {};
  Node* item = nullptr;                // the template that is copied for each cell
  ScrollView* parentscroll = nullptr;  // the scroll view around this list
  std::optional<Color> nameColor = {};
  bool showName = false;
  bool resUseBigImg = false;
  double scale = 1, ccsScale = 1;
  bool noShowNum = false;
  Fn<void(const CellInfo& info)> cbUpdate = {};  // runs each time a cell is filled
};

struct RewardScroll {
  Ref<eventTable> list;  // its rows are {data = reward}
  Handle<commonLayout> layout;
};

// Fills the scroll view with a row of rewards, each {itemID, num}. The row starts on the side where
// lines begin, and is scrolled to its start.
RewardScroll VorndSetRewardScrollView(const Table& rewardList, ScrollView& scroll,
                                      double singleW = 95, double singleH = 80,
                                      const CellPadding& padding = {},
                                      const RewardScrollParam& param = {});
