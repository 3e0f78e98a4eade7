// How much of an effect's time is left, in figures and as a bar.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/common/widgets/timerLabel.h"
#include "app/state/items/buffCtrl.h"
#include "engine/widgets/loadingBar.h"

class citybuffProgressBar : public baseView {
 public:
  // Shows a buff of the city. The time is updated when the buff is extended.
  void initData(const CityBuff& buff);
  void initKingBattleData();  // the buff for the winner of the conquest war
  void initCastleAppearance(double remain, double allTime);
  void initRemainsWarBuff(const Table& buffData);  // {beginTime, endTime}

  Text& getText() { return *time_; }
  void resetSize(double width, double height);
  void setVisible(bool isVisible);
  void setProgressImage(std::string_view frame) { bar_->showFrame(frame); }

  void ctor(const Args& params) override;

 private:
  void run(double total, Fn<double()> secondsLeft);
  void countDown(double seconds, double total);

  Child<Text> time_{this, "Text_time"};
  Child<LoadingBar> bar_{this, "LoadingBar_progress"};
  Child<Node> ground_{this, "Image_glass"};
  Handle<timerLabel> timer_;
};
