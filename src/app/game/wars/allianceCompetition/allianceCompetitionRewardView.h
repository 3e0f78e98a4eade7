// The competition's rewards for places in a group and for kills. A page of
// `allianceCompetitionTotleRankView`; the origin is the upper left corner of the screen.
#pragma once

#include "app/common/panels/baseView.h"

class allianceCompetitionRewardView : public baseView {
 public:
  enum Page { Ranks = 1, Kills = 2 };
  void showPage(int page);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void fillKills();
  void autoFit();

  int page_ = 0;
  bool hasKills_ = false;
};
