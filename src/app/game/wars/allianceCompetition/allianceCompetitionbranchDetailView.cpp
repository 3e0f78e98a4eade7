// The members of a lane: by power during the sign-up, later in the order in which they fight.
// Officers may change that order.
#include <algorithm>
#include <vector>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/facade/players/playerHeads.h"
#include "app/game/wars/allianceCompetition/competitionParts.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/player/ownUid.h"
#include "engine/scene/secondTap.h"
#include "engine/widgets/button.h"

namespace {

// Shows one lane's members and lets permitted players move them within the fight order. reread()
// takes the data from league(), getScrollData() turns it into rows of this type, and
// refreshScroll() lays them out as member cells or the divider. A move swaps two entries in
// branchMember, updates just their two rows and sets saveMark. save() later sends the order: on a
// change of tab, on leaving the panel, when the game changes between foreground and background, or
// shortly before the current state ends.
struct LaneRow : Record {
  RECORD(LaneRow)
  FIELD(std::string, singleName)  // "member", or "des" for the divider below the fight order
  FIELD(Value, uid)
  FIELD(double, power)
  FIELD(bool, inBattle)  // is in the fight order
  FIELD(int, index)      // position in the fight order, or 0
};

}  // namespace

class allianceCompetitionbranchDetailView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& data) override;
  void onMessageListener() override;
  void onExitPanel() override { save(); }

 private:
  void reread();
  Table getScrollData();
  void refreshScroll();
  void refreshHeader(double power);
  void refreshBtn();
  void refreshSingle(Node& cell, const LaneRow& row);
  void refreshFGX(Node& cell);

  void onSwitch(int lane);
  void onAdjust(const LaneRow& row, int step);
  void refreshSingleOne(const LaneRow& row, int step);
  void save();
  void onMemberDetail(PlayerId uid, const std::string& nickName);
  Tab openMemberInfo(PlayerId uid, const std::string& nickName);
  void onFgxTip();

  // Empty until initData(); reread() does nothing before that, so an early message is harmless.
  std::optional<int> curSelectBranch;
  // branchMember holds the fight order by lane, including moves not yet saved. allBranchMember
  // holds the members by lane, with or without a place in that order.
  Table acAllianceData, branchMember, allBranchMember;
  CompetitionStatus stateData;
  // When true, the player gets the buttons that move members.
  bool ownRankLimit = false;
  bool saveMark = false;  // the player has changed the order, but it isn't saved yet
  // While it runs, reread() keeps the order shown here, since saveMark is already cleared by then.
  Request saving_;
  // Counts the member rows, without the divider.
  int signCount = 0;
  // The rows behind the list. Those of the fight order come first, so a place in the order is also
  // the place of its row.
  Ref<eventTable> _arrData = make<eventTable>();
  Child<ScrollView> scroll_{this, "Top_Size_ScrollView_member"};
  Child<Node> template_{this, "Panel_member"};
};

VIEW_CLASS(allianceCompetitionbranchDetailView);
// The state is set before the panel opens because getScrollData() chooses the kind of list by it.
VIEW_SAMPLE(allianceCompetitionbranchDetailView, [] {
  module<allianceCompetitionCtrl>().setState(gAllianceCompetitionState::PREPARE_1);
  return Args{gACWarBranchType::TOP};
});
VIEW_PHASE(allianceCompetitionbranchDetailView, signUp, [] {
  module<allianceCompetitionCtrl>().setState(gAllianceCompetitionState::APPLY);
  return Args{gACWarBranchType::MID};
});

namespace {

constexpr const char* kTabs[] = {"Button_top", "Button_mid", "Button_bot"};
constexpr Size kRow{571, 100}, kDivider{571, 60};
constexpr Color kChosen{42, 26, 0}, kOther{182, 162, 153};
constexpr double kHeadScale = 0.8, kGap = 10;
constexpr double kLastSeconds = 3;  // the order is saved this long before the battle

allianceCompetitionCtrl& league() { return module<allianceCompetitionCtrl>(); }

bool isDivider(const Value& row) { return row["singleName"] == "des"; }

}  // namespace

