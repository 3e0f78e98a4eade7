// The special soldiers of a kind, each with his rank and skills, and lines that lead from the
// skills to the soldier who follows.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/army/specialSoldiers/specialSoldierRules.h"
#include "engine/widgets/scrollView.h"

class specialSoldierSkillView : public basePanel, public flowScreen {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& data) override;  // a gSpecialSoldierType
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

  virtual List<SpecialSoldier> sortList(const List<SpecialSoldier>& soldiers) { return soldiers; }
  void refreshRows();
  // Shows the soldier anew, with his rank in a burst of light, and the one who follows him.
  void refreshSpecialInfo(const SpecialSoldier& soldier, int index = 0);

  // A skill is learnt from its first level on, and new at that one.
  bool isNewUnLockSkill(const SpecialSoldier& soldier, int index) const;
  bool isUnLockSkill(const SpecialSoldier& soldier, int index) const;
  bool getCanEvolve(const TechnologyDetails& details) const {
    return specialSoldierRules::isContentmented(details);
  }

  // ---- flows, for when the player already has what they show
  // The soldier was evolved: his skills' lines light up.
  Tab tabEvolveAnimation(const SpecialSoldier& soldier);
  // A skill has gained a level: the next stage of the rank fills. The tab's operation `isUnLockNew`
  // tells whether that opens the soldier who follows.
  Tab tabUpgradeAnimation(const SpecialSoldier& soldier, int index);
  Tab tabLineAnimation(Node& line);

 private:
  // The soldier as a row shows him.
  struct State {
    std::optional<ArmySpecialInfo> info;
    bool isUnlocked = false;  // his technology
    Technology technology;
    // Also where an older saved game has done so with lower buildings than it takes now.
    bool isEvolved() const { return info.has_value(); }
  };
  State stateOf(const SpecialSoldier& soldier) const;
  std::optional<SpecialSoldier> next(const SpecialSoldier& soldier) const;
  static int skillOf(const SpecialSoldier& soldier, int index);

  void showList();
  Node& row(const SpecialSoldier& soldier);
  Node* findRow(const SpecialSoldier& soldier) const;
  double refreshRow(const SpecialSoldier& soldier, bool hasEffect = false);
  void showSoldier(Node& row, const SpecialSoldier& soldier, const State& state);
  void showRank(Node& row, const State& state);
  void showRankTip(Node& row, const State& state);
  void showSkill(Node& skill, const SpecialSoldier& soldier, int index, const State& state);
  void showLines(Node& row, const SpecialSoldier& soldier, const State& state, bool hasNext);
  void playRankEffect(Node& row, const State& state);
  void bindRow(Node& row, const SpecialSoldier& soldier);
  void closeRankTip();

  // The frame of both animations: nothing can be touched, and the rows show the truth in the end.
  Tab animation(const SpecialSoldier& soldier, const Tab& steps);
  Tab fillStage(Node& mask);

  Child<ScrollView> scroll_{this, "Size_ScrollView_1"};
  Child<Node> rows_{this, "Node_children"};
  Child<Node> template_{this, "CCS_specialSoldierSkillSingle"};
  Child<Node> mask_{this, "Size_Image_mask"};
  int kind_ = 0;
  List<SpecialSoldier> soldiers_;
  Weak<Node> tip_;  // the rank tip that is open
};
