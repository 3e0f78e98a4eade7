/*
 * Gives the army row of the second edition a background picture that grows with the troops. initUI
 * creates the picture and fitGround resizes it, so initUI must run first.
 */
#include "app/common/language/mirroring.h"
#include "app/game/alliance/allianceBuildings/allianceBuildMainArmySingle.h"

class zym_allianceBuildMainArmySingle : public allianceBuildMainArmySingle {
 protected:
  void initCfg() override {
    infoPicture = "zym_common_btn_brown_small.png";
    closedAngle = 90;
    openAngle = 180;
  }

  void initUI() override {
    ground_->setOpacity(0);
    troopsGround_ = make<Image>("zym_lianmeng_bg002.png");
    troopsGround_->setAnchor(0.5, 1);
    member_->addChild(troopsGround_, -1);
    constexpr double kUp = 20;
    for (const char* raised : {"Image_24", "Button_info"}) {
      Node& part = node().at(raised);
      part.setY(part.y() + kUp);
      // Keeps these parts in front of the new background, which sits at depth -1 in its parent.
      part.setZ(1);
    }
  }

  Table troopsStyle() const override { return {{"armyViewStyle", 1}}; }

  void fitGround(double height) override {
    constexpr double kWidth = 599, kMiddle = 320;
    member_->setSize(640, height);
    ground_->setY(height);
    troopsGround_->setVisible(height > 0);
    troopsGround_->setSize({kWidth, height});
    // The anchor is the middle of the top edge, so the picture reaches from the given height down
    // to 0.
    troopsGround_->setPosition(kMiddle, height);
  }

 private:
  Ref<Image> troopsGround_;
};

VIEW_OVERLAY(allianceBuildMainArmySingle);
