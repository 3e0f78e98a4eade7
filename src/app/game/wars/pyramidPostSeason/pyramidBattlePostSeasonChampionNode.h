// The post-season's last stage: the bracket of the best sixteen, from the draw of their places to
// the champion.
#pragma once

#include <vector>

#include "app/game/wars/pyramidPostSeason/pyramidDrawNode.h"
#include "app/state/contests/pyramidWar/pyramidWarRecords.h"

class pyramidBattlePostSeasonChampionNode : public pyramidDrawNode {
 public:
  void ctor(const Args&) override;
  void onMessageListener() override;
  void req4MatchData();
  void initData();

 private:
  // A place in the bracket, with the line that leads on from it.
  struct Place {
    int round, match, slot;
    Node* team;
    Node* line;  // null for the champion
  };

  void refreshView();
  void refreshTeamBtns();
  void refreshTeamLines();
  void showTeam(const Place& place, const PyramidTeam& team);
  // Empty until a team has reached that place.
  PyramidTeam teamAt(int round, int match, int slot) const;
  bool isWinMatch(int round, int match, int teamNumber) const;
  static void btnTeamClickCallBack(int round, int match);
  void btnDrawClickCallBack();
  void playDrawLotAction();
  void timerLightLoop();
  Node* firstRoundCell(int position) const;  // null if there is none
  void setLightDisplay();

  Table battleData;
  std::vector<Place> places_;
};
