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
// Opens the next one on the next tick, if it may; the panel stack asks when a panel has gone.
void step();
// With the run, or the player's login.
void clear();

}  // namespace g_fgMgr
