// How a match ended: the lanes that each side has won, and who was left in each lane.
#pragma once

#include "app/common/panels/baseView.h"

class allianceCompetitionResultNode : public baseView {
 public:
  // The report of the match.
  void initData(const Table& warReport);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;

 private:
  void showHeadings();
  void showLane(int lane, const Value& numbers, bool isTrans);
};
