// Buffs: what helps or hinders the player, for a while or for ever, and where it comes from.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct CityBuff : Record {
  RECORD(CityBuff)
  struct Property : Record {
    RECORD(Property)
    FIELD(int, id)       // the id of the item that gave the buff, or 0
    FIELD(int, effect)   // gBuffEffect
    FIELD(double, time)  // total duration
    FIELD(double, value)
  };
  FIELD(Property, property)
  FIELD(double, finishTime)
  double getRemainTime() const;
  Value getProperty(Key name) const { return property().table[name]; }
};

class buffCtrl : public PlayerModule {
 public:
  // The city's running buff with the gBuffEffect `effectId`.
  std::optional<CityBuff> queryCityBuff(int effectId) const;
  // Whether the player has the permanent buff `buffId`.
  bool isBuffOpen(int buffId) const;
  // `source` is a gBuffSource.
  bool isBuffOpenEx(int source, int effectId) const;
  // The buff's value, per mille.
  double getBuffEffect(BuffId buffId, int source) const;
  double getWholeEffect(int buffId) const;  // from all sources, as a fraction
  Table getBuffsOfVipTime() const;          // by gBuffEffect, per mille
  double getShieldCd() const;               // seconds until a peace shield may be raised again
  double getAngryDuration() const;          // seconds without a new shield after the player attacks
  // The items that start or extend the gBuffEffect `effectId`.
  Table getBuffItemArray(int effectId) const;

  // ---- requests
  static constexpr Order<void()> closeAntiScoutBuff{"buffCtrl.closeAntiScoutBuff"};
};
