/*
 * Builds a table with a row for each permission and a cell for each rank from R1 to R6, and lets a
 * player of rank R6 change it. build() creates the rows once and collects their cells in cells_;
 * the later methods only repaint those cells. A tap writes its change to tableChangeData, which
 * showTable() lays over the values from permissionCtrl and save() sends as one request. The tag of
 * the change button is the only record of whether the view is in editing mode.
 */
#include "app/game/alliance/allianceMembers/allianceMemberRankInfoView.h"

#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/others/realmWorld.h"

VIEW_CLASS(allianceMemberRankInfoView);
// Makes the player the leader, so that the change button is visible.
VIEW_SAMPLE(allianceMemberRankInfoView, [] {
  module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(),
                                 module<realmWorld>().own());
  return Args{};
});
VIEW_PHASE(allianceMemberRankInfoView, plainMember, [] {
  module<memberMgr>().getOwnMember().minfo().rank(gAllianceRank::R2);
  return Args{};
});

namespace {

constexpr double kWidth = 640;
constexpr double kRowMargin = 14, kHeadHeight = 80;
constexpr double kBelowRows = 50, kButtonRoom = 100;
// Added to the height of the description to get the y of the description and of the button.
constexpr double kDescriptionAt = 30, kButtonAt = 80;
constexpr double kNewLabelWidth = 230, kLabelWidth = 190;
constexpr Color kFixed{75, 75, 75}, kBright{255, 255, 255};

}  // namespace

void allianceMemberRankInfoView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_206"));
  change_->setTag(Viewing);
  // Must precede build(), which leaves room for the button only if it is visible.
  change_->setVisible(allianceDesRead::getOwnRank() >= gAllianceRank::R6);
  bindClick(*change_, [this] { btnClickCallBack(); });
  build();
  // Must follow build(), since it walks the cells created there.
  showBlack(false);
}

void allianceMemberRankInfoView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_SETTINGS_SUCCESS", [this](const Table&) { showTable(); });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_MEMBER_UPDATE", [this](const Table&) {
    const bool isLeader = allianceDesRead::getOwnRank() >= gAllianceRank::R6;
    change_->setVisible(isLeader);
    // In editing mode a leader's table stays as it is. A player who has lost rank R6 drops out of
    // editing and loses the unsaved changes.
    if (!isEditing()) return showTable();
    if (isLeader) return;
    // Cleared before stopEditing(), whose showTable() would otherwise paint the dropped changes
    // again.
    tableChangeData = Table();
    stopEditing();
  });
}

// ---- the table; its rows are created from the bottom up

void allianceMemberRankInfoView::build() {
  Text& about = node().at<Text>("Text_des");
  about.setText(i18n("common_text_223"));
  const double desH = VornDGetAutoHeightLabel(about);
  about.setY(desH + kDescriptionAt);
  change_->setY(desH + kButtonAt);

  // y grows upwards from the description. With a description 40 high, the rows begin at 40 + 50 +
  // 100 = 190 with the button and at 90 without it.
  double y = desH + kBelowRows + (change_->isVisible() ? kButtonRoom : 0);
  const double bottom = y;
  for (const PermissionRow& row : module<permissionCtrl>().getShowList()) addRow(row, y);
  // Stretches the numbered lines over the height of all rows and stops at the first number that
  // has no node. With rows from 190 to 690, a line becomes 500 high and is placed at 440.
  for (int i = 1; Node* line = list_->inner().child("Image_line_" + std::to_string(i)); ++i) {
    line->setSize(line->width(), y - bottom);
    line->setY((bottom + y) / 2);
  }
  if (Node* line = list_->inner().child("Image_line_bottom")) line->setY(bottom);
  node().at("Panel_row").setVisible(false);
  node().at("Panel_heads").setY(y);
  list_->setInnerSize({kWidth, y + kHeadHeight});
  // Moves a table that doesn't fill a tall screen up to the top of the view.
  const double height = list_->innerSize().height;
  // The inner height can exceed the height that was asked for. If the rows end at 690, 770 is
  // asked for; with an actual height of 900 all parts move up by 130. When the heights agree, the
  // shift is 0.
  for (const Ref<Node>& part : list_->inner().children())
    part->setY(part->y() + height - y - kHeadHeight);
  // Set after the shift, so that the dimming layer covers the list from 0 to its full height.
  dim_->setY(0);
  dim_->setSize(kWidth, height);
  list_->jumpToTop();
}

