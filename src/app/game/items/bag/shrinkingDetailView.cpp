/*
 * Cuts a detail view down to the height of its contents, centres its last row and lets a caller
 * hook into the close button. The row's place is found through the base class's `columnX`.
 */
#include "app/game/items/bag/shrinkingDetailView.h"

#include "app/common/language/i18n.h"
#include "engine/scene/touch.h"

void shrinkingDetailView::setCloseBtnCallback(const Function& callback) {
  close_->setTitle(i18n("common_text_1146"));
  close_->onTouch([this, callback](const Touch& touch) {
    if (touch.phase != TouchPhase::Ended) return;
    callback({});
    closePanel();
  });
}

double shrinkingDetailView::lastRowToCenter(int column, int cells) const {
  // Half of the width that the cells leave free becomes the row's start: three cells 95 wide take
  // 285, so the row starts at (`kWidth` - 285) / 2.
  return columnX((kWidth - cells * grid().cell.width) / 2, column);
}

// Reduces the view's height by `height`. The middle of the view stays in place.
void shrinkingDetailView::shrink(double height) {
  for (const char* name : {"Image_bg", "Center_Panel_touch"}) {
    Node* box = &node().at(name);
    box->setSize(box->width(), box->height() - height);
  }
  scroll_->setSize(scroll_->width(), scroll_->height() - height);
  Node* top = &node().at("Node_move_top");
  // Each end gives up half: for a `height` of 100, the top part moves down by 50 and the parts at
  // the foot move up by 50.
  top->setY(top->y() - height / 2);
  for (Node* foot : {&node().at("Image_bottom"), static_cast<Node*>(&*close_)})
    foot->setY(foot->y() + height / 2);
}
