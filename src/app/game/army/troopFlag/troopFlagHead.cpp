#include "app/game/army/troopFlag/troopFlagHead.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/facade/world/navigation.h"
#include "engine/layout/layout.h"

VIEW_CLASS(troopFlagHead);

Ref<Node> troopFlagHead::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("troopFlagHead");
}

void troopFlagHead::showPlace(const Table& place) {
  place_->setVisible(true);
  place_->setText(i18n("common_text_2155", {{"x", place["x"]}, {"y", place["y"]}}));
  VornDDrawTextUnderLine(*place_, place_->textColor(), 3);
  bindCellTap(*place_, [place] {
    if (VornDGotoWorldMapPoint(place, true, place["kingdomId"])) VornDRemoveAllPanelFromManager();
  });
}