// Clones the template row, places it at y and then raises y by the row's height, so the next call
// stacks its row on top.
void allianceMemberRankInfoView::addRow(const Value& record, double& y) {
  const PermissionRow row = record;
  const Ref<Node> line = node().at("Panel_row").clone();
  list_->inner().addChild(line, 1);
  Text& label = line->at<Text>("Text_permission");
  label.setText(allianceDesRead::getPermissionDes(row.key()));
  // A longer text wraps and makes its row higher: a label 40 high gives a row of 54, with the
  // label at 27.
  const double height =
      VornDGetAutoHeightLabel(label, gzym() ? kNewLabelWidth : kLabelWidth) + kRowMargin;
  label.setY(height / 2);
  line->setSize(kWidth, height);
  line->setY(y);
  line->at("Image_line").setY(height);
  for (int rank = gAllianceRank::R1; rank <= gAllianceRank::R6; ++rank) {
    const Value state = row.data().byId(rank);
    // "set" tells whether the leader may change the cell, "status" whether the rank has the
    // permission now.
    Cell cell{row.key(), rank, state["set"].isTrue(), state["status"].isTrue()};
    cell.check = &line->at("Image_check_" + std::to_string(rank));
    cell.ground = &line->at("Image_bg_" + std::to_string(rank));
    cell.check->setY(height / 2);
    cell.check->setVisible(cell.isOn);
    cell.ground->setY(height / 2);
    cell.ground->setSize(cell.ground->width(), height);
    // The tap keeps the index that the cell is about to get, not its address, because cells_ may
    // move its elements while it grows.
    if (cell.isEditable) bindCellTap(*cell.ground, [this, i = cells_.size()] { touchCell(i); });
    cells_.push_back(cell);
  }
  y += height;
}

// Shows the present permissions of the ranks, with the leader's unsaved changes.
void allianceMemberRankInfoView::showTable() {
  const permissionCtrl& rights = module<permissionCtrl>();
  for (Cell& cell : cells_) {
    const Value wanted = tableChangeData.byId(cell.permission).table().byId(cell.rank);
    const Value state = rights.getPermissionCfg(cell.permission).data().byId(cell.rank);
    // An unsaved change wins even if it is false; the stored status counts only where no change
    // was recorded.
    cell.isOn = (wanted.isNothing() ? state["status"] : wanted).isTrue();
    cell.check->setVisible(cell.isOn);
  }
}

// ---- changing permissions

void allianceMemberRankInfoView::btnClickCallBack() {
  if (isEditing()) return save();
  change_->setTag(Editing);
  change_->setTitle(i18n("common_text_195"));
  showBlack(true);
}

// The changes stay visible until the last request has been answered. If the leader goes on editing
// meanwhile, they are saved again with the new ones.
void allianceMemberRankInfoView::save() {
  // Leaves editing mode first but keeps tableChangeData, so the table shows the wanted state while
  // the request runs.
  stopEditing();
  saving_ = module<permissionCtrl>().reqModifyPermission(tableChangeData);
  saving_.then(own([this](const Answer& answer) {
    if (answer.isDone()) VornDShowMsgTip(i18n("common_text_2370"), {}, change_.get());
    // After a failed answer the changes are dropped too, and the table returns to the values of
    // permissionCtrl.
    if (isEditing() || saving_.isRunning()) return;
    tableChangeData = Table();
    showTable();
  }));
}

void allianceMemberRankInfoView::stopEditing() {
  change_->setTag(Viewing);
  change_->setTitle(i18n("common_text_244"));
  showBlack(false);
  showTable();
}

void allianceMemberRankInfoView::showBlack(bool isEditing) {
  dim_->setVisible(isEditing);
  for (const Cell& cell : cells_) {
    // The grounds carry the taps, so they appear only in editing mode and only on cells that may
    // be changed. The checks of fixed cells turn grey meanwhile.
    cell.ground->setVisible(isEditing && cell.isEditable);
    cell.check->setColor(isEditing && !cell.isEditable ? kFixed : kBright);
  }
}

// Gives a rank the permission or takes it away. The permission to see teams' pages also changes for
// other ranks, so that no rank has it if a higher rank doesn't.
void allianceMemberRankInfoView::touchCell(size_t index) {
  Cell& touched = cells_[index];
  const bool isOn = !touched.isOn;
  switchCell(touched, isOn);
  if (touched.permission != gAPermission::VIEW_LIMTEAMINFO) return;
  for (Cell& cell : cells_) {
    // Switching R3 on also switches on R4 to R6; switching R3 off also switches off R1 and R2.
    // Cells that can't be edited are left out.
    const bool isChained = isOn ? cell.rank > touched.rank : cell.rank < touched.rank;
    if (cell.permission == touched.permission && cell.isEditable && isChained)
      switchCell(cell, isOn);
  }
}

void allianceMemberRankInfoView::switchCell(Cell& cell, bool isOn) {
  // Keeps cells that the chain reaches but doesn't alter out of the request.
  if (cell.isOn == isOn) return;
  cell.isOn = isOn;
  cell.check->setVisible(isOn);
  changeDateInsert(cell);
}

void allianceMemberRankInfoView::changeDateInsert(const Cell& cell) {
  // The inner table must exist before the rank's value can be stored in it. A cell that is
  // switched back keeps its entry, now with its former value.
  if (!tableChangeData.byId(cell.permission).isTable())
    tableChangeData.set(cell.permission, Table());
  tableChangeData.byId(cell.permission).table().set(cell.rank, cell.isOn);
}

// ---- leaving

void allianceMemberRankInfoView::close(const Touch& touch) {
  if (touch.phase == TouchPhase::Ended) leave();
}

void allianceMemberRankInfoView::onCloseByReturnBtn() { leave(); }

void allianceMemberRankInfoView::leave() {
  // The question depends on the mode alone, so it also appears if nothing has been changed yet.
  if (!isEditing()) return closePanel();
  VornDShowMsgBox(i18n("common_text_2472"), i18n("common_text_204"), i18n("common_text_185"),
                  onYes(own([this] { closePanel(); })));
}
