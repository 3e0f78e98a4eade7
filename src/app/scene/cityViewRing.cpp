// What opens at a building that the player chose, or was led to.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/edition.h"
#include "app/scene/cityView.h"
#include "app/scene/mainUIView.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildingEntity.h"

namespace {

void setSidesShown(bool areShown) {
  MainSceneBase* scene = MainSceneBase::running();
  auto* mainUI = dynamic_cast<mainUIView*>(scene ? scene->currentMainUI() : nullptr);
  if (mainUI) mainUI->setSidesShown(areShown);
}

}  // namespace

void cityView::tapped(cityBuilding& building) {
  isMoveMode_ ? moveTapped(building) : visit(&building);
}

void cityView::visit(cityBuilding* building) {
  if (!building) return;
  setMoveMode(false);  // a player who is led to a building wants to see its ring
  select(building);
  const Building& record = building->building();
  if (record.state() != BUILD_STATE::LOCK) return showRing(*building);
  const Table locked{{"bid", record.bid()},
                     {"iid", record.iid()},
                     {"index", record.index()},
                     {"bLvl", record.lv()}};
  if (buildLogic::arePrecondsReached(record.bid(), 1))
    return openPanel("buildUnlockPanel", {locked}), void();
  // Only this panel lists the buildings that are needed first.
  openPanel("buildCreateInfoPanel", {locked, BUILD_OPERATE_TYPE::UNLOCK_BUILD});
  offsetBuild({});
}

void cityView::showRing(cityBuilding& building) {
  if (!ring_ && ViewClass::find("buildTipPanel")) {
    ring_ = createView("buildTipPanel");
    marks_->addChild(ring_.node(), 2);  // above every building's own marks
  }
  if (!ring_) return VornDShowMsgTip(i18n("panel_missing")), void();
  ring_.node()->setPosition(building.middle());
  fitRing();
  ring_.node()->setVisible(true);
  ring_.node()->fields().set("newMode", gzym());
  ring_->call("showBuilding", {building.building()});
  setSidesShown(false);
}

// Keeps the ring's size on the screen at every zoom, so that all of it fits.
void cityView::fitRing() {
  if (ring_) ring_.node()->setScale(1 / pane_->mapZoom());
}

void cityView::hideRing() {
  if (!ring_) return;
  ring_->call("hideTip");
  ring_.node()->setVisible(false);
  setSidesShown(true);
}
