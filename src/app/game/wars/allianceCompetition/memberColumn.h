// The names of the members still standing in a lane. The member who is fighting now is at the top.
// The origin is the upper end of the column.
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
  // Lists the members still standing. `all` is how many members the lane had at the start.
  void show(const std::vector<LaneMember>& standing, int all);
  void clear();
  // Returns the uid of the member on top, or null if the column is empty.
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
