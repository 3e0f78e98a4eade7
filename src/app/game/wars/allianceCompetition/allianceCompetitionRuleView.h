// The competition's rules in words. A page of `allianceCompetitionTotleRankView`; the origin is the
// upper left corner of the screen.
#pragma once

#include "app/common/panels/baseView.h"

class allianceCompetitionRuleView : public baseView {
 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void fillRules();
};
