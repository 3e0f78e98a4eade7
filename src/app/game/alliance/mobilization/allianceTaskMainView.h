// The mobilization's newer screen: the player's quests and the two rankings, a tab each. The
// activity centre opens this screen for the event of the quests, and opens allianceTaskView for the
// event of the tasks.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class allianceTaskMainView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Updates whether the rankings are locked, how many rewards wait for the player, and the time
  // left.
  void initData(const Args& data) override;

 protected:
  // Overridden by the second edition.
  virtual void initUI() {}
  virtual void offsetLockLabel(bool isNormal) {}

  static Node& labelOf(Button& tab) { return tab.at("text_tab"); }
  Child<Button> quest_{this, "Top_btnQuest"}, playerRank_{this, "Top_btnRank"},
      allianceRank_{this, "Top_btnAllRank"};

 private:
  void btnQuestCallback();
  void onRankEvent(Button& tab);
  void refreshBtnState(const Button& chosen);
  void setNodeRed();
  void updateTime();

  Handle<basePanel> nodeQuest, nodeRank;
  Child<Node> content_{this, "nodeAdd"};
};
