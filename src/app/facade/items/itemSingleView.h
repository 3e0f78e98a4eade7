// A cell of the bag: one thing the player owns, with all that can be told about it at a glance. Its
// origin is its upper left corner.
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
  // What lies outside the visible part of the list can't be tapped.
  void setScroll(ScrollView* scroll);
  // Runs at a tap.
  void setItemDelegate(Fn<void(itemSingleView&)> tapped) { tapped_ = std::move(tapped); }
  // Hears every touch on the cell first; `isInside`: in the visible part of the list.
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
  // How the cell looks in an edition. Places are told from the middle of the cell.
  struct Look {
    Plate cell, frame, item, count, expiry, newMark;
    double countY;
    const char* countFont;  // of the number over the picture
    double countFontScale;
    Plate time;
    double timeY, expiryAside, timeSize, expirySize;
    Color timeColor;
  };
  static const Look& look();

  Ref<Node> makeNode(const ViewTarget& target) override;
  // Whether all parts of all cells are drawn together: the list then has a node for each
  // gBagViewGroupIdDefine.
  void ctor(const Args& params) override;

 private:
  void initUi();
  void initItemUi();
  void showCenterNumber(ItemId itemId);
  void showExpiry(const BagItem& entry);
  void placeExpiry();
  // Counts down what the function tells.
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
