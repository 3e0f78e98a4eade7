// One treasure of the store house: on offer, the player's own, or one that they can help to open.
#pragma once

#include <array>
#include <map>
#include <vector>

#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/basePanel.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class ScrollView;

// What a row of the store house shows of a treasure.
struct TreasureRow {
  Treasure data;
  double tipText = 0;  // seconds that the opening takes
  int status = 0;      // gTreasureDigStatus, or gTreasureHelpStatus in the help list
  double time = 0;     // seconds that the row counts down
  std::string assistNickName = {};
  int btnStyle = 4;  // 1 text, 2 text and price, 3 disabled, 4 no button
  std::string text = {};
  double gold = 0;
  bool isReward = false, isBtnFree = false;
  double curTime = 0, totalTime = 0;  // seconds left and in total, if the price falls over time
  Fn<void(const Treasure& treasure)> handle = {};  // runs when the button is tapped
};

class allianceStoreHouseSingle : public basePanel {
 public:
  enum Style { Offered = 1, Own = 2, Help = 3 };

  void ctor(const Args& params) override;

  // Sets the list around the row. Parts of the row that are scrolled out of the list can't be
  // tapped.
  void setScroll(ScrollView* scroll) { scroll_ = scroll; }
  void updateSingle(int style, const TreasureRow& row);

  void doShowAction();           // unfolds the row
  void setPanelScale();          // folds the row immediately
  void resetPanelScale();        // unfolds the row immediately
  void doFilpAction(int index);  // folds the row with an effect, later for a higher `index`

  // Whether a player's record is being loaded after a tap on their picture. Shared by all rows.
  static bool isOpenLordInfo;

 private:
  void showTreasure(const Treasure& treasure);
  void showEffects(int quality);
  void initAwards(const Table& award);
  void setTipText(double seconds);
  void setTipStatus(const TreasureRow& row);
  void setHelpTipStatus(const TreasureRow& row);
  void countDown(const char* key, Color color, double seconds, const char* end);
  void setBtnBoxInfo(const TreasureRow& row);
  std::string buttonFrame(const TreasureRow& row) const;
  void setPrice(const TreasureRow& row);
  void setHeadInfo(const Treasure& treasure);
  void headTapped();
  void clearTimer();

  int style_ = Offered;
  ScrollView* scroll_ = nullptr;
  Treasure treasure_;
  Fn<void(const Treasure&)> handle_;
  TimerId tipTimer_ = 0, goldTimer_ = 0;
  std::map<int, std::array<Ref<Node>, 2>> effects_;  // by quality: behind the box, in front of it
  std::vector<Handle<rewardEventItem>> awards_;

  Child<Node> panel_{this, "Panel_touch"};
  Child<Text> name_{this, "Text_name"}, tip_{this, "Text_tip"}, helper_{this, "Text_helper"};
  Child<Button> button_{this, "Button_box"};
  Child<Node> info_{this, "Node_info"}, box_{this, "Image_box"};
};
