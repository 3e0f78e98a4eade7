// Asks before gold is spent.
#pragma once

#include "app/common/dialogs/commonPromptBox.h"

class commonBuyBox : public commonPromptBox {
 public:
  // {msg, gold, title, parameter, costTime, msgEx}
  void initData(const Args& data) override;
  // The handler receives MSGBOX_CALLBACK_YES when the player buys.
  void setHandle(const Function& handle);
  void setBtnBuy(bool canBuy);
  // For prices in items: shows `icon` in place of the gold icon.
  void setUseToolStyle(const Value& icon);
  void setMsgExText(const std::string& text) { setTextWarmming(text); }
  void setGoldLabel(double gold);
  // Counts down beside the price, and closes the box at the end.
  void setRemainTime(double seconds);

 protected:
  void ctor(const Args& params) override;
  std::vector<Node*> lines() override;

 private:
  Child<Node> price_{this, "Node_gold"};
  Child<Text> gold_{this, "Text_gold"};
  Child<Image> goldIcon_{this, "Image_gold"};
  Child<Text> time_{this, "Text_time"};
};
