// An alliance in the ranking of the season.
#pragma once

#include "app/common/panels/baseView.h"

class allianceCompetitionTotleRankSingle : public baseView {
 public:
  // `index` is the alliance's position in the list, from 1.
  void initData(const Table& record, int index);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
};
