// The bag and the item shop, as two pages. Each page is created when it is first shown.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/ids.h"
#include "app/game/items/bag/bagItemsView.h"
#include "app/game/items/bag/bagShopView.h"
#include "engine/widgets/button.h"

class bagView : public basePanel {
 public:
  // Shows the items in the bag, or the shop.
  void initShowBtn(bool showBag);
  // Scrolls the visible page to the item. Returns false when the page doesn't have it.
  bool shopViewJump(ItemId itemID);
  bool bagViewJump(ItemId itemID);
  void itemsJumpToTab(const std::string& btnName);
  void storeJumpToTab(const std::string& btnName);

  void onMessageListener() override;
  void onEnterPanel() override;
  void onExitPanel() override;
  void endShow() override;
  void onPoolShow() override;
  void onPoolHide() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

 protected:
  struct Look {
    Color shown, other;  // title colours: the visible page's button, the other button
    double viewHeight, shopViewHeight;
  };
  virtual Look look() const { return {{255, 253, 231}, {215, 207, 184}, 795, 795}; }
  // Starts the guide to using items, if the player has the item for it.
  virtual void checkGuide();
  void ctor(const Args& params) override;

 private:
  void showRedPoint();
  void updateDiscount();
  void showFireBorder(bool isRemove);
  void doEnterFunc();

  Child<Node> top_{this, "Top_Node"};
  Child<Node> redPoint_{this, "Image_1"};
  Child<Button> bagButton_{this, "Button_bag"};
  Child<Button> shopButton_{this, "Button_shop"};
  Handle<commonFramTitle> title_;
  Handle<bagItemsView> items_;
  Handle<bagShopView> shop_;
  Ref<Node> fire_;
  bool isChosen_ = false;  // a caller or the player has chosen a page
};
