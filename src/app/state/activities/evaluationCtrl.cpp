/*
 * Decides from the castle's growth and a setting stored per player whether to ask for a rating.
 */
#include "app/state/activities/evaluationCtrl.h"

#include "app/common/device/deviceInfo.h"
#include "app/common/device/settings.h"
#include "app/state/city/cityBase.h"

PLAYER_MODULE(evaluationCtrl);

namespace {

constexpr int kCastleLv = 6;
constexpr const char* kAsked = "Game:evaluationOfStarsView:isAsked~bool";

}  // namespace

bool evaluationCtrl::getIsPopFrame() {
  if (isDesktop()) return false;  // a desktop has neither a store nor a review page
  const int castleLv = playerCity().getCastleLv();
  // 0 means not noted yet. A session first seen at level 5 qualifies at 6, one first seen at 6
  // only at 7.
  if (!firstCastleLv_) firstCastleLv_ = castleLv;
  return castleLv > firstCastleLv_ && castleLv >= kCastleLv &&
         !VornDConfigGet(kAsked, {.byUID = true}).isTrue();
}

void evaluationCtrl::setAsked() { VornDConfigSet(kAsked, true, {.byUID = true}); }
