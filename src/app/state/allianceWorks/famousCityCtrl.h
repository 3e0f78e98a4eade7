// The famous cities that the player's alliance holds.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"

class famousCityCtrl : public PlayerModule {
 public:
  Table getInfo() const { return records("famousCities"); }  // as the server sends it
  // Whether the player may appoint members to the cities' posts.
  bool canAppoint() const { return getInfo()["canAppoint"].isTrue(); }
  // Whether the player may appoint the member `uid`, who must not hold a post yet.
  bool canAppointWithUid(PlayerId uid) const;
  // {curState}, a gFamousCityActivityState; nothing between two wars.
  std::optional<Table> getFamousCityActivity() const;
  // Whether the cities are at war. They can be taken only then.
  bool isAtWar() const;
  double getTimeToWar() const;  // seconds; 0 unless a war is about to begin
};
