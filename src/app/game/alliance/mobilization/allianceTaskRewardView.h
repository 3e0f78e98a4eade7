// The rewards of the mobilization in the alliance's league: by rank in the group, and by stage.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/constdef/ids.h"
#include "engine/widgets/button.h"

class allianceTaskRewardView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& rankType) override { setTouchBtn(rankType[0].integer()); }
  // Opens the page that belongs to a ranking, a gMobilizationRankType.
  void setTouchBtn(int rankType);

 protected:
  // Create a row of each page from its record. Overridden by the second edition.
  virtual Ref<Node> createNode(const Table& record, int position);
  virtual Ref<Node> createStageItem(const Table& record, int position);
  virtual void buttonSwitch(const Button& chosen);
  void showTabs(const Button& chosen, Color chosenTitle, Color otherTitle);
  static Ref<Node> copyOf(const Node& sample);

  Child<Node> itemPanel{this, "Panel_1"}, stageRank{this, "Panel_8"};
  Child<Button> rankTab_{this, "Btn_military"}, stageTab_{this, "Btn_civil"};

 private:
  void onSwitchPage(const Button& tab);
  void showPage(bool isRankPage);
  std::string noteOf(bool isRankPage) const;
  // Adds the cells of a row, each at the x that `place` returns for its number.
  void addItems(Node& row, const Table& reward, ScrollView& list, const Fn<double(int)>& place);
  void itemClick(Node& button, ThingId itemId, const ScrollView& list, const Touch& touch);

  Handle<ctGridScroll> scrollTba[2];
  Weak<Node> pFloor;  // the description of the item under the finger
  Child<ScrollView> ranks_{this, "ScrollView_node"}, stages_{this, "ScrollView_node_0"};
};
