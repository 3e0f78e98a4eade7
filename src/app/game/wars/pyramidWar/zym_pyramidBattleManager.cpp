// The second edition: other tabs, and colours for a paper background.
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/rules/gameDefines.h"
#include "app/game/wars/pyramidWar/pyramidBattleManager.h"

class zym_pyramidBattleManager : public pyramidBattleManager {
 protected:
  Look look() const override { return {73, 125, 130, 76, 0.75, "#fff3df", "#fff3df"}; }

  void initUi() override {
    node().at("Image_centerBar").setVisible(true);
    node().at("Image_centerBar_Post_Season").setVisible(false);
    // Only the "sv" texts are fitted to this button; in other languages it keeps its usual size.
    if (GameLanguageCopy == "sv")
      VornDAutoSizeButtonTextScale(&node().at("Button_Quick_Manage"), 0.9, 0.6);
  }

  void markTab(Button& button) const override {
    VornDSetTapButtonTextColor(button, Color{167, 147, 126}, Color{40, 12, 4}, true);
  }
  // Draws nothing, whatever the argument, so this edition has no separators between the tabs.
  void showSeparators(int) override {}

  // The values named num and time stand out in green, and the words around them take the __default
  // colour. The last argument makes no difference here.
  void showFieldTime(const std::string& key, const Table& data, bool) override {
    const Table value = inColor("#58ff16");
    time_->setText(
        i18n_html(key, data, {{"num", value}, {"time", value}, {"__default", inColor("#e6c79e")}}));
    // Centring comes after the text is set, because the new words can change the width to be
    // centred.
    centreFieldTime();
  }
  void showPostSeasonDay(const std::string& text) override {
    time_->setText(text);
    centreFieldTime();
  }
};

VIEW_OVERLAY(pyramidBattleManager);
