/*
 * Fills the team rows and lets the player change board_, which records the team in each slot. Two
 * paths lead to a change: setUp opens the dispatch panel and take stores what was saved there,
 * while a drag on a row's handle ends in judgeRechangeTeams, which swaps two teams. Both then call
 * boardChanged before refreshOwnInfo, so a subclass can react to the new board before it redraws.
 * Slots are numbered from 1 but rows_ from 0, and rows_ must be filled before a drag can start.
 */
#include "app/game/wars/arena/arenaTeamsView.h"

#include <cmath>

#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/game/wars/arena/arenaRows.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/heroes/heroCtrl.h"
#include "engine/layout/layout.h"

namespace {

// A hold becomes a drag only beyond this distance, so a slightly unsteady tap doesn't move a team.
constexpr double kDragBegins = 5 * TOUCH_MOVED_ERROR_VALUE;

}  // namespace

// ---- rows

void arenaTeamsView::makeRows(Node& parent, const char* layout, double pitch,
                              Ref<Node> (&rows)[3]) {
  for (int i = 0; i < arenaTeamBoard::kTeams; ++i) {
    rows[i] = loadLayout(layout);
    // Later rows lie lower: with a pitch of 150, the first three are at y = 0, -150 and -300.
    rows[i]->setPosition(0, -pitch * i);
    parent.addChild(rows[i]);
  }
}

Handle<heroHeadView> arenaTeamsView::headOf(Node& row, int place) {
  return cellChild<heroHeadView>(row, "CCS_heroHeadView_" + std::to_string(place));
}

void arenaTeamsView::showTeam(Node& row, const arenaTeam& team, int index) {
  setChildText(row, "Text_team", arenaTeamName(index));
  setChildText(row, "Text_count", thousandsText(arenaRead::calcTeamArmyNum(team)));
  for (int place : {1, 2}) {
    Handle<heroHeadView> head = headOf(row, place);
    // The head may still show the slot's previous team, so it is cleared before the new hero is
    // set.
    head->hideAll();
    head->setHeroData(team.hero(place).table());
    head->heroItem->hideHeroName();
    head->heroItem->setHeroUnTouch();
    head->btnAddHero->setTouchEnabled(false);
  }
}

void arenaTeamsView::bindOwnRow(Node& row, int index) {
  Node& handle = row.at("Image_move");
  handle.setTag(index);
  // Nodes under the handle receive the touch too. Subclasses can use isDragging() to tell when it
  // belongs to a drag.
  handle.setSwallowsTouches(false);
  handle.onTouch([this, index](const Touch& touch) { onMoveClickHandle(index, touch); });
}

// ---- teams as requests need them

Table arenaTeamsView::getTeamsInfo(const arenaTeamBoard& board) {
  Table teams;
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i) {
    if (!board.isOpen(i)) continue;
    const std::string key = std::to_string(i);
    const arenaTeam team = board.team(i);
    Table sent;
    // An open slot without a team is still sent, as an empty table. If slots 1 and 2 are open and
    // only 1 is filled, the result has the keys "1" and "2".
    if (!team.isEmpty()) {
      Table heroes;
      for (int place : {1, 2})
        if (team.hero(place).isTable()) heroes.set(std::to_string(place), team.hero(place)["id"]);
      sent = {{"index", key}, {"armies", team.armies()}, {"heros", heroes}};
    }
    teams.set(key, sent);
  }
  return teams;
}

// ---- setting up a team

void arenaTeamsView::setUp(int index) {
  Ref<Context> flow = c();
  if (!flow) return;
  // A dispatch flow that is still running is ended first, so two of them can't both write to the
  // board.
  flow->abort("dispatch");
  flow->call(tabGetDispatchResult(index), "dispatch");
}

Tab arenaTeamsView::tabGetDispatchResult(int index) {
  return {{"s1",
           [this, index](Context& c) {
             // Registered before the panel is shown, so that no save is missed. The message only
             // stores the data, and s3 applies it. If the player leaves without saving, armyData
             // stays unset and the board doesn't change.
             c.registerMsg("MESSAGE_UI_ARENA_SAVE_ARMY",
                           [](Context& c, const Table& m) { c.v.set("armyData", m["data"]); });
             Handle<basePanel> panel = VornDCreatePanel("arenaDispatchView");
             panel->initData({board_.team(index), board_});
             c.call(panel->tabShow(), "s2");
           }},
          {"s3", [this, index](Context& c) {
             if (c.v["armyData"].isTable()) take(index, c.v["armyData"].table());
           }}};
}

