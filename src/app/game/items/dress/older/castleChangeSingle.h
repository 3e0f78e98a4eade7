// A card of the older dress screens: one dress of the shop or the wardrobe.
#pragma once

#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/basePanel.h"
#include "app/game/items/dress/older/dressEntry.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class ScrollView;

class castleChangeSingle : public basePanel {
 public:
  using basePanel::initData;
  // `from` is the icon's place on the screen when the dress was put into the cart, and empty when
  // it was taken out.
  using CartHandler = Fn<void(const std::optional<Point>& from, int dressID)>;
  // Called when the card is chosen. `wasNew`: this cleared the mark of a new item.
  using Handler = Fn<void(const DressRecord& entry, bool wasNew)>;

  void ctor(const Args& params) override;
  void initData(const DressRecord& entry);
  // Highlights the card if it shows `current`. Returns whether it does.
  bool updateCurDress(const DressRecord& current);
  // Sets the list that holds the card. A card that is scrolled out of view can't be tapped.
  void setScroll(Node* scroll) { scroll_ = scroll; }
  void setActionHandle(CartHandler handler) { actionHandle_ = std::move(handler); }
  void setHandle(Handler handler) { handle_ = std::move(handler); }

 private:
  void showIcon();
  void updateInfo();
  void showShop();
  void showWardrobe();
  void tick();
  void touched(const Touch& touch);
  void toggleCart();
  void choose();

  DressRecord classData_;
  TimerId timer_ = 0;
  double iconScale_ = 1;
  Weak<Node> scroll_;
  CartHandler actionHandle_;
  Handler handle_;
  Child<Node> panel_{this, "Panel_touch"}, shop_{this, "Node_shop"}, select_{this, "Image_select"};
  Child<Node> cart_{this, "Sprite_cart"}, sale_{this, "Image_sale"}, new_{this, "Image_new"};
  Child<Image> icon_{this, "Image_icon"};
  Child<Text> price_{this, "Text_price"}, salePrice_{this, "Text_salePrice"};
  Child<Text> tip_{this, "Text_tip"}, saleTime_{this, "Text_saleTime"}, state_{this, "Text_state"};
};
