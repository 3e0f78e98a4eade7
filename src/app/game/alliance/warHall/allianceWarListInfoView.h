// All marches of a war hall entry that isn't a rally, below their target.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/game/alliance/warHall/allianceWarListInfoSingle.h"
#include "app/game/alliance/warHall/refreshThrottle.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/windowedList.h"

class allianceWarListInfoView : public touchBaseView {
 public:
  using touchBaseView::initData;
  // The entry's indexID, and its marches.
  void initData(const Args& data) override;
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;
  virtual void initCfg();
  virtual void fitDevice() {}

  Color attackColor, defandColor, assistColor;
  double singleH = 0, singlePosX = 0;  // the height and the x of a row

 private:
  void dataSort(List<MarchQueue> marches);
  void updateDelete();
  void initView();
  void placeRows();
  void openTimeUp();
  void showDefenders();
  void alignCount(const char* count, const char* icon);

  Child<ScrollView> list_{this, "ScrollView_atk"};
  Value indexID_;
  List<MarchQueue> tableSingleData_;
  MarchQueue tableShowData_;
  Handle<allianceWarListInfoSingle> target_;
  Ref<WindowedList> rows_;
  RefreshThrottle throttle_;
  TimerId timer_ = 0;
};
