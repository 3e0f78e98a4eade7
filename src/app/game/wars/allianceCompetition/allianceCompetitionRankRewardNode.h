// The rewards for each place in a group. Each tier has a sheet of its own, and the player can leaf
// through the sheets. The origin is the upper left corner of the screen.
#pragma once

#include "app/common/panels/baseView.h"

class allianceCompetitionRankRewardNode : public baseView {
 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  static int ownTier();
  Node& makeSheet(int tier);
  void fillPlaces(Node& sheet, const Table& places);
  void fillPlace(Node& row, const Table& place, bool isOdd);
  void showSpecial(Node& sheet, const Table& rewards);
  void showTier(int tier);
  void makePoints();

  int tier_ = 0;
  Node* sheets_[6] = {};  // created when first shown
};
