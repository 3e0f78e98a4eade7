/*
 * Restyles the store house through the hooks that allianceStoreHouseView declares, and leaves the
 * tabs, the list and the actions to that class. The base decides when each hook runs. The hooks
 * keep no state of their own; they read the node tree and tabTag.
 */
#include <cmath>

#include "app/common/language/i18nHtml.h"
#include "app/common/widgets/screenTimers.h"
#include "app/game/alliance/allianceTreasure/allianceStoreHouseView.h"

class zym_allianceStoreHouseView : public allianceStoreHouseView {
 public:
  void ctor(const Args& params) override {
    // autoRefreshText returns text with colour markup, so the label has to parse it.
    node().at<Text>("Text_autoFreshTime").setMarkup(true);
    // The dark titles need bright buttons.
    for (const char* tab : {"Button_treasureList", "Button_myTreasure", "Button_helpList"})
      node().at<Button>(tab).setImages("common_btn_yellow_long.png", {}, "alliance_btn_dark.png");
    allianceStoreHouseView::ctor(params);
  }

 protected:
  void updateTabBtns() override { paintTabs({40, 12, 4}, {167, 147, 126}); }

  // Shows how long new members still have to wait. After that, requests the treasures; the page
  // opens when they arrive.
  void showLockedOffer() override {
    allianceStoreHouseView::showLockedOffer();
    node().at<Text>("Text_noTreasure").setText(i18n("alliance_des_01"));
    node().at("Top_Node_wait").setVisible(true);
    Handle<timerLabel> wait = VornDCreateTimerLabel(node().at("Text_join1hour_temp"));
    wait->setTimeEndListener([] { module<allianceTreasureCtrl>().reqInitData(); });
    // Rounds up so that the countdown can't end before the wait does: 12.3 is counted as 13.
    wait->beginTime(std::ceil(module<allianceTreasureCtrl>().getJoin1hourTime()));
  }

  std::string autoRefreshText(const std::string& time) const override {
    return i18n_html(
        "allitreas_text_12", {{"time", time}},
        {{"time", Table{{"color", "#37df16"}}}, {"__default", Table{{"color", "#FFFDBC"}}}});
  }

  std::string refreshFrame(bool isPaid) const override {
    return isPaid ? "zym_common_btn_brown_long.png" : "zym_common_btn_claim_long.png";
  }

  double visibleHeight() const override {
    // The tab of offers gives up 120 more than the others: with the buttons at y 900 it keeps 557,
    // the others 677.
    return node().at("Top_Node_btns").y() - (tabTag == Offered ? 275 : 155) - 68;
  }

  Window window() const override { return {1.0, 1.5}; }
  void endBuild() override { node().at("Top_Node_not_item").setVisible(true); }
};

VIEW_OVERLAY(allianceStoreHouseView);
