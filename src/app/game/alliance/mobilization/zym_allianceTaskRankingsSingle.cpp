#include "app/common/nodes/labels/labelFit.h"
#include "app/game/alliance/mobilization/allianceTaskRankingsSingle.h"

class zym_allianceTaskRankingsSingle : public allianceTaskRankingsSingle {
 protected:
  void initCfg() override {
    rankImg = "zym_common_icon_phb_mc";
    otherImg = "zym_common_icon_phb_mcpu.png";
    firstImg = 1;
    scalesUserImg = true;
  }

  void fitTexts(Text& name, Text& score) override {
    VornDAutoScaleLabel(&name, 220);
    VornDAutoScaleLabel(&score, 100);
  }
};

VIEW_OVERLAY(allianceTaskRankingsSingle);
