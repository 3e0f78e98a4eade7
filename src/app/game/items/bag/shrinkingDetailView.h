// A detail view that isn't higher than its contents. Its last row is centred.
#pragma once

#include "app/game/items/bag/itemDetailView.h"

class shrinkingDetailView : public itemDetailView {
 public:
  // Makes the close button call the function before it closes the view.
  void setCloseBtnCallback(const Function& callback) override;

 protected:
  Grid grid() const override { return {{95, 85}, 15}; }
  double nameWidth() const override { return 450; }
  double lastRowToCenter(int column, int cells) const override;
  void shrink(double height) override;
};
