// A player or robot of the arena, with their teams, heroes and soldiers.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/facade/army/soldierItem.h"
#include "app/game/wars/arena/arenaRows.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"
#include "engine/layout/layout.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kPitch = 253;  // the distance between two teams
constexpr double kNameWidth = 280, kRankScale = 0.5;
constexpr double kHeroY[] = {-84, -184};
constexpr double kAloneY = -130;  // the position of a team's only hero
constexpr double kLeftMargin = 8;
constexpr Size kSoldier{346, 50};

}  // namespace

class arenaPlayerDetail : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("Trial_new_text_07"));
    Node& first = node().at("Node_team");
    panels_[0] = Ref<Node>(&first);
    for (int i : {1, 2}) {
      panels_[i] = first.clone();
      panels_[i]->setY(first.y() - kPitch * i);
      first.parent()->addChild(panels_[i]);
    }
  }

  void initData(const Args& data) override {
    const arenaPlayerRow row = data[0];
    refreshPlayerInfo(row);
    for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
      refreshTeamInfo(*panels_[i - 1], row.fight().team(i), i);
  }

 private:
  void refreshPlayerInfo(const arenaPlayerRow& row) {
    Node& player = node().at("Node_player");
    showArenaPlayer(player, row, {.nameWidth = kNameWidth});
    player.at("Node_head").children()[0]->as<chatHeadNode>().setBtnTouchEnabled(false);
    showArenaRank(player.at("Node_rank"), row.rank(), kRankScale);
    player.at("Text_unranked").setVisible(false);
  }

  void refreshTeamInfo(Node& panel, const arenaTeam& team, int index) {
    setChildText(panel, "Text_title", arenaTeamName(index));
    setChildText(panel, "Text_tip", i18n("Trial_new_text_11"));
    panel.at("Node_info").setVisible(!team.isEmpty());
    panel.at("Text_tip").setVisible(team.isEmpty());
    panel.setVisible(team.isEmpty() || !team.heros().isEmpty());
    if (team.isEmpty() || team.heros().isEmpty()) return;
    for (int place : {1, 2}) {
      Handle<rewardHeroItem> item = arenaHeroItem(panel, place);
      showArenaHero(*item, team.hero(place), place);
      item->node().setY(team.hero(3 - place).isTable() ? kHeroY[place - 1] : kAloneY);
    }
    setChildText(panel, "Text_count", thousandsText(arenaRead::calcTeamArmyNum(team)));
    VornDToCenter(&panel.at("Node_count"), kGap, VornDFIsRA());
    initArmyInfo(panel, team);
  }

  // Lists a team's soldiers, the best first.
  void initArmyInfo(Node& panel, const arenaTeam& team) {
    std::vector<Value> armies;
    for (const Table::Entry& e : team.armies()) armies.push_back(e.value);
    std::ranges::stable_sort(armies, {}, [](const Value& army) {
      return std::pair(-armyLogic::getArmyOrTrapLv(army["id"]),
                       armyDesRead::getArmyType(army["id"]));
    });
    ScrollView& scroll = panel.at<ScrollView>("ScrollView_soldier");
    VornDCreateLayout(
        scroll.inner(),
        {.eTable = make<eventTable>(Table::listOf(armies)),
         .scroll = &scroll,
         .createCell = [](const CellInfo&) { return loadLayout("arenaSoldierRow"); },
         .refreshCell =
             [](const CellInfo& info) {
               const Value id = info.getData()["id"];
               Handle<soldierItem> item = cellChild<soldierItem>(*info.cell, "CCS_soldierItem");
               item->initData(id);
               setChildText(*info.cell, "Text_soldier", armyDesRead::getName(id));
               setChildText(*info.cell, "Text_soldierNum", thousandsText(info.getData()["num"]));
             },
         .getCellSize = [](const Value&) { return kSoldier; },
         .padding = {.left = kLeftMargin}});
  }

  static constexpr double kGap = 6;
  Ref<Node> panels_[arenaTeamBoard::kTeams];
};

VIEW_CLASS(arenaPlayerDetail, .height = 1136);
VIEW_SAMPLE(arenaPlayerDetail, [] {
  arenaPlayerRow robot = arenaRead::getNpcInfo(12);
  robot.rank(12);
  return Args{robot};
});
VIEW_PHASE(arenaPlayerDetail, twoTeams, [] {
  arenaPlayerRow robot = arenaRead::getNpcInfo(120);
  robot.rank(120);
  robot.fight().team(2).heros().set("1", {});
  return Args{robot};
});
