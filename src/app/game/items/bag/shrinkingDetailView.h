// A view of contents that is no larger than they are, its last row in the middle.
#pragma once

#include "app/game/items/bag/itemDetailView.h"

class shrinkingDetailView : public itemDetailView {
 public:
  // The close button then leads on: the function runs, and the view closes.
  void setCloseBtnCallback(const Function& callback) override;

 protected:
  Grid grid() const override { return {{95, 85}, 15}; }
  double nameWidth() const override { return 450; }
  double lastRowToCenter(int column, int cells) const override;
  void shrink(double height) override;
};
