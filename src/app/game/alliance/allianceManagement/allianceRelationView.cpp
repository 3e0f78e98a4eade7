/*
 * Lists relations and invitations in groups, of which at most one is open. The data come with
 * separate answers, and refresh() draws nothing until replies_ reaches 2. Then collect() sorts the
 * records into groups, and build() flattens them into entries: a head for each group, followed by
 * the records of the open one. A tap on a head changes expanded_ and calls only build(), as the
 * records are still valid, while messages about changed data go through refresh() and collect
 * again.
 */
#include "app/game/alliance/allianceManagement/allianceRelationView.h"

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/game/alliance/allianceManagement/allianceRelationListSingle.h"
#include "app/game/alliance/allianceManagement/allianceRelationSingle.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/keepAsking.h"
#include "app/state/others/realmWorld.h"

VIEW_CLASS(allianceRelationView);
VIEW_SAMPLE(allianceRelationView, [] {
  module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(),
                                 module<realmWorld>().own());
  return Args{};
});
VIEW_PHASE(allianceRelationView, plainMember, [] {
  module<memberMgr>().getOwnMember().minfo().rank(gAllianceRank::R2);
  return Args{};
});

namespace {

constexpr Size kHead{640, 85}, kRow{640, 180}, kNewRow{640, 169};
constexpr double kBarHeight = 70;

bool isOfficer() { return allianceDesRead::checkRank(gAllianceRank::R4); }

}  // namespace

void allianceRelationView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_3075"));
  bindClick(*ignoreAll_, [] {
    // The button is shown to officers only, but the rank is checked at the tap too, as it may have
    // changed since the list was built.
    if (allianceDesRead::checkRank(gAllianceRank::R4, true))
      module<allianceRelationCtrl>().reqRejectAllyAllianceInvite();
  });
  bindClick(node().at("Button_help"),
            [] { openPanel("allianceRelationApplyView", {Value()}); });  // what the colours mean
  // The list's starting height belongs to a hidden bar. updateIgnoreAll() relies on this when it
  // first takes the bar's height off.
  bar_->setVisible(false);
  VornDShowLoading(&node());
  allianceRelationCtrl& relations = module<allianceRelationCtrl>();
  keepAsking(*this, [&relations] { return relations.reqGetRelations(); });
  if (isOfficer()) {
    keepAsking(*this, [&relations] { return relations.reqGetRelationInvites(); });
  } else {
    replies_ = 1;  // the list waits for two answers, but only officers request invitations
  }
}

void allianceRelationView::onMessageListener() {
  const auto listed = [this](const Table&) {
    ++replies_;
    refresh();
  };
  const auto changed = [this](const Table&) { refresh(); };
  VornDAddMessage(this, "MESSAGE_ALLIANCE_RELATION_GET_SUCCESS", listed);
  VornDAddMessage(this, "MESSAGE_ALLIANCE_RELATION_INVITES_GET_SUCCESS", listed);
  VornDAddMessage(this, "MESSAGE_ALLIANCE_RELATION_DATA_CHANGE", changed);
  VornDAddMessage(this, "MESSAGE_ALLIACNE_MEMBER_UPDATE", changed);
  VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_BACK",
                  [this](const Table& reply) { showAlliance(reply); });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_ALLICNEINFO_CLOSE",
                  [this](const Table&) { VornDCloseLoading(&node()); });
}

void allianceRelationView::showAlliance(const Table& reply) {
  VornDCloseLoading(&node());
  // Replies to requests from other screens arrive by the same message. They take the loading sign
  // down too, but open nothing here.
  if (reply["clientData"]["from"].text() == "allianceRelationView")
    openPanel("allianceInfoView", {reply["alliance"]});
}

// ---- the list

void allianceRelationView::refresh() {
  // A change message may come before both answers. It can be skipped, because collect() reads the
  // relations afresh once the list is ready.
  if (replies_ < 2) return;
  collect();
  VornDCloseLoading(&node());
  build();
}

