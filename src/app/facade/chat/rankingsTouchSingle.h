// What a player can do with the one whose row he tapped, as a strip of buttons that hangs below the
// row. It stands in the layout of a list, which makes room for it and shows it.
#pragma once

#include "engine/scene/view.h"

class rankingsTouchSingle : public View {
 public:
  // {name, data: ids of chatConst::OpId, other: an OperationTarget}
  void initData(const Table& menu);
  double getPanelHeight() const { return node().height(); }

 protected:
  // The menu may come at once.
  void ctor(const Args& params) override;
  void onEnter() override;
  void onExit() override;

 private:
  Table menu_;
};
