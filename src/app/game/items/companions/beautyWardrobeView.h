// A companion in her outfits, one outfit per page. The player chooses which outfit she wears.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/state/companions/beautyCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/pageView.h"

class beautyWardrobeView : public basePanel {
 public:
  enum eClothStage { level_1 = 1, level_2 = 2, level_3 = 3 };

  void initData(const Args& data) override;  // the companion, and the outfit that she wears
  void setHandleReplace(Fn<void(int stage)> handle) { handleReplace_ = handle; }

 protected:
  void ctor(const Args& params) override;

 private:
  static int pageOf(int stage);
  static int stageOf(int page);
  Ref<Node> createOneBeautyPanel(int stage);
  void refreshView();
  void turn(int by);
  void onReplace();

  Child<PageView> pages_{this, "Size_PageView_content"};
  Child<Button> left_{this, "Button_left"}, right_{this, "Button_right"};
  Child<Button> replace_{this, "Button_replace"};
  Child<Text> tip_{this, "Text_tip"};
  Value beautyId_;
  Beauty beauty_;
  int curOldClothStage_ = level_1, curSelectedClothStage_ = level_1, curMaxClothStage_ = level_1;
  double offsetY_ = 0, offsetScale_ = 0;
  Fn<void(int)> handleReplace_;
};
