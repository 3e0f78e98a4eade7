// The competition's rules in words, a page of the season's screen. Its origin is the screen's upper
// left.
#pragma once

#include "app/common/panels/baseView.h"

class allianceCompetitionRuleView : public baseView {
 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void fillRules();
};
