// A stronghold of the alliance: its state, and how long that lasts.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"

struct StrongholdRecord : Record {
  RECORD(StrongholdRecord)
  FIELD(int, bid)
  FIELD(int, state)            // gNeutralBuildState
  FIELD(double, stateEndTime)  // server time
  FIELD(long long, leagueID)   // the alliance that holds the stronghold
  FIELD(bool, isAct)           // whether the stronghold's bonuses are in effect
};

class allianceStrongholdStudySingle : public basePanelEx {
 public:
  void initData(const Args& data) override;  // the stronghold

 protected:
  void ctor(const Args& params) override;

 private:
  void updateTime();
  void onButtonTip(bool isPressed);
  void showOnMap();

  Child<Text> status_{this, "Text_status"};
  StrongholdRecord record_;
  TimerId timer_ = 0;
  double remaining_ = 0;
  bool isDragged_ = false;
};
