// A cell of the bag, which shows everything about an item that can be seen at a glance. The origin
// is the top left corner.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/common/widgets/timerLabel.h"
#include "app/constdef/ids.h"
#include "app/facade/items/commonItems.h"
#include "app/state/items/backpackCtrl.h"
#include "engine/widgets/button.h"

class ScrollView;

class itemSingleView : public baseView {
 public:
  // {itemData = a BagItem, itemPos = whatever the owner wants to read back}; without `itemData` the
  // cell is empty.
  void initData(const Table& record);
  const Table& tableItem() const { return tableItem_; }

  void setNewVisible(bool isVisible) { newMark_->setVisible(isVisible); }
  // Cells outside the visible part of the list can't be tapped.
  void setScroll(ScrollView* scroll);
  void setItemDelegate(Fn<void(itemSingleView&)> tapped) { tapped_ = std::move(tapped); }
  // `touched` gets every touch on the cell, before the cell reacts to it. `isInside` tells whether
  // the touch is in the visible part of the list.
  using TouchDelegate = Fn<void(itemSingleView&, const Touch& touch, bool isInside)>;
  void setItemClickDelegate(TouchDelegate touched) { touched_ = std::move(touched); }
  void hideItemCenterNum() { centerNumber_->setVisible(false); }
  void setDark(bool isDark);
  void addItemUseEffect();
  void addFrameEffect(ThingId itemID);
  void removeTimeHandle();

  Button* btnItem = nullptr;
  Node* item = nullptr;  // made when the cell first holds something

 protected:
  struct Plate {
    const char* frame;
    Size size;
  };
  // The look of the cell in one edition. Positions are relative to the middle of the cell.
  struct Look {
    Plate cell, frame, item, count, expiry, newMark;
    double countY;
    const char* countFont;  // for the number over the picture
    Plate time;
    double timeY, expiryAside, timeSize, expirySize;
    Color timeColor;
  };
  static const Look& look();

  Ref<Node> makeNode(const ViewTarget& target) override;
  // Takes whether the parts of all cells are drawn in groups. If so, the list must have a node for
  // each gBagViewGroupIdDefine.
  void ctor(const Args& params) override;

 private:
  void initUi();
  void initItemUi();
  void showCenterNumber(ItemId itemId);
  void showExpiry(const BagItem& entry);
  void placeExpiry();
  // Shows a countdown of the seconds that `secondsLeft` returns.
  void startCountdown(Fn<double()> secondsLeft, bool withDays);
  void countDown(const BagItem& entry);
  void heard(const Touch& touch);
  void joinGroup(Node& part, int group) const;
  void joinEffectGroup(Node* effect) const;

  Table tableItem_;
  bool enableGid_ = false;
  Image* frame_ = nullptr;
  Sprite* newMark_ = nullptr;
  Text* centerNumber_ = nullptr;
  Handle<commonItems> picture_;
  Text* count_ = nullptr;
  Node* spriteTimeBg_ = nullptr;
  Handle<timerLabel> timeNum_;
  Node* remainTime_ = nullptr;
  Text* remainText_ = nullptr;
  TimerId timeHandle_ = 0;
  Weak<Node> scroll_;
  Fn<void(itemSingleView&)> tapped_;
  TouchDelegate touched_;
};
