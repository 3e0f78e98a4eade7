// A row of the mobilization's rankings: an alliance, or a member with his share of its score.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"

class allianceTaskRankingsSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  // A record of the ranking; `rankType` is a gMobilizationRankType.
  void init(const Table& data, int index, int rankType);

 protected:
  // What the second edition has otherwise.
  virtual void initCfg();

  std::string rankImg, otherImg;  // for the first three, with a number behind it, and for the rest
  int firstImg = 0;               // that number for the best
  double flagScale = 1;
  bool scalesUserImg = false;

 private:
  void initUser(Node& row);
  void initAlliance(Node& row);
  void showRank(Node& row, bool isScaled);
  void open();

  Table itemData;
  int rankType = 0;
  double scoreSize_ = 0;  // the letters of a score
};
