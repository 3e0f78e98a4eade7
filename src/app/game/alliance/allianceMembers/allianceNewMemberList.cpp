/*
 * Shows an alliance as a leader's card and one flat list, in which heads of ranks alternate with
 * the rows of the opened groups. build() is the centre: it reads the members, updates the card,
 * and replaces the contents of entries_, from which the layout creates and fills its cells. Which
 * groups are open is kept in expandState_, which entries() reads, so opening a group means
 * changing the flag and building again. initData() must set aid_ first, since the requests, the
 * card and the cells depend on it.
 */
#include "app/game/alliance/allianceMembers/allianceNewMemberList.h"

#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/game/alliance/allianceMembers/allianceNewMemberListSingle.h"
#include "app/game/alliance/allianceMembers/allianceNewOfficeSingle.h"
#include "app/game/alliance/allianceMembers/memberLists.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/keepAsking.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/scene/action.h"

VIEW_CLASS(allianceNewMemberList);
VIEW_SAMPLE(allianceNewMemberList, [] { return Args{module<allianceMgr>().getOwnAid()}; });

namespace {

constexpr double kWidth = 640;
constexpr Size kHead{640, 85}, kRow{582, 132};
constexpr double kListMargin = 8;
// When a group opens or closes, the list moves this far for each row that appears or disappears.
constexpr double kShiftPerRow = 128;
constexpr double kLeaderY = 104, kLeaderYOverNotice = 119;
constexpr Point kFlagPlace{320, 90};
constexpr double kFlagScale = 0.6;
constexpr double kNoticeSpeed = 100;  // points a second

// The type of an entry also serves as the kind of its cell, so createCell() has to make a
// different view for each.
enum EntryType { menuType = 1, memberType, noOfficerType };

struct Entry : Record {
  RECORD(Entry)
  FIELD(int, key)         // the group's rank
  FIELD(int, mType)       // EntryType
  FIELD(Value, dataCell)  // the members or posts of a group's head, or the member of a row
  FIELD(Value, officerType)
};

Table entryOf(int rank, EntryType type, const Value& dataCell, const Value& officerType = {}) {
  return {
      {"key", rank}, {"mType", int(type)}, {"dataCell", dataCell}, {"officerType", officerType}};
}

// Returns the player first, then the members who are online, then the others, beginning with those
// who were online most recently.
std::vector<Member> sortedMembers(const Table& members) {
  long long self = module<lordInfoCtrl>().getBaseInfo().uid();
  std::vector<Member> sorted;
  for (const Value& member : members.values()) sorted.push_back(member);
  std::ranges::stable_sort(sorted, {}, [self](const Member& member) {
    // false sorts before true, so the player's own entry comes first; the others follow by
    // ascending online(). The stable sort leaves ties in their given order.
    return std::pair(member.minfo().uid() != self, member.uinfo().online());
  });
  return sorted;
}

// Adds an entry for each post, beginning with the posts that somebody holds.
void addPosts(Table entries, const List<OfficerPost>& posts) {
  std::vector<OfficerPost> sorted;
  for (const OfficerPost& post : posts) sorted.push_back(post);
  std::ranges::sort(sorted, {}, [](const OfficerPost& post) {
    // The negated uid puts vacant posts, whose uid is 0, at the end: holders 0, 7 and 9 come out
    // as 9, 7, 0. Posts with equal uids follow by type.
    return std::pair(-post.officialuid(), post.type());
  });
  for (const OfficerPost& post : sorted) {
    std::optional<Member> holder = module<memberMgr>().getMember(post.officialuid());
    // A post whose holder isn't among the known members gets a vacancy row, as does a post of type
    // 0.
    bool isHeld = holder && post.type();
    entries.push(isHeld ? entryOf(gAllianceRank::R5, memberType, *holder, post.type())
                        : entryOf(gAllianceRank::R5, noOfficerType, {}, post.type()));
  }
}

}  // namespace

Table allianceNewMemberList::getParam() {
  // One table for all callers: the fields that initData() stores here are what other code reads
  // through getParam().
  static const Table tableParam{{"inviteMoveCityPos", Table()}};
  return tableParam;
}

