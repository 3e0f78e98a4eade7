// The arena's main screen: the ranking in pages, the player's own rank, and buttons for the arena's
// other screens.
#pragma once

#include <map>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/game/wars/arena/arenaRows.h"
#include "engine/layout/timeline.h"
#include "engine/widgets/scrollView.h"

// Pages and changes of rank both go into rankList first, and the visible rows_ follow from it.
class arenaView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  Tab tabMain() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters = {}) override;
  Node* getBtnShop() const { return &node().at("Button_shop"); }

  void refreshSelfSingle();
  void refreshTopConfig();
  void refreshAllRedPoint();
  void refreshBoxState();

 private:
  void refreshSingle(Node& row, const arenaPlayerRow& player);
  void refreshHerosSingle(Node& row, const arenaPlayerRow& player);
  void refreshRedPoint(const char* image, int count);
  void refreshFightPoint();
  void refreshTaskPoint();
  void askForRecords();
  void checkRecords(const Table& records);

  // ---- the ranking
  void tabScroll();
  LayoutParams listParams(bool asksFirstPage, int alignV);
  void doReq(const Value& index);
  Tab tabPage(const Value& index);
  // An index of nothing marks the first page.
  void pageCame(const Value& index, const Table& reply);
  void keepRow(const Value& sent);
  void showTip(int state);
  // The name is what tells a tip from a player's entry when the list chooses a cell.
  Table tip(const std::string& text) const { return {{"name", "commonTip"}, {"str", text}}; }
  void rankChanged(int oldRank);
  void readAgain(int rank, int count = 1);
  void rebuild();

  // What the list shows: loaded players, the heroes of an opened one, and the tip at the end.
  ArenaOpenRows rows_;
  // Null until tabScroll has created the layout.
  Handle<commonLayout> layout_;
  // Loaded players by rank. A row's own rank has to equal its key.
  std::map<int, arenaPlayerRow> rankList;
  // Null until a stage reward is first ready.
  Ref<Node> boxAnimation_;
  Child<ScrollView> list_{this, "Bottom_Size_ScrollView_rank"};
  Child<Node> own_{this, "Node_own"};
};
