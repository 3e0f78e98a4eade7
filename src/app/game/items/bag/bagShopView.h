// The item shop in the bag: its goods by category, two in a row. The view's origin is its upper
// left corner.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/game/items/bag/shopFloor.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class bagShopView : public basePanel {
 public:
  void initData(const Args& = {}) override;  // updates the whole view
  // `btnName` is "btnHot", "btnWar", "btnBuf", "btnRes" or "btnOther".
  void jumpToTab(const std::string& btnName);
  // Scrolls to the item and highlights it. Returns false when the shop doesn't sell it.
  bool jumpToItem(ItemId itemID);
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;

 private:
  struct Tab {
    const char* list;
    Button* button;
  };
  void showSale();
  void addGroupNode();
  void initBagButton();
  void updateRedPoint();
  void updateCurBtn(int tab, ItemId itemID = {});
  void refreshBtnTextColor();
  Table filterNotBuyTimes(const Table& goods) const;
  void updateListView(ItemId itemID = {});
  Handle<shopFloor> floorAt(int place, int count);
  void markAsRead(const std::string& list, const Table& goods);

  Child<ScrollView> scroll_{this, "ScrollView_shop"};
  Child<Node> ground_{this, "Top_Node_bg"};
  Child<Node> back_{this, "Node_back_1"};
  Child<Node> scene_{this, "Node_4"};
  Child<Node> buttons_{this, "Node_btns"};
  Child<Node> tabGroup_{this, "Node_btns_GroupID"};
  Child<Button> template_{this, "Button_right1"};
  Child<Button> sale_{this, "Button_sale"};
  std::vector<Tab> tabs_;
  std::vector<Handle<shopFloor>> floors_;
  Table goods_;  // the shop's lists of goods, by the lists' names
  Table redPoints_;
  int tab_ = 0;
};
