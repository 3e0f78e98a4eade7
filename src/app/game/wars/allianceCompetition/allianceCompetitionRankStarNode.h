// The tier of the player's alliance, with its stars. Once per round, an animation shows how they
// have changed.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class allianceCompetitionRankStarNode : public baseView {
 public:
  void refreshView();
  Tab tabMain() override;
  // Shows how the alliance's tier and stars have changed. `rankInfo` is the alliance's new record.
  Tab tabRefreshView(const Table& rankInfo);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void showStars(const CompetitionTier& tier);
  void showAction();
  Tab tabShowAction(int oldLevel, int newLevel);
  Tab tabShowStar(int star);
  Image* star(int place) const;  // null beyond the fifth star

  Table alliance_;
  bool isMember_ = false;
  int mainRank_ = 0;
};
