// Levels up a gem in its hole: the player feeds it gems from the bag.
#pragma once

#include "app/common/nodes/freshOffer.h"
#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/game/items/warGem/gemHole.h"
#include "app/game/items/warGem/materialChoice.h"
#include "app/game/items/warGem/wargemCompositeListSingle.h"
#include "engine/effects/progressTimer.h"
#include "engine/layout/timeline.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/loadingBar.h"
#include "engine/widgets/scrollView.h"

class wargemLevelUpView : public basePanel {
 public:
  // `data`: the gem, whether it is in a hole, and the hole's GemHoleRecord.
  void initData(const Args& data) override;
  void onMessageListener() override;
  Tab tabMain() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  // ---- the gem
  void setToMid(int gemId);
  void showGem();
  void nextMid();
  void updateLevelMax();
  void showBlocks(bool isMax);
  void bagChanged();

  // ---- material for levelling
  void initAutoMaterialCount();
  void onSelfMaterialCountChange();
  void onFastSelect();
  void showFastSelect();
  std::vector<int> materialIds() const;
  void buildGrid(bool isSorted);
  void refreshGrid();
  void fillCell(const CellInfo& info);
  bool itemClickCallBack(int gemId);
  bool onItemRemoveClickCallBack(int gemId);
  void showChange();
  // Makes the bar rise from 0 to its new value, or jump to it if `rises` is false.
  void updateMaterialProgress(bool rises = true);
  void showCount(double stones, double need);

  // ---- levelling, in wargemLevelUpAnimation.cpp
  void onLevelUp();
  bool isLevelling() const;
  Timeline& timeline();
  Tab tabReqLevelUp();
  Tab tabLoopAni();
  Tab tabBar();
  Tab tabFlyEffect(wargemCompositeListSingle& cell);
  static Tab tabGemIconLight(Node& node, double fadeIn, double fadeOut);
  Tab tabNewBarProgressAni(double childNum, double total, double percent);
  void flyIn(Context& flow);
  void endLevelUp();

  Child<Sprite> icon_{this, "Sprite_gem"};
  Child<Sprite> iconLight_{this, "Sprite_gem_light"};
  Child<Node> attributes_{this, "Node_attribute"};
  Child<LoadingBar> baseBar_{this, "LoadingBar_base"};
  Child<LoadingBar> selectionBar_{this, "LoadingBar_select"};
  Child<Node> barLight_{this, "Image_bar_light"};
  Child<Text> progress_{this, "Text_progress"};
  Child<ScrollView> scroll_{this, "Top_Size_ScrollView_gems"};
  Child<Button> levelUp_{this, "Button_levelUp"};
  Child<Button> fastSelect_{this, "Button_fastSelect"};
  Child<Button> shop_{this, "Button_shop"};
  Child<Node> blocker_{this, "Panel_block"};
  Ref<ProgressTimer> ring_;
  Ref<Timeline> timeline_;
  Ref<eventTable> rows_ = make<eventTable>();
  Handle<commonLayout> grid_;

  int curMid = 0, toMid = 0;  // the gem, and the gem of the next level or 0
  bool isInlaid_ = false;
  GemHoleRecord otherData;
  materialChoice choice_;
  bool hasEnough_ = false;  // whether the last automatic choice sufficed
  bool isReset = true;      // the fast-select button clears the choice
  bool isBarNewAnimation = false;
  double changedAt_ = 0;  // when the choice last changed
  int effectIndex = 1;
  bool hasBagChanged_ = false;  // the bag has changed since the level-up began
  FreshOffer nextLevel_;
};
