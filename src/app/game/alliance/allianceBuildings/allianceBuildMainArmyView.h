// The garrison of a building of the player's alliance.
#pragma once

#include "app/game/alliance/allianceBuildings/garrisonList.h"

class allianceBuildMainArmyView : public garrisonList {
 protected:
  void ctor(const Args& params) override;
  void showBuilding() override;
  void initTopView() override;
  int buildState() const override { return build_.buildingState(); }

  // Overridden by the second edition.
  virtual void initCfg() {}
  virtual void refreshHonorNode() {}

  Color recovering = {0, 190, 30}, complete = {255, 255, 255}, damaged = {255, 6, 6};

 private:
  void showHP(double points);
  std::string showLeft(const std::string& time, double seconds);

  Handle<timerLabel> clock_;
};
