// The second edition's group of technologies: recommended ones have a background of their own.
#include "app/common/language/mirroring.h"
#include "app/game/alliance/allianceScience/allianceScienceMenuSingle.h"

class zym_allianceScienceMenuSingle : public allianceScienceMenuSingle {
 protected:
  Look look() const override {
    return {.cardTop = 135,
            .cardPitch = 130,
            .areaRest = 10,
            .folded = VornDFIsRA() ? -90.0 : 90.0,
            .unfolded = 180};
  }
  void cardMade(allianceScienceSingle& card, bool isRecommend) override {
    if (isRecommend) card.setBgTextureRecommend();
  }
  void updateSingleH() override {
    allianceScienceMenuSingle::updateSingleH();
    updateOtherUI();
  }
};

VIEW_OVERLAY(allianceScienceMenuSingle);
