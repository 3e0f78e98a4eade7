// One condition for building, upgrading or unlocking: what is needed, whether the player has it,
// and a button that leads to where they can get it. The surrounding panel decides what the button
// does.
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
inline constexpr int BUILD_CONDITION_TYPE_TIME = 4;        // a busy builder
inline constexpr int BUILD_CONDITION_TYPE_WE = 5;          // a war badge
inline constexpr int BUILD_CONDITION_TYPE_WANGTUBAYE = 6;  // the task that allows war levels

struct BuildCondition : Record {
  RECORD(BuildCondition)
  FIELD(int, singleType)
  FIELD(Table, singleData)  // an entry of BuildData, or the Queue of a busy builder
  FIELD(int, index)         // the condition's place in the list, from 0
  FIELD(bool, maxWarBadge)  // more badges are missing than can be bought
};

class buildCreateSingle : public baseView {
 public:
  // `record` may contain the condition to show.
  void ctor(const Args& record) override {
    if (!record.empty()) initData(record[0].table());
  }
  void initData(const BuildCondition& record);
  // Called when the button is touched, and when a busy builder finishes.
  void setBtnCallBcak(Fn<void(const BuildCondition&)> callBack) { callBack_ = std::move(callBack); }
  bool getIsMet() const { return isMet_; }
  // Shows or hides a resource's lucky day price. Returns whether the player can pay that price.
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
  void showItem();
  void showQueue();
  void showTask();
  void tick();
  void tell();

  Child<Image> bg_{this, "Image_bg"}, icon_{this, "Image_icon"};
  Child<Text> des_{this, "Text_des"};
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
