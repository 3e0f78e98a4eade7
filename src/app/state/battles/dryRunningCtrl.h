// Drills: battles that cost no soldiers.
#pragma once

#include "app/state/base/playerModule.h"

class dryRunningCtrl : public PlayerModule {
 public:
  // Makes what a server tells of a duel into what a mail reports: `mailData.data` gets its
  // `battleInfo` and the players on both sides.
  void processMailTable(const Table& mailData);
};
