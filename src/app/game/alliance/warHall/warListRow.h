// A row of the war hall's list. Its position is the middle of its upper edge.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/state/world/marchQueue.h"

class warListRow : public baseView {
 public:
  // Makes the row show an entry of the war hall.
  virtual void initData(const Value& indexID, const List<MarchQueue>& queues, bool isFilter) {}
  // Called when the entry's marches have changed.
  virtual void updateData(const Value& indexID, const List<MarchQueue>& queues, bool isFilter) {}
  // Called when the row is put aside until it gets another entry.
  virtual void resetData() {}

 protected:
  void construct() override {
    baseView::construct();
    node().setAnchor(0.5, 1);
    node().setTouchEnabled(false);
  }
};
