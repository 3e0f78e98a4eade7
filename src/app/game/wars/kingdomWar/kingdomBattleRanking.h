// Base of the conquest war's two rankings: the player's own row, and the list below it.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/constdef/ids.h"
#include "engine/text/text.h"

class kingdomBattleRanking : public basePanel {
 protected:
  void listenForProfiles();
  void initRanking(const std::string& title);
  // Sets the player's rank and score. Values that aren't above 0 are ignored.
  void setMyRank(double rank, double score);
  // Fills the list. Each record includes the player's `rank`.
  void showPlayers(const Table& players);
  virtual Ref<Node> createRow(const Table& player) = 0;

  // Returns a row with everything that both rankings show. `kid` is the kingdom in which the
  // player's profile is requested.
  Ref<Node> makeRow(const Table& player, KingdomId kid);
  void showMyInfo();

  int myRank = 0;
  double myScore = 0;
  Handle<ctGridScroll> list_;
  Child<ScrollView> scroll_{this, "Top_Size_ScrollView_rankings"};
  Child<Node> sample_{this, "Panel_copy"}, my_{this, "Panel_my_info"},
      empty_{this, "Text_no_honour_record"};
};
