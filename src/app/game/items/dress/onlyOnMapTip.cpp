#include "app/game/items/dress/onlyOnMapTip.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/state/dress/castleSkinRead.h"

void OnlyOnMapTip::tell(int dressId, bool asSkin) {
  if (dressId == told_) return;
  told_ = dressId;
  if (tip_) tip_.node()->removeFromParent();
  tip_ = {};
  if (castleSkinRead::isOnlyOnMap(dressId, asSkin))
    tip_ = VornDShowMsgTip(i18n("common_text_4642"));
}
