#include "app/game/wars/arena/arenaRows.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/strings/numberText.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/state/arena/arenaRead.h"
#include "engine/layout/layout.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr int kMedals = 3, kLastBadge = 99;
constexpr double kNumberRoom = 35, kLongNumberRoom = 50;  // for ranks below 100, and from 100 on

}  // namespace

arenaPlayerRow completeArenaRow(const arenaPlayerRow& sent) {
  arenaPlayerRow row = sent;
  if (sent.isNpc()) {
    arenaPlayerRow robot = arenaRead::getNpcInfo(sent.index());
    if (robot.table.isEmpty()) return row;
    robot.rank(sent.rank());
    robot.isNpc(true);
    return robot;
  }
  double power = 0;
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i) power += row.fight().team(i).power();
  row.power(power);
  return row;
}

std::string arenaName(const std::string& abbr, const std::string& nickName) {
  return abbr.empty() ? nickName : i18n("common_text_186", {{"abbr", abbr}, {"name", nickName}});
}

std::string arenaTeamName(int team) {
  constexpr const char* kNames[] = {"Trial_new_text_08", "Trial_new_text_09", "Trial_new_text_10"};
  return i18n(kNames[team - 1]);
}

void showArenaRank(Node& place, int rank, double limit) {
  const bool hasMedal = rank >= 1 && rank <= kMedals;
  Node& medal = place.at("Image_medal");
  medal.setVisible(hasMedal);
  if (hasMedal) medal.showFrame(rankMedal(rank, true));
  place.at("Image_badge").setVisible(rank > kMedals && rank <= kLastBadge);
  place.at("Text_unranked").setVisible(rank <= 0);
  Text& number = place.at<Text>("Text_rank");
  number.setVisible(rank > kMedals);
  if (rank <= kMedals) return;
  number.setText(std::to_string(rank));
  const double room = rank <= kLastBadge ? kNumberRoom : kLongNumberRoom;
  number.setScale(std::min(limit, room / std::max(1.0, number.contentSize().width)));
}

void showArenaPlayer(Node& row, const arenaPlayerRow& player, const ArenaRowLook& look) {
  Text& name = row.at<Text>("Text_name");
  name.setText(arenaName(player.abbr(), player.nickName()));
  if (look.nameWidth > 0) VornDAutoScaleLabel(&name, look.nameWidth);
  setChildText(row, "Text_power", thousandsText(std::floor(player.power())));
  const Table lord{{"base", player.table}};
  Handle<chatHeadNode> head =
      VornDCreatePlayerHeadBox(row.at("Node_head"), look.headScale, look.isSelf ? nullptr : &lord);
  head->setBtnTouchEnabled(!player.isNpc());  // robots have no profile
  head->btnPlayer->setSwallowsTouches(true);  // so that a tap on the head doesn't also tap the row
  if (look.scroll) head->setScroll(look.scroll);
  if (look.hasRank) showArenaRank(row.at("Node_rank"), player.rank());
}

// ---- heroes

Handle<rewardHeroItem> arenaHeroItem(Node& team, int place) {
  return cellChild<rewardHeroItem>(team, "CCS_rewardHeroItem_" + std::to_string(place));
}

void showArenaHero(rewardHeroItem& item, const Value& hero, int place) {
  item.node().setVisible(hero.isTable());
  if (!hero.isTable()) return;
  item.initDataOther(
      {{"heroId", hero["id"]}, {"level", hero["lv"]}, {"star", hero["star"]}, {"order", place}});
  item.hideHeroName();
  item.setHeroUnTouch();
}

void showArenaHeroes(Node& row, const Fn<arenaTeam(int team)>& teamOf,
                     const ArenaHeroesLook& look) {
  std::vector<Node*> teams;
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i) {
    Node& node = row.at("Node_team_" + std::to_string(i));
    const arenaTeam team = teamOf(i);
    node.setVisible(!team.heros().isEmpty());
    if (team.heros().isEmpty()) continue;
    teams.push_back(&node);
    std::vector<Node*> shown;
    for (int place : {1, 2}) {
      Handle<rewardHeroItem> item = arenaHeroItem(node, place);
      showArenaHero(*item, team.hero(place), place);
      if (item->node().isVisible()) shown.push_back(&item->node());
    }
    VornDToCenterEx(shown, VornDFSign(look.heroMiddle), VornDFIsRA(), look.heroGap);
  }
  VornDAlignNodeArrayOnCenterX(look.teamMiddle, teams, VornDFIsRA(),
                               evenPaddings(teams, look.teamGap));
}

// ---- opening

void ArenaOpenRows::replace(const Table& list) {
  drawData = {};
  rows->replace(list);
}

void ArenaOpenRows::onSelectHandle(const Value& row) {
  const Value before = std::exchange(drawData, {});
  if (!before.isNothing()) rows->removeAfter(before);
  if (before == row) return;
  drawData = row;
  Table heroes = row.table().copy();
  heroes.set("name", "show_hero");
  rows->insertAfter(row, heroes);
}

Handle<commonLayout> ArenaOpenRows::showIn(ScrollView& list, const Form& form, const Fill& fillRow,
                                           const Fill& fillHeroes) const {
  return VornDCreateLayout(
      list.inner(),
      {.eTable = rows,
       .scroll = &list,
       .createCell =
           [layout = form.layout](const CellInfo& info) {
             return loadLayout(isHeroes(info.getData()) ? "arenaSmallHeroRow" : layout);
           },
       .refreshCell =
           [fillRow, fillHeroes](const CellInfo& info) {
             (isHeroes(info.getData()) ? fillHeroes : fillRow)(*info.cell, info.getData());
           },
       .getCellSize =
           [form](const Value& entry) { return isHeroes(entry) ? form.heroes : form.row; },
       .getCellKind = [](const Value& entry) { return int(isHeroes(entry)); },
       .padding = form.padding,
       .mutableCell = true});
}
