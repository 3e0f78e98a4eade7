/*
 * Gives a well its second look by overriding the hooks of treasureHuntSingle, which holds the data
 * in well_. The only state added here is glow_, made the first time the effect is turned on and
 * then reused.
 */
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/game/events/fountain/treasureHuntSingle.h"
#include "app/state/items/resDesRead.h"

class zym_treasureHuntSingle : public treasureHuntSingle {
 public:
  // The base applies the free state first, and the price is fitted to its width afterwards.
  void setIsFree(bool isFree) override {
    treasureHuntSingle::setIsFree(isFree);
    fitPrice(kPriceWidth);
    button_->setNormalImage(isFree ? "zym_common_btn_claim_small.png"
                                   : "zym_common_btn_brown_small.png");
  }

  // Turns the glow, which is drawn above all wells, on or off. Each call with `true` starts it
  // again.
  void harvestEffect(bool isOn) override {
    constexpr Point kPlace{253, 23};
    constexpr double kScale = 1.4;
    if (glow_) glow_->setVisible(isOn);
    if (!isOn) return;
    if (!glow_) {
      glow_ = VornDCreateCSBNode("BLESSING");
      // If the node can't be made, glow_ stays empty and the next call tries again.
      if (!glow_) return;
      glow_->setScale(kScale);
      // In a mirrored layout x changes from 253 to -253.
      glow_->setPosition(VornDFIsRA() ? -kPlace.x : kPlace.x, kPlace.y);
      // zym_treasureHuntView puts an anchor for this group into its list, at z 1000.
      glow_->setGroupID(gShuiwujuUiGroupId::lucky);
      node().at("Node_glow").addChild(glow_);
    }
    VornDCreatAnimation("BLESSING", glow_.get(), false);
  }

 protected:
  std::string pictureOf(int resid) const override {
    // A resource without an icon gets a transparent picture.
    return resDesRead::getTreasureIconZYM(resid).value_or("common_transparent.png");
  }

  void showLocked(bool isLocked) override {
    VornDSetGray(&node().at("Image_bg"), isLocked);
    button_->setVisible(!isLocked);
    node().at("Node_unlock").setVisible(!isLocked);
    if (!well_.name.empty()) setChildText(node(), "Text_name", i18n(well_.name));
  }

  void showAmounts() override {
    // Missing amounts count as no bonus, which gives the narrow background.
    const bool hasBonus = well_.resper && (*well_.resper)["actTotal"].num() > 0;
    node().at("Image_countBg").setSize(hasBonus ? 230 : 144, 37);
  }

 private:
  static constexpr double kPriceWidth = 108;

  Ref<Node> glow_;
};

VIEW_OVERLAY(treasureHuntSingle, .isPart = true);
