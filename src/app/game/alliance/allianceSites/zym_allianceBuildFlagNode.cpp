/*
 * Overlays the flag node with its own place for a row, adjusted for mirrored layouts, and shows
 * ranks as medals.
 */
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/game/alliance/allianceSites/allianceBuildFlagNode.h"

class zym_allianceBuildFlagNode : public allianceBuildFlagNode {
 protected:
  Point rowPlace(double top) const override { return {VornDFPosXForRight(0, 560), top - 100}; }
  std::string badge(int rank) const override { return rankMedal(rank); }
};

VIEW_OVERLAY(allianceBuildFlagNode, .isPart = true);
