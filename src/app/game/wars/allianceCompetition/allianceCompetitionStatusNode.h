// What the competition asks the player to do now: sign up, watch a battle, or wait.
#pragma once

#include <string>
#include <vector>

#include "app/common/panels/baseView.h"
#include "app/state/contests/allianceCompetitionCtrl.h"

class allianceCompetitionStatusNode : public baseView {
 public:
  // Shows the given sections (values of `gACFunctionMap`) and hides the others. `subTitle` is a
  // text or the key of a text.
  void initView(const std::vector<int>& sections, const std::string& subTitle);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;
  Tab tabMain() override;

 private:
  void initStatusTimes();
  void initNoAlliance();
  void initSignUp();
  void initTeamDeploymemt();
  void initPartakeFailure();
  void initBattleNode();
  void initPastBattle();
  void initBye();
  void initEnded();

  void onSignUp();
  Tab tabStatusTimes();
  void showTime(double secondsLeft);
  std::string signedUpText() const;
  static int signedUpCount();

  struct Section {
    const char* node;
    void (allianceCompetitionStatusNode::*init)();
  };
  static const Section kSections[];  // in the order of `gACFunctionMap`

  CompetitionStatus statusData;
};
