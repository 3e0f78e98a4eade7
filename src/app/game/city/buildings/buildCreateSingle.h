// One condition of building, upgrading or unlocking: what it takes, whether the player has it, and
// a button that leads to where it can be had. The panel around it decides what the button does.
#pragma once

#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/baseView.h"
#include "engine/base/record.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

inline constexpr int BUILD_CONDITION_TYPE_BUILD = 1;  // another building's level
inline constexpr int BUILD_CONDITION_TYPE_RES = 2;
inline constexpr int BUILD_CONDITION_TYPE_TOOL = 3;        // an item
inline constexpr int BUILD_CONDITION_TYPE_TIME = 4;        // a builder who is at work
inline constexpr int BUILD_CONDITION_TYPE_WE = 5;          // a war badge
inline constexpr int BUILD_CONDITION_TYPE_WANGTUBAYE = 6;  // the kingdom's task

struct BuildCondition : Record {
  RECORD(BuildCondition)
  FIELD(int, singleType)
  FIELD(Table, singleData)  // an entry of BuildData, or the Queue of a busy builder
  FIELD(int, index)         // in the list, from 0
  FIELD(bool, maxWarBadge)  // so many badges can't be bought
};

class buildCreateSingle : public baseView {
 public:
  // It may begin with a condition.
  void ctor(const Args& record) override {
    if (!record.empty()) initData(record[0].table());
  }
  void initData(const BuildCondition& record);
  // Hears a touch on the button, and the end of a busy builder's work.
  void setBtnCallBcak(Fn<void(const BuildCondition&)> callBack) { callBack_ = std::move(callBack); }
  bool getIsMet() const { return isMet_; }
  // Shows what a resource costs on a lucky day; answers whether the player has that much.
  bool luckOpen(bool open);
  Value getResId() const { return record_.singleData()["resid"]; }
  void setMaxWarBadge();
  const BuildCondition& record() const { return record_; }
  Button& btnJump() const { return *jump_; }

 private:
  void showMet(bool isMet);
  void showIcon(const std::string& frame, double height);
  void showButton(const char* title);
  void showBuilding();
  void showResource();
  void showStock(bool isShown);
  void showItem();
  void showQueue();
  void showTask();
  void tick();
  void tell();

  Child<Image> bg_{this, "Image_bg"}, icon_{this, "Image_icon"};
  Child<Text> stock_{this, "Text_stock"}, des_{this, "Text_des"};
  Child<Node> needNode_{this, "Node_Text"};
  Child<Text> needOrigin_{this, "Text_needValueOrigin"}, need_{this, "Text_needValue"};
  Child<Node> redLine_{this, "Image_Red_Line"};
  Child<Button> jump_{this, "Button_jump"};
  Child<Image> state_{this, "Image_state"};
  Child<Node> luckLine_{this, "Sprite_luckLine"};
  Child<Text> luckValue_{this, "Text_luckValue"};
  BuildCondition record_;
  Fn<void(const BuildCondition&)> callBack_;
  bool isMet_ = false;
  TimerId timer_ = 0;
};
