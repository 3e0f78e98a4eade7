/*
 * Supplies what the march detail screens share: window title, links to both places, soldier count
 * and the notice for hidden troops. The methods read the march from myQueueObj, which a derived
 * class sets before it calls showPlaces. The click handlers read it at the moment of the click, so
 * they follow later updates. Derived classes choose the look of the links through showPlace.
 */
#include "app/game/wars/watchTower/watchTowerDetailBase.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/game/wars/watchTower/marchKinds.h"
#include "app/game/wars/watchTower/watchTowerView.h"
#include "engine/layout/layout.h"

namespace {

constexpr const char* kTitle = "Top_CCS_commonFramTitle_watchTowerDetail";

}  // namespace

void watchTowerDetailBase::ctor(const Args&) {
  // The close button must also work while the details are loading.
  extendedChild<commonFramTitle>(*this, kTitle);
  progress_ =
      extendedChild<watchTowerProgressBar>(*this, "CCS_watchTowerProgressBar_watchTowerDetail");
  back_->setVisible(false);
  // The button stays disabled until a derived class has a march that can be ignored.
  hide_->setEnabled(false);
  makeLink(node().at<Text>("textPosition"), own([this] { panelFromPosClick(); }));
  makeLink(node().at<Text>("textTargetPos"), own([this] { panelToPosClick(); }));
}

void watchTowerDetailBase::showAim(const std::string& text) {
  extendedChild<commonFramTitle>(*this, kTitle)->setTitle(text);
  aim_->setText(text);
}

void watchTowerDetailBase::showPlaces(bool withObjId) {
  const Table from = myQueueObj.getFrom(), to = myQueueObj.getTo();
  showPlace(node().at<Text>("textPosition"), placeText(from["x"], from["y"]));
  node().at("nodeTarget").setVisible(!to.isEmpty());
  // Without a target its whole node is hidden, and the old texts inside it don't matter.
  if (to.isEmpty()) return;
  showPlace(node().at<Text>("textTargetPos"), placeText(to["x"], to["y"]));
  if (!to.has("mapType")) return;
  setChildText(node(), "textTarget",
               watchTowerView::reOutDoor(to["mapType"], to["subMapType"],
                                         withObjId ? to["objId"] : Value()));
}

// Three cases: nothing gives the needed level, a number is grouped by thousands, and a text is
// shown as it is, so "" clears the field. An empty title keeps the one set before.
void watchTowerDetailBase::showTotalArmy(const Value& value, const std::string& title) {
  setChildText(node(), "textTotalCount",
               value.isNothing()  ? neededLevelText(WATCH_TOWER_VIEW_ARMYTOTALCOUNT)
               : value.isNumber() ? thousandsText(value)
                                  : value.text());
  if (!title.empty()) setChildText(node(), "textTotalArmyTitle", title);
}

void watchTowerDetailBase::showHiddenTroops() {
  Ref<Node> frame = loadLayout("watchTowerDetailScience");
  // The inner area is at least as high as the view, so a short notice still hangs from the top
  // edge.
  const double height = std::max(frame->at("Image_bgMiddle").height(), troops_->height());
  setChildText(*frame, "Text_notice", neededLevelText(WATCH_TOWER_VIEW_ARMYCLASS));
  troops_->setInnerSize({troops_->width(), height});
  frame->setPosition(troops_->width() / 2, height);
  troops_->addChild(frame);
}

void watchTowerDetailBase::panelFromPosClick() {
  if (myQueueObj.table.isEmpty()) return;  // the march hasn't been received yet
  const Value x = myQueueObj.getFromX(), y = myQueueObj.getFromY();
  // The march is known here but its origin isn't, so the tip names the tower level that reveals
  // it.
  if (x.isNothing() || y.isNothing())
    return void(VornDShowMsgTip(neededLevelText(WATCH_TOWER_VIEW_ARRIVEPOS_LV)));
  goToPlace(x, y);
}

void watchTowerDetailBase::panelToPosClick() {
  if (!myQueueObj.getTo().isEmpty())
    goToPlace(myQueueObj.getToX(), myQueueObj.getToY(), myQueueObj.getTo()["kingdomId"]);
}
