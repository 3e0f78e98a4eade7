// Says that the playoffs are still to come.
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

// All contents are set once in the constructor, and both buttons lead elsewhere: to the rules in
// the FAQ or to the prize screen.
class pyramidPlayoffsStateView : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3301"));
    Button &rule = node().at<Button>("Button_rule"), &price = node().at<Button>("Button_price");
    rule.setTitle(i18n("common_text_2694"));
    price.setTitle(i18n("common_text_2078"));
    bindClick(rule, [] {
      userSDKManager::showFAQSection(userSDKManager::FAQSectionType::PYRAMID_BATTLE);
    });
    bindClick(price, [] { openPanel("pyramidPlayoffsPriceView"); });
    Text& text = node().at<Text>("Center_Text_waiting");
    text.setText(i18n("pyramid_text_01"));
    // Relies on the order of gPlayoffsPhase: WAITING and every phase with a lower value show the
    // text, later ones hide it.
    text.setVisible(pyramidClientModule::getPostSeasonShowState().phase <= gPlayoffsPhase::WAITING);
  }
};

// The layout is the one named after pyramidPlayoffsView, so a node renamed there must also be
// renamed in the lookups here.
VIEW_CLASS(pyramidPlayoffsStateView, .layout = "pyramidPlayoffsView");
VIEW_SAMPLE(pyramidPlayoffsStateView, [] {
  // Puts the season into WAIT_OPEN, before sign-up, to suit the waiting text.
  module<pyramidWarCtrl>().setPlayoffs(gPostSeasonState::WAIT_OPEN,
                                       gPostSeasonAllianceState::NOT_APPLY, 1);
  return Args{};
});
