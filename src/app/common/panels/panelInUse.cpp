/*
 * Searches the panel manager's list from its end, so that the last panel whose node swallows
 * touches is the one returned.
 */
#include "app/common/panels/panelInUse.h"

#include <algorithm>

#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"

basePanel* panelInUse() {
  const std::vector<basePanel*>& all = VornDPanelManager();
  const auto found = std::find_if(all.rbegin(), all.rend(), [](const basePanel* panel) {
    return panel->node().swallowsTouches();
  });
  return found == all.rend() ? nullptr : *found;
}
