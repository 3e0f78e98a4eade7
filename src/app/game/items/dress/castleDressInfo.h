// The cards of the castle's looks, one per page.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/constdef/ids.h"
#include "app/game/items/dress/castleInfoSingle.h"
#include "engine/widgets/pageView.h"

class castleDressInfo : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Sets whether the view previews the dress of an item, without its durations and sources. Must be
  // called before `initData`.
  void hideDayAndSource(bool isHide, ItemId itemId);
  // `data`: the skin that was tapped, and a list of dresses for each skin. The first dress of each
  // list is shown.
  void initData(const Args& data) override;
  void setPageIndex(int page);  // from 1

 private:
  void shrink();
  void addPage(const Value& dress);
  void showArrows(int page);

  bool isItem_ = false;
  Value itemId_;
  Child<PageView> pages_{this, "PageView_dress"};
};
