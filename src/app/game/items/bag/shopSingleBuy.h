// Asks how many of an item to buy in the shop, and buys them.
#pragma once

#include <array>
#include <optional>

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/commonSlider.h"
#include "app/constdef/ids.h"
#include "app/facade/items/commonItems.h"
#include "app/game/items/bag/resourceShortage.h"
#include "app/state/shop/shopltCtrl.h"

class shopSingleBuy : public touchBaseView {
 public:
  // Returns whether the player has reached the limit for the item, and tells them if so.
  static bool tellSoldOut(const ShopItem& good);

  // `data`: a ShopItem, and {maxCount, useOtherMax, curValue}. `maxCount` is the caller's own
  // limit; with `useOtherMax` it applies even if the player can't pay for that many. `curValue` is
  // the initial count.
  void initData(const Args& data) override;
  void endShow() override;
  void onMessageListener() override;
  // Sets whether the items are used as soon as they are bought.
  void setUseAndBuy(bool isUsed);
  // Sets which resources the player is short of (see `ResourceShortage::set`). Must be called after
  // `initData`.
  void setNeedResCount(const Table& needList);
  // Selects as many purchases as are needed to get `needCount` units.
  void setCanBuyCountByNeedCount(double needCount);
  void quickBuy(double count);
  // Makes the item's picture fly in from `fromPos`. The second edition has no such animation.
  virtual void setActionData(const Value& fromPos);

  // For other shops: only asks for a count from 1 to `curNum`, and passes it to the handler.
  // `params` may contain the `scale` of the currency's picture and the `gap` beside it.
  void initExchangeData(ItemId targetID, const Value& exchangeID, double singCount, double curNum,
                        double curValue, const Table& params);
  void setExchangeHandler(const Function& handle) { exchange_ = handle; }
  void setIconGoldImage(ThingId itemId, const Value& scale);

 protected:
  struct Colors {
    Color editBox;
    ResourceShortage::Colors need;
    Color goldNormal, goldOldNormal, goldNotEnough;
  };
  virtual Colors colors() const;
  void ctor(const Args& params) override;

 private:
  bool clientDiscountFlag() const { return shopltCtrl::isReduced(good_); }
  double needPrice() const { return shopltCtrl::getCurrentPrice(good_); }
  double balance() const;
  double canBuyMax() const;
  double curMaxCount() const;
  double callersMost() const;
  double slidersMost() const { return callersMost() > 0 ? callersMost() : curMaxCount(); }
  void refresh();
  void showThing(ItemId itemId);
  void showLimit();
  void setSlider(double most, double value);
  void valueChanged(double value);
  void showPrice();
  void showPayable(Text& label, double price, Color color);
  void showYield();
  void coverNeed();
  void buy();
  void send();

  Child<Text> name_{this, "Text_name"};
  Child<Text> description_{this, "Text_des"};
  Child<Node> limit_{this, "Node_limit"};
  Child<Text> limitText_{this, "Text_limit"};
  Child<Node> priceRow_{this, "Node_Buy"};
  Child<Image> currency_{this, "Image_gold"};
  Child<Text> price_{this, "Text_needPay"};
  Child<Node> oldPriceRow_{this, "Node_Old_Buy"};
  Child<Text> oldPrice_{this, "Text_old_buy"};
  Child<Node> strike_{this, "Image_strike"};
  Child<Text> resNotice_{this, "Text_resNotice"};
  Child<Text> needLine_{this, "Text_notice"};
  Child<Button> buy_{this, "Button_Buy"};
  Handle<commonItems> picture_;
  Handle<commonSlider> slider_;
  ShopItem good_;
  Table options_;
  ResourceShortage need_{false};
  double needBuy_ = 1;
  std::optional<std::array<double, 3>> terms_;  // balance, price and limit at the last refresh
  std::optional<double> singCount_;             // price per piece, instead of the shop's
  Function exchange_;
  bool useAndBuy_ = false;
  bool hasCovered_ = false;  // a count that covers the initial shortage was selected
};
