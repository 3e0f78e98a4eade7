// How a match ended: how many lanes each side has won, and how many of its members were
// still standing in each lane.
#pragma once

#include "app/common/panels/baseView.h"

class allianceCompetitionResultNode : public baseView {
 public:
  void initData(const Table& warReport);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;

 private:
  void showHeadings();
  void showLane(int lane, const Value& numbers, bool isTrans);
};
