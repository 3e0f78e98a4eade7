/*
 * Fills a row for a raiders' march, using the layout of the ordinary tower row but only its single
 * countdown. ctor hides the unused blocks for good and binds the taps, which read march_ at the
 * time of the tap. initData then replaces all that differs between marches, so a row can be reused
 * without a separate reset.
 */
#include "app/game/wars/watchTower/watchTowerSoulSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/player/armyDef.h"
#include "app/game/wars/watchTower/marchKinds.h"
#include "app/game/wars/watchTower/soulArmy.h"
#include "app/game/wars/watchTower/watchTowerView.h"

VIEW_CLASS(watchTowerSoulSingle, .layout = "watchTowerSingle", .isPart = true);

void watchTowerSoulSingle::ctor(const Args&) {
  single_ = extendedChild<watchTowerProgressBar>(*this, "CCS_watchTowerProgressBar_single");
  for (const char* other : {"nodeParty", "nodeYayun", "panelMask"})
    node().at(other).setVisible(false);
  // Hands over the march itself, where watchTowerSingle passes only an id.
  bindCellTap(node().at("panelTouch"), [this] { openPanel("watchTowerDetailSoulView", {march_}); });
  makeLink(node().at<Text>("textTargetPos"), [this] {
    if (!march_.getTo().isEmpty()) goToPlace(march_.getToX(), march_.getToY());
  });
}

void watchTowerSoulSingle::initData(const MarchQueue::Shown& march) {
  march_ = march;
  setChildText(node(), "textName", i18n("common_text_1222"));
  const bool isEvents = march.armyFromType() == gArmyFromType::rome;
  // Only marches of the type `rome` have a head of their own; others share soulArmy::kHead.
  node().at("imgHead").showFrame(isEvents ? soulArmy::headOf(march.getFrom()) : soulArmy::kHead);
  const Table to = march.getTo();
  node().at("nodeTarget").setVisible(!to.isEmpty());
  // An empty target has no mapType and so gives an empty text.
  setChildText(node(), "textTarget",
               to.has("mapType") ? watchTowerView::reOutDoor(to["mapType"], to["subMapType"]) : "");
  showLink(node().at<Text>("textTargetPos"), placeText(to["x"], to["y"]), {45, 187, 196}, 1);
  aim_->setText(i18n("common_text_008"));
  aim_->setTextColor({255, 0, 0});
  // The bar is measured against the whole travel time.
  single_->initData(march.getStatusRemainTime(), march.getTotalMoveTime());
}
