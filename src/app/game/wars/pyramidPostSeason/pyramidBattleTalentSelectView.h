// Where a fighter activates talents for the battle.
#pragma once

#include <vector>

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/game/wars/pyramidPostSeason/pyramidBattleTalentSingleNode.h"
#include "engine/widgets/button.h"

class pyramidBattleTalentSelectView : public touchBaseView {
 public:
  void ctor(const Args&) override;
  void onMessageListener() override;
  void initData(const Args& = {}) override;

 protected:
  // Overridden by the second edition.
  virtual void initUi() {}
  virtual void updateActivedTalentInfo();
  virtual void showConfirm(bool canConfirm);

  // Fills the row of active talents, `step` points apart.
  void showActived(double step);
  std::vector<int> getActivedAttrList() const;

  Child<Node> row_{this, "Node_Actived_Skill_Content"};
  Child<Text> heading_{this, "Text_Actived_Skill"};
  Child<Button> confirm_{this, "Button_Confirm"};

 private:
  void refreshView();
  void onItemClicked(int index);
  void onBtnSelectedTalentConfirmClick();
  const TalentEntry* selected() const;

  std::vector<TalentEntry> buffData;
  int selectedSkillIndex = 0;
  bool isCheerWin = false;  // whether the player also has the talent won by cheers
  int cheerWinBuffIndex = 0;
  bool isShown_ = false;
  Handle<dynamicScroll> grid_;
};
