#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/game/city/research/collegeStudyingView.h"

namespace {

constexpr double kDesignWidth = 640, kDesignHeight = 1136;
constexpr double kTreeBelowEdge = 20, kTreeMargin = 70, kStatusAboveEdge = 24;
constexpr double kStatusRoom = 100;  // room for the strip above the screen's lower edge

class zym_collegeStudyingView : public collegeStudyingView {
 protected:
  void placeTree() override {
    Node& tree = *tree_.node();
    tree.setAnchor(VornDFAP(0, 1));
    tree.setPosition(VornDFPosX(0), ground_->y() - kTreeBelowEdge);
    center_->addChild(tree_.node(), 1);
    center_->at("FLIP_Image_10").setZ(2);
    UIFit();
    tree_->setScrollContentSize(
        {kDesignWidth, ground_->height() * center_->scaleY() - kTreeMargin});
  }

 private:
  void UIFit() {
    const double height = node().height();
    if (height > kDesignHeight) {
      stretch(height - kDesignHeight);
    } else if (height < 900) {
      shrink(30);
    } else if (height < kDesignHeight) {
      shrink(10);
    }
    Node& status = node().at("Center_Study_Status");
    const double y = center_->toParent()(edge_->position()).y;
    status.setY(std::max(kStatusRoom, (y + kStatusAboveEdge) * center_->scaleY()));
  }
  // Extends the background by `more` points, so that it reaches from the title to the strip with
  // the running research.
  void stretch(double more) {
    center_->setY(center_->y() + more);
    ground_->setSize(ground_->width(), ground_->height() + more);
    edge_->setY(edge_->y() - more);
  }
  // Scales `center_` to the screen and moves it down by `lower` points. The tree inside keeps its
  // size.
  void shrink(double lower) {
    const double x = node().width() / kDesignWidth, y = node().height() / kDesignHeight;
    center_->setScale(x, y);
    center_->setY(center_->y() - lower);
    tree_.node()->setScale(1 / x, 1 / y);
  }

  Child<Node> center_{this, "Center_Node"};
  Child<Node> ground_{this, "Size_Image_bg"}, edge_{this, "Image_Bottom_Border"};
};
VIEW_OVERLAY(collegeStudyingView);

}  // namespace
