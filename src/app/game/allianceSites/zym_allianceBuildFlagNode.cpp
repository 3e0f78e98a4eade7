/*
 * Adapts the flag-building node's look: rows sit 100 below the given top, rank 1 takes the badge
 * zym_common_icon_phb_mc1.png, and the build button's text is fitted to 120.
 */
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/game/allianceSites/allianceBuildFlagNode.h"

class zym_allianceBuildFlagNode : public allianceBuildFlagNode {
 protected:
  Point rowPlace(double top) const override { return {VornDFPosXForRight(0, 560), top - 100}; }
  std::string badge(int rank) const override {
    return "zym_common_icon_phb_mc" + std::to_string(rank) + ".png";
  }
  void fitTitle() override { VornDAutoScaleButtonText(build_.get(), 120); }
};

VIEW_OVERLAY(allianceBuildFlagNode, .isPart = true);
