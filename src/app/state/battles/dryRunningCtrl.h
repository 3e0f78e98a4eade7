// Drills: battles that cost no soldiers.
#pragma once

#include "app/state/base/playerModule.h"

class dryRunningCtrl : public PlayerModule {
 public:
  // Prepares the server's data about a duel for screens that show a mail's report: adds the tables
  // that they read, empty, where `mailData.data` lacks them.
  void processMailTable(const Table& mailData);
};
