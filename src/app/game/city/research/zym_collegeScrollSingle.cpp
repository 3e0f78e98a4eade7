#include <algorithm>

#include "app/common/effects/grayNodes.h"
#include "app/game/city/research/collegeScrollSingle.h"
#include "engine/text/textFit.h"

namespace {

constexpr Size kNameRoom{142, 46};
constexpr double kStrip = 28, kStripEdge = 2, kStripTop = 22;

class zym_collegeScrollSingle : public collegeScrollSingle {
 protected:
  Look look() const override {
    return {{75, 25, 5}, {65, 65, 65}, {255, 255, 255}, {165, 165, 165}, {88, 255, 22}};
  }
  void showOpened(bool isOpened) override {
    collegeScrollSingle::showOpened(isOpened);
    VornDSetGray(imgIcon_.get(), !isOpened);
    spriteName_->showFrame(isOpened ? "zym_tezhong_common_di3.png" : "zym_tezhong_common_di4.png");
  }
  // A long name takes two lines, and the strip behind it grows downwards.
  void fitName() override {
    const double scale = fitText(*labelName_, kNameRoom);
    const double height = std::max(kStrip, labelName_->contentSize().height * scale + kStripEdge);
    spriteName_->setSize(spriteName_->width(), height);
    for (Node* node : {static_cast<Node*>(spriteName_.get()), static_cast<Node*>(labelName_.get())})
      node->setY(kStripTop - height / 2);
  }
};
VIEW_OVERLAY(collegeScrollSingle);

}  // namespace
