/*
 * Shows an alliance's members by rank and lets the player search them by name. initData asks for
 * the members; each update then reads them into groups_, fills the leader's card and one row for
 * each rank, and finally places the rows and their cards. A search puts its matches into groups_
 * and runs the same steps, while beforeSearch_ keeps the groups' earlier open state for the way
 * back. That open state lives in a player module rather than in the panel, so it outlasts the
 * screen.
 */
#include "app/game/alliance/allianceMembers/allianceMemberList.h"

#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/ascii.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/game/alliance/allianceMembers/memberLists.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/keepAsking.h"

VIEW_CLASS(allianceMemberList);
VIEW_SAMPLE(allianceMemberList, [] { return Args{}; });

namespace {

constexpr double kTopWithNotice = 330, kNoticeHeight = 70;
constexpr int kRowZ = 100;  // above all cards
// The distance of the outer buttons from the middle of the bar: with three buttons, and with two.
constexpr double kThreeApart = 208, kTwoApart = 140;

// What the game remembers of this screen after the screen has closed.
struct Kept : PlayerModule {
  // Indexed by rank, so R5 and R6 start open. expandOwnGroupOnce replaces these values the first
  // time the player's own alliance is shown.
  allianceMemberList::Expansion expanded{false, false, false, false, false, true, true};
  bool hasShownOwn = false;
  Table param{{"inviteMoveCityPos", Table()}};
};

// The first time, opens only the officers' group and the player's own.
void expandOwnGroupOnce() {
  Kept& kept = module<Kept>();
  // The exchange sets the flag and returns its old value, so only the first call goes on. Later
  // calls leave the groups as the player last set them.
  if (std::exchange(kept.hasShownOwn, true)) return;
  kept.expanded = {};
  kept.expanded[gAllianceRank::R5] = true;
  memberMgr& members = module<memberMgr>();
  // An officer is already covered by the R5 group opened above; another member needs the group of
  // their own rank.
  if (!members.istOfficer(members.getOwnMember().minfo().uid()))
    kept.expanded.at(allianceDesRead::getOwnRank()) = true;
}

void invite() {
  if (memberLists::mayInvite()) {
    openPanel("allianceInviteView");
  } else {
    VornDShowMsgBox(i18n("common_text_203"), i18n("common_text_204"));
  }
}

void showRankInfo() {
  if (!allianceDesRead::isPlayerMigrated()) openPanel("allianceMemberRankInfoView");
}

void explainOfficers() { openPanel("alliancerOfficerExplainView"); }

}  // namespace

Table allianceMemberList::getParam() { return module<Kept>().param; }

void allianceMemberList::ctor(const Args&) {
  isHaveTextField = true;
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_title")
      ->setTitle(i18n("common_text_180"));
  // The cards must exist before the first data arrives, because showGroup passes them to each row.
  cards_ = make<memberCards>(*list_);
  searched_->setAlign(Align(VornDFLabelR()));
  searched_->onEdit([this](EditEvent event) {
    // Only emptying the field takes effect at once; any other edit waits for the search button.
    if (event == EditEvent::Changed && searched_->text().empty()) showAllMember();
  });
  bindClick(node().at("Button_search"), [this] { btnSearchClickCallBack(); });
  bindClick(node().at("Button_help"), explainOfficers);
  initUI();
}

void allianceMemberList::initData(const Args& args) {
  Table param = args[1].table();
  // Only the fields that were passed in are overwritten; the others keep their stored values.
  for (const Table::Entry& field : param) getParam().set(field.key, field.value);
  aid_ = args[0].isNothing() ? Value(module<allianceMgr>().getOwnAid()) : args[0];
  showBar();
  updateScrollSize();
  updateBottomBtn();
  askForMembers();
}

void allianceMemberList::onMemberUpdate(const Table& message) {
  // Clearing the flag makes updateData ask for the applicants again after each member update. A
  // search, or the return from one, leaves it set and so sends no such request.
  loadNew_ = false;
  refresh(message);
  updateBottomBtn();
}

void allianceMemberList::onExitPanel() {
  // The parameters outlive the panel, so the place is cleared here; otherwise the next opening
  // would still offer it.
  getParam().set("inviteMoveCityPos", Table());
  // Closing during a search puts back the groups that were open before it, so those opened for
  // matches aren't remembered.
  if (beforeSearch_) module<Kept>().expanded = *beforeSearch_;
}

