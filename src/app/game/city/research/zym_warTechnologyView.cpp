#include "app/common/language/mirroring.h"
#include "app/game/city/research/warTechnologyView.h"

namespace {

constexpr double kDesignWidth = 640, kDesignHeight = 1136;
constexpr double kTreeScale = 0.9, kTreeBelowEdge = 50;

class zym_warTechnologyView : public warTechnologyView {
 protected:
  void placeTree() override {
    Node& tree = *tree_.node();
    center_->addChild(tree_.node(), 1);
    tree.setAnchor(VornDFAP(1, 1));
    placeAt(VornDFIsRA() ? 40 : 30);
    tree.setY(node().at("Size_Image_bg").y() - kTreeBelowEdge);
    center_->at("FLIP_Image_10").setZ(2);
    tree.setScale(kTreeScale / center_->scaleX(), kTreeScale / center_->scaleY());
  }

  void uiFit() override {
    const double height = node().height();
    if (height > 1300) {
      center_->setY(center_->y() + 120);
    } else if (height > 1200) {
      center_->setY(center_->y() + 60);
    } else if (height < 900) {
      shrink(1.446, 95);
    } else if (height < kDesignHeight) {
      shrink(1.3, 75);
    }
    Node& lower = node().at("Center_Node2");
    lower.setScale(center_->scaleX(), center_->scaleY());
    lower.setY(center_->y());
    for (Node* kept : {&node().at("Image_220"), static_cast<Node*>(&*des_)})
      kept->setScale(1 / center_->scaleX(), 1 / center_->scaleY());
  }

 private:
  // `x` is the distance from the side where reading begins.
  void placeAt(double x) { tree_.node()->setX(VornDFIsRA() ? kDesignWidth - x : x); }

  // Scales `center_` to the screen, but makes the tree inside it smaller by `divisor`.
  void shrink(double divisor, double treeX) {
    const double x = node().width() / kDesignWidth, y = node().height() / kDesignHeight;
    center_->setScale(x, y);
    center_->setY(center_->y() - 30);
    tree_.node()->setScale(1 / x / divisor, 1 / y / divisor);
    placeAt(treeX);
  }

  Child<Node> center_{this, "Center_Node"};
};
VIEW_OVERLAY(warTechnologyView);

}  // namespace
