// A row of the mobilization's rankings: an alliance, or a member with their share of its score.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"

class allianceTaskRankingsSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  // A record of the ranking; `rankType` is a gMobilizationRankType.
  void init(const Table& data, int index, int rankType);

 protected:
  // Overridden by the second edition.
  virtual void initCfg();

  // `rankImg` and a number name the pictures of the first three ranks. All others have `otherImg`.
  std::string rankImg, otherImg;
  int firstImg = 0;  // number of the picture for the first place
  double flagScale = 1;
  bool scalesUserImg = false;

 private:
  void initUser(Node& row);
  void initAlliance(Node& row);
  void showRank(Node& row, bool isScaled);
  void open();

  Table itemData;
  int rankType = 0;
  double scoreSize_ = 0;  // font size of a score
};
