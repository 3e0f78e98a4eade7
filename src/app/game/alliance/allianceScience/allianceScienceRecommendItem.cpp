/*
 * Fills one row of the strip from a technology's record and shows either the progress of its
 * research or the button that starts it. The whole row is bound for opening, and initData may run
 * again on the same row with another record, so it resets the clock and both state panels each
 * time.
 */
#include "app/game/alliance/allianceScience/allianceScienceRecommendItem.h"

#include "app/state/allianceWorks/allianceltCtrl.h"

VIEW_CLASS(allianceScienceRecommendItem, .isPart = true);

allianceScienceRecommendItem::allianceScienceRecommendItem()
    : technologyRow({.icon = "Image_Tech_Icon",
                     .name = "Text_Tech_Name",
                     .level = "Text_Lv",
                     .recommended = "Image_Recommend",
                     .bar = "LoadingBar_1",
                     .barText = "Text_Progress"}) {}

void allianceScienceRecommendItem::ctor(const Args& params) {
  technologyRow::ctor(params);
  bindOpening(node());
}

void allianceScienceRecommendItem::initData(const AllianceTechnology& record, int rowIndex) {
  singleData = Table{{"data", record}, {"isOpened", true}};
  node().at("Panel_Black_Bg").setVisible(rowIndex % 2 == 0);
  showTechnology(record.lv());
  stopClock();
  const bool isResearched = isUnderResearch(record.id());
  studying_->setVisible(!isResearched);
  researching_->setVisible(isResearched);
  if (isResearched) return showResearching();
  showResearchButton();
  // A technology ready for research has all its points, so the total serves as both values and the
  // bar is full.
  const double need =
      allianceltCtrl::getSciStarLvUpTotalPoint(record.id(), record.lv()).value_or(0);
  showPoints(need, need);
}
