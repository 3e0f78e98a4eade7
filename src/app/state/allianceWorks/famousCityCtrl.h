// The famous cities that the player's alliance holds.
#pragma once

#include <optional>

#include "app/state/base/playerModule.h"

class famousCityCtrl : public PlayerModule {
 public:
  Table getInfo() const { return state_; }  // as the server tells it
  // Whether the player may fill their posts.
  bool canAppoint() const { return state_["canAppoint"].isTrue(); }
  // Whether that member of the alliance can still be appointed.
  bool canAppointWithUid(const Value& uid) const;
  // {curState}, a gFamousCityActivityState; nothing between two wars.
  std::optional<Table> getFamousCityActivity() const;

 private:
  Table state_ = realm("famousCities");
};
