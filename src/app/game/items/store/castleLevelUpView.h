// Offers the gift of the castle's new level, once. Closes by itself when there is no gift.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/facade/items/rewardEventItem.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class castleLevelUpView : public touchBaseView {
 public:
  using touchBaseView::initData;
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Sets how the player came here, a gRechargeEntranceEnumV3, for analytics.
  void initFromCenter(const Value& entrance) { fromCenter = entrance; }

 protected:
  // ---- differences of the second edition
  virtual void initCfg() { bwSingleH = 125; }
  virtual void initUi();
  virtual void initData();
  virtual void layoutNodeAtOnce();
  virtual void initAwards(const Table& rewards);  // id, count, id, count, …

  void initView();
  void setPriceDisplay();
  Handle<rewardEventItem> getSingleAward() const { return createView<rewardEventItem>(); }
  // Places the awards in rows of four. The first column is at `first`, the next one `pitch` further
  // to the right, and the middle of a row is `aboveRow` above its lower edge.
  void placeAwards(const Table& rewards, double first, double pitch, double aboveRow);

  double bwSingleH = 0;  // the distance from one row of awards to the next
  int castleLv = 0;
  Value curGiftID, fromCenter;
  Child<Node> center_panel{this, "Center_Panel_touch"};
  Child<Text> text_atonce{this, "Text_atonce"}, text_gold{this, "Text_gold"};
  Child<Node> sprite_gold{this, "Sprite_gold"};
  Child<Image> img_castle{this, "Image_castle"};
  Child<ScrollView> scroll{this, "ScrollView_goods"};

 private:
  void showDiscount(const Table& discount);
  void readyBuy();

  Handle<View> button_;
};