// Replaces the whole team: heroes and armies that armyData doesn't name are gone from the slot
// afterwards. Armies with a count of 0 are dropped.
void arenaTeamsView::take(int index, const Table& armyData) {
  Table heroes, armies;
  for (int place : {1, 2})
    if (auto hero = module<heroCtrl>().getHeroMgr().getHero(armyData["heros"][place]))
      heroes.set(std::to_string(place), hero->table.deepCopy());
  for (const Value& army : armyData["armyInfo"].table().values())
    if (army["curCount"].num() > 0)
      armies.set(army["armyid"].text(), Table{{"id", army["armyid"]}, {"num", army["curCount"]}});
  board_.team(index, Table{{"heros", heroes}, {"armies", armies}});
  boardChanged();
  refreshOwnInfo();
}

// ---- dragging a team into another team's place

// Returns the scale of the window, which is smaller on short displays.
double arenaTeamsView::viewScale() const {
  return rows_[0]->toWorld(Point{0, 1}).y - rows_[0]->toWorld(Point{0, 0}).y;
}

void arenaTeamsView::showDismiss(bool isShown) {
  for (const Ref<Node>& row : rows_) row->at("Button_dismiss").setVisible(isShown);
}

// Follows one finger on one handle. tracked_ is 0 when no handle is held, and touches by other
// fingers or on other handles are ignored until the hold ends.
void arenaTeamsView::onMoveClickHandle(int index, const Touch& touch) {
  if (touch.phase == TouchPhase::Began && !tracked_) {
    tracked_ = index;
    touchId_ = touch.id;
    isMoving_ = false;
    return;
  }
  if (index != tracked_ || touch.id != touchId_) return;
  if (touch.phase == TouchPhase::Moved) return refreshMoveState(index, touch);
  if (touch.phase == TouchPhase::Began) return;
  // Cleared before the swap, so that isDragging() is already false when boardChanged and
  // refreshOwnInfo run.
  const bool wasMoving = std::exchange(isMoving_, false);
  tracked_ = 0;
  if (!wasMoving) return;
  judgeRechangeTeams(index, touch.at);
  VornDPlaySound("UI_ClickMove");
}

// Moves the team up and down with the finger.
void arenaTeamsView::refreshMoveState(int index, const Touch& touch) {
  Node& row = *rows_[index - 1];
  Node& content = row.at("Node_normal");
  const Point way = touch.at - touch.begin;
  if (!isMoving_) {
    if (std::hypot(way.x, way.y) <= kDragBegins) return;
    isMoving_ = true;
    // Each later position is computed from this resting height, and judgeRechangeTeams uses it to
    // put the content back.
    rowY_ = content.y();
    for (const Ref<Node>& other : rows_) other->setZ(other.get() == &row ? 1 : 0);
    showDismiss(false);
    row.at("Node_editor").setVisible(true);
  }
  // The finger's way is in world units and the content's height in the row's own. At a scale of
  // 0.8, a way of 40 moves the content by 50.
  content.setY(rowY_ + way.y / viewScale());
}

// Puts the dragged content back, then swaps the team with the one in the open slot under the
// finger. A drop elsewhere changes nothing.
void arenaTeamsView::judgeRechangeTeams(int index, Point at) {
  Node& row = *rows_[index - 1];
  row.at("Node_normal").setY(rowY_);
  row.at("Node_editor").setVisible(false);
  showDismiss(true);
  int target = 0;
  for (int i = 1; i <= arenaTeamBoard::kTeams; ++i) {
    if (i == index || !board_.isOpen(i)) continue;
    const Node& other = *rows_[i - 1];
    const double below = other.toWorldFromAnchor({0, 0}).y - at.y;
    // Only the height of the drop counts, not its x. With the row's origin at y = 600, a
    // background height of 150 and a scale of 0.8, drops from 600 down to 480 hit the row.
    if (below >= 0 && below <= other.at(background()).height() * viewScale()) target = i;
  }
  if (!target) return;
  const arenaTeam moved = board_.team(index);
  board_.team(index, board_.team(target));
  board_.team(target, moved);
  boardChanged();
  refreshOwnInfo();
}
