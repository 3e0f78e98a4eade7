/*
 * Shows the alliance's flag and lays out the management menu as a grid of allianceManageSingle
 * cells. permissionCtrl supplies the entries, and showGrid() gives each one a cell and hands it
 * the entry's id. A member update runs the whole of initData() again, since the menu may differ
 * then, while a flag change redraws only the flag.
 */
#include "app/game/alliance/allianceManagement/allianceManageView.h"

#include <algorithm>

#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/others/realmWorld.h"

VIEW_CLASS(allianceManageView);
VIEW_SAMPLE(allianceManageView, [] { return Args{}; });
// Shows the menu of a leader, who may do everything.
VIEW_PHASE(allianceManageView, leader, [] {
  module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(),
                                 module<realmWorld>().own());
  return Args{};
});

namespace {

constexpr int kColumns = 3;
constexpr double kRowHeight = 155;
constexpr double kMargin = 20;  // above a grid that doesn't fill the view

}  // namespace

void allianceManageView::ctor(const Args&) {
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_title")
      ->setTitle(i18n("common_text_187"));
  initData({});
  VornDCreateFireEffectNode(node().find("frame_lace_base_2"), node().find("frame_lace_base_3"));
  initUI();
}

void allianceManageView::initData(const Args&) {
  showFlag();
  showGrid(module<permissionCtrl>().getManageMenu());
}

void allianceManageView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_MEMBER_UPDATE", [this](const Table&) { initData({}); });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_CHANGE_FLAG_SUCCESS",
                  [this](const Table&) { showFlag(); });
}

// The alliance can't be managed while the player is away at war.
void allianceManageView::endShow() {
  if (allianceDesRead::isPlayerMigrated()) closePanel();
}

void allianceManageView::showFlag() {
  Ref<Node> holder(&node().at("Node_flag"));
  // The flag is drawn again on messages, so the old one must go first or the flags would pile up
  // in the holder.
  holder->removeAllChildren();
  allianceDesRead::getFlagWithParticle(module<allianceMgr>().getAllianceProperty("flag").integer(),
                                       holder);
}

void allianceManageView::showGrid(const Table& menu) {
  // Division rounded up: 7 entries give (7 + 2) / 3 = 3 rows, 6 give 8 / 3 = 2, and an empty menu
  // gives 0.
  int count = menu.size(), rows = (count + kColumns - 1) / kColumns;
  // For a list 500 high, two rows need 310, so 480 is used; four rows need 620 and make the list
  // scroll.
  double height = std::max(list_->height() - kMargin, kRowHeight * rows);
  list_->setInnerSize({list_->width(), height});
  // Adds only the cells still lacking. Earlier ones are reused, and the loop below hides those
  // beyond the menu's end.
  while (int(cells_.size()) < count) {
    cells_.push_back(createView<allianceManageSingle>());
    cells_.back()->node().setAnchor(0.5, 1);
    list_->inner().addChild(cells_.back().node());
  }
  for (int i = 0; i < int(cells_.size()); ++i) {
    allianceManageSingle& cell = *cells_[std::size_t(i)];
    cell.node().setVisible(i < count);
    if (i >= count) continue;
    // The y is that of the cell's top edge, counted down from the inner height: i = 4 is column 1
    // of row 1, at height - 155.
    cell.node().setPosition(VornDFPosX(columnX(i % kColumns)),
                            height - kRowHeight * (i / kColumns));
    // The menu counts from 1, i from 0.
    cell.initData({menu[i + 1]});
  }
}
