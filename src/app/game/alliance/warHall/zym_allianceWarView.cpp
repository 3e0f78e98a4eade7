/*
 * Restyles the alliance war view through two overrides: initCfg sets its light and dark colours,
 * and initUi gives the record button one green image for all states and recolours three tab
 * buttons.
 */
#include "app/game/alliance/warHall/allianceWarView.h"

class zym_allianceWarView : public allianceWarView {
 protected:
  void initCfg() override {
    lightColor = {40, 12, 4};
    darkColor = {167, 147, 126};
  }
  void initUi() override {
    constexpr const char* kGreen = "zym_common_btn_green_long.png";
    record_->setImages(kGreen, kGreen, kGreen);
    // The dark titles need bright buttons.
    for (const char* tab : {"Button_atk", "Button_def", "Button_activity"})
      node().at<Button>(tab).setImages("common_btn_yellow_long.png", {}, "alliance_btn_dark.png");
  }
};

VIEW_OVERLAY(allianceWarView);