void allianceCompetitionbranchDetailView::ctor(const Args&) {
  useController = true;
  showTitle(*this, i18n("showdown_tips_084"));
  // Serves only as the pattern from which the cells are cloned.
  template_->setVisible(false);
  for (int lane : competitionParts::kLanes) {
    Button& tab = node().at<Button>(kTabs[lane - 1]);
    tab.setTag(lane);
    tab.setTitle(competitionParts::laneName(lane));
    bindClick(tab, [this, lane] { onSwitch(lane); });
  }
  node().every(1, [this](double) {
    // With a state that begins at 1000 and lasts 600, the end is 1600: at 1597 there are 3 seconds
    // left and nothing happens, at 1598 the order is sent. save() clears saveMark, so the
    // following checks don't send it again.
    const double end = stateData.stateBeginTime() + stateData.stateDuration();
    if (saveMark && end - serviceFunctions::systemTime() < kLastSeconds) save();
  });
}

void allianceCompetitionbranchDetailView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_MEMBER_UPDATE", [this](const Table&) { reread(); });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE", [this](const Table&) {
    if (competitionParts::staysOpen(*this)) reread();
  });
  // The order is saved when the game goes to the background: the phone may end the game there, or
  // sleep until the battle.
  VornDAddMessage(this, "MESSAGE_MAINSCEN_GOTO_FOREG_BACK_GROUD", [this](const Table&) { save(); });
}

void allianceCompetitionbranchDetailView::initData(const Args& data) {
  // Only the first call chooses the lane; a later one keeps the tab the player has selected.
  if (!curSelectBranch) curSelectBranch = data[0].integer(gACWarBranchType::TOP);
  reread();
}

// Reads the members again, but keeps the player's changes to the order until the server has them.
void allianceCompetitionbranchDetailView::reread() {
  if (!curSelectBranch) return;
  ownRankLimit = allianceCompetitionRead::isAllianceLimit();
  stateData = league().getACStatusData();
  acAllianceData = league().getACAllianceData().value_or(Table());
  // Both checks are needed: saveMark covers moves not yet sent, saving_ those on their way.
  // Without them, an update from league() would replace the player's order.
  if (!saveMark && !saving_.isRunning()) branchMember = acAllianceData["branchMember"].table();
  allBranchMember = league().getBranchAllMember();
  refreshScroll();
}

// ---- the list

Table allianceCompetitionbranchDetailView::getScrollData() {
  std::vector<Value> all = allBranchMember[*curSelectBranch].table().values();
  // Strongest first; members of equal power keep their relative order.
  std::ranges::stable_sort(all, std::greater(),
                           [](const Value& entry) { return entry["member"]["power"].num(); });
  Table rows;
  auto add = [&rows](PlayerId uid, const Value& power, bool inBattle, int index) {
    rows.push(Table{{"singleName", "member"},
                    {"uid", uid},
                    {"power", power},
                    {"inBattle", inBattle},
                    {"index", index}});
  };
  // During the sign-up there is no fight order: the index is the rank by power, and inBattle stays
  // false, so the rows get no move buttons.
  if (league().getStatusType() == gAllianceCompetitionViewState::signUp) {
    for (const Value& entry : all)
      add(entry["uid"], entry["member"]["power"], false, rows.size() + 1);
    signCount = rows.size();
    return rows;
  }
  const Table order = branchMember[*curSelectBranch].table();
  for (const Value& entry : order.values())
    add(entry["uid"], entry["power"], true, rows.size() + 1);
  // If the order is as long as the list of members, nobody is left to add. Otherwise those whose
  // newBranch is 0 follow, by power, with index 0, which hides their number.
  if (order.size() < int(all.size()))
    for (const Value& entry : all)
      if (entry["member"]["newBranch"].integer() == 0)
        add(entry["uid"], entry["member"]["power"], false, 0);
  // Taken before the divider is inserted, so that it counts members only. With 10 in the order and
  // 3 others it is 13, and the divider goes to place 11 of then 14 rows. Without others there is
  // no divider.
  signCount = rows.size();
  if (signCount > order.size()) rows.insert(order.size() + 1, Table{{"singleName", "des"}});
  return rows;
}

