#include "app/common/nodes/labels/buttonText.h"
#include "app/game/alliance/allianceBuildings/allianceBuildMainInfoView.h"
#include "app/state/alliance/allianceDesRead.h"

class zym_allianceBuildMainInfoView : public allianceBuildMainInfoView {
 public:
  void initData(const Args& data) override {
    node().at("Image_flag").setVisible(false);
    allianceBuildMainInfoView::initData(data);
  }

 protected:
  void fit() override {
    constexpr double kTitleWidth = 180;
    statusColor = "#2D190F";
    VornDAutoScaleButtonText(&*recycle_, kTitleWidth);
    about_->setBounces(false);
  }

  void showFlag() override {
    node().at("Image_flag").setVisible(true);
    flag_->addChild(allianceDesRead::createFlagNode());
  }
};

VIEW_OVERLAY(allianceBuildMainInfoView);
