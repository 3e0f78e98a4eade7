// One kind of present in the row of presents for companions.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"

// A cell that shows a present and reports taps. Its owner reads the id and count from it and
// decides which cell is selected.
class beautyPresentSingle : public basePanel {
 public:
  void initData(const Args& data) override;  // the item's id
  void refreshCount();
  void setSelected(bool flag);
  // Set this before the cell can be tapped, because the tap calls it directly.
  void setHandler(Fn<void(beautyPresentSingle& cell)> handler) { clickHandler_ = handler; }
  Value getItemId() const { return itemId_; }
  double getCount() const { return count_; }

  void onMessageListener() override;
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;

 private:
  // Depends on the id, so the cell must hold the same id when it adds its listener and when it
  // removes it.
  std::string tag() const { return "BEAUTY_PRESENT_SINGLE_" + itemId_.text(); }
  void touched(const Touch& touch);
  void showTip();
  void hideTip();

  Child<Node> selected_{this, "item_selected"}, panel_{this, "Panel_item"};
  Child<Node> image_{this, "Image_item"};
  Child<Text> num_{this, "Text_num"}, love_{this, "Text_love_value"};
  Value itemId_ = 0;
  double count_ = 0;
  bool isSelected_ = false, isMoved_ = false;
  // The action that will show the tip, kept so that it can be stopped.
  int pendingTip_ = 0;
  // Weak, because the tip may already have been removed elsewhere.
  Weak<Node> gItemTip_;
  Fn<void(beautyPresentSingle&)> clickHandler_;
};
