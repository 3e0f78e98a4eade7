// Describes a building of the player's own alliance and its state. The player can take it down
// here.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class allianceBuildMainInfoView : public basePanel {
 public:
  void initData(const Args& data) override;  // a TerritoryBuilding
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;
  virtual void fit();
  virtual void showFlag();

  std::string statusColor = "#beaa8c";
  Child<Button> recycle_{this, "Button_recycle"};
  Child<ScrollView> about_{this, "Top_Size_ScrollView_des"};
  Child<Node> flag_{this, "Node_flag"};

 private:
  void showMissing();
  void showStanding();
  void showStatus(const char* key, std::optional<double> points = {}, std::string color = {});
  void showTime(const char* caption, double seconds);
  void tickWait();
  void tickHP();
  void stop();
  void askToRecycle();

  Child<Text> status_{this, "Text_status"};
  Child<Node> time_{this, "Node_time"};
  TerritoryBuilding entry_;
  int state_ = 0;               // the displayed state of the building
  double speed_ = 0, end_ = 0;  // hit points a second, and the end of the current state
  const char* caption_ = "";
  TimerId timer_ = 0;
};
