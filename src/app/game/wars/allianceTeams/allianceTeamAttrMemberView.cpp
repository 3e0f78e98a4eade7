// The teams of all members, filtered by army, rank or name and sorted as the player wants.
#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/ascii.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/game/wars/allianceTeams/memberTeamsScreen.h"
#include "app/game/wars/allianceTeams/teamTexts.h"
#include "app/state/alliance/allianceLimitTeamAttrCtrl.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/keepAsking.h"
#include "engine/widgets/textField.h"

namespace {

constexpr double kUsualRow = 127, kTimeOut = 15, kPoll = 0.2;
// These match the button numbers: the army buttons start at 0, the ranks and sorts at 1.
constexpr int kAllArmies = 0, kAllRanks = 1, kByPower = 1;

// A choice in the rank panel; both lowest and highest are included.
struct RankFilter {
  const char* title;
  int lowest, highest;
};
// The order is that of the Button_r_select_ buttons, so button n uses kRanks[n - 1]. The entry for
// all ranks has to stay first, to match kAllRanks.
constexpr RankFilter kRanks[] = {{"armyattr_text_32", gAllianceRank::R0, gAllianceRank::R6},
                                 {"armyattr_text_33", gAllianceRank::R4, gAllianceRank::R6},
                                 {"armyattr_text_34", gAllianceRank::R3, gAllianceRank::R3},
                                 {"armyattr_text_35", gAllianceRank::R2, gAllianceRank::R2},
                                 {"armyattr_text_36", gAllianceRank::R1, gAllianceRank::R1}};

}  // namespace

