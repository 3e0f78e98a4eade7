/*
 * Shows the map-only tip by comparing looks, not dress ids, so a second dress with the same look
 * leaves the current tip alone.
 */
#include "app/game/items/dress/onlyOnMapTip.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"

void OnlyOnMapTip::tell(int dressId) {
  const int look = dressltCtrl::skinOf(dressId);
  if (look == told_) return;
  told_ = look;
  if (tip_) tip_.node()->removeFromParent();
  tip_ = {};
  if (castleSkinRead::isOnlyOnMap(dressId)) tip_ = VornDShowMsgTip(i18n("common_text_4642"));
}