// ---- the members

void allianceMemberList::askForMembers() {
  keepAsking(*this, [this] { return module<allianceQuery>().reqMemberList(aid_); });
  VornDShowLoading(this);
}

void allianceMemberList::refresh(const Table& message) {
  groups_ = module<allianceMgr>().getMemberList(aid_);
  isFiltered_ = false;
  updateData();
  // The members at hand are shown first; a message that carries `reload` then has the player's own
  // list requested once more.
  if (isOwn() && message["reload"].isTrue()) askForMembers();
}

void allianceMemberList::updateData() {
  updateScrollSize();
  initScroll();
  VornDCloseLoading(this);
  // Applicants are requested only for the player's own alliance, and once until onMemberUpdate
  // clears the flag.
  if (!isOwn() || std::exchange(loadNew_, true)) return;
  keepAsking(*this, [this] { return module<allianceQuery>().reqApplyList(aid_); });
  VornDShowLoading(this);
}

// Makes the list shorter so that the notice fits above it. The list stays short even if the notice
// is removed.
void allianceMemberList::updateScrollSize() {
  std::string notice = isOwn() ? memberLists::notice() : "";
  notice_->setVisible(!notice.empty());
  if (notice.empty()) return;
  VornDAutoFitLabel(*notice_)->setAutoFitString(notice);
  // This method runs with every update. The height set below marks the room as already made;
  // without this check the list would lose another 70 each time.
  if (top_->height() == kTopWithNotice) return;
  top_->setSize(top_->width(), kTopWithNotice);
  list_->setSize(list_->width(), list_->height() - kNoticeHeight);
  list_->setY(list_->y() - kNoticeHeight);
}

// ---- the groups

void allianceMemberList::initScroll() {
  // Must come before showGroup, which reads the open state.
  if (isOwn()) expandOwnGroupOnce();
  auto group = [this](int rank) { return groups_[std::to_string(rank)]; };
  // Search results hold only ranks with a match, so if the leader doesn't match, there is no table
  // here and the top of the screen stays as it was.
  if (group(gAllianceRank::R6).isTable()) showLeader(group(gAllianceRank::R6).table());
  for (int rank = gAllianceRank::R5; rank >= gAllianceRank::R0; --rank)
    showGroup(rank, group(rank));
  updateScrollView();
}

// Shows the leader's card, or the alliance's flag if the list has no leader.
void allianceMemberList::showLeader(const Table& leaders) {
  leaderPlace_->setVisible(!leaders.isEmpty());
  flag_->setVisible(leaders.isEmpty());
  // Old flags are removed on each call, so they neither pile up nor stay when a leader is shown.
  flag_->removeAllChildren();
  if (leaders.isEmpty()) {
    AllianceProperty listed =
        module<allianceMgr>().getAlliance(aid_).value_or(Alliance()).property();
    return flag_->addChild(
        allianceDesRead::createFlagNode({listed.flag(), listed.allianceColour()}));
  }
  // The card is created once, when a leader first appears, and afterwards only refilled.
  if (!leader_) {
    leader_ = VornDCreatePanel("allianceMemberSingle");
    leader_.node()->setPosition(0, 0);
    leaderPlace_->addChild(leader_.node());
  }
  leader_->initData({gAllianceRank::R6, leaders[1], aid_});
}

void allianceMemberList::showGroup(int rank, const Value& members) {
  Handle<groupRow>& row = rows_[rank];
  if (row) row.node()->setVisible(members.isTable());
  // A rank without a table gives up its cards as well as being hidden, since member cards aren't
  // children of the row. A row that was never created stays that way.
  if (!members.isTable()) return row ? row->removeMember() : void();

  bool isOfficers = rank == gAllianceRank::R5;
  if (!row) {
    row = VornDCreatePanel(isOfficers ? "alliacneOfficerListSingle" : "allianceMemberListSingle")
              .as<groupRow>();
    row->setClickCallBack([this](int rank, bool isExpanded) {
      // Opening or closing a group is remembered only for the player's own alliance, but the rows
      // are placed anew in either case because the height has changed.
      if (memberLists::isOwn(aid_)) module<Kept>().expanded[rank] = isExpanded;
      updateScrollView();
    });
    row.node()->setAnchor(0.5, 1);
    list_->addChild(row.node(), kRowZ);
  }
  // The officers' group normally lists the posts from officerPosts; during a search it shows just
  // the matching members.
  Value records = isOfficers && !isFiltered_ ? Value(memberLists::officerPosts(aid_)) : members;
  row->initData({rank, records, aid_, cards_, isFiltered_});
  row->setState(module<Kept>().expanded[rank]);
}

