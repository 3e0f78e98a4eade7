// The button for whatever costs something: what it does, above its price. The price tells by its
// colour whether the player can pay. A layout takes it in as "CCS_commonGoldSmallBtn_<what>", in
// any size.
#pragma once

#include "app/constdef/ids.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class commonGoldSmallBtn : public View {
 public:
  // {title}; the second argument means nothing.
  void initData(const Table& data, const Value& = {});
  // Without a title the price stands in the middle.
  void setTitle(const std::string& title);
  void setGold(double gold);
  // A price in another currency, or in items.
  void setPrice(ThingId id, double count);
  // Shows any other text in place of the price; a number gets its commas.
  void setGoldText(const Value& text);
  void onBuy(Fn<void()> buy);
  // A gray button still answers, so that it can tell why.
  void setGray(bool isGray);

 private:
  void fit();

  Child<Button> button_{this, "Button_gold"};
  Child<Text> title_{this, "Text_title"};
  Child<Node> price_{this, "Node_price"};
  Child<Sprite> icon_{this, "Sprite_icon"};
  Child<Text> gold_{this, "Text_gold"};
};
