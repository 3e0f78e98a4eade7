// A card that recommends an alliance: initData({its id}). It slides in once the alliance is known.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/game/alliance/allianceHome/allianceHead.h"

class allianceRecommendView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& aid) override;

 private:
  void showAlliance(const Alliance& alliance);
  void slideIn();
  void openProfile();

  Alliance alliance_;
  Value aid_;  // the requested alliance, until the answer arrives
  Child<Text> name_{this, "Text_alliance_name"};
  Child<Text> language_{this, "Text_alliance_language"};
  Child<Text> tip_{this, "Text_alliance_tip"};
  Child<Node> flag_{this, "Node_flag"};
};
