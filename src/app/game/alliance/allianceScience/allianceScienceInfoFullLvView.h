// A technology that takes no donations now: complete, locked, ready for research or being
// researched.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/game/alliance/allianceScience/technologyCard.h"
#include "engine/text/text.h"

class allianceScienceInfoFullLvView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& card) override;  // a TechnologyCard; shows the form that fits it
  void onMessageListener() override;

  // Shows a complete or a locked technology. The two functions below build on this one, and set
  // `isNotFullLv`.
  void showFullLv(const TechnologyCard& scienceData, bool isNotFullLv = false);
  void showReadyResearch(const TechnologyCard& scienceData);
  // Call this only while the view is on stage: its clock runs only there, and closes the view when
  // the research ends.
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
