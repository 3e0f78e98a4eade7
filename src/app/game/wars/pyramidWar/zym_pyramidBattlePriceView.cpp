/*
 * Restyles the tabs of the price screen and refits the titles of two of them, leaving the rest to
 * the base view.
 */
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/game/wars/pyramidWar/pyramidBattlePriceView.h"

class zym_pyramidBattlePriceView : public pyramidBattlePriceView {
 protected:
  TabLook look() const override { return {"#2e1b0d", "#2e1b0d", {90, 45, 536, 80, 96}}; }

  void markTab(Button& button, bool isChosen) override {
    // The chosen tab takes no touches, so tapping it again can't trigger another switch.
    button.setTouchEnabled(!isChosen);
    VornDSetTapButtonTextColor(button, Color{215, 207, 184}, Color{248, 243, 183});
  }

  void fitTitles() override {
    // The base fitting goes first, so the limits below have the last word for these two tabs.
    pyramidBattlePriceView::fitTitles();
    for (const char* name : {"Button_success", "Button_failure"})
      VornDAutoSizeButtonTextScale(&tab(name), 0.85, 0.6);
  }
};

VIEW_OVERLAY(pyramidBattlePriceView, .height = 960);
