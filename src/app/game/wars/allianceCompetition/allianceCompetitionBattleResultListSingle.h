// A duel of a match: who fought, what power they had left, and who won.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/common/tabMachine/g_t.h"
#include "app/state/contests/leagueDuel.h"

class allianceCompetitionBattleResultListSingle : public baseView {
 public:
  // `bothAbbr` is {atkAbbr, defAbbr}, for the left and the right side. `allMember` is {atk, def}:
  // each side's members in the lane by uid, with `count`, the member's number on that side.
  void initData(const LeagueDuel& duel, const Table& bothAbbr, const Table& allMember);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;
  Tab tabMain() override { return {{"event", g_t::empty_event}}; }

 private:
  void showSide(const char* side, bool isAttacker, const Value& abbr, const Table& allMember);
  Tab tabOpenDetail(double warRecordId);

  LeagueDuel duel_;
};
