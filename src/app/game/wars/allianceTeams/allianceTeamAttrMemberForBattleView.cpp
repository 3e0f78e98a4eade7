// The teams of the members chosen for a battle, one team per row. Shows one army type at a time,
// the best teams first.
#include <algorithm>
#include <array>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/armyDef.h"
#include "app/game/wars/allianceTeams/memberTeamsScreen.h"
#include "app/game/wars/allianceTeams/teamTexts.h"
#include "app/state/alliance/allianceLimitTeamAttrCtrl.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/keepAsking.h"

namespace {

constexpr double kUsualRow = 59, kTimeOut = 10;
constexpr int kArmyTypes = gArmyType::siegeVehicles;

// What one row of the table shows: filterData builds these and
// allianceTeamAttrMemberForBattleSingle reads them back.
struct TeamRow : Record {
  RECORD(TeamRow)
  FIELD(int, index)
  FIELD(int, armyType)
  FIELD(std::string, nickName)
  FIELD(Table, armyAdds)
};

}  // namespace

class allianceTeamAttrMemberForBattleView : public memberTeamsScreen {
 public:
  void ctor(const Args&) override {
    isHideCurrentSceneView = true;
    showTitle(*this, i18n("armyattr_text_17"));
    const std::vector<std::string> armies = teamTexts::allArmies();
    for (int type = 1; type <= kArmyTypes; ++type)
      setChildText(node(), "Text_army_type_" + std::to_string(type), armies[type - 1]);
    armyTypes_ = switchGroup(node().at("Node_buttons"), "Button_armyType_", 1, armies,
                             [this](int type) { onSwitchArmyType(type); });
    title_->setMarkup(true);
    for (auto [label, text] : {std::pair{"Text_nickName", "dragonbattle_text_76"},
                               {"Text_atk", "common_text_008"},
                               {"Text_def", "common_text_041"},
                               {"Text_life", "common_text_147"}})
      setChildText(node(), label, i18n(text));
    // The order of these sorts matters: the number passed to onSwitchSortType is used as the place
    // in armyAdds, 1 to 3.
    initSort({i18n("armyattr_text_14"), i18n("armyattr_text_15"), i18n("armyattr_text_16")},
             [this](int type) { onSwitchSortType(type); });
    initTable("allianceTeamAttrMemberForBattleSingle", kUsualRow,
              [](Node& row) { return row.at("Panel_bg").height(); });
    adaptDevice("Node_bg_2", {"Bottom_Node_notice"});
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_INFO",
                    [this](const Table& answer) { refreshView(answer); });
  }

  void initData(const Args& uids) override {
    // These clicks only record the first army type and the first sort, since choose draws nothing
    // until hasCome_ is set. They are done before the request so that refreshView finds both
    // chosen.
    armyTypes_->clickCustom(1);
    sortPanel_->resetPanel();
    sorts_->clickCustom(1);
    reqCustomMembers(uids[0].table());
  }

 private:
  void reqCustomMembers(const Table& uids) {
    VornDShowLoading(this, {.timeOut = kTimeOut});
    // uids is captured by value, so the request can be sent again after this method has returned.
    keepAsking(*this, [this, uids] {
      return closingIfRefused(module<allianceLimitTeamAttrCtrl>().reqCustomMembers(uids));
    });
  }

  void refreshView(const Table& answer) {
    VornDCloseLoading(this);
    // The loading sign is already closed at this point, so a failed answer doesn't leave it
    // behind.
    if (!(answer["err"] == gErrDef::Err_None)) return closePanel();
    hasCome_ = true;
    data_ = answer["data"].table();
    const Value abbr = module<allianceMgr>().getAllianceProperty("abbr");
    setChildText(node(), "Text_title_1", i18n("armyattr_text_18", {{"abbr", abbr.text()}}));
    // Place 0 is there so that an army type can be the index itself. The counts cover the whole
    // answer, so they stay the same when the player switches types.
    std::array<int, kArmyTypes + 1> counts{};
    for (const Table::Entry& member : data_)
      for (const Table::Entry& page : MemberTeams(member.value).pages())
        if (TeamPage team = page.value; team.hasArmy()) ++counts[team.armyType()];
    for (int type = 1; type <= kArmyTypes; ++type)
      setChildText(node(), "Text_army_num_" + std::to_string(type),
                   "x" + std::to_string(counts[type]));
    refreshScroll(filterData());
  }

  // Makes a row for each team of the chosen army type, so a member with two such teams appears
  // twice. It only reads data_, so it can run again after each switch.
  Table filterData() const {
    std::vector<TeamRow> rows;
    for (const Table::Entry& member : data_) {
      const MemberTeams teams = member.value;
      const std::string name = teams.playerInfo().nickName();
      for (const Table::Entry& page : teams.pages())
        if (const TeamPage team = page.value; team.armyType() == curSelectedArmyType_)
          rows.push_back(Table{{"armyType", team.armyType()},
                               {"nickName", name.empty() ? "????" : name},
                               {"armyAdds", team.armyAdds()}});
    }
    // Sorts by the chosen attribute from high to low; teams with equal values keep the order in
    // which they were collected.
    std::ranges::stable_sort(rows, std::greater(), [this](const TeamRow& row) {
      return row.armyAdds()[curSelectedSortType_].num();
    });
    // Numbering follows the sort: with values 125 and 240.5, the team with 240.5 gets 1 and the
    // other 2. The row also uses the number to draw its stripe.
    for (int i = 0; i < int(rows.size()); ++i) rows[i].index(i + 1);
    return Table::listOf(rows);
  }

  void refreshScroll(const Table& rows) {
    // The army's name is in parentheses, because many languages would inflect a name after a
    // number.
    const std::string army = "(" + VornDHtmlEscape(teamTexts::army(curSelectedArmyType_)) + ")";
    title_->setText(i18n_html("armyattr_text_20", {{"army", army}, {"num", rows.size()}},
                              {{"num", inColor(gzym() ? "#007000" : "#7de27d")}}));
    showRows(rows);
  }

  void onSwitchArmyType(int type) { choose(curSelectedArmyType_, type); }
  void onSwitchSortType(int type) { choose(curSelectedSortType_, type); }
  // Stores the choice in any case, but redraws only when it changed and the teams have come. Going
  // from 1 to 3, std::exchange returns 1 and the table is filled again; a second tap on 3 returns
  // 3 and nothing happens.
  void choose(int& chosen, int type) {
    if (std::exchange(chosen, type) != type && hasCome_) refreshScroll(filterData());
  }

  Child<Text> title_{this, "Text_title_3"};
  Handle<allianceTeamAttrSwitchNode> armyTypes_;
  // 0 is no valid choice; initData replaces both before the answer is used.
  int curSelectedArmyType_ = 0, curSelectedSortType_ = 0;
  bool hasCome_ = false;
  Table data_;  // MemberTeams by the members' ids
};
VIEW_CLASS(allianceTeamAttrMemberForBattleView);
VIEW_SAMPLE(allianceTeamAttrMemberForBattleView, [] {
  Table uids;
  for (const Table::Entry& rank : module<allianceMgr>().getMemberList())
    for (const Value& member : rank.value.table().values()) uids.push(member["minfo"]["uid"]);
  return Args{uids};
});
VIEW_PHASE(allianceTeamAttrMemberForBattleView, empty, [] { return Args{Table()}; });

