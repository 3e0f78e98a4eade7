/*
 * Lists the members who can be given one post, in two groups whose heads open and close them.
 * initData has the candidates collected into groups_, and build flattens the open groups into
 * entries_, from which the layout makes its cells. A search puts its matches in groups_ in place
 * of the full groups, and emptying the field collects those again. The panel closes when the
 * appointment message names its own post.
 */
#include "app/game/alliance/allianceMembers/allianceOfficerAppoint.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/game/alliance/allianceMembers/alliacneOfficerAppointSingle.h"
#include "app/game/alliance/allianceMembers/memberLists.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/KWKingdomCtrl.h"
#include "engine/widgets/button.h"

VIEW_CLASS(allianceOfficerAppoint);
VIEW_SAMPLE(allianceOfficerAppoint, [] {
  // Makes the player the leader and clears the post's holder, so that the sample has a vacant post
  // to show.
  module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(),
                                 module<realmWorld>().own());
  OfficerPost(module<memberMgr>().getOfficer()[gAllianceOfficerType::PLANNER]).officialuid(0);
  return Args{gAllianceOfficerType::PLANNER, module<allianceMgr>().getOwnAid()};
});

namespace {

constexpr Size kHead{640, 85}, kRow{582, 132};
constexpr double kAboveList = 170, kAboveListWithNotice = 270;
constexpr int kProxyHours = 7;

}  // namespace

void allianceOfficerAppoint::ctor(const Args&) {
  isHaveTextField = true;
  showTitle(*this, i18n("common_text_4350"));
  setChildText(node(), "Text_notice", i18n("common_text_3208", {{"h", kProxyHours}}));
  notice_->setVisible(false);
  searched_->setAlign(Align(VornDFLabelR()));
  searched_->onEdit([this](EditEvent event) {
    // Emptying the field ends a search. While none is in effect, showAllMember returns at once and
    // the list isn't built again.
    if (event == EditEvent::Changed && searched_->text().empty()) showAllMember();
  });
  Button& search = node().at<Button>("btnSearch");
  search.setTitle(i18n("common_text_166"));
  bindClick(search, [this] { this->search(); });
}

void allianceOfficerAppoint::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_OFFICER_APPOINT", [this](const Table& m) {
    // clientData names the post that the message is about; for another post the panel stays open.
    if (m["clientData"].integer() == type) colse();
  });
}

void allianceOfficerAppoint::initData(const Args& args) {
  type = args[0].integer();
  aid = args[1];
  collect();
  build();
}

// ---- candidates for the post

// Collects the candidates: everybody except the leader and those who hold a post. Applicants for
// other posts are included.
void allianceOfficerAppoint::collect() {
  const memberMgr& members = module<memberMgr>();
  Table applied, others;
  const OfficerPost post = members.getOfficer()[type];
  // An applicant for whom getMember finds no record is left out.
  for (const Value& uid : post.applylist().values())
    if (auto member = members.getMember(uid)) applied.push(*member);
  if (auto alliance = module<allianceMgr>().getAlliance(aid))
    for (const Value& uid : alliance->memberlist().values()) {
      // An applicant for this post is already in the other group and would otherwise be listed
      // twice.
      if (placeOfId(post.applylist(), uid) || uid.num() == ownUid() || members.istOfficer(uid))
        continue;
      if (auto member = members.getMember(uid)) others.push(*member);
    }
  // Each group gets a new Candidates, whose isExpanded starts as true, so collecting also opens a
  // group that the player had closed.
  groups_[Members] = {others};
  groups_[Applicants] = {applied};
  isSearching_ = false;
}

void allianceOfficerAppoint::showAllMember() {
  if (!isSearching_) return;
  collect();
  build();
}

void allianceOfficerAppoint::search() {
  // Brings back the full groups first; otherwise a second search would look only through the
  // matches of the first.
  showAllMember();
  const std::string wanted = searched_->text();
  if (wanted.empty()) return;
  // Group begins at 1, so element 0 stays empty and three elements are needed for two groups.
  std::array<Candidates, 3> found;
  for (int group : {Members, Applicants})
    for (const Value& member : groups_[group].members.values())
      if (memberLists::isNamed(member, wanted)) found[group].members.push(member);
  // Without a match the player gets a tip and the full list again, and isSearching_ stays false.
  if (found[Members].members.isEmpty() && found[Applicants].members.isEmpty()) {
    VornDShowMsgTip(i18n("common_text_963"));
    searched_->setText("");
    collect();
    return build();
  }
  groups_ = found;
  isSearching_ = true;
  build();
}

// ---- the list

void allianceOfficerAppoint::build() {
  updateScrollSize();
  Table entries;
  // Applicants come first in the list, although their enum value is the higher one.
  for (int group : {Applicants, Members}) {
    const Candidates& candidates = groups_[group];
    // A search drops the head of a group without matches. Outside a search an empty group keeps
    // its head.
    if (isSearching_ && candidates.members.isEmpty()) continue;
    entries.push(Table{{"group", group}, {"isExpanded", candidates.isExpanded}});
    if (!candidates.isExpanded) continue;
    for (const Value& member : candidates.members.values()) entries.push(Table{{"member", member}});
  }
  entries_->replace(entries);
  // The layout is made once and stays bound to entries_, so later calls only replace that table's
  // contents.
  if (layout_) return;
  layout_ = VornDCreateLayout(
      list_->inner(),
      {.eTable = entries_,
       .scroll = list_.get(),
       .createCell = [this](const CellInfo& info) { return createCell(info.getData()); },
       .refreshCell = [this](const CellInfo& info) { fillCell(*info.cell, info.getData()); },
       .getCellSize = [](const Value& entry) { return entry["group"].isNothing() ? kRow : kHead; },
       .getCellKind = [](const Value& entry) { return int(entry["group"].isNothing()); },
       .alignH = gAlignH::center,
       .mutableCell = true});
}

// Makes room above the list for a notice to a proxy king, who holds the throne only until they name
// a king.
void allianceOfficerAppoint::updateScrollSize() {
  const bool isProxy = memberLists::isOwn(aid) && module<KWKingdomCtrl>().isProxyKing();
  // The notice's visibility records which arrangement is in effect. Without this test, each build
  // would move the list again.
  if (isProxy == notice_->isVisible()) return;
  notice_->setVisible(isProxy);
  const double change = kAboveListWithNotice - kAboveList;
  // The difference is 270 - 170 = 100: with the notice, the list's y and height both fall by 100,
  // and without it both get the 100 back.
  list_->setY(list_->y() + (isProxy ? -change : change));
  list_->setSize(list_->width(), list_->height() + (isProxy ? -change : change));
}

Ref<Node> allianceOfficerAppoint::createCell(const Value& entry) {
  if (entry["group"].isNothing()) return createView("allianceAppointSingle").node();
  auto head = createView<alliacneOfficerAppointSingle>();
  // The new state is stored before the rebuild, which then adds or leaves out the group's member
  // entries.
  head->setClickCallBack(own([this](int group, bool isExpanded) {
    groups_[group].isExpanded = isExpanded;
    build();
  }));
  return head.node();
}

void allianceOfficerAppoint::fillCell(Node& cell, const Value& entry) const {
  // The cell's view tells a head from a member's row. It fits the entry because getCellKind gives
  // heads 0 and members 1.
  if (auto* head = cell.view<alliacneOfficerAppointSingle>())
    return head->initData({entry["group"], entry["isExpanded"]});
  cell.as<basePanel>().initData(Args{{}, entry["member"], aid, type});
}
