// All duels of a match, lane by lane.
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/game/wars/allianceCompetition/allianceCompetitionBattleResultListSingle.h"
#include "app/game/wars/allianceCompetition/competitionParts.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "engine/widgets/button.h"

// One list serves all lanes. `initData` prepares the names and numbers of the whole match once,
// and `switchPage` exchanges the duels in the list. Rows read `bothAbbr_`, `members_` and `lane_`
// when they are refreshed, so these must be set before the list changes.
class allianceCompetitionBattleResultListView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& data) override;

 private:
  void refreshAlliance(const char* side, AllianceId aid);
  static Table wrapBranchMember(const List<LeagueDuel>& duels, bool isTrans);
  void switchPage(int lane);

  Table warReport_, bothAbbr_;
  Table members_;  // the members of each lane, on both sides
  // Kept when `initData` is called again, so a new report opens at the lane last chosen.
  int lane_ = gACWarBranchType::TOP;
  Ref<eventTable> duels_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_duels"};
};

VIEW_CLASS(allianceCompetitionBattleResultListView);
VIEW_SAMPLE(allianceCompetitionBattleResultListView,
            [] { return Args{askModule("leagueMatches", "own", {1})}; });

namespace {

constexpr const char* kTabs[] = {"Button_top", "Button_mid", "Button_bot"};
constexpr Color kChosen{42, 26, 0}, kOther{97, 66, 57};
constexpr Size kDuel{595, 86};

}  // namespace

void allianceCompetitionBattleResultListView::ctor(const Args&) {
  useController = true;
  showTitle(*this, i18n("showdown_tips_058"));
  for (int lane : competitionParts::kLanes) {
    // Lanes count from 1 and `kTabs` from 0, so lane 1 has the button at index 0.
    Button& tab = node().at<Button>(kTabs[lane - 1]);
    tab.setTag(lane);
    tab.setTitle(competitionParts::laneName(lane));
    bindClick(tab, [this, lane] {
      if (lane != lane_) switchPage(lane);
    });
  }
}

void allianceCompetitionBattleResultListView::initData(const Args& data) {
  warReport_ = data[0].table();
  // Decides which alliance stands left. `isTrans` tells that the attacker stands right, and the
  // members below must be sorted by the same answer.
  const auto [left, right, isTrans] =
      allianceCompetitionRead::transformBothAid(warReport_["atkAid"], warReport_["defAid"]);
  // Emptied first, so that a second report doesn't add to the first. A lane's members are later
  // found by the lane's number, so they must be pushed in the order of those numbers.
  members_ = {};
  for (int lane : competitionParts::kLanes)
    members_.push(wrapBranchMember(LeagueDuel::ofLane(warReport_, lane), isTrans));
  const Value infos = warReport_["allianceShowInfo"];
  // Despite their names, the keys stand for places: `atkAbbr` is the left alliance's and `defAbbr`
  // the right one's.
  bothAbbr_ = {{"atkAbbr", infos[left.text()]["abbr"]}, {"defAbbr", infos[right.text()]["abbr"]}};
  refreshAlliance("Node_blue", left);
  refreshAlliance("Node_red", right);
  // Comes last, because it fills rows from what was set above.
  switchPage(lane_);
}

void allianceCompetitionBattleResultListView::refreshAlliance(const char* side, AllianceId aid) {
  const Value info = warReport_["allianceShowInfo"][aid.text()];
  competitionParts::showFlag(node().at(side).at("Node_flag"), info);
  setChildText(node().at(side), "Text_name", competitionParts::nameBlock(info));
}

// Returns a lane's members on both sides, numbered in the order in which they first fought.
Table allianceCompetitionBattleResultListView::wrapBranchMember(const List<LeagueDuel>& duels,
                                                                bool isTrans) {
  Table left, right;
  // Adds a member once, with the next free number. If A fights X, then B fights X, then B fights
  // Y, the left side has A as 1 and B as 2, and the right side X as 1 and Y as 2.
  auto add = [](Table& members, const LeagueDuel::Side& side) {
    if (!members.byId(side.uid).isTable())
      members.setById(
          side.uid,
          Table{{"uid", side.uid}, {"nickName", side.name}, {"count", members.count() + 1}});
  };
  for (const LeagueDuel& duel : duels) {
    add(isTrans ? right : left, duel.side(true));
    add(isTrans ? left : right, duel.side(false));
  }
  // Here too `atk` means left and `def` right, so with swapped sides the attackers are under
  // `def`.
  return {{"atk", left}, {"def", right}};
}

void allianceCompetitionBattleResultListView::switchPage(int lane) {
  // Set before the duels change, because the rows look up their members by `lane_` when they are
  // refreshed.
  lane_ = lane;
  const Table duels = LeagueDuel::ofLane(warReport_, lane).table;
  node().at("Node_empty").setVisible(duels.isEmpty());
  // The layout is built on the first call only; after that new duels go into the same table, which
  // the layout keeps watching.
  if (duels_) {
    duels_->replace(duels);
  } else {
    duels_ = make<eventTable>(duels);
    VornDCreateLayout(list_->inner(),
                      {.eTable = duels_,
                       .scroll = &*list_,
                       .createCell =
                           [](const CellInfo&) {
                             Ref<Node> row =
                                 createView<allianceCompetitionBattleResultListSingle>().node();
                             row->setTouchEnabled(false);
                             return row;
                           },
                       .refreshCell =
                           [this](const CellInfo& info) {
                             info.cell->as<allianceCompetitionBattleResultListSingle>().initData(
                                 info.getData(), bothAbbr_, members_[lane_].table());
                           },
                       .getCellSize = [](const Value&) { return kDuel; }});
  }
  list_->jumpToTop();
  for (int each : competitionParts::kLanes) {
    Button& tab = node().at<Button>(kTabs[each - 1]);
    // The chosen tab can't be tapped and takes the look of a button that is not bright, with its
    // own title color.
    tab.setTouchEnabled(each != lane);
    tab.setBright(each != lane);
    tab.setTitleColor(each == lane ? kChosen : kOther);
  }
}