void allianceCompetitionbranchDetailView::refreshScroll() {
  const Table rows = getScrollData();
  // Builds the whole list anew and goes back to its top, which is why a single move updates its
  // two rows instead.
  _arrData = make<eventTable>(rows);
  VornDCreateLayout(
      scroll_->inner(),
      {.eTable = _arrData,
       .scroll = &*scroll_,
       .createCell =
           [this](const CellInfo& info) {
             Ref<Node> cell = template_->clone();
             cell->setVisible(true);
             cell->setTouchEnabled(false);
             // The size is set once, at creation, and differs between the two kinds of rows;
             // getCellKind tells them apart. Both contents are in the same template, and
             // refreshCell shows the one that fits.
             cell->setSize(isDivider(info.getData()) ? kDivider : kRow);
             cell->setAnchor(0, 0);
             return cell;
           },
       .refreshCell =
           [this](const CellInfo& info) {
             const bool isMember = !isDivider(info.getData());
             info.cell->at("Node_8").setVisible(isMember);
             info.cell->at("Panel_fgx").setVisible(!isMember);
             isMember ? refreshSingle(*info.cell, info.getData().table()) : refreshFGX(*info.cell);
           },
       .getCellSize = [](const Value& row) { return isDivider(row) ? kDivider : kRow; },
       .getCellKind = [](const Value& row) { return int(isDivider(row)); },
       .mutableCell = true});
  scroll_->jumpToTop();
  double power = 0;
  // Adds up all listed members, including those below the divider.
  for (const Value& row : rows.values()) power += row["power"].num();
  refreshHeader(power);
  refreshBtn();
}

void allianceCompetitionbranchDetailView::refreshHeader(double power) {
  setChildText(node(), "Text_order", i18n("showdown_tips_087"));
  setChildText(node(), "Text_member_name", i18n("common_text_188"));
  setChildText(node(), "Text_player_power", i18n("showdown_tips_086") + thousandsText(power));
  const int most = allianceCompetitionRead::getBranchMaxPlayer(acAllianceData["level"].integer());
  const std::string count = i18n("common_text_155", {{"member", signCount}, {"total", most}});
  setChildText(node(), "Text_player_num", i18n("showdown_tips_085", {{"num", count}}));
}

void allianceCompetitionbranchDetailView::refreshBtn() {
  for (int lane : competitionParts::kLanes) {
    Button& tab = node().at<Button>(kTabs[lane - 1]);
    const bool isChosen = lane == curSelectBranch;
    tab.setBright(isChosen);
    // The chosen tab takes no touches until another one is chosen.
    tab.setTouchEnabled(!isChosen);
    tab.setTitleColor(isChosen ? kChosen : kOther);
  }
}

void allianceCompetitionbranchDetailView::refreshSingle(Node& cell, const LaneRow& row) {
  // The name and the head come from the member's current data, while number and power come from
  // the row.
  const Table member = league().getMemberInfoByUid((long long)row.uid().num());
  Text& order = cell.at<Text>("Text_order");
  order.setVisible(row.index() > 0);
  order.setText(std::to_string(row.index()));
  setChildText(cell, "Text_name", member["nickName"].text());
  setChildText(cell, "Text_power", thousandsText(row.power()));

  // Needs both a place in the fight order and the permission. Otherwise the detail button appears
  // in place of the arrows.
  const bool canMove = row.inBattle() && ownRankLimit;
  Button &up = cell.at<Button>("Button_up"), &down = cell.at<Button>("Button_down");
  up.setVisible(canMove);
  down.setVisible(canMove);
  bindCellTap(up, [this, row] { onAdjust(row, -1); });
  // The first member can't go further up and, below, the last can't go further down: in an order
  // of 10, place 1 has only "down" enabled and place 10 only "up".
  up.setEnabled(row.index() > 1);
  bindCellTap(down, [this, row] { onAdjust(row, 1); });
  down.setEnabled(row.index() < branchMember[*curSelectBranch].table().size());

  cell.at("Button_detail").setVisible(!canMove);
  for (const char* button : {"Button_detail", "Button_head_detail"})
    bindCellTap(cell.at(button), [this, uid = row.uid(), name = member["nickName"].text()] {
      onMemberDetail(uid, name);
    });
  const Table head{{"base", Table{{"imageId", member["iconID"]},
                                  {"avatar", member["avatar"]},
                                  {"avatarFrameId", member["avatarFrameId"]},
                                  {"uid", row.uid()}}}};
  VornDCreatePlayerHeadBox(cell.at("Node_member_head"), kHeadScale, &head)
      ->setBtnTouchEnabled(false);  // the head is covered by the row's own button
}

void allianceCompetitionbranchDetailView::refreshFGX(Node& cell) {
  Text& text = cell.at<Text>("Text_fgx_des");
  text.setText(i18n("showdown_tips_088"));
  bindCellTap(cell.at("Button_fgx_tip"), [this] { onFgxTip(); });
  VornDToCenter(&cell.at("Node_fgx"), kGap, VornDFIsRA(), true);
}