void allianceNewMemberList::ctor(const Args&) {
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_title")
      ->setTitle(i18n("common_text_180"));
  leader_ = extendedChild<allianceNewMemberSingle>(*this, "CCS_allianceNewMemberSingle_Item");
  leader_->hideBg();
  leader_->ownFlagOffset();
  // At first the officers and the player's own rank are open.
  expandState_[gAllianceRank::R5] = true;
  expandState_[allianceDesRead::getOwnRank()] = true;

  auto bind = [this](const char* button, const char* screen) {
    bindClick(bottom_->at(button), [screen] { openPanel(screen); });
  };
  bind("Button_invite", "allianceInviteView");
  bind("Button_rankInfo", "allianceMemberRankInfoView");
  bind("Button_help", "alliancerOfficerExplainView");
  for (const char* button : {"Button_invite", "Button_rankInfo"})
    VornDAutoSizeButtonTextScale(&bottom_->at(button), 0.9, 0.9);
  // The positions from the layout are remembered before anything moves these nodes; each lap of
  // the notice starts again from noticeX_.
  rankInfoX_ = bottom_->at("Button_rankInfo").x();
  noticeX_ = notice_->x();
}

void allianceNewMemberList::initData(const Args& args) {
  for (const Table::Entry& field : args[1].table()) getParam().set(field.key, field.value);
  // Everything below uses this id, so it is settled before the first drawing and the first
  // request.
  aid_ = args[0].isNothing() ? Value(module<allianceMgr>().getOwnAid()) : args[0];
  showBar();
  showNotice();
  memberLists::showBottomButtons(*bottom_, rankInfoX_);
  keepAsking(*this, [this] { return module<allianceQuery>().reqMemberList(aid_); });
  // Draws what is known already, without waiting for the answer to the request.
  build();
}

void allianceNewMemberList::onMemberUpdate(const Table& message) {
  refresh(message);
  memberLists::showBottomButtons(*bottom_, rankInfoX_);
}

// The table outlives the panel, so the place is cleared, or the next opening would still invite
// members to it.
void allianceNewMemberList::onExitPanel() { getParam().set("inviteMoveCityPos", Table()); }

void allianceNewMemberList::refresh(const Table& message) {
  showNotice();
  build();
  // Asked after drawing, and only for the player's own alliance when the message calls for a
  // reload.
  if (isOwn() && message["reload"].isTrue()) module<allianceQuery>().reqMemberList(aid_);
}

// ---- above the list

void allianceNewMemberList::showNotice() {
  std::string notice = isOwn() ? memberLists::notice() : "";
  notice_->setVisible(!notice.empty());
  // A notice lifts the leader's card by 15 to make room.
  leaderFrame_->setY(notice.empty() ? kLeaderY : kLeaderYOverNotice);
  // Refreshes come often; with an unchanged text the running scroll goes on instead of jumping
  // back to its start.
  if (notice == notice_->text()) return;
  notice_->setText(notice);
  // Ends the old scroll, whose distance was computed for the former text, before another one
  // starts.
  notice_->stopActions();
  if (!notice.empty()) runHorse();
}

// Scrolls the notice through the screen again and again.
void allianceNewMemberList::runHorse() {
  // The text must cross the screen and its own width: at 360 wide it moves 1000 points, which
  // takes 10 seconds. In a mirrored layout it runs to the right.
  double way = notice_->width() + kWidth;
  notice_->run(
      repeatForever(sequence({place({noticeX_, notice_->y()}),
                              moveBy(way / kNoticeSpeed, {VornDFIsRA() ? way : -way, 0})})));
}

void allianceNewMemberList::showLeader(const Table& groups) {
  // Removed at each build, so that flags don't pile up and none remains once the leader is known.
  if (flag_) flag_->removeFromParent();
  Value leader = groups["6"][1];
  leaderFrame_->setVisible(leader.isTable());
  if (leader.isTable()) return leader_->initData({gAllianceRank::R6, leader, aid_});
  // An alliance that isn't known yet gets the flag of an empty Alliance record.
  AllianceProperty listed = module<allianceMgr>().getAlliance(aid_).value_or(Alliance()).property();
  Ref<Node> flag = allianceDesRead::createFlagNode({listed.flag(), listed.allianceColour()});
  flag->setPosition(kFlagPlace);
  flag->setScale(kFlagScale);
  top_->addChild(flag);
  flag_ = flag;
}