// Places the groups, the highest rank on top. What is at the top of the view stays there.
void allianceMemberList::updateScrollView() {
  std::vector<groupRow*> shown;
  double height = 0;
  // The array is indexed by rank, so walking it backwards puts the highest rank first. The leader
  // isn't in it.
  for (auto row = rows_.rbegin(); row != rows_.rend(); ++row) {
    if (!*row || !row->node()->isVisible()) continue;
    shown.push_back(row->get());
    height += shown.back()->getSingleH();
  }
  list_->setInnerSize({list_->width(), height});
  double top = list_->innerSize().height;
  for (groupRow* row : shown) {
    // A row is anchored at the middle of its top edge, so `top` is its upper border. In an area of
    // 360, rows 60 and 300 high go to 360 and 300.
    row->node().setPosition(list_->width() / 2, top);
    // The row has to be in position first, because a rank's row works out its cards' places from
    // where it stands. The cards are shown after all rows have reported.
    row->updateScrollSingle();
    top -= row->getSingleH();
  }
  cards_->show();
}

// ---- searching

void allianceMemberList::btnSearchClickCallBack() {
  // Ending the previous search first makes this one cover all members again, and makes `before`
  // hold the player's own choice of open groups instead of those opened by the last search.
  showAllMember();
  std::string wanted(ascii::trimmed(searched_->text()));
  if (wanted.empty()) return;

  Expansion& expanded = module<Kept>().expanded;
  // Copied before the loop, because `expanded` refers to the stored state and the loop opens each
  // group with a match.
  Expansion before = expanded;
  Table found;
  for (int rank = gAllianceRank::R6; rank >= gAllianceRank::R0; --rank) {
    Table matches;
    for (const Member& member : List<Member>(groups_[std::to_string(rank)].table()))
      if (memberLists::isNamed(member, wanted)) matches.push(member);
    if (matches.isEmpty()) continue;
    found.set(std::to_string(rank), matches);
    expanded[rank] = true;
  }
  // With no match no group was opened and beforeSearch_ is still empty, so there is nothing to
  // undo.
  if (found.isEmpty()) {
    VornDShowMsgTip(i18n("common_text_963"));
    return searched_->setText("");
  }
  beforeSearch_ = before;
  groups_ = found;
  isFiltered_ = true;
  updateData();
}

void allianceMemberList::showAllMember() {
  // beforeSearch_ has a value only after a successful search; without one the list isn't rebuilt.
  if (!beforeSearch_) return;
  // The open state is restored before refresh, which rebuilds the groups from it.
  module<Kept>().expanded = *beforeSearch_;
  beforeSearch_.reset();
  refresh({});
}

// ---- the bar at the bottom

void allianceMemberList::bindButtons(Node& inviteButton, Node& rankInfo) {
  bindClick(inviteButton, invite);
  bindClick(rankInfo, showRankInfo);
}

void allianceMemberList::initUI() {
  bindButtons(bottom_->at("Bottom_Button_invite"), bottom_->at("Bottom_Button_rankinfo"));
  Node* addition = &bottom_->at("Bottom_Button_addition");
  bindClick(*addition, explainOfficers);
}

void allianceMemberList::updateBottomBtn() {
  bool mayInvite = memberLists::mayInvite();
  double middle = node().width() / 2;
  auto place = [&](Key name, double x) { bottom_->at(name).setX(VornDFPosXForRight(middle + x)); };
  bottom_->at("Bottom_Button_invite").setVisible(mayInvite);
  // Without the invite button, the other two stand 140 to either side of the middle; with it, they
  // stand at the middle and 208 beyond. For a width of 640 that is 180 and 460, or 320 and 528,
  // before VornDFPosXForRight is applied.
  place("Bottom_Button_rankinfo", mayInvite ? 0 : -kTwoApart);
  place("Bottom_Button_addition", mayInvite ? kThreeApart : kTwoApart);
}
