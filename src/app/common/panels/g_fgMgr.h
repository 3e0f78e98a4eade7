// The queue of windows that open by themselves: one at a time, while no panel is open and no guide
// runs.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"
#include "app/constdef/popQueueDef.h"

struct fgPopWin {
  std::string name;
  int priority = 0;  // higher ones open first
  // Creates and shows the window when its turn comes. Returning a false handle drops the entry.
  Fn<Handle<basePanel>()> createFunc = {};
  Table extraData = {};
};

namespace g_fgMgr {

void add(const fgPopWin& entry);
// Whether a waiting entry meets the condition.
bool hasTabByCondition(const Fn<bool(const fgPopWin&)>& condition);
// For `gFgType_panelBlock`, whether open panels hold back the queue. For other types, whether a
// window from the queue is open.
bool hasTypeInTop(int type);
// Opens the next window on the next tick, if nothing holds it back. The panel stack calls this
// after removing a panel.
void step();
// Drops all waiting windows, when the run or the player's login ends.
void clear();

}  // namespace g_fgMgr
