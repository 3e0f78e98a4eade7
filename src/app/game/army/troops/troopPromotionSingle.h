// A kind that can be promoted, in the list of the promotion screen.
#pragma once

#include "app/facade/army/soldierItem.h"

class troopPromotionSingle : public baseView {
 public:
  void initData(int id);
  void setBtnCallBack(Fn<void(int id)> callBack) { callBack_ = std::move(callBack); }
  void defaultSelection();                     // selects the cell without a sound
  int getCrunId() const { return chosenId_; }  // 0 until the cell has been selected
  void getBtnTag(int id);                      // deselects the cell if it shows that kind
  void updateCount();

 protected:
  void ctor(const Args& params) override;

 private:
  Child<Node> select_{this, "spriteSelect"}, button_{this, "btnSelect"};
  Handle<soldierItem> item_ = {};
  Fn<void(int)> callBack_;
  int id_ = 0, chosenId_ = 0;
};
