// The second edition's promotion screen, with the rows on shelves.
#include <cmath>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/rowCentering.h"
#include "app/game/army/troops/troopPromotionView.h"

namespace {

constexpr double kRowHeight = 250, kTop = 5;

// Draws a shelf behind each row and leaves the cells to troopPromotionView.
class zym_troopPromotionView : public troopPromotionView {
 protected:
  Grid grid() const override { return {kRowHeight, 95, 150, kTop}; }

  void initScroll() override {
    Node& shelf = node().at("Node_army_bottom");
    // The shelf in the layout serves only as a pattern. Its clones have to be made visible one by
    // one.
    shelf.setVisible(false);
    const double height = contentHeight();
    const int rows = int(std::ceil(height / kRowHeight));
    for (int i = 1; i <= rows; ++i) {
      Ref<Node> band = shelf.clone();
      band->setVisible(true);
      // For a content height of 500 there are two shelves, at 255 and 5; the last has no line.
      band->setPosition(320, height + kTop - i * kRowHeight);
      band->at("Image_Line").setVisible(i < rows);
      scroll_->addChild(band);
    }
    // Runs last, so the shelves are in the scroll view before the base sets up its content.
    troopPromotionView::initScroll();
  }

  void alignButtons() override {
    for (const char* row : {"Node_trainNow", "Node_train"})
      VornDToCenter(&node().at(row), 10, VornDFIsRA());
  }
};
VIEW_OVERLAY(troopPromotionView);

}  // namespace
