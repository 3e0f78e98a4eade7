// The mode in which the player moves buildings: a tap selects a building, and the next tap its new
// place.
#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/constdef/city/buildDef.h"
#include "app/scene/cityView.h"

namespace {

// Whether the building can't be moved: it is too large for another plot, part of the wall, by the
// water, or locked.
bool isFixed(const Building& building) {
  constexpr int all[] = {BUILDID::CASTLE, BUILDID::WALLS, BUILDID::HARBOR};
  return std::ranges::find(all, building.bid()) != std::end(all) ||
         building.state() == BUILD_STATE::LOCK;
}

}  // namespace

void cityView::setMoveMode(bool isOn) {
  if (isOn == isMoveMode_) return;
  isMoveMode_ = isOn;
  select(nullptr);
  if (!isOn) return std::exchange(moveTip_, {})->closePanel();
  moveTip_ = createView<cityBuildMoveTip>();
  moveTip_->setCallBackHandle(own([this] { setMoveMode(false); }));
  moveTip_->showTip(i18n("city_move_choose"));
}

void cityView::moveTapped(cityBuilding& tapped) {
  cityBuilding* chosen = selected();
  if (isFixed(tapped.building())) {
    VornDShowMsgTip(i18n("city_move_fixed"));
  } else if (!chosen || chosen == &tapped) {
    select(&tapped);
  } else {
    playerCity().exchangePlacesReq(chosen->building(), tapped.building());
    select(nullptr);
  }
}

bool cityView::moveToSlot(int slot) {
  if (!isMoveMode_ || !selected()) return false;
  playerCity().moveToSlotReq(selected()->building(), slot);
  select(nullptr);
  return true;
}
