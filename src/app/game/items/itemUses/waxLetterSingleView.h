// A cell of the bag whose item can be put into a letter.
#pragma once

#include "app/facade/items/itemSingleView.h"

class waxLetterSingleView : public itemSingleView {
 public:
  void setData(const Table& record);
  // Called with the cell when a finger has rested on it for a moment, and with null when the finger
  // leaves.
  void setItemPressOnBack(Fn<void(waxLetterSingleView*)> pressed) { pressed_ = std::move(pressed); }
  void setChosen(Fn<void(waxLetterSingleView&)> chosen);
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;

 private:
  void touched(const Touch& touch, bool isInside);

  Fn<void(waxLetterSingleView*)> pressed_;
  TimerId hold_ = 0;
  bool isUsedUp_ = false;  // the touch already had another effect
};