// ---- the list

int allianceNewMemberList::build() {
  Table groups = module<allianceMgr>().getMemberList(aid_);
  showLeader(groups);
  // Read before the replacement, so that the result is positive when rows vanish and negative when
  // they appear.
  int before = entries_->size();
  entries_->replace(entries(groups));
  // Created once, after the first entries are in place; later builds only change the contents of
  // entries_, which the layout shares.
  if (!layout_) createList();
  return before - entries_->size();
}

Table allianceNewMemberList::entries(const Table& groups) const {
  Table all;
  // R6 is left out because the leader has the card. A rank without a table of members gets no head
  // either.
  for (int rank = gAllianceRank::R5; rank >= gAllianceRank::R0; --rank) {
    Value members = groups[std::to_string(rank)];
    if (!members.isTable()) continue;
    if (rank == gAllianceRank::R5) {
      // The officers' group lists posts instead of members, so vacant ones appear too, and its
      // head receives the posts as its data.
      List<OfficerPost> posts = memberLists::officerPosts(aid_);
      all.push(entryOf(rank, menuType, posts));
      if (expandState_[rank]) addPosts(all, posts);
      continue;
    }
    all.push(entryOf(rank, menuType, members));
    if (!expandState_[rank]) continue;
    // A closed group never gets this far, so its members aren't sorted.
    for (const Member& member : sortedMembers(members.table()))
      all.push(entryOf(rank, memberType, member));
  }
  return all;
}

void allianceNewMemberList::createList() {
  layout_ = VornDCreateLayout(
      list_->inner(),
      {.eTable = entries_,
       .scroll = list_.get(),
       .createCell = [this](const CellInfo& info) { return createCell(info.getData()); },
       .refreshCell = [this](const CellInfo& info) { fillCell(*info.cell, info.getData()); },
       .getCellSize =
           [](const Value& data) { return Entry(data).mType() == menuType ? kHead : kRow; },
       .getCellKind = [](const Value& data) { return Entry(data).mType(); },
       .padding = {.top = kListMargin},
       .alignH = gAlignH::center,
       .mutableCell = true});
}

// Creates an empty view by type; fillCell() supplies the contents. The head's callback receives
// the rank as an argument, so it isn't tied to the entry for which the cell was created.
Ref<Node> allianceNewMemberList::createCell(const Value& entry) {
  int type = Entry(entry).mType();
  if (type == memberType) return createView<allianceNewMemberSingle>().node();
  if (type == noOfficerType) return createView<allianceNewOfficeSingle>().node();
  auto head = createView<allianceNewMemberListSingle>();
  head->setClickCallBack(own([this](int rank, bool isExpanded) { expand(rank, isExpanded); }));
  return head.node();
}

void allianceNewMemberList::fillCell(Node& cell, const Value& data) const {
  Entry entry = data;
  int rank = entry.key();
  // The view inside the cell decides how the entry is read: a member's row, a vacancy, or else a
  // head.
  if (auto* row = cell.view<allianceNewMemberSingle>())
    return row->initData({rank, entry.dataCell(), aid_, entry.officerType()});
  if (auto* vacancy = cell.view<allianceNewOfficeSingle>())
    return vacancy->initData({entry.officerType(), aid_});
  auto* head = &cell.as<allianceNewMemberListSingle>();
  // The officers' head needs its own method because its data are posts, not members.
  if (rank == gAllianceRank::R5)
    return head->initOfficerData(rank, entry.dataCell().table(), aid_, expandState_[rank]);
  head->initData({rank, entry.dataCell(), aid_, expandState_[rank]});
}

void allianceNewMemberList::expand(int rank, bool isExpanded) {
  expandState_[rank] = isExpanded;
  // Taken before build() changes the list. Closing a group of five rows gives 5 and moves the list
  // by 640; opening it again gives -5 and moves it back.
  double y = list_->innerPosition().y;
  int changeNum = build();
  y += changeNum * kShiftPerRow;
  // The scroll view keeps the list within its bounds; a list that fits is aligned to the top.
  list_->setInnerPosition({0, y});
}
