// The marches that the alliance's event sends against the player, and when the next one comes.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/game/wars/watchTower/watchTowerSoulSingle.h"
#include "engine/widgets/button.h"
#include "engine/widgets/windowedList.h"

class watchTowerSoulView : public basePanel {
 public:
  using basePanel::initData;
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;
  // ---- differences of the second edition
  virtual void initUi();
  virtual void initRomanPanel();
  virtual std::string bout(const std::string& number) const;
  virtual std::string nextAttack(const std::string& time) const;

  double rowHeight_ = 160;
  Child<Text> times_{this, "textTimes"};
  Child<Text> time_{this, "textTime"};

 private:
  void initData();
  void refreshRomanNode();
  void romanSoulTimer();
  void refreshData();
  void showIgnoreButton();

  Child<ScrollView> list_{this, "Top_Size_ScrollView_tower"};
  Child<Button> ignoreAll_{this, "Button_ignoreAll"};
  Table marches_;                         // by id
  std::vector<MarchQueue::Shown> shown_;  // what the tower reveals of the marches
  Ref<WindowedList> rows_;
  double attackAt_ = 0;  // time of the next attack
  TimerId timer_ = 0;
};
