/*
 * Gives the cells of the college's scroll list another look, with other colours, frames and name
 * width, on top of what collegeScrollSingle does.
 */
#include "app/common/effects/grayNodes.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/game/research/collegeScrollSingle.h"

namespace {

constexpr double kNameWidth = 140;

class zym_collegeScrollSingle : public collegeScrollSingle {
 protected:
  Look look() const override {
    return {{75, 25, 5}, {65, 65, 65}, {255, 255, 255}, {165, 165, 165}, {88, 255, 22}};
  }
  void showOpened(bool isOpened) override {
    // The base class goes first, so the grey icon and the frame set here have the last word.
    collegeScrollSingle::showOpened(isOpened);
    VornDSetGray(imgIcon_.get(), !isOpened);
    spriteName_->showFrame(isOpened ? "zym_tezhong_common_di3.png" : "zym_tezhong_common_di4.png");
  }
  void fitName() override { VornDSingleLineScale(*labelName_, kNameWidth, true); }
};
VIEW_OVERLAY(collegeScrollSingle);

}  // namespace
