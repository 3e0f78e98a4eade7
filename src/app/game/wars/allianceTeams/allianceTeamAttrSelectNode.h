// Where the player chooses a team's army, from a drop-down list.
#pragma once

#include <vector>

#include "app/common/panels/baseView.h"
#include "app/game/wars/allianceTeams/foldingPanel.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class allianceTeamAttrSelectNode : public baseView {
 public:
  void ctor(const Args& params) override;
  // Shows an army (a `gArmyType`, or 0 for none), and reports it as if the player had chosen it.
  void initData(int armyType = 0);
  // Sets what is called for each choice, and by `initData`.
  void setClickedHandle(Fn<void(int armyType)> clicked) { clicked_ = std::move(clicked); }
  void hidePanel();
  void showPanel();
  int getCurSelectedArmyType() const { return curSelectedArmyType_; }

 private:
  void choose(int armyType);

  Child<Text> chosen_{this, "Text_army_choose"};
  Child<Button> toggle_{this, "Button_army_select"};
  Handle<foldingPanel> options_;
  std::vector<Button*> buttons_;
  Fn<void(int)> clicked_;
  int curSelectedArmyType_ = 0;
};
