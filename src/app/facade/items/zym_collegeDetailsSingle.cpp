// A condition for research in the second edition, in colours that suit its paper background.
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/constdef/city/technologyDef.h"
#include "app/facade/items/collegeDetailsSingle.h"

class zym_collegeDetailsSingle : public collegeDetailsSingle {
 protected:
  Look look() const override {
    return {"zym_common_gouxuan_gou.png", "zym_common_gouxuan_cha.png", {62, 20, 6}, {190, 20, 0}};
  }

  void fitTexts() override {
    constexpr double kButtonWidth = 90, kTitleWidth = 70, kTextWidth = 315, kTextHeight = 50;
    if (type_ != TECHNOLOGY_SINGLE_TYPE::RES) VornDCustomSizeLabel(*text_, kTextWidth, kTextHeight);
    // Two lines would run over the small button's frame.
    VornDSingleLineScaleBtn(*jump_, kTitleWidth);
    VornDAutoScaleLabel(&*jump_, kButtonWidth);
  }
};

VIEW_OVERLAY(collegeDetailsSingle, .isPart = true);
