// A technology that takes no donations now: complete, locked, ready for research or under it.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/game/alliance/allianceScience/technologyCard.h"
#include "engine/text/text.h"

class allianceScienceInfoFullLvView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& card) override;  // shows the form that fits a TechnologyCard
  void onMessageListener() override;

  // Complete, or locked. The other two begin with it, and say so.
  void showFullLv(const TechnologyCard& scienceData, bool isNotFullLv = false);
  void showReadyResearch(const TechnologyCard& scienceData);
  // On stage only: its clock runs there, and closes the view with the research.
  void showResearching(const TechnologyCard& scienceData);

 private:
  bool takesDonations() const;
  void displayRecommendTech(bool isNotFullLv);
  Tab timeClock();
  void showTimeLeft();
  void research();

  TechnologyCard card_;
  AllianceTechnology tableScienceData;
  Child<Text> level_{this, "Text_lv"}, note_{this, "Text_Full_Lv_Tip"};
  Child<Node> research_{this, "Button_15"}, recommend_{this, "Button_recommend"};
};
