// A window with the items that serve one purpose, which the player can use or buy.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/facade/items/itemBuyScroll.h"
#include "app/state/base/request.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class itemUseView : public touchBaseView {
 public:
  // The gItemType of the items to show, and extra data for each use.
  void initData(const Args& data) override;
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;
  // The items to show, and the texts around them.
  virtual Table items();
  virtual std::string title() const;
  virtual bool hasHeader() const { return false; }
  // Extra data for the request to use an item.
  virtual Value useExtra() const { return extra_; }
  // Uses an item that the player has, after a press on its button.
  virtual void use(int itemId) { order(itemId); }
  Request order(int itemId);  // asks the server to use one of these items
  // Updates the window, also when the player's items, gold or resources have changed.
  virtual void refresh();
  void showGoldButton(const std::string& title, const std::string& price);
  // Extends the list into the space of a hidden header or button.
  void placeList();

  Child<Text> des_{this, "Text_des"};
  Child<Node> progress_{this, "CCS_commonProgressBar_time"};
  Child<Node> tabs_{this, "Node_tabs"};
  Child<Button> goldButton_{this, "Button_gold"};

 private:
  void pressed(const ItemBarControl& control);

  Child<Text> empty_{this, "Text_empty"};
  Child<Text> goldTitle_{this, "Text_goldTitle"};
  Child<Text> gold_{this, "Text_goldPrice"};
  Handle<itemBuyScroll> list_;
  int itemType_ = 0;
  Value extra_;
};
