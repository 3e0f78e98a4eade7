// The player's teams in rows. Each team can be set up, emptied, and dragged into another team's
// place.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/common/tabMachine/context.h"
#include "app/facade/army/heroHeadView.h"
#include "app/state/arena/arenaRecords.h"
#include "engine/scene/touch.h"

class arenaTeamsView : public touchBaseView {
 protected:
  // What differs between attack and defence.
  virtual void refreshOwnInfo() = 0;
  virtual void boardChanged() {}
  virtual const char* background() const = 0;  // part of a row that takes taps and dropped teams

  // Creates the rows from the layout, with the first team on top.
  void makeRows(Node& parent, const char* layout, double pitch, Ref<Node> (&rows)[3]);
  // Shows the slot's name, the number of its soldiers, and its heroes.
  static void showTeam(Node& row, const arenaTeam& team, int index);
  static Handle<heroHeadView> headOf(Node& row, int place);
  void bindOwnRow(Node& row, int index);

  // Returns the teams in the open slots, in the form that requests need.
  static Table getTeamsInfo(const arenaTeamBoard& board);
  bool isDragging() const { return isMoving_; }
  // Lets the player set up the team in slot `index`.
  void setUp(int index);

  arenaTeamBoard board_;
  Ref<Node> rows_[arenaTeamBoard::kTeams];

 private:
  Tab tabGetDispatchResult(int index);
  void take(int index, const Table& armyData);
  void onMoveClickHandle(int index, const Touch& touch);
  void refreshMoveState(int index, const Touch& touch);
  void judgeRechangeTeams(int index, Point at);
  void showDismiss(bool isShown);
  double viewScale() const;

  int tracked_ = 0;  // the team whose handle is being held
  int touchId_ = 0;
  double rowY_ = 0;
  bool isMoving_ = false;
};
