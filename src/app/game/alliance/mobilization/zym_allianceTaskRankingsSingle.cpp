/*
 * Gives the inherited ranking row its image names, a first image index of 1 and a scaling flag.
 */
#include "app/game/alliance/mobilization/allianceTaskRankingsSingle.h"

class zym_allianceTaskRankingsSingle : public allianceTaskRankingsSingle {
 protected:
  void initCfg() override {
    rankImg = "zym_common_icon_phb_mc";
    otherImg = "zym_common_icon_phb_mcpu.png";
    firstImg = 1;
    scalesUserImg = true;
  }
};

VIEW_OVERLAY(allianceTaskRankingsSingle);
