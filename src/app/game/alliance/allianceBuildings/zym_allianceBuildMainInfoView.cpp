/*
 * Adapts the building's info view to the second edition and keeps the flag picture hidden until
 * showFlag asks for it.
 */
#include "app/game/alliance/allianceBuildings/allianceBuildMainInfoView.h"
#include "app/state/alliance/allianceDesRead.h"

class zym_allianceBuildMainInfoView : public allianceBuildMainInfoView {
 public:
  void initData(const Args& data) override {
    // Hidden before the base call, so that a showFlag during that call isn't undone.
    node().at("Image_flag").setVisible(false);
    allianceBuildMainInfoView::initData(data);
  }

 protected:
  void fit() override {
    statusColor = "#2D190F";
    about_->setBounces(false);
  }

  void showFlag() override {
    node().at("Image_flag").setVisible(true);
    flag_->addChild(allianceDesRead::createFlagNode());
  }
};

VIEW_OVERLAY(allianceBuildMainInfoView);
