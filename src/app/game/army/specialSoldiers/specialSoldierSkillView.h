// The special soldiers of a kind, each with its rank and skills, and lines that lead from the
// skills to the next soldier.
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
  // Refreshes the soldier, with a light effect on its rank, and the next soldier.
  void refreshSpecialInfo(const SpecialSoldier& soldier, int index = 0);

  // Whether the skill is at its first level, and whether it is at that level or above.
  bool isNewUnLockSkill(const SpecialSoldier& soldier, int index) const;
  bool isUnLockSkill(const SpecialSoldier& soldier, int index) const;
  bool getCanEvolve(const TechnologyDetails& details) const {
    return specialSoldierRules::isContentmented(details);
  }

  // ---- flows that show what the player has just learnt
  // Plays after an evolution: the lines of the soldier's skills light up.
  Tab tabEvolveAnimation(const SpecialSoldier& soldier);
  // Plays after a skill has gained a level: the next stage of the rank fills. The tab's operation
  // `isUnLockNew` returns whether the new stage unlocks the next soldier.
  Tab tabUpgradeAnimation(const SpecialSoldier& soldier, int index);
  Tab tabLineAnimation(Node& line);

 private:
  // What a row shows of a soldier.
  struct State {
    std::optional<ArmySpecialInfo> info;
    bool isUnlocked = false;  // whether the soldier's technology is unlocked
    Technology technology;
    // Can be true without `isUnlocked`: in older saved games, soldiers needed lower building
    // levels.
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

  // Returns `steps` with the end that `tabEvolveAnimation` and `tabUpgradeAnimation` share: the
  // soldier's row is refreshed, and the mask that blocks touches is removed.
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
