// The names of the members that still stand in a lane, the one who fights on top. Its origin is the
// upper end of the column.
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
  // Rows of members who stood before are kept. `all` is how many the lane had.
  void show(const std::vector<LaneMember>& standing, int all);
  void clear();
  // Null for an empty column.
  const Value* front() const { return rows_.empty() ? nullptr : &rows_.front().uid; }

  // The foremost goes, `rebuild` fills the column anew, and the names come back.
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
