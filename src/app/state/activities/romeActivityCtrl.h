// The event in which an alliance stands against waves of attackers.
#pragma once

#include <optional>

#include "app/state/base/countdown.h"
#include "app/state/base/playerModule.h"

class romeActivityCtrl : public PlayerModule {
 public:
  Table getInfo() const { return state_; }  // as the server tells it
  int activityState() const;                // gRomeActivityState
  // The end of that state; nothing while the event isn't planned.
  std::optional<Countdown> queryQueue(int activityState) const;
  // Whether the player's alliance has begun it.
  bool isOpenAllianceRomeActivity() const { return state_["isAllianceOpen"].isTrue(); }

 private:
  Table state_ = realm("romeActivity");
};
