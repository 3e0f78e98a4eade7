// Which marches the war hall and the watch tower set aside: those of weak players.
#pragma once

#include "app/state/base/playerModule.h"

struct WarFilter : Record {
  RECORD(WarFilter)
  FIELD(bool, single)  // single marches
  FIELD(bool, mass)    // rallies
  FIELD(bool, level)   // of players below a level
  FIELD(bool, power)   // and of those below a power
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
  // Sent by a player of that castle level and power. With both conditions on, both must hold.
  bool isSetAside(bool isRally, double castleLv, double power) const;

  void updateSetting(const WarFilter& filter);

 private:
  WarFilter filter_;
};
