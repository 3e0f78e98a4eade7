// Where the leader changes the alliance's flag.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class allianceChangeFlagView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void colse() { closePanel(); }

 protected:
  // Whether the player may change the flag. If not, tells them who may.
  static bool mayChange();

  int flagId = 0;
  Child<Button> change_{this, "Button_change"};
  Child<Text> gold_{this, "Text_gold"};

 private:
  void createFlags();
  void choose(int flag, bool isMoving);
  void change();
  void showTimeLeft();

  TimerId timer_ = 0;
  int borne_ = 0;  // the alliance's flag when last shown
  Child<ScrollView> strip_{this, "FNoChange_ScrollView_flag"};
  Child<Text> time_{this, "Text_time"}, flagTime_{this, "Text_flagTime"};
};
