// All marches of a war hall entry that isn't a rally, below their target.
#pragma once

#include <vector>

#include "app/common/panels/touchBaseView.h"
#include "app/game/alliance/warHall/allianceWarListInfoSingle.h"
#include "app/game/alliance/warHall/refreshThrottle.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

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
  double singleH = 0, singlePosX = 0;  // of the rows

 private:
  void dataSort(List<MarchQueue> marches);
  void updateDelete();
  void initView();
  void updateScrollSize();
  void initMemberList();
  void recycleSprite();
  void openTimeUp();
  void showDefenders();
  void alignCount(const char* count, const char* icon);

  struct Row {
    int index;  // of its march, from 1
    Handle<allianceWarListInfoSingle> view;
  };
  Child<ScrollView> list_{this, "ScrollView_atk"};
  Value indexID_;
  List<MarchQueue> tableSingleData_;
  MarchQueue tableShowData_;
  Handle<allianceWarListInfoSingle> target_;
  std::vector<Row> rows_;
  std::vector<Handle<allianceWarListInfoSingle>> spare_;
  std::optional<double> offsetY_;  // the list's offset when its rows were last laid out
  RefreshThrottle throttle_;
  TimerId timer_ = 0;
};
