// A place at one of the alliance's rose gardens. Members who pick there see the number of their
// roses grow.
#pragma once

#include "app/game/alliance/allianceSites/memberSlotSingle.h"

class allianceRoseGardenBuildInfoSingle : public memberSlotSingle {
 protected:
  void ctor(const Args& params) override;
  void initCfg() override;
  void showMember() override;
  void fillTroops(commonTroopsPanel& troops, TroopsData data) override;
  std::string openText() const override;
  void join() override;
  void turnArrow() override;
  bool hasTapSound() const override { return false; }

 private:
  Tab tabUpdatePick();
  Tab tabRoseCdTime();
  void showPicked();
  bool isPicking() const;
  // Seconds until a player who is new in the alliance may pick; nothing for all others.
  std::optional<double> coolDown() const;
  void showCoolDown();
  std::string coolDownText() const;

  Child<Node> counter_{this, "Node_pick"};
  Handle<basePanel> box_;
};
