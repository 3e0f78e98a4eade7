// The names of the members that still stand in a lane, with the one who fights on top. The origin
// is the upper end of the column.
#pragma once

#include <string>
#include <vector>

#include "app/common/panels/baseView.h"

struct LaneMember {
  Value uid;
  std::string name;
  int index = 0;  // place in the alliance's fight order, from 1
};

class memberColumn : public View {
 public:
  void setSide(bool isLeft) { isLeft_ = isLeft; }
  // Keeps the rows of members that were already shown. `all` is how many members the lane had at
  // the start.
  void show(const std::vector<LaneMember>& standing, int all);
  void clear();
  // Null for an empty column.
  const Value* front() const { return rows_.empty() ? nullptr : &rows_.front().uid; }

  // The top name disappears, `rebuild` refills the column, and the names fade in again.
  Tab tabFall(Fn<void()> rebuild);

 private:
  struct Row {
    Value uid;
    Ref<Node> node;
  };
  void fill(Node& row, const LaneMember& member, bool isFront, int all) const;

  std::vector<Row> rows_;
  bool isLeft_ = true;
};
