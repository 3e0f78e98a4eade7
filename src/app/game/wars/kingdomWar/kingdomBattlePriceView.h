// How players earn points in the conquest war, and the rewards for them.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class kingdomBattlePriceView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& isRewardPage) override;
  void switchToRewardPage() { switchTo(true); }

 private:
  void switchTo(bool isRewardPage);

  // ---- the page of points
  void initRules();
  void addGroup(int eventType);
  void addLine(const std::string& text);
  void addSplitter();

  // ---- the page of rewards
  void initPersonalRewards();
  void initKingdomRewards();
  Ref<Node> addRow(const char* place, int number);
  void showTier(Node& row, int first, int last);
  void addRewards(Node& row, const Table& rewards);

  int splitters_ = 0;
  double linesHeight_ = 0;
  Child<Button> points_{this, "Button_person"}, rewards_{this, "Button_rank"};
  Child<ScrollView> rules_{this, "ScrollView_int"}, list_{this, "ScrollView_list"};
};
