// A place in the workshop's queue, with the material that is refined or waits there, or with a
// lock.
#pragma once

#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/baseView.h"
#include "app/constdef/ids.h"
#include "app/state/city/stuffWorkshopCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class materialFactoryScrollSingle : public baseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // `pos` is the place from 1; `count` is how often the work can still be sped up.
  void initData(const FactoryPosition& data, int pos, int count);
  // For a place inside a scroll view: a finger that moves there scrolls, and doesn't tap the place.
  void setScroll();
  // Called when the lock is tapped.
  void setHandle(Fn<void()> handle) { handle_ = std::move(handle); }

 private:
  void hiddleAll();
  void showMaterial();
  void showLock();
  void showGray();
  void openTimeUp();
  void showTimeAction();
  void showFrames(ItemId mid);
  void tapped();
  void cancel();

  FactoryPosition data_;
  int curPos = 1, speedCount = 0;
  TimerId timer_ = 0;
  Fn<void()> handle_;
  double iconScale_ = 1;
  Child<Text> time_{this, "Text_time"};
  Child<Sprite> ground_{this, "Sprite_bg"}, icon_{this, "Sprite_icon"}, flag_{this, "Sprite_flag"};
};
