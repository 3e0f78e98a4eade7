/*
 * Adapts the inherited task screen: tiles its top background and shifts two tab captions sideways.
 */
#include "app/common/language/mirroring.h"
#include "app/common/nodes/screenFit.h"
#include "app/game/alliance/mobilization/allianceTaskMainView.h"

class zym_allianceTaskMainView : public allianceTaskMainView {
 protected:
  void initUI() override { setTiled(node().at("Top_Size_bg")); }

  // Moves the captions to make room for the locks.
  void offsetLockLabel(bool isNormal) override {
    // In the other state the captions move 20 aside: 120 if VornDFIsRA() holds, else 80.
    const double x = isNormal ? 100 : VornDFIsRA() ? 120 : 80;
    for (Button* tab : {playerRank_.get(), allianceRank_.get()}) labelOf(*tab).setX(x);
  }
};

VIEW_OVERLAY(allianceTaskMainView);
