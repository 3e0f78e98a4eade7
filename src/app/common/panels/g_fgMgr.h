// The queue of windows that open by themselves: one at a time, while no panel is open and no guide
// runs.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"
#include "app/constdef/popQueueDef.h"

struct fgPopWin {
  std::string name;
  int priority = 0;  // the greater goes first
  // Makes and shows the window when its turn has come. A false handle drops it.
  Fn<Handle<basePanel>()> createFunc = {};
  Table extraData = {};
};

namespace g_fgMgr {

void add(const fgPopWin& entry);
// Tests the entries that wait.
bool hasTabByCondition(const Fn<bool(const fgPopWin&)>& condition);
// Whether open panels hold the queue back (gFgType_panelBlock), or one of its windows is open.
bool hasTypeInTop(int type);
// Opens the next window on the next tick, if it may. The panel stack calls it when a panel goes.
void step();
// Drops all waiting windows, when the run or the player's login ends.
void clear();

}  // namespace g_fgMgr
