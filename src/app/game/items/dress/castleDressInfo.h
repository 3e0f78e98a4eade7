// Cards of castles' looks, a page each.
#pragma once

#include <vector>

#include "app/common/panels/touchBaseView.h"
#include "app/constdef/ids.h"
#include "app/game/items/dress/castleInfoSingle.h"
#include "engine/widgets/pageView.h"

class castleDressInfo : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Before the data: previews what an item gives.
  void hideDayAndSource(bool isHide, ItemId itemId);
  // Which one was tapped, and all by their skins: lists of which the first dress is shown.
  void initData(const Args& data) override;
  void setPageIndex(int page);  // from 1

 private:
  void addPage(const Value& dress);
  void showArrows(int page);

  bool isItem_ = false;
  Value itemId_;
  std::vector<Handle<castleInfoSingle>> cards_;
  Child<PageView> pages_{this, "PageView_dress"};
};
