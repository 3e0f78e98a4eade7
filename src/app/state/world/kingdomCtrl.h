// The kingdoms that the player knows of: their stages, and what each has unlocked.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"

struct Kingdom : Record {
  RECORD(Kingdom)
  FIELD(std::string, kname)
  FIELD(int, palaceModel)
  FIELD(int, stage)
  FIELD(Table, unlocks)  // keys: gServerQuestUnLockDef as text
};

class kingdomCtrl : public PlayerModule {
 public:
  Table getKingdomList() const { return records("kingdoms"); }  // by kingdom number
  std::optional<Kingdom> isFoundKingdomID(KingdomId kid) const;
  // What the kingdom has unlocked, despite the function's name: {[gServerQuestUnLockDef as text] =
  // true}.
  Table getKingdomLocked(KingdomId kid) const;
  int getKingdomStage(KingdomId kid) const;  // 0 for an unknown kingdom
};
