// Soldiers or traps in a grid, four a row, each kind of troop in rows of its own. A tap opens where
// they are trained.
#pragma once

#include <vector>

#include "app/common/panels/baseView.h"
#include "engine/base/record.h"
#include "engine/widgets/scrollView.h"

class troopFlagSingle : public baseView {
 public:
  // The list whose visible part can be tapped.
  void setScroll(ScrollView* scroll) { scroll_ = scroll; }
  // The soldiers at home, or the traps.
  void initData(bool isArmy);
  // The soldiers of a march.
  void initOutData(const Table& march);

  double getPanelHeight() const { return meHeigh_; }
  double getArmyInCity() const { return armyInCity_; }  // soldiers, by the last `initData`
  double getArmyOutCount() const { return armyOutCount_; }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;

 private:
  struct Troop {
    int id = 0;
    double count = 0;
  };
  using Group = std::vector<Troop>;
  static std::vector<Group> groupsOf(std::vector<Troop> soldiers);
  static std::vector<Group> trapGroups();
  void build(const std::vector<Group>& groups, bool isMarch);
  void addCell(const Troop& troop, Point place);
  void addRules(double cellY);
  void openTraining(int id) const;

  double meHeigh_ = 0, armyInCity_ = 0, armyOutCount_ = 0;
  Weak<ScrollView> scroll_;
};
