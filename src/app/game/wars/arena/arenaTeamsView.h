// The player's teams in rows: each can be set up, emptied, and dragged into another's place.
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
  virtual const char* background() const = 0;  // a row's: it is tapped, and takes what is dropped

  // Makes the rows from that layout, the first team on top.
  void makeRows(Node& parent, const char* layout, double pitch, Ref<Node> (&rows)[3]);
  // The slot's name, its troops and its heads. `heads` tells which of them show.
  static void showTeam(Node& row, const arenaTeam& team, int index);
  static Handle<heroHeadView> headOf(Node& row, int place);
  void bindOwnRow(Node& row, int index);

  // The slots as a request tells them.
  static Table getTeamsInfo(const arenaTeamBoard& board);
  // Takes soldiers off the board who have gone since it was set up.
  void leaveAbsent();
  bool isDragging() const { return isMoving_; }
  // Lets the player set up that slot.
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

  int tracked_ = 0;  // the team whose handle is held
  int touchId_ = 0;
  double rowY_ = 0;
  bool isMoving_ = false;
};
