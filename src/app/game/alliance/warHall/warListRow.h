// A row of the war hall's list. Its place is the middle of its upper edge.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/state/world/marchQueue.h"

class warListRow : public baseView {
 public:
  // Shows an entry of the war hall from now on.
  virtual void initData(const Value& indexID, const List<MarchQueue>& queues, bool isFilter) {}
  // The entry's marches have changed.
  virtual void updateData(const Value& indexID, const List<MarchQueue>& queues, bool isFilter) {}
  // The row waits for its next entry.
  virtual void resetData() {}

 protected:
  void construct() override {
    baseView::construct();
    node().setAnchor(0.5, 1);
    node().setTouchEnabled(false);
  }
};