// One row of the table, filled from a TeamRow. initData sets each part that differs between rows,
// the stripe included, so a row can be filled again with another team.
class allianceTeamAttrMemberForBattleSingle : public basePanel {
 public:
  void initData(const Args& data) override {
    const TeamRow row = data[0];
    setChildText(node(), "Text_number", std::to_string(row.index()));
    Text& name = node().at<Text>("Text_nickName");
    name.setText(row.nickName());
    // ++place runs before the read, so the three labels take armyAdds 1, 2 and 3, the order in
    // which the sorts are numbered.
    int place = 0;
    for (const char* label : {"Text_atk", "Text_def", "Text_life"})
      setChildText(node(), label, teamTexts::addition(row.armyAdds()[++place]));
    // Odd rows get the ground. Hiding Panel_bg in the others doesn't change its height, which the
    // table reads as the height of the row.
    node().at("Panel_bg").setVisible(row.index() % 2 == 1);
  }

 private:
};
VIEW_CLASS(allianceTeamAttrMemberForBattleSingle, .isPart = true);
VIEW_SAMPLE(allianceTeamAttrMemberForBattleSingle, [] {
  return Args{
      Table{{"index", 1}, {"nickName", "Ragnhild"}, {"armyAdds", Table::list({125, 240.5, 90})}}};
});
