// The hub of the battles between servers: a carousel of buttons, and a page for each button. The
// pages slide along when the carousel turns.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/tabMachine/tab.h"
#include "app/game/wars/battleHub/battleActivitySingleButton.h"
#include "app/game/wars/battleHub/ellipseSwitchNode.h"

class battleActivityMain : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onEnterPanel() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

  // `setDataList` sets the activities, and adds fillers if there are fewer than three. `initData`
  // selects the first activity to show.
  virtual void setDataList(const Table& list);
  void initData(const Args& index) override;

  // These switch to an activity immediately.
  void switchToPyramidBattle() { switchTo("pyramidWarCtrl", true); }
  void switchToDevilValley() { switchTo("devilValleyCtrl", true); }
  void btnSwithToRemainsWar() { switchTo("remainsTeamCtrl", true); }
  Tab tabSwithToPyramidWar() { return tabSwitchTo("pyramidWarCtrl"); }
  Tab tabSwithToDevilValley() { return tabSwitchTo("devilValleyCtrl"); }
  Tab tabSwithToRemainsWar() { return tabSwitchTo("remainsTeamCtrl"); }

 protected:
  // Overridden in the second edition.
  virtual void initUi();
  virtual void initTitle();
  virtual BattleActivity filler(int position) const;
  virtual void onPageSwitchToCenter(const BattleActivity& entry) {}
  virtual void playCenterButtonEffect();
  virtual double pageDrop(double scale) const { return 0; }
  virtual void placePage(Node& page) {}

  const BattleActivity* current() const;
  battleActivitySingleButton& buttonOf(int position) const;

  std::vector<BattleActivity> dataList;
  int curIndex = 1;

 private:
  void switchTo(std::string_view ctrlName, bool setsTitle);
  Tab tabSwitchTo(std::string_view ctrlName);
  void turn(int by);
  void onEllipseSwitchToTargetPos(int event, int index, const ellipseSwitchNode::Place& place);
  void reached(int index);
  void removeAllButtonEffect();
  void initSingleEllipseNodeBtn(int position);
  void initSinglePage(int position);
  basePanel* pageOf(int position) const;
  void tellPage(int position);

  std::vector<Ref<Node>> innerPages;
  Handle<ellipseSwitchNode> switcher_;
  Child<Node> touchArea_{this, "Top_FNoChange_IncludeSelf_Size_PageView_top"},
      pages_{this, "Top_Node_Content"}, template_{this, "container_Template"};
};
