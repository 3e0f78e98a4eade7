// The button for anything that costs something: a title above the price. The colour of the price
// shows whether the player can pay. Layouts include it as "CCS_commonGoldSmallBtn_<what>", in any
// size.
#pragma once

#include "app/constdef/ids.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class commonGoldSmallBtn : public View {
 public:
  // Takes {title}; the second argument is unused.
  void initData(const Table& data, const Value& = {});
  // Without a title, the price is in the middle.
  void setTitle(const std::string& title);
  void setGold(double gold);
  // Shows a price in another currency, or in items.
  void setPrice(ThingId id, double count);
  // Shows any other text in place of the price; a number gets its commas.
  void setGoldText(const Value& text);
  void onBuy(Fn<void()> buy);
  // A grey button still reacts to taps, so that it can say why it is grey.
  void setGray(bool isGray);

 private:
  void fit();

  Child<Button> button_{this, "Button_gold"};
  Child<Text> title_{this, "Text_title"};
  Child<Node> price_{this, "Node_price"};
  Child<Sprite> icon_{this, "Sprite_icon"};
  Child<Text> gold_{this, "Text_gold"};
};