// Waits for two answers that may come in either order: the member list and the members' teams. The
// messages only set flags and store data; a timer started in onEnterPanel looks every 0.2 seconds
// and fills the list once both are there. After that, each change of army, sort or rank filters
// data_ anew without a request.
class allianceTeamAttrMemberView : public memberTeamsScreen {
 public:
  void ctor(const Args&) override {
    isHideCurrentSceneView = isHaveTextField = true;
    showTitle(*this, i18n("armyattr_text_08"));
    std::vector<std::string> armies = teamTexts::allArmies();
    // With the text for all armies in front, a text's place equals its army type, and the buttons
    // can count from 0.
    armies.insert(armies.begin(), i18n("common_text_635"));
    armyTypes_ = switchGroup(node().at("Node_buttons"), "Button_armyType_", 0, armies,
                             [this](int type) { onSwitchArmyType(type); });
    searched_->setMaxLength(MAX_NICKNAME_LEN);
    searched_->setPlaceholder(i18n("lordskill_text_14"));
    searched_->setAlign(Align(VornDFLabelR()));
    bindClick(node().at("Button_search"), [this] { onSearch(); });
    initSort({i18n("armyattr_text_13"), i18n("armyattr_text_14"), i18n("armyattr_text_15"),
              i18n("armyattr_text_16")},
             [this](int type) { onSwitchSortType(type); });
    initRanks();
    initTable("allianceTeamAttrMemberSingle", kUsualRow, [](Node& row) { return row.height(); });
    adaptDevice("Node_bg", {"Bottom_Size_Image_bg", "Bottom_Node_notice"});
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_MEMBER_LIST_SUCCESS",
                    [this](const Table&) { isSuccessGetMemberInfo_ = true; });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_INFO",
                    [this](const Table& answer) { successGetMemberAttr(answer); });
    VornDAddMessage(this, "MESSAGE_ALLIACNE_BE_KICKED", [this](const Table&) { closePanel(); });
  }

  void initData(const Args&) override {
    // The clicks set the first choices. data_ is still empty when the panel opens, so
    // choiceChanged draws nothing.
    armyTypes_->clickCustom(1);
    sortPanel_->resetPanel();
    sorts_->clickCustom(1);
    rankPanel_->resetPanel();
    ranks_->clickCustom(1);
  }

  void onEnterPanel() override {
    reqAllMembers();
    timeHandle_ = VornDCreateTimerEx(
        this, [this](double) { refreshView(); }, kPoll);
  }

 private:
  void initRanks() {
    std::vector<std::string> titles;
    for (const RankFilter& filter : kRanks) titles.push_back(i18n(filter.title));
    rankPanel_ = createView<foldingPanel>(&node().at("Top_Panel_team_select"));
    bindClick(node().at("Button_select_member"), [this] { rankPanel_->toggle(); });
    ranks_ = switchGroup(node().at("Node_r_btns"), "Button_r_select_", 1, titles,
                         [this](int type) { onSwitchRType(type); });
  }

  // ---- loading

  void reqAllMembers() {
    VornDShowLoading(this, {.timeOut = kTimeOut});
    // Without an alliance id there is no member list to ask for. The flag is then set at once, or
    // refreshView would wait for ever.
    if (const long long aid = module<allianceMgr>().getOwnAid())
      keepAsking(*this, [this, aid] {
        return closingIfRefused(module<allianceQuery>().reqMemberList(aid));
      });
    else
      isSuccessGetMemberInfo_ = true;
    keepAsking(*this, [this] {
      return closingIfRefused(module<allianceLimitTeamAttrCtrl>().reqAllMember());
    });
  }

  void successGetMemberAttr(const Table& answer) {
    if (!(answer["err"] == gErrDef::Err_None)) return closePanel();
    // The answer is only stored; refreshView takes it over at its next tick. Once the timer is
    // gone, a further answer changes rData_ but not the list.
    rData_ = answer;
    isSuccessGetMemberAttr_ = true;
  }

  // Fills the list once both the members and their teams have arrived.
  void refreshView() {
    if (!isSuccessGetMemberInfo_ || !isSuccessGetMemberAttr_) return;
    VornDCloseLoading(this);
    data_ = rData_["data"].table();
    showRows(filterData());
    // Ends the polling and clears the handle in one step, so the list is filled once per timer.
    VornDManagerRemoveTimer(this, std::exchange(timeHandle_, 0));
  }

  // ---- contents of the screen

  bool isRankChosen(PlayerId uid) const {
    // The choice of all ranks needs no lookup, so members unknown to memberMgr are shown too.
    // Under the other choices they count as R0, which none of those ranges includes.
    if (curSelectedRType_ == kAllRanks) return true;
    const std::optional<Member> member = module<memberMgr>().getMember(uid.num());
    const int rank = member ? member->minfo().rank() : gAllianceRank::R0;
    const RankFilter& filter = kRanks[curSelectedRType_ - 1];
    return rank >= filter.lowest && rank <= filter.highest;
  }

  // Power is the member's total whatever army is chosen. The other sorts add up one attribute over
  // row.pages: sort 3 reads armyAdds 2, so teams with 240.5 and 90 give 330.5.
  double sortKey(const MemberTeams& row) const {
    if (curSelectedSortType_ == kByPower) return row.totPower();
    double sum = 0;
    for (const Table::Entry& page : row.pages())
      sum += TeamPage(page.value).armyAdds()[curSelectedSortType_ - 1].num();
    return sum;
  }

  Table filterData() const {
    std::vector<std::pair<double, Value>> rows;
    for (const Table::Entry& e : data_) {
      if (!isRankChosen(Value(e.key))) continue;
      // Works on a copy, so that narrowing pages leaves data_ whole for the next choice.
      MemberTeams row = e.value.table().copy();
      const Table all = row.pages();
      Table chosen;
      for (const Table::Entry& page : all)
        if (curSelectedArmyType_ == kAllArmies ||
            TeamPage(page.value).armyType() == curSelectedArmyType_)
          chosen.set(page.key, page.value);
      // A chosen army drops the members who have no team of it; with all armies, members without
      // teams stay in the list.
      if (curSelectedArmyType_ != kAllArmies && chosen.isEmpty()) continue;
      // oriPages keeps the full set for the detail panel, while pages holds what the row lists.
      // Both are set before sortKey, which reads pages.
      row.oriPages(all);
      row.pages(chosen);
      rows.emplace_back(sortKey(row), row);
    }
    std::ranges::stable_sort(rows, std::greater(), &std::pair<double, Value>::first);
    Table sorted;
    for (const auto& [key, row] : rows) sorted.push(row);
    return sorted;
  }

  // The search text is cleared because the list shows all members of the new choice again. Nothing
  // happens before the teams have come.
  void choiceChanged() {
    if (data_.isEmpty()) return;
    searched_->setText("");
    showRows(filterData());
  }

  void onSwitchArmyType(int type) {
    curSelectedArmyType_ = type;
    choiceChanged();
  }
  void onSwitchSortType(int type) {
    curSelectedSortType_ = type;
    choiceChanged();
  }
  void onSwitchRType(int type) {
    // Also runs for the click in initData, which is how Text_selected_member gets its first text.
    rankPanel_->hidePanel();
    setChildText(node(), "Text_selected_member", i18n(kRanks[type - 1].title));
    curSelectedRType_ = type;
    choiceChanged();
  }

  void onSearch() {
    const std::string wanted = ascii::lowered(ascii::trimmed(searched_->text()));
    if (wanted.empty()) return;
    Table found;
    // Searches within the chosen army and rank and keeps the sort order. " RAG " becomes "rag" and
    // finds "Ragnhild", as any part of the name may match. No match gives an empty list.
    for (const Value& row : filterData().values()) {
      const std::string name = ascii::lowered(MemberTeams(row).playerInfo().nickName());
      if (name.find(wanted) != name.npos) found.push(row);
    }
    showRows(found);
  }

  Child<TextField> searched_{this, "editbox_name"};
  Handle<allianceTeamAttrSwitchNode> armyTypes_, ranks_;
  Handle<foldingPanel> rankPanel_;
  int curSelectedArmyType_ = kAllArmies, curSelectedRType_ = kAllRanks;
  int curSelectedSortType_ = kByPower;
  bool isSuccessGetMemberInfo_ = false, isSuccessGetMemberAttr_ = false;
  Table rData_;  // the last answer to the request for the members' teams
  Table data_;   // MemberTeams by member id, from the answer that filled the list
  TimerId timeHandle_ = 0;
};
VIEW_CLASS(allianceTeamAttrMemberView);
VIEW_SAMPLE(allianceTeamAttrMemberView, [] { return Args{}; });
