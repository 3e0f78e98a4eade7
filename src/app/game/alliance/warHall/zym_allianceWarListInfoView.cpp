/*
 * Sets the colours and row measures of the war list, and shrinks its centre panel to three
 * quarters on displays less than 960 high.
 */
#include "app/game/alliance/warHall/allianceWarListInfoView.h"
#include "engine/scene/stage.h"

class zym_allianceWarListInfoView : public allianceWarListInfoView {
 protected:
  void initCfg() override {
    attackColor = defandColor = assistColor = {255, 245, 215};
    singleH = 113;
    singlePosX = 278;
  }

  void fitDevice() override {
    if (Stage::get().display().height < 960) node().at("Center_Panel_touch").setScale(0.75);
  }
};

VIEW_OVERLAY(allianceWarListInfoView);
