// A place at one of the alliance's mines.
#pragma once

#include "app/game/alliance/allianceSites/memberSlotSingle.h"

// Adapts the common member row to a mine, where members build or dig.
class allianceBuildInfoSingle : public memberSlotSingle {
 public:
  void setState(bool isLaunched) override;

 protected:
  void ctor(const Args& params) override;
  void initCfg() override;
  void showMember() override;
  void fillTroops(commonTroopsPanel& troops, TroopsData data) override;
  std::string openText() const override;
  void join() override;
  void turnArrow() override;
  // Called by the repatriate button. Virtual, so a subclass can call marches back differently.
  virtual void recall();
};