void allianceRelationView::collect() {
  // Started anew each time, so that records aren't doubled when data change. The lists count from
  // 1, which lets a relation's type serve as the index.
  records_ = Table::list({Table(), Table(), Table(), Table()});
  const AllianceRelations relations = module<allianceRelationCtrl>().getAR();
  for (const Table::Entry& relation : relations.data().relationMap())
    records_[relation.value["type"].integer()].table().push(relation.value);
  for (const char* direction : {"recv", "send"}) {
    // Each direction is sorted by itself, larger t first, so received invitations come before sent
    // ones: received 5 and 9 with sent 7 are listed as 9, 5, 7.
    const Table invitations = serviceFunctions::mapConvertArrayAndSort(
        relations.invites(direction),
        [](const Value& a, const Value& b) { return a["t"].num() > b["t"].num(); });
    for (const Value& invitation : invitations.values()) {
      // The row chooses between accepting and withdrawing by this value, so it must be set before
      // the record goes into the list.
      invitation.table().set("inviteType", direction);
      invitation.table().set("type", kInvitations);
      records_[kInvitations].table().push(invitation);
    }
  }
}

void allianceRelationView::build() {
  updateIgnoreAll();
  Table entries;
  // Only officers get the last group, the invitations. An empty group still gets its head: with
  // three records in the open group, an officer's list has 4 + 3 = 7 entries.
  for (int key = 1; key <= (isOfficer() ? kInvitations : kInvitations - 1); ++key) {
    const Table group = records_[key].table();
    entries.push(Table{{"group", key}, {"count", group.size()}, {"isExpanded", key == expanded_}});
    if (key != expanded_) continue;
    for (const Value& record : group.values()) entries.push(Table{{"record", record}});
  }
  entries_->replace(entries);
  // The layout is created once, with entries_ as its table. Later calls only replace the contents
  // of that table.
  if (layout_) return;
  layout_ = VornDCreateLayout(
      list_->inner(),
      {.eTable = entries_,
       .scroll = list_.get(),
       .createCell = [this](const CellInfo& info) { return createCell(info.getData()); },
       .refreshCell =
           [](const CellInfo& info) {
             const Value entry = info.getData();
             // Heads and rows share this callback, and the type of the cell's view tells them
             // apart.
             if (auto* head = info.cell->view<allianceRelationListSingle>())
               return head->initData({entry["group"], entry["count"], entry["isExpanded"]});
             info.cell->as<allianceRelationSingle>().initData({entry["record"]});
           },
       .getCellSize =
           [](const Value& entry) {
             return !entry["group"].isNothing() ? kHead : gzym() ? kNewRow : kRow;
           },
       .getCellKind = [](const Value& entry) { return int(entry["group"].isNothing()); },
       .mutableCell = true});
}

Ref<Node> allianceRelationView::createCell(const Value& entry) {
  if (entry["group"].isNothing()) return createView<allianceRelationSingle>().node();
  auto head = createView<allianceRelationListSingle>();
  head->setClickCallBack(own([this](int groupKey, bool isExpanded) {
    // One key holds the open group, so opening a group closes the one before. 0 is no group's key
    // and leaves all closed.
    expanded_ = isExpanded ? groupKey : 0;
    build();
    // Must follow build(), since showHead() measures the list as it is now.
    if (isExpanded) showHead(groupKey);
  }));
  return head.node();
}

// Scrolls to the head of the group if it has left the view because an open group above it was
// closed. Closed groups are one entry each.
void allianceRelationView::showHead(int groupKey) {
  // Heights count from the bottom. With an inner height of 1000, the third head's top is at 1000 -
  // 2 * 85 = 830; an inner position of -200 puts it at 630, which is out of sight in a view 600
  // high.
  const double top = list_->innerSize().height - kHead.height * (groupKey - 1);
  if (top + list_->innerPosition().y > list_->height()) layout_->scrollToIndex(groupKey);
}

// Shows the button that declines all invitations, while the invitations are open.
void allianceRelationView::updateIgnoreAll() {
  const bool isShown = isOfficer() && expanded_ == kInvitations;
  // The list is resized only when the bar appears or goes. Otherwise each build() would change its
  // height by another 70.
  if (isShown != bar_->isVisible()) {
    bar_->setVisible(isShown);
    list_->setSize(list_->width(), list_->height() + (isShown ? -kBarHeight : kBarHeight));
  }
  ignoreAll_->setEnabled(!records_[kInvitations].table().isEmpty());
  if (gzym()) VornDSetButtonGrayTextColor(*ignoreAll_, {255, 255, 255}, {200, 200, 200});
}
