/*
 * Overlays a building's cell with its own colors, notice and clock. The description and the notice
 * share one area, and only one of them shows at a time: showGray brings back the description,
 * while showBarred and showFree switch to the notice, so they have to run after it.
 */
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/game/alliance/allianceSites/allianceBuildSingle.h"

class zym_allianceBuildSingle : public allianceBuildSingle {
 protected:
  void showGray(bool isGray) override {
    VornDSetNodeGray(picture_.get(), isGray);
    node()
        .at<Image>("Image_bg")
        .setFrame(isGray ? "zym_lianmeng_bg004.png" : "zym_lianmeng_bg003.png");
    const Color color = isGray ? Color{65, 65, 65} : Color{0, 100, 1};
    des_->setTextColor(color);
    notice_->setTextColor(color);
    des_->setVisible(true);
    notice_->setVisible(false);
    clock_->setVisible(false);
  }

  void showBarred(const std::string& text) override {
    showNotice(text);
    info_->setVisible(true);
    // Measured after showNotice has set the text, because the width depends on it.
    const double half = notice_->width() * notice_->scale() / 2;
    // Puts the icon just beyond the notice's edge: at x 300 with a half width of 50 it lands at
    // 226, or at 380 when mirrored.
    info_->setX(notice_->x() + (VornDFIsRA() ? half + 30 : -half - 24));
  }

  void showFree() override {
    showNotice(i18n("common_text_2131"));
    build_->setVisible(true);
  }

  void showLifeTime(double seconds) override {
    time_->setString(VornDConvertSecondToString(seconds));
    clock_->setVisible(true);
  }

 private:
  void showNotice(const std::string& text) {
    node().at("Node_des").setVisible(true);
    des_->setVisible(false);
    notice_->setVisible(true);
    notice_->setText(text);
  }

  Child<Text> notice_{this, "Text_des2"};
  Child<Node> clock_{this, "Image_clock"};
};

VIEW_OVERLAY(allianceBuildSingle, .isPart = true);
