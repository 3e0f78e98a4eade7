/*
 * Shows a reward at once or appends it to the queue under kWaiting in the player's parameters,
 * which commonRewardGet works off one by one by calling back with askWait as it closes.
 */
#include "app/facade/rewards/rewardPanels.h"

#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/uidParams.h"

namespace {

constexpr const char* kPanel = "commonRewardGet";
constexpr const char* kWaiting = "reward_panel_wait";

}  // namespace

void VornDShowRewardPanel(const Value& rewardId, const Value& itemData, bool askWait) {
  const bool mustWait =
      gGetUidParam(kRewardForceWait).isTrue() || VornDSearchPanelFromManagerByName(kPanel);
  Table waiting = gGetUidParam(kWaiting).table();
  if (mustWait) {
    if (askWait) return;
    waiting.push(Table::list({rewardId, itemData}));
    return gSetUidParam(kWaiting, waiting);
  }
  Value id = rewardId, items = itemData;
  if (askWait && waiting.size() > 0) {
    // New rows are pushed at the end, so row 1 has waited longest; in it, [1] is the id and [2]
    // the items.
    const Value oldest = waiting.remove(1);
    id = oldest[1];
    items = oldest[2];
  }
  // An askWait call from commonRewardGet ends here when nothing is queued, since it passes no id
  // of its own.
  if (!id.isTrue() || items.table().isEmpty()) return;
  Handle<basePanel> panel = VornDCreateUinquePanel(kPanel);
  panel->initData({id, items});
  panel->show();
}
