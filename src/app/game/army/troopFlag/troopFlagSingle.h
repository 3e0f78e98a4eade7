// Soldiers or traps in a grid, four to a row, with separate rows for each class. A tap opens the
// screen where they are trained.
#pragma once

#include <vector>

#include "app/common/panels/baseView.h"
#include "engine/base/record.h"
#include "engine/widgets/windowedList.h"

class troopFlagSingle : public baseView {
 public:
  // Sets the list that holds the grid. Cells exist only near the list's visible part.
  void setScroll(ScrollView* scroll) { scroll_ = scroll; }
  // Shows the soldiers at home, or the traps if `isArmy` is false.
  void initData(bool isArmy);
  // Shows the soldiers of a march.
  void initOutData(const Table& march);

  double getPanelHeight() const { return meHeigh_; }
  double getArmyInCity() const { return armyInCity_; }  // soldiers, as of the last `initData`
  double getArmyOutCount() const { return armyOutCount_; }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void onEnterOther() override { showCells(); }

 private:
  struct Troop {
    int id = 0;
    double count = 0;
  };
  using Group = std::vector<Troop>;
  static std::vector<Group> groupsOf(std::vector<Troop> soldiers);
  static std::vector<Group> trapGroups();
  void build(const std::vector<Group>& groups, bool isMarch);
  void showCells();
  void fillCell(const Troop& troop, Node& cell);
  void openTraining(int id) const;

  double meHeigh_ = 0, armyInCity_ = 0, armyOutCount_ = 0;
  Weak<ScrollView> scroll_;
  // A slot for each kind of soldier or trap, and one for the line and band of each row.
  std::vector<RowSlot> slots_;
  std::vector<Troop> troops_;
  Ref<WindowedList> cells_;
};
