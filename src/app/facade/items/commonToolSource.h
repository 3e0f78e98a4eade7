// Where to get an item: how many the player has, and a way to the shop if it sells the item.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class commonToolSource : public touchBaseView {
 public:
  void initData(const Args& data) override;  // {id, needCount}
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;

 private:
  void showOwned();

  Value id_, need_;
  Child<Node> item_{this, "Node_item"};
  Child<Text> name_{this, "Text_name"};
  Child<Text> own_{this, "Text_own"};
  Child<Text> des_{this, "Text_des"};
  Child<Text> others_{this, "Text_others"};
  Child<Button> shop_{this, "Button_shop"};
};
