// The opponents that the player can fight next, and the number of fights left.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/game/wars/arena/arenaRows.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class arenaSelectView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  Tab tabMain() override;
  // "scroll_last" is the fight button of the last opponent.
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters = {}) override;
  // Waits until the opponents are loaded, and outputs whether there are any.
  Tab tabWaitScroll();

  void refreshFightInfo();
  void refreshSelfSingle();

 private:
  void refreshSingle(Node& row, const arenaPlayerRow& player);
  void refreshHerosSingle(Node& row, const arenaPlayerRow& player);
  void makeList();
  void reload();
  Tab tabRefreshHandle(bool isInit);
  void listCame(const Table& opponents);
  Tab tabCoolDown();
  bool showCoolDown();
  void buy();
  Tab tabBuyFightNum(double price);

  ArenaOpenRows rows_;
  // Other opponents have been requested, or can't be requested again yet. Meanwhile no fight can be
  // bought.
  bool isRefreshing_ = false;
  Handle<commonLayout> layout_;
  Child<ScrollView> list_{this, "ScrollView_player"};
  Child<Button> refresh_{this, "Button_refresh"};
  Child<Button> buy_{this, "Button_buy"};
};
