// One dress in the cart.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/items/dress/older/dressEntry.h"
#include "engine/widgets/checkBox.h"

class castleChangeCartSingle : public basePanel {
 public:
  using basePanel::initData;
  // `charge` is what the dress costs now: 0 while it isn't ticked, nothing once it was removed from
  // the cart.
  using Handler = Fn<void(int shopItemID, std::optional<double> charge)>;

  void ctor(const Args& params) override;
  void initData(const DressRecord& entry, double charge);
  void setCheck(bool isTicked) { check_->setSelected(isTicked); }
  // Sets the list that holds the row. A row that is scrolled out of view can't be tapped.
  void setScroll(Node* scroll) { scroll_ = scroll; }
  void setHandle(Handler handler) { handle_ = std::move(handler); }

 private:
  void remove();

  DressRecord entry_;
  Weak<Node> scroll_;
  Handler handle_;
  Child<CheckBox> check_{this, "CheckBox_buy"};
};
