// A strip of dresses that snaps to one of them. The dress in the middle is larger than the others,
// and what can be done with it is shown below.
//
// The owner sets the surrounding list, fills the strip with at least one entry and opens its
// information with `setInfo`. MESSAGE_ITEM_CASTLE_SCROLL_CHANGE tells when the surrounding list
// must stand still: {mainLock} while the strip is dragged, {mainUnLock} when it has come to rest.
// {floorUnLock} lets the strip take touches again.
#pragma once

#include <vector>

#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/basePanel.h"
#include "app/game/items/dress/older/castleChangeSingle.h"
#include "engine/widgets/button.h"
#include "engine/widgets/windowedList.h"

class castleChangeFloor : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // `data`: the entries, and optionally `true` to open the information as well.
  void initData(const Args& data) override;
  void updateData(const Table& entries);
  void recycleAll();
  void setInfo(bool isOpen);

  void setScroll(ScrollView* around) { parentScroll_ = around; }
  // Called when the player has settled on another dress.
  void setHandle(Fn<void(castleChangeFloor& strip)> handler) { handle_ = std::move(handler); }
  void setActionHandle(castleChangeSingle::CartHandler handler) {
    actionHandle_ = std::move(handler);
  }
  int curI() const { return curI_; }  // from 1
  const DressRecord& current() const { return castleListData_[curI_ - 1]; }

 private:
  // ---- the strip
  double slotX(int index) const;
  void updateSize(bool sameCount = false);
  void updateSingles();
  int nearest() const;
  void pointCurSelectSingle(bool updateCurI = false);
  bool bounceSingle();
  void selectedCellIndex(int index, double time, bool attenuated, double extra = 0);
  void scrollingEnded();
  void touched(const Touch& touch);
  void tapped(const Touch& touch);
  void lockForStep();

  // ---- information about the dress in the middle
  void updateInfo();
  void showShop(const DressRecord& entry);
  void showWardrobe(const DressRecord& entry);
  void setDescription(const std::string& text, double height);
  void tick();
  void toggleCart();
  void use();
  void buy(bool andWear);

  enum Action { UseItem = 1, Restore = 2, Wear = 3 };

  std::vector<DressRecord> castleListData_;
  Ref<WindowedList> cards_;
  int curI_ = 1;
  int isScrollToIndex_ = 0;  // pending step: -1 to the left, 1 to the right
  bool isBounceEnd_ = false, hasInit_ = false, singleIsMoved_ = false, isOpen_ = false;
  Action action_ = UseItem;
  TimerId timer_ = 0;
  Weak<ScrollView> parentScroll_;
  Fn<void(castleChangeFloor&)> handle_;
  castleChangeSingle::CartHandler actionHandle_;
  Child<ScrollView> list_{this, "ScrollView_floor"};
  Child<Node> center_{this, "Image_center"}, info_{this, "Node_info"}, cart_{this, "Sprite_cart"};
  Child<Node> sale_{this, "Image_sale"}, price_{this, "Node_price"};
  Child<Text> des_{this, "Text_des"}, time_{this, "Text_time"}, count_{this, "Text_count"};
  Child<Button> buy_{this, "Button_buy"}, buyWear_{this, "Button_buyWear"},
      use_{this, "Button_use"};
};
