// A row of allianceScienceRecommend: a technology that is ready for research, or the one under
// research.
#pragma once

#include "app/game/alliance/allianceScience/technologyRow.h"

class allianceScienceRecommendItem : public technologyRow {
 public:
  allianceScienceRecommendItem();
  void ctor(const Args& params) override;
  using basePanel::initData;
  void initData(const AllianceTechnology& record, int rowIndex);
};
