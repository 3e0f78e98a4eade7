// The second edition: taller rows, and numbers in their own colours.
#include "app/common/language/i18nHtml.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/game/wars/watchTower/marchKinds.h"
#include "app/game/wars/watchTower/watchTowerSoulView.h"

// Adapts the soul view through its virtual methods: a fixed row height, a captioned help button,
// and round and time texts built as coloured markup.
class zym_watchTowerSoulView : public watchTowerSoulView {
 protected:
  void initUi() override { rowHeight_ = 172; }
  void initRomanPanel() override {
    // Both labels must accept markup before the base set-up runs, so that text it writes there
    // isn't shown with raw tags.
    times_->setMarkup(true);
    time_->setMarkup(true);
    VornDAutoSizeButtonText(&node().at<Button>("Button_help"), kIgnoreTitle);
    watchTowerSoulView::initRomanPanel();
  }
  std::string bout(const std::string& number) const override {
    return i18n_html("common_text_1236", {{"num", number}}, inColors("num", "#FFFFFF"));
  }
  std::string nextAttack(const std::string& time) const override {
    return i18n_html("common_text_1239", {{"time", time}}, inColors("time", "#FF191C"));
  }

 private:
  // For bout("3"), `num` is white and #F4D3B0 is the default colour.
  static Table inColors(const char* name, const char* color) {
    return {{name, Table{{"color", color}}}, {"__default", Table{{"color", "#F4D3B0"}}}};
  }
};

VIEW_OVERLAY(watchTowerSoulView);
