// The filter with which the war hall and the watch tower hide the marches of weak players.
#pragma once

#include "app/state/base/playerModule.h"

struct WarFilter : Record {
  RECORD(WarFilter)
  FIELD(bool, single)  // single marches
  FIELD(bool, mass)    // rallies
  FIELD(bool, level)   // marches of players below `levelNum`
  FIELD(bool, power)   // marches of players below `powerNum`
  FIELD(bool, moveline)
  FIELD(int, levelNum)
  FIELD(double, powerNum)
};

class allianceWarSettingCtrl : public PlayerModule {
 public:
  allianceWarSettingCtrl();

  bool isFilerSingle() const { return filter_.single(); }
  bool isFilerMass() const { return filter_.mass(); }
  bool isFilerLevel() const { return filter_.level(); }
  bool isFilerPower() const { return filter_.power(); }
  bool isFilerMoveLine() const { return filter_.moveline(); }
  int getFilerLevel() const { return filter_.levelNum(); }
  double getFilerPower() const { return filter_.powerNum(); }
  // Whether a march sent by a player of that castle level and power is hidden. With both conditions
  // on, both must hold.
  bool isSetAside(bool isRally, double castleLv, double power) const;

  void updateSetting(const WarFilter& filter);

 private:
  WarFilter filter_;
};
