// The filter with which the war hall and the watch tower hide the marches of weak players.
#pragma once

#include "app/state/base/playerModule.h"

struct WarFilter : Record {
  RECORD(WarFilter)
  FIELD(bool, single)  // whether to hide single marches
  FIELD(bool, mass)    // whether to hide rallies
  FIELD(bool, level)   // only those of players below `levelNum`
  FIELD(bool, power)   // only those of players below `powerNum`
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
  // Whether the filter hides a march sent by a player of that castle level and power. If the filter
  // uses both limits, it hides only marches that are below both.
  bool isSetAside(bool isRally, double castleLv, double power) const;

  void updateSetting(const WarFilter& filter);

 private:
  WarFilter filter_;
};
