// Cooldowns by key, on the server's clock.
#pragma once

#include "engine/base/record.h"

class CDComponent {
 public:
  // Passing the same table to a new component restores the cooldowns that still run.
  explicit CDComponent(Table CDData = {}) : data_(std::move(CDData)) {}

  // With `isWaitCB` the key stays blocked until it is set or reset again.
  void setCD(Key key, double beginTime, double CD, bool isWaitCB = false);
  void resetCD(Key key) { data_.set(key, {}); }
  bool inCD(Key key);
  double getCD(Key key) const { return record(key).CD(); }
  std::optional<double> getCDBeginTime(Key key) const { return record(key).beginTime(); }
  double getCDRemainTime(Key key) const;
  bool getIsWaitCB(Key key) const { return record(key).isWaitCB(); }

 private:
  struct Cooldown : Record {
    RECORD(Cooldown)
    FIELD(std::optional<double>, beginTime)
    FIELD(double, CD)
    FIELD(bool, isWaitCB)
  };
  Cooldown record(Key key) const { return data_[key]; }
  Table data_;
};
