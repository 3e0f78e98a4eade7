// Lists the attributes that each sub-hall of the gem palace adds.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/state/warGems/warGemCtrl.h"

// Subclasses can override `showAttributes` to draw a row's attributes differently; making and
// refreshing the rows stays here.
class wargemPalaceAllHallAttributes : public touchBaseView {
 public:
  void initData(const Args& data) override;
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;
  virtual void showAttributes(Node& row, const List<HallAttribute>& attributes);
  static constexpr int kLines = 5;

 private:
  // `reused` is an earlier row to fill again, or null if one must be cloned from `template_`.
  Ref<Node> fill(int subHallType, Node* reused);

  Child<Node> template_{this, "Panel_Template"};
  Handle<dynamicScroll> list_;
};
