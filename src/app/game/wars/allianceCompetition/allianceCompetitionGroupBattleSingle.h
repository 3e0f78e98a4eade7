// A match of the group: its two alliances, the result, and a button that replays it.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/common/tabMachine/g_t.h"
#include "engine/widgets/button.h"

class allianceCompetitionGroupBattleSingle : public baseView {
 public:
  // `match` is {atkAlliance, defAlliance}, the left and the right alliance.
  void initData(const Table& match, int round);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;
  Tab tabMain() override { return {{"event", g_t::empty_event}}; }

 private:
  void refreshAllianceInfo(Node& side, const Value& alliance, bool isWinner);
  Tab tabRestart();

  Table match_;
  int round_ = 0;
};