void allianceCompetitionbranchDetailView::onFgxTip() {
  const Table alliance = league().getACAllianceData().value_or(Table());
  const auto tier = allianceCompetitionRead::getAllianceRank(alliance["level"].integer());
  // Without a rank there are no numbers to explain, so no tip appears.
  if (!tier) return;
  const Table accent = inColor("#f5d2af");
  auto value = [&accent](const Value& shown) { return Table{{"value", shown}, {"color", accent}}; };
  VornDShowHelpMsgTip(
      i18n_embed_html("showdown_tips_089", Table{{"s1", accent}, {"__default", inColor("#FFF9CB")}},
                      Table{{"rankName", value(competitionParts::tierName(*tier))},
                            {"num1", value(tier->branchNumber())},
                            {"num2", value(tier->branchNumber())}}),
      {.align = Align(VornDFLabelR()), .isRichText = true});
}

// ---- the order

void allianceCompetitionbranchDetailView::onAdjust(const LaneRow& row, int step) {
  if (isSecondTap()) return;  // after a move, another member's row is under the finger
  // The order is closed to changes in the battle rounds. The state is the one from the last
  // reread().
  if (gACBattleRound.find(stateData.state()))
    return (void)VornDShowMsgTip(i18n("showdown_tips_136"));
  refreshSingleOne(row, step);
}

void allianceCompetitionbranchDetailView::refreshSingleOne(const LaneRow& row, int step) {
  Table order = branchMember[*curSelectBranch].table();
  // The place is looked up by uid, because the tapped row is a copy whose index may be out of
  // date. Places count from 1, so 0 means that the member is no longer in the order.
  int from = 0;
  for (int i = 1; i <= order.size(); ++i)
    if (order[i]["uid"] == row.uid()) from = i;
  // From place 3, a step of -1 leads to 2. A step beyond either end is refused below, as is a
  // member who wasn't found.
  const int to = from + step;
  if (from == 0 || to < 1 || to > order.size()) return;
  // Both entries are read before either place is written; otherwise the first write would
  // overwrite one of them.
  const Value moved = order[from], passed = order[to];
  order.set(from, passed);
  order.set(to, moved);
  // The index is the new place, so the numbers and the limits of the arrows follow the move.
  for (int place : {from, to})
    _arrData->update(place, Table{{"singleName", "member"},
                                  {"uid", order[place]["uid"]},
                                  {"power", order[place]["power"]},
                                  {"inBattle", true},
                                  {"index", place}});
  saveMark = true;
}

void allianceCompetitionbranchDetailView::onSwitch(int lane) {
  if (lane == curSelectBranch) return;
  curSelectBranch = lane;
  refreshScroll();
  // save() sends the orders of all lanes, so moves in the lane just left are included although
  // another one is already selected.
  save();
}

void allianceCompetitionbranchDetailView::save() {
  // Reads and clears the mark in one step. Without changes nothing is sent, so callers needn't
  // check first.
  if (!std::exchange(saveMark, false)) return;
  saving_ = league().reqAdjustOrder(branchMember);
  saving_.then(own([this](const Answer& answer) {
    // After a failure the data is read again. If the player has moved someone since the request,
    // saveMark is set anew and that order stays.
    if (!answer.isDone()) reread();
  }));
}

// ---- a member

void allianceCompetitionbranchDetailView::onMemberDetail(PlayerId uid,
                                                         const std::string& nickName) {
  Ref<Context> flow = c();
  // One request at a time: further taps are ignored while a member is being opened.
  if (flow && !flow->hasSub("open_member"))
    flow->call(openMemberInfo(uid, nickName), "open_member");
}

Tab allianceCompetitionbranchDetailView::openMemberInfo(PlayerId uid, const std::string& nickName) {
  return {{"s1",
           [uid](Context& c) {
             // The request runs as step s2 and leaves its answer in c.v["reply"], where s3 reads
             // it.
             c.call(tabRequest(allianceCompetitionCtrl::reqMemberInfo, uid), "s2", {"reply"});
           }},
          {"s3", [nickName, isOwn = uid.num() == double(ownUid())](Context& c) {
             const Value reply = c.v["reply"];
             // The panel opens only if the answer reports no error; otherwise this step does
             // nothing.
             if (reply["err"] == gErrDef::Err_None)
               openPanel("allianceCompetitionMemberInfoView",
                         {reply["retdata"]["warData"], nickName, isOwn});
           }}};
}
