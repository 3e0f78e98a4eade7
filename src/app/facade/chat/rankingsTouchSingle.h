// What the player can do with the player whose row was tapped: a strip of buttons below that row.
// It is part of the layout of a list, which makes room for it and shows it.
#pragma once

#include "engine/scene/view.h"

class rankingsTouchSingle : public View {
 public:
  // {name, data: ids of chatConst::OpId, other: an OperationTarget}
  void initData(const Table& menu);
  double getPanelHeight() const { return node().height(); }

 protected:
  // Takes the menu, or nothing if `initData` is called later.
  void ctor(const Args& params) override;
  void onEnter() override;
  void onExit() override;

 private:
  Table menu_;
};
