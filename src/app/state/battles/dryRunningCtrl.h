// Drills: battles that cost no soldiers.
#pragma once

#include "app/state/base/playerModule.h"

class dryRunningCtrl : public PlayerModule {
 public:
  // Converts the server's data about a duel to the form that a mail's report has: adds `battleInfo`
  // and the players on both sides to `mailData.data`.
  void processMailTable(const Table& mailData);
};
